import { Item, words } from '../kit';
import { entryOf } from '../shop/looks';
import { fromLevel, inCalendar } from '../systems';

const NAME = 91_000_000;
const GRADES = 10;
const MOST_ENCHANT = 20;

/** Wings: name, quality and the rate that only they raise. */
const wings = [
  { id: 21001, quality: 4, special: 11 },
  { id: 21002, quality: 5, special: 12 },
  { id: 21003, quality: 6, special: 5 },
];

const item = (id: number, icon: string, quality: number, more = {}) => [
  id,
  { id, name: NAME + id, desc: NAME + 1_000_000 + id, icon, quality, type: 1, ifShow: 1, ...more },
];

export const tables = {
  AssetsConfig: Object.fromEntries([
    ...wings.map(({ id, quality }) => item(id, `wings_${id}`, quality, { type: 11, ifShow: 0 })),
    item(Item.Feather, 'item_feather', 3, { param: 10 }),
    item(Item.KingFeather, 'item_feather', 5),
    item(Item.WingScroll, 'item_talisman', 4),
  ]),
  FormationConfig: Object.fromEntries(
    wings.map(({ id, special }) => [
      id,
      {
        id,
        name: NAME + id,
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
      const level = i + 1;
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
      icon: 'main_icon_fx',
      conditions: fromLevel(4),
      ...inCalendar(4, 'temple', Item.Feather, 20),
    },
    218: { id: 218, name: words('羽翼铭刻'), conditions: fromLevel(12) },
  },
};
