/*
 * Builds the tables for the companions: their items, attributes, ranks, help page and system
 * entry. One short list of companions feeds both the item rows and the attribute rows, so their
 * ids agree.
 */
import { helpPage, Item, words } from '../kit';
import { entryOf } from '../shop/looks';
import { fromLevel, inCalendar } from '../systems';

/**
 * Rows are made for ranks 1 to 12.
 */
const RANKS = 12;

/** Companions with their quality and the attribute that each one raises. */
const spirits = [
  { id: 24001, quality: 4, attr: 102 },
  { id: 24002, quality: 4, attr: 103 },
  { id: 24003, quality: 5, attr: 101 },
  { id: 24004, quality: 5, attr: 104 },
  { id: 24005, quality: 6, attr: 106 },
  { id: 24006, quality: 6, attr: 105 },
];

/**
 * Matched to the companions by position, so both lists must keep the same order and length.
 */
const names = ['莲灵', '炎灵', '铃灵', '月灵', '潮灵', '叶灵'];

/**
 * Returns a pair of key and row for Object.fromEntries. Companions pass 0 and 12 for the last two
 * values, and the materials keep the defaults of 1.
 */
const item = (id: number, called: string, says: string, icon: string, quality: number, ifShow = 1, type = 1) => [
  id,
  { id, name: words(called), desc: words(says), icon, quality, type, ifShow },
];

export const tables = {
  AssetsConfig: Object.fromEntries([
    ...spirits.map(({ id, quality }, i) =>
      item(id, names[i], `与你结伴而行的${names[i]}`, `spirit_${id}`, quality, 0, 12),
    ),
    item(Item.SpiritDew, '灵露', '用来培养灵伴', 'item_elixir', 3),
    item(Item.SpiritCrystal, '灵晶', '用来提升灵伴的阶位', 'item_crystal', 5),
  ]),
  SpiritConfig: Object.fromEntries(
    spirits.map(({ id, attr }) => [
      id,
      { id, attrs: { [attr]: 200 }, gradeAttrs: { [attr]: 50 }, appearId: id, shopItemId: entryOf(id), showType: 1 },
    ]),
  ),
  SpiritGradeConfig: Object.fromEntries(
    Array.from({ length: RANKS }, (_, i) => {
      const rank = i + 1;
      // The full attributes are the sum of what the earlier ranks added: zero at rank 1, and 400,
      // 40 and 16 at rank 3. Change them together with addAttrs.
      const row = {
        fullAttrs: { 1: 200 * i, 2: 20 * i, 3: 8 * i },
        addAttrs: { 1: 200, 2: 20, 3: 8 },
        addLevelAttrs: { 1: 20, 2: 2, 3: 1 },
        levelConsume: { id: Item.SpiritDew, count: rank },
        gradeConsume: { id: Item.SpiritCrystal, count: rank },
      };
      return [rank, row];
    }),
  ),
  ...helpPage(20, '灵伴说明', [
    '用灵露培养灵伴，每级都会提高属性；满级后用灵晶升阶。',
    '所有灵伴共用同一个阶位，更换灵伴不会失去培养成果。',
    '只有正在相伴的灵伴会带来它自己的属性，阶位越高，属性越多。',
  ]),
  SystemConfig: {
    213: {
      id: 213,
      name: words('灵伴'),
      does: words('用灵露培养灵伴，它会一直陪着你。'),
      icon: 'main_icon_fb',
      conditions: fromLevel(8),
      ...inCalendar(5, 'island', Item.SpiritDew, 20),
    },
  },
};
