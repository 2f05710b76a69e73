import type { AssetsRow } from '../../src/ui/rows';
import { fromLevel } from '../systems';
import { recipeRows } from './recipes';
import { things, useRows, wayRows } from './things';

const NAME = 91_000_000;
const DESCRIPTION = 92_000_000;
const TITLE = 30_031_800;

const rows: Record<number, AssetsRow> = Object.fromEntries(
  things.map(({ called: _called, says: _says, use, ...row }) => [
    row.id,
    {
      name: NAME + row.id,
      desc: DESCRIPTION + row.id,
      icon: '',
      quality: 1,
      type: 1,
      ifShow: 1,
      // Without ways to get it, a tap in the bag uses it at once.
      ...(use && { useType: use.type, itemWay: [] }),
      ...row,
    },
  ]),
);

export const itemTexts: Record<number, string> = Object.fromEntries(
  things.flatMap(({ id, called, says }) => [
    [NAME + id, called],
    [DESCRIPTION + id, says],
  ]),
);

export const tables = {
  AssetsConfig: rows,
  AssetsUseConfig: useRows,
  ShopConfig: recipeRows,
  ItemWayConfig: wayRows,
  AlchemyBaseConfig: { expPillDailyCount: 5, energyPillDailyCount: 3 },
  ConstConfig: { itemQixiText: Array.from({ length: 6 }, (_, i) => TITLE + 50 + i) },
  SystemConfig: {
    104: { id: 104, name: TITLE, icon: 'entry_bag_png', conditions: fromLevel(2) },
  },
};
