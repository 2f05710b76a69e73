import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** A part of the player's strength, as the tower offers it. */
export interface TowerSkill {
  id: number;
  attrs: { id: number; value: number }[];
  quality: number;
}

export interface ClimbingTables {
  TowerConfig: Rows<{ monsterId: number; firstRewards: Stack[]; rewards: Stack[] }>;
  TowerRewardConfig: Rows<{ id: number; rewards: Stack[] }>;
  TowerSkillConfig: Rows<TowerSkill>;
  TowerBaseConfig: {
    /** Attributes that the automatic choice can prefer. */
    selectAttr: number[];
    /** So many skills fit, and the floor from which each place is open. */
    attrCount: number;
    attrCond: number[];
    /** After so many floors skills are offered, and so many. */
    offerEvery: number;
    offerCount: number;
  };
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/climbing': ClimbingTables;
  }
}
