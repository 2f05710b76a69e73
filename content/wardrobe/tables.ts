/*
 * Turns the list of decorations into the wardrobe's config tables, all keyed by the decoration's
 * id. One entry yields a wearable row and an item row, and also an appearance row unless it
 * borrows the look of another item.
 */
import type { WearRow } from '../../src/role/looks/tables';
import type { AppearanceRow, AssetsRow } from '../../src/ui/rows';
import { waysToGifts } from '../battle/chapters';
import { helpPage, silk, words } from '../kit';
import { waysToTitles } from '../realm/stages';
import { entryOf, soldAs } from '../shop/looks';
import { fromLevel } from '../systems';
import { decorations } from './decorations';

/** How players get a look that is not for sale. */
const ways: Record<number, string> = { ...waysToTitles, 10106: '武道大会每周第一名获得', ...waysToGifts };

const ids = decorations.map(({ id }) => id);
/**
 * A skin with like shows that item's appearance. A source text is added only when entryOf finds no
 * shop entry. Days become seconds: 7 * 86_400 = 604_800. The fields of soldAs come late and
 * replace earlier ones of the same name.
 */
const rows: Record<number, WearRow> = Object.fromEntries(
  decorations.map(({ id, type, attrs, days, like }) => [
    id,
    {
      id,
      itemId: id,
      type,
      appearIds: [like ?? id],
      ...(like && { gloryDress: 1, swaps: silk(10) }),
      ...(!entryOf(id) && { desc: words(ways[id] ?? '参与活动获得') }),
      priority: id % 100,
      ...soldAs(id),
      ...(attrs && { attrs }),
      ...(days && { condition: { 10: days * 86_400 } }),
    },
  ]),
);
const items: Record<number, Partial<AssetsRow>> = Object.fromEntries(
  decorations.map(({ id, icon, quality, name }) => [
    id,
    { id, name: words(name), desc: words(name), icon, quality, type: 10, param: id },
  ]),
);
/**
 * Skins with like are left out because their rows point to the other item's appearance.
 */
const looks: Record<number, AppearanceRow> = Object.fromEntries(
  decorations.filter(({ like }) => !like).map(({ id, picture = '', figure }) => [id, { picture, appearance: figure }]),
);

const backgrounds = decorations.filter(({ type }) => type === 200);

/**
 * Bubble 10403 is the third in its list: 104 * 100 + 3. If it were removed, find would give
 * undefined and the key would become that word.
 */
export const tables = {
  FashionConfig: rows,
  AssetsConfig: items,
  AppearanceConfig: looks,
  FashionBgConfig: Object.fromEntries(backgrounds.map(({ id, picture }) => [id, { banner: picture }])),
  FashionBubbleConfig: { [ids.find((id) => id === 10403)!]: { color: 0xf6e6bd } },
  ...helpPage(74, '衣橱说明', [
    '时装、套装、称号、头像、名片背景与足迹都收在这里，获得后可随时更换。',
    '已获得的外观带来的属性一直有效，不必穿在身上。',
    '部分时装可以用染料变换颜色。',
    '标有期限的外观到期后会收回。',
  ]),
  SystemConfig: {
    105: { id: 105, name: words('衣橱'), conditions: fromLevel(3) },
    126: { id: 126, name: words('足迹'), conditions: fromLevel(15) },
  },
};
