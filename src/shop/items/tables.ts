/*
 * Adds the item tables to the config's types and looks up item rows, undefined if there is none.
 */
import { GameModules } from '../../core/modules/GameModules';
import type { AssetsRow } from '../../ui/rows';
import type { ItemTables } from './rows';

declare module '../../core/config/rows' {
  interface TableColumns {
    'shop/items': ItemTables;
  }
}

export const itemRow = (id: number): AssetsRow | undefined => GameModules.Config.AssetsConfig?.[id];
