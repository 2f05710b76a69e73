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

/** Skill group of the boards → its step. */
export type FormationSkills = Record<number, number>;

/** Opponent of a ranked battle. Without `outbound` he is a robot, and `dbid` its row. */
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

/** A ranked battle, as the player's log shows it. */
export interface RankLog {
  /** Number of the entry. */
  id: number;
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
  /** Whether the player has answered a lost battle. */
  revenge: 0 | 1;
}

export interface DoubleTowerInfo {
  /** The chosen line-up, starting with 1. */
  index: number;
  /** Line-up → its heroes, in order. */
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
  /** Ranks whose first-time reward was claimed. */
  rankRewardList?: number[];
  loglist?: RankLog[];
  /** The line-up that others meet. */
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

/** Result of a ranked battle. `result` is 0 if it counts. */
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
    /** Finds a ranked opponent, or the one with this `uid`. A match without a result is returned again, without tickets. */
    doubleTowerMatch(fields: { index: number; count: number; uid?: string }): { info: MatchedEnemy };
    doubleTowerRankEnd(fields: Finish): RankedEnd;
    /** Starts a normal battle. The opponent only lends his name. */
    doubleTowerStart(fields: { index: number }): Required<Pick<MatchedEnemy, 'name'>> & MatchedEnemy;
    /** Claims the reward of the last battle: 1 doubles it after an advert. */
    doubleTowerReward(fields: { kind: 0 | 1 }): { rewardInfo: RewardInfo; winAdsNum: number };
    doubleTowerLineup(fields: { index: number; heroes: number[] }): { index: number; heroes: number[] };
    doubleTowerChoose(fields: { index: number }): { index: number };
    doubleTowerDefence(fields: { index: number }): { defence: number };
    /** Copies the heroes that the player owns from another line-up. */
    doubleTowerCopy(fields: { index: number; heroes: number[] }): { index: number; heroes: number[] };
    doubleTowerRankReward(fields: { rank: number }): { rankRewardList: number[]; rewardInfo: RewardInfo };
    /** The pending ranked battle was broken off. */
    doubleTowerRankFail(fields: object): RankedEnd;
    doubleTowerTop(fields: object): { rank: number; ranklist: TowerRank[] };
    /** Details of another player for his profile. */
    // biome-ignore lint/suspicious/noExplicitAny: the same as other windows get of a player
    doubleTowerPlayer(fields: { dbid: string }): { playerDetail?: any; rank?: TowerRank };
    /** Requests all data again. */
    doubleTowerInfo(fields: object): object;
  }
  interface Pushes {
    doubleTower: DoubleTowerInfo;
    /** Somebody has attacked the player's defence. */
    doubleTowerLog: RankLog;
  }
}
