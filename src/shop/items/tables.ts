import { GameModules } from '../../core/modules/GameModules';
import type { AssetsRow } from '../../ui/neighbours';
import type { ItemTables } from './rows';

export const itemTables = (): Partial<ItemTables> => GameModules.Config as unknown as Partial<ItemTables>;
export const itemRow = (id: number): AssetsRow | undefined => itemTables().AssetsConfig?.[id];
