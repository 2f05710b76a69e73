import type { RewardInfo } from '../../../ui/popups/rewards/rewardList';
import type { RankEntry } from '../../../ui/ranks/rows';
import type { Stack } from '../../../ui/rows';
import type { FightResult, PlacedHero } from '../fight/records';
import type { Enemy, Offer, PackEntry, RunData, RunRecord, Season, TeamFightEquipItemType } from './rules';

/** First-time reward of a rank, and whether it was claimed. */
export interface RankReward {
  rank: number;
  record: 0 | 1;
}

export interface TeamFightInfo {
  stage: Season;
  /** End time in ms. */
  endTime: number;
  score: number;
  /** Rank in the season; 0 for none. */
  rank: number;
  maxScore: number;
  rankReward: RankReward[];
  roundData?: RunData | null;
  /** Heroes of each line-up, in order. */
  decks: Record<number, number[]>;
}

export interface TeamFightRank extends RankEntry {
  score: number;
  /** Appearance, only for the podium. */
  show?: object;
}

export interface TeamFightRanking {
  rank: number;
  ranklist: TeamFightRank[];
}

/** Public data of another player, with his last line-up. */
export interface TeamFightPlayer {
  /** Missing if the player does not exist. */
  // biome-ignore lint/suspicious/noExplicitAny: the same as other windows get of a player
  playerDetail?: any;
  elves: { id: number }[];
  score: number;
}

/** Result of a fight. */
export interface FightEnd {
  roundData: RunData;
  rewardInfo: { items: Stack[]; extraReward: Record<number, { items: Stack[] }> };
}

/** The end of a fight as its window shows it. */
export interface OneSettlement extends FightEnd {
  fightResult: FightResult;
  /** Experience gained by the shop. */
  addExp?: number;
  /** Coins before the fight. */
  lastCoinNum: number;
}

export interface RunEnd {
  rank: number;
  record: RunRecord;
}

type ShopState = Pick<RunData, 'shopLevel' | 'shopExp'>;

declare module '../../../net/protocol/messages' {
  interface Requests {
    /** Ends a fight. The server calculates the winner itself; the client's result counts only if the player gives up. */
    teamFightEnd(fields: { stage: number; targetId: string; elves: PlacedHero[]; fightResult: FightResult }): FightEnd;
    /** Ends the run. */
    teamFightSettle(fields: object): RunEnd;
    teamFightBuy(fields: { index: number }): { type: TeamFightEquipItemType; itemData: PackEntry };
    /** Starts a run with a line-up. `multiple` is the multiplier for costs and result. */
    teamFightStart(fields: { deck: number; multiple: number }): { roundData: RunData };
    /** Finds the opponent of the next stage. Repeated requests return the same one. */
    teamFightMatch(fields: { stage: number }): { cachedEnemy: Enemy };
    /** Starts a fight with a placement. A repeated request returns the fight that has already started. */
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
    teamFightPlayer(fields: { dbid: string }): TeamFightPlayer;
    /** Requests all data again. */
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
    /** Coins received for a sale. */
    TEAM_FIGHT_DELETE_CHANGE: [coins?: number];
  }
}
