/*
 * Assembles the item, use, recipe and source tables together with a few constants and two system
 * entries into one object. Text passes through `words`, which registers it and returns its id.
 */
import type { AssetsRow } from '../../src/ui/rows';
import { words } from '../kit';
import { fromLevel } from '../systems';
import { recipeRows } from './recipes';
import { BOXES, things, useRows, wayRows } from './things';

/**
 * Used directly as a text id. It lies below the range in which `words` creates ids, so the two
 * cannot collide.
 */
const TITLE = 30_031_800;

/**
 * The item's own fields are spread last and beat the defaults: the golden chest keeps quality 7
 * and a pill keeps type 8.
 */
const rows: Record<number, AssetsRow> = Object.fromEntries(
  things.map(({ called, says, use, ...row }) => [
    row.id,
    {
      name: words(called),
      desc: words(says),
      icon: '',
      quality: 1,
      type: 1,
      ifShow: 1,
      // Items without listed sources are used immediately when tapped in the bag.
      ...(use && { useType: use.type, itemWay: [] }),
      ...row,
    },
  ]),
);

export const tables = {
  AssetsConfig: rows,
  AssetsUseConfig: useRows,
  ShopConfig: recipeRows,
  ItemWayConfig: wayRows,
  AlchemyBaseConfig: { expPillDailyCount: 5, energyPillDailyCount: 3 },
  ConstConfig: {
    itemQixiText: [
      '愿得一心人，白首不相离',
      '山有木兮木有枝，心悦君兮君不知',
      '今夕何夕，见此良人',
      '且将新火试新茶，诗酒趁年华',
      '海内存知己，天涯若比邻',
      '人间烟火，山河远阔，皆是同行',
    ].map(words),
  },
  SystemConfig: {
    [BOXES]: { id: BOXES, name: words('宝箱'), conditions: fromLevel(1) },
    104: {
      id: 104,
      name: TITLE,
      does: words('得到的物品都在这里，亮着红点的可以马上使用。'),
      icon: 'entry_bag_png',
      conditions: fromLevel(2),
    },
  },
};
