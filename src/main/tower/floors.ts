import { CardPrivilege } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import type { Stack } from '../../ui/rows';

export interface FloorRow {
  /** The realm stage required for the floor. */
  roleStageId: number;
  monsterId: number;
  rewards: Stack[];
  cleanoutRewards: Stack[];
  /** Price in jade of each sweep per day. */
  cleanoutCost: number[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'main/tower/floors': {
      DemonBossConfig?: Record<number, FloorRow>;
      /** `show`: the minimum number of listed floors, and the number shown above the last completed one. */
      DemonBossBaseConfig?: { show: [least: number, ahead: number]; cleanoutNum?: number };
    };
  }
}

const base = (): number => GameModules.Config.DemonBossBaseConfig?.cleanoutNum ?? 0;

/** Maximum number of sweeps per day. */
export const getMaxTimes = (): number =>
  registry.get('ShopModel')?.getPrivilegeAddMaxNum(CardPrivilege.TowerSweeps, base()) ?? base();

/** Price of the next sweep. Additional sweeps from privileges cost as much as the last one. */
export function sweepCost({ cleanoutCost }: FloorRow, done: number): number | undefined {
  return done >= base() ? cleanoutCost.at(-1) : cleanoutCost[done];
}
