import type { Fighter } from '../../ui/people/SettlementPlayerIcon';
import type { RankEntry } from '../../ui/ranks/rows';

/** The player's climb. It begins anew every day. */
export interface TowerInfo {
  /** The day of the climb. */
  day: number;
  /** The floor that comes next today, and the highest one that he has ever won. */
  level: number;
  maxLevel: number;
  hasBegun: boolean;
  hasLost: boolean;
  slots: { id: number; level: number }[];
  /** Skills that are offered now, and how often he can choose, this time included. */
  offers: number[];
  choices: number;
  /** 1: the server chooses for him. */
  autoSelect: number;
  /** Attributes, the dearest first; 0 for none. */
  autoPriority: number[];
}

export interface TowerRanking {
  rank: number;
  layer: number;
  toplist: Fighter[];
  ranklist: (RankEntry & { layer: number })[];
}

declare module '../../net/protocol/messages' {
  interface Requests {
    towerRank(fields: object): TowerRanking;
    towerPriority(fields: { list: number[] }): object;
    towerAuto(fields: { auto: number }): object;
    /** The place of the offer, and that of the skill; -1 and -1 take none. */
    towerSkill(fields: { index: number; slot: number }): object;
  }
  interface Pushes {
    climbingTower: TowerInfo;
    climbingTowerChange: Partial<TowerInfo>;
  }
}
