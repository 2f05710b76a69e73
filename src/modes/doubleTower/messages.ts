import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { RankEntry } from '../../ui/ranks/rows';

/** Phase of the season. */
export enum Season {
  Closed = 0,
  Running = 1,
}

/** A hero of a line-up. */
export interface LineupHero {
  id: number;
  level: number;
}

/** Skill group of the formation boards → `activeLevel` of the highest reached row in `ValhallaFormationSkillConfig`. */
export type FormationSkills = Record<number, number>;

/** Opponent of a ranked battle. Without `outbound` he is a robot, and `dbid` is his id in the table. */
export interface MatchedEnemy {
  dbid: string;
  name?: string;
  avatar?: number;
  avatarUrl?: string;
  avatarFrame?: number;
  outbound?: LineupHero[];
  formationSkill?: FormationSkills;
  /** Points in the ranking. */
  point?: number;
  /** HP of his chariot. */
  hp?: number;
}

/** An entry in the log of ranked battles. */
export interface RankLog {
  /** The opponent. Without his id, the player cannot take revenge. */
  dbid: string;
  name: string;
  avatar?: number;
  avatarurl?: string;
  level?: number;
  kungfuId?: number;
  /** Change of the player's points. */
  score: number;
  /** Server time in seconds. */
  logtime: number;
  /** 1: the player has taken revenge for this defeat. */
  revenge: 0 | 1;
}

export interface DoubleTowerInfo {
  /** The chosen line-up, starting with 1. */
  index: number;
  /** Number of the line-up → heroes in order. */
  outbounds: Record<number, number[]>;
  /** Number of rewards that were doubled by an advert today. */
  winAdsNum: number;
  /** Number of rewarded wins today. */
  dailyWinNum: number;
  stage: Season;
  /** End of the season in ms. */
  endTime: number;
  point: number;
  maxPoint: number;
  /** Position in the ranking; 0 for none. */
  rank: number;
  /** Ranks whose reward for reaching them was claimed. */
  rankRewardList?: number[];
  loglist?: RankLog[];
  /** Number of the line-up that defends against other players. */
  defence: number;
  /** Opponent of a ranked battle without a result; otherwise empty. */
  enemyId: string;
}

export interface TowerRank extends RankEntry {
  point: number;
  outbound: LineupHero[];
  formationSkill: FormationSkills;
  /** Appearance, only for the podium. */
  show?: object;
}

/** Result of a ranked battle. `result` 0: it counts. */
export interface RankedEnd {
  result: 0 | 1;
  point: number;
  rank: number;
  log?: RankLog;
}

interface Finish {
  /** `WON` or `LOST`. */
  type: number;
  /** Length of the battle in seconds. */
  duration: number;
}

declare module '../../net/protocol/messages' {
  interface Requests {
    /** Result of a normal battle. */
    doubleTowerEnd(fields: Finish): { result: 0 | 1 };
    /**
     * Finds an opponent for a ranked battle, or selects the one with this `uid`. If the last battle has no result yet, its opponent is
     * returned again, free of charge, with the `count` for which it was paid.
     */
    doubleTowerMatch(fields: { index: number; count: number; uid?: string }): { info: MatchedEnemy; count?: number };
    doubleTowerRankEnd(fields: Finish): RankedEnd;
    /** Starts a normal battle. Only the name of the returned opponent is used. */
    doubleTowerStart(fields: { index: number }): Required<Pick<MatchedEnemy, 'name'>> & MatchedEnemy;
    /** Claims the reward of the last battle. `kind` 1: doubled after an advert. */
    doubleTowerReward(fields: { kind: 0 | 1 }): { rewardInfo: RewardInfo; winAdsNum: number };
    doubleTowerLineup(fields: { index: number; heroes: number[] }): { index: number; heroes: number[] };
    doubleTowerChoose(fields: { index: number }): { index: number };
    doubleTowerDefence(fields: { index: number }): { defence: number };
    /** Copies the line-up of another player, without heroes that the player does not own. */
    doubleTowerCopy(fields: { index: number; heroes: number[] }): { index: number; heroes: number[] };
    doubleTowerRankReward(fields: { rank: number }): { rankRewardList: number[]; rewardInfo: RewardInfo };
    /** Reports that the current ranked battle was interrupted. */
    doubleTowerRankFail(fields: object): RankedEnd;
    doubleTowerTop(fields: object): { rank: number; ranklist: TowerRank[] };
    /** Details of another player for his profile. */
    // biome-ignore lint/suspicious/noExplicitAny: the same as other windows get of a player
    doubleTowerPlayer(fields: { dbid: string }): { playerDetail?: any; rank?: TowerRank };
    /** Requests all data again. They arrive as a push. */
    doubleTowerInfo(fields: object): object;
  }
  interface Pushes {
    doubleTower: DoubleTowerInfo | undefined;
    /** Another player has attacked the player's defence. */
    doubleTowerLog: RankLog;
  }
}
