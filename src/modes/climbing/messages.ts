import type { Fighter } from '../../ui/people/SettlementPlayerIcon';
import type { RankEntry } from '../../ui/ranks/rows';

/** The player's climb. Reset every day. */
export interface TowerInfo {
  /** The day of the climb. */
  day: number;
  /** Next floor today, and highest floor ever won. */
  level: number;
  maxLevel: number;
  hasBegun: boolean;
  hasLost: boolean;
  slots: { id: number; level: number }[];
  /** Offered skills, and number of choices left, including the current one. */
  offers: number[];
  choices: number;
  /** 1: the server chooses skills automatically. */
  autoSelect: number;
  /** Attribute ids by priority; 0 for none. */
  autoPriority: number[];
}

export interface TowerRanking {
  rank: number;
  layer: number;
  toplist: Fighter[];
  ranklist: (RankEntry & { layer: number })[];
}

declare module '../../battle/fight/courses' {
  interface FightReply {
    /** As in the push `climbingTowerChange`. */
    updateInfo?: Partial<TowerInfo>;
  }
}

declare module '../../net/protocol/messages' {
  interface Requests {
    towerRank(fields: object): TowerRanking;
    towerPriority(fields: { list: number[] }): object;
    towerAuto(fields: { auto: number }): object;
    /** Index of the offered skill and of the slot. -1 for both: choose none. */
    towerSkill(fields: { index: number; slot: number }): object;
  }
  interface Pushes {
    climbingTower: Partial<TowerInfo>;
    /** A complete record if it contains `day`. Otherwise, missing members are unchanged. */
    climbingTowerChange: Partial<TowerInfo>;
  }
}
