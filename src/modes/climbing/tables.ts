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
    /** Attributes available for priorities. */
    selectAttr: number[];
    /** Number of skill slots, and the floor that unlocks each. */
    attrCount: number;
    attrCond: number[];
    /** Number of floors between two skill choices, and number of offered skills. */
    offerEvery: number;
    offerCount: number;
  };
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/climbing': ClimbingTables;
  }
}
