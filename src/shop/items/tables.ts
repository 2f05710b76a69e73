import { GameModules } from '../../core/modules/GameModules';
import type { AssetsRow, Condition, Stack } from '../../ui/neighbours';

/** An item that comes back with time. */
export interface RefreshRow {
  id: number;
  countMax: number;
  /** Seconds for one. */
  time: number;
}

export interface RecipeRow {
  id: number;
  tab: number;
  /** The first one is the material. */
  cost: Stack[];
  rewards: Stack[];
  showConds: Condition[];
}

interface Tables {
  AssetsConfig: Record<number | string, AssetsRow | undefined>;
  AssetsUseConfig: Record<
    number,
    { type: number; rewards?: Stack[]; limit?: number; conditions?: Condition[] } | undefined
  >;
  AssetsRefreshConfig: Record<number | string, RefreshRow | undefined>;
  ShopConfig: Record<number, RecipeRow>;
  AlchemyBaseConfig: { expPillDailyCount: number; energyPillDailyCount: number };
  AlchemyElixirConfig: Record<number, { subType: number } | undefined>;
}

export const itemTables = (): Partial<Tables> => GameModules.Config as unknown as Partial<Tables>;
export const itemRow = (id: number): AssetsRow | undefined => itemTables().AssetsConfig?.[id];
