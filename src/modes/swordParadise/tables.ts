/*
 * Describes the config tables of this mode and adds them to the common TableColumns, so that reads
 * through Config are checked by the compiler.
 */
import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

export interface SwordParadiseTables {
  SwordParadiseBaseConfig: { bossId: number; rewardShow: Stack[]; dailyChallengeNum: number };
  SwordParadiseConfig: Rows<{ id: number; damage: number; rewards: Stack[] }>;
  SwordParadiseRankRewardConfig: Rows<{ rankMin: number; rankMax: number; rewards: Stack[]; rankShow: string }>;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/swordParadise': SwordParadiseTables;
  }
}
