/*
 * Joins clothes, suits, portraits and dyeing materials into the tables of the wardrobe. The rows
 * for portraits, starting clothes and star levels are made here, the others come ready from the
 * neighbouring modules. Wearable things need a row in `FashionConfig` and an item of the same id
 * in `AssetsConfig`, so both are filled from the same lists. Where rows are spread together, a
 * repeated id would silently replace the earlier row.
 */
import { GUARD_HEAD } from '../../src/modes/island/constants';
import type { WearRow } from '../../src/role/looks/tables';
import type { AppearanceRow } from '../../src/ui/rows';
import { words } from '../kit';
import { soldAs } from '../shop/looks';
import { cardClothes, clothesItems, clothesRows, faceOf, piecesOf } from './clothes';
import { bodyItems, bodyRows, changingColors, colors, levels, suitSkills, suits } from './suits';

/** The default portrait of all players. */
const FIRST_HEAD = 11301;
/**
 * The type that marks a wearable row as a portrait, next to the types of clothes.
 */
const HEAD = 102;
/**
 * Covers 11301 to 11312 without the head of the guard. Names, icons and tabs go by the position
 * after this filter, not by the id.
 */
const heads = Array.from({ length: 12 }, (_, i) => FIRST_HEAD + i).filter((id) => id !== GUARD_HEAD);

/** The portraits in the order of their ids: people, then animals. */
const people = [
  '无名少侠',
  '青云少侠',
  '桃花女侠',
  '金冠公子',
  '紫衣射手',
  '双髻舞姬',
  '山野猎人',
  '斗笠渔人',
  '小和尚',
];
/**
 * These follow the people, so their positions start at 9, and `headRows` puts them on tab 2.
 */
const animals = ['赤狐', '玉兔'];
/**
 * Has to supply one name for each id in `heads`, in the same order.
 */
const headNames = [...people, ...animals].map((name) => words(`${name}头像`));

/** Portraits that are neither free nor for sale come from a box. */
const IN_BOX = [11306, 11307];

const headRows: Record<number, WearRow> = Object.fromEntries(
  heads.map((id, i) => [
    id,
    {
      id,
      itemId: id,
      type: HEAD,
      appearIds: [id],
      tab: i < people.length ? 1 : 2,
      ...soldAs(id),
      ...(IN_BOX.includes(id) && { desc: words('打开霓裳匣，可以选它') }),
    },
  ]),
);
/**
 * The first portrait has its id in the icon name, the later ones their position, as in `head_1`.
 * `headPictures` follows the same rule, and both must change together.
 */
const headItems = heads.map((id, i) => [
  id,
  { id, name: headNames[i], desc: headNames[i], icon: i ? `head_${i}` : `head_${id}`, quality: 4, type: 10 },
]);
const headPictures: Record<number, AppearanceRow> = Object.fromEntries(
  heads.map((id, i) => [id, { picture: i ? `head_${i}` : `head_${FIRST_HEAD}` }]),
);

/** The initial style of each kung-fu type. */
const genders = [1, 2, 3, 4].map((id) => [
  id,
  Object.fromEntries(
    [0, 1].map((gender) => [
      gender,
      {
        id,
        gender,
        subJob: gender,
        faceShow: faceOf(id - 1, gender),
        initShows: piecesOf(id - 1),
        ifShow: 1,
        bg: 'scene_hall',
        emptyBg: 'scene_hall',
        sound: 'bgm_role',
        color: 0x2f2a24,
      },
    ]),
  ),
]);

/** The initial clothes, which count as a suit. */
const INITIAL_SUIT = 28000;
/**
 * Nested by kung-fu type, gender and colour, with 0 as the single colour. Type 1 wears style 0,
 * hence `id - 1`. The colour row of the initial suit lists no clothes, and the pieces are found
 * here instead.
 */
const startingClothes = [1, 2, 3, 4].map((id) => [
  id,
  Object.fromEntries(
    [0, 1].map((subJob) => [
      subJob,
      {
        0: {
          id,
          subJob,
          name: words('初入江湖'),
          icon: `style_${id - 1}`,
          banner: `style_banner_${id - 1}${subJob ? '_nv' : ''}`,
          fashionIds: piecesOf(id - 1),
        },
      },
    ]),
  ),
]);
/**
 * Levels 0 to 20. Five levels share an icon: 1 to 5 show `stars_1`, 16 to 20 show `stars_4`, and
 * level 0 alone shows `stars_0`.
 */
const stars = Array.from({ length: 21 }, (_, star) => [
  star,
  { attrs: { 1: 100 * star, 2: 10 * star }, icon: `stars_${Math.ceil(star / 5)}`, gradeId: words(`${star}`) },
]);

/**
 * Turns `style_banner_10` into `suit_10`. The initial suit is not in `suits`, so it falls back to
 * the robe.
 */
const iconOfSuit = (id: number): string => suits[id]?.banner?.[0].replace('style_banner', 'suit') ?? 'item_robe';

/** Items for dyeing and upgrading suits. */
const materials = Object.fromEntries(
  (
    [
      [118, '染料', 'dye', 4],
      [801, '冰蚕丝', 'silk', 5],
      [800, '天衣谱', 'scroll', 6],
    ] as const
  ).map(([id, called, icon, quality]) => [
    id,
    {
      id,
      name: words(called),
      desc: words('用于时装染色与升星'),
      icon: `item_${icon}`,
      quality,
      type: 1,
      ifShow: 1,
    },
  ]),
);

/**
 * The fallback serves the initial suit, which `tables` adds by hand.
 */
const nameOf = (suit: number): number => suits[suit]?.name ?? words('初入江湖');

/**
 * The initial suit is written out in each table that needs it, since the imported rows do not
 * contain it. `Object.keys` returns strings, so the suit ids are turned back into numbers before
 * they become item ids. Suits of the pair get quality 7, all others 6.
 */
export const tables = {
  FashionConfig: { ...clothesRows, ...bodyRows, ...headRows },
  AssetsConfig: {
    ...clothesItems,
    ...cardClothes,
    ...bodyItems,
    ...Object.fromEntries(headItems),
    ...Object.fromEntries(
      [INITIAL_SUIT, ...Object.keys(suits).map(Number)].map((id) => [
        id,
        {
          id,
          name: nameOf(id),
          desc: nameOf(id),
          icon: iconOfSuit(id),
          quality: suits[id]?.isSuit === 1 ? 7 : 6,
          type: 100,
          useType: 105,
        },
      ]),
    ),
    ...materials,
  },
  AppearanceConfig: headPictures,
  SkillConfig: suitSkills,
  RoleGenderConfig: Object.fromEntries(genders),
  FashionDressConfig: {
    [INITIAL_SUIT]: { id: INITIAL_SUIT, isSuit: 0, name: words('初入江湖'), banner: [], priority: 1 },
    ...suits,
  },
  FashionColorConfig: {
    [INITIAL_SUIT]: { 0: { id: INITIAL_SUIT, colorId: 0, star: 0, fashionIds: [] } },
    ...colors,
  },
  FashionChangeColorConfig: changingColors,
  FashionDressLevelConfig: levels,
  FashionColorPlayerConfig: Object.fromEntries(startingClothes),
  FashionColorAttrConfig: Object.fromEntries(stars),
  FashionBaseConfig: {
    planCount: 3,
    itemEffect: [],
    generalLevelConsume: { 801: 2 },
    fashionColorGradeMin: 2,
    fashionColorGradeAdd: 1,
  },
};
