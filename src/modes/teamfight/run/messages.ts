import type { RewardInfo } from '../../../ui/popups/rewards/rewardList';
import type { RankEntry } from '../../../ui/ranks/rows';
import type { Stack } from '../../../ui/rows';
import type { FightResult, PlacedHero } from '../fight/records';
import type { Enemy, Offer, PackEntry, RunData, RunRecord, Season, TeamFightEquipItemType } from './rules';

/** A rank whose first reward was taken. */
export interface RankReward {
  rank: number;
  record: 0 | 1;
}

export interface TeamFightInfo {
  stage: Season;
  /** When that ends, in ms. */
  endTime: number;
  score: number;
  /** His place among all; 0 while he has none. */
  rank: number;
  maxScore: number;
  rankReward?: RankReward[];
  roundData: RunData | null;
  /** The heroes of each line-up, in their order. */
  decks: Record<number, number[]>;
}

export interface TeamFightRank extends RankEntry {
  score: number;
  /** What he wears, for those on the podium. */
  show?: object;
}

export interface TeamFightRanking {
  rank: number;
  ranklist: TeamFightRank[];
}

/** Another player: who he is, and whom he has fought with last. */
export interface TeamFightPlayer {
  // biome-ignore lint/suspicious/noExplicitAny: the same as other windows get of a player
  playerDetail: any;
  elves: { id: number }[];
  score: number;
}

/** What a fight has brought. */
export interface FightEnd {
  roundData: RunData;
  /** The server's own word. */
  fightResult: FightResult;
  rewardInfo: { items: Stack[]; extraReward: Record<number, { items: Stack[] }> };
}

export interface RunEnd {
  rank: number;
  record: RunRecord;
}

type ShopState = Pick<RunData, 'shopLevel' | 'shopExp'>;

declare module '../../../net/protocol/messages' {
  interface Requests {
    /** One fight is over. Who has won, the server knows by itself; only who gives up is believed. */
    teamFightEnd(fields: { stage: number; targetId: string; elves: PlacedHero[]; fightResult: FightResult }): FightEnd;
    /** Ends the run. */
    teamFightSettle(fields: object): RunEnd;
    teamFightBuy(fields: { index: number }): { type: TeamFightEquipItemType; itemData: PackEntry };
    /** Begins a run with a line-up. It can count several times. */
    teamFightStart(fields: { deck: number; multiple: number }): { roundData: RunData };
    /** Finds the opponent of the next stage. Asked again, it is the same one. */
    teamFightMatch(fields: { stage: number }): { cachedEnemy: Enemy };
    /** Begins the fight with who stands where. Asked again, it is the fight that has begun. */
    teamFightSeed(fields: { stage: number; elves: PlacedHero[] }): { seed: number; elves: PlacedHero[] };
    teamFightDeck(fields: { deck: number; ids: number[] }): { deck: number; ids: number[] };
    teamFightExp(fields: object): ShopState;
    teamFightRefresh(fields: object): { shopItems: (Offer | null)[] };
    teamFightLock(fields: { lock: boolean }): { shopLock: boolean };
    teamFightSell(fields: { index: number; id: number; type: TeamFightEquipItemType }): {
      type: TeamFightEquipItemType;
      pack: PackEntry[];
      count: number;
    };
    teamFightRankReward(fields: { rank: number }): { rankReward: RankReward[]; rewardInfo: RewardInfo };
    teamFightLog(fields: object): { records: RunRecord[] };
    teamFightTop(fields: object): TeamFightRanking;
    teamFightPlayer(fields: { dbid: string }): Partial<TeamFightPlayer>;
    /** The server tells everything anew. */
    teamFightInfo(fields: object): object;
  }
  interface Pushes {
    teamFight: TeamFightInfo;
  }
}

declare module '../../../core/bus/MessageDef' {
  interface Events {
    TEAM_FIGHT_BUY_CHANGE: [
      type: TeamFightEquipItemType,
      offer: number,
      place: number,
      isMerged: boolean,
      hasRisen: boolean,
    ];
    /** So many coins were paid for what was sold. */
    TEAM_FIGHT_DELETE_CHANGE: [coins?: number];
  }
}
