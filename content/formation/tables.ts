/*
 * Builds the tables for wings: items, shop links, growth by grade, engraving levels and the two
 * system entries. One list of wings feeds both the item rows and the wing rows, so a wing keeps
 * the same id in each. Grades and engraving levels come from formulas over their number.
 */
import { Item, words } from '../kit';
import { entryOf } from '../shop/looks';
import { fromLevel, inCalendar } from '../systems';

const GRADES = 10;
const MOST_ENCHANT = 20;

/** Wings: name, quality and their special rate. */
const wings = [
  { id: 21001, name: '云鹤羽', says: '洁白如云的鹤羽，轻盈而有力', quality: 4, special: 11 },
  { id: 21002, name: '朱雀焰翼', says: '燃着不灭之火的羽翼', quality: 5, special: 12 },
  { id: 21003, name: '幻蝶', says: '振翅之间，似真似幻', quality: 6, special: 5 },
];

/**
 * Returns an [id, row] pair for Object.fromEntries. The extra fields are spread last and so
 * replace the defaults: wings turn type 1 into 11 and ifShow 1 into 0.
 */
const item = (id: number, called: string, says: string, icon: string, quality: number, more = {}) => [
  id,
  { id, name: words(called), desc: words(says), icon, quality, type: 1, ifShow: 1, ...more },
];

/**
 * Each entry of formationEnchantType also becomes the name of an effect in figures.ts, so a new
 * number there needs a matching figure.
 */
export const tables = {
  AssetsConfig: Object.fromEntries([
    ...wings.map(({ id, name, says, quality }) =>
      item(id, name, says, `wings_${id}`, quality, { type: 11, ifShow: 0 }),
    ),
    item(Item.Feather, '灵羽', '用来提升羽翼的等级', 'item_feather', 3, { param: 10 }),
    item(Item.KingFeather, '羽王翎', '用来提升羽翼的品阶', 'item_feather', 5),
    item(Item.WingScroll, '铭文卷轴', '用来在羽翼上铭刻符文', 'item_talisman', 4),
  ]),
  FormationConfig: Object.fromEntries(
    wings.map(({ id, name, special }) => [
      id,
      {
        id,
        name: words(name),
        shopItemId: entryOf(id),
        appearId: id,
        spAttrs: { [special]: 500 },
        spAttrGrades: { [special]: 100 },
      },
    ]),
  ),
  FormationBaseConfig: {
    formationBasicAttribute: { 1: 200, 2: 20, 3: 8 },
    formationEnchantType: [1, 2, 3, 102, 104],
  },
  FormationGradeConfig: Object.fromEntries(
    Array.from({ length: GRADES }, (_, i) => {
      // Keys start at 1, not 0. Costs and gains grow in proportion: grade 10 needs 1000 exp per
      // row and 20 of Item.KingFeather.
      const grade = i + 1;
      const row = {
        level: 10,
        exp: 100 * grade,
        levelUpCost: { id: Item.Feather, count: 1 },
        gradeUpCost: { id: Item.KingFeather, count: 2 * grade },
        levelUpAttrs: { 1: 30 * grade, 2: 3 * grade, 3: grade },
        attrs: { 101: 60 * grade, 103: 60 * grade, 105: 60 * grade },
      };
      return [grade, row];
    }),
  ),
  FormationEnchantConfig: Object.fromEntries(
    Array.from({ length: MOST_ENCHANT }, (_, i) => {
      // The scroll cost rises at every fourth level: 1 for levels 1 to 3, 2 from level 4, and 6 at
      // level 20.
      const level = i + 1;
      // The probability uses i instead of level, so level 1 starts at the full 10,000. It drops by
      // 500 per level to 2000 at level 17 and stays there.
      const row = {
        attributeParam: 25 * level,
        upgradeCost: [
          { id: Item.WingScroll, count: 1 + Math.floor(level / 4) },
          { id: Item.Gold, count: 300 * level },
        ],
        probability: Math.max(2000, 10_000 - 500 * i),
      };
      return [level, row];
    }),
  ),
  SystemConfig: {
    201: {
      id: 201,
      name: words('羽翼'),
      does: words('用灵羽培养羽翼，属性随之增长。'),
      icon: 'main_icon_fx',
      conditions: fromLevel(4),
      ...inCalendar(4, 'temple', Item.Feather, 20),
    },
    218: { id: 218, name: words('羽翼铭刻'), conditions: fromLevel(12) },
  },
};
