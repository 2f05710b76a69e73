/*
 * Derives all rows for suits from three short lists: `normal`, `changing` and `pair`. Variants are
 * nested by suit and then by colour or level, and they refer to clothes, skills and items by
 * computed ids. The same helpers, such as `bodyOf` and `PAIR_SKILL + level`, make both the
 * references and the rows they point to, so numbering has to change in the helper. Everything is
 * computed while the module loads, so the constants must stand above their first use.
 */
import type { SuitRow, VariantRow, WearRow } from '../../src/role/looks/tables';
import { lookOfSkill } from '../battle/skills';
import { byId, Item, words } from '../kit';
import { dyeColors } from '../rigs/looks';
import { clothesIcon, clothesId, faceOf, nameOfPiece, piecesOf, styles } from './clothes';

/**
 * The same number as the type of kind 3 in `kinds`. `bodyOf`, `levels` and the body rows rely on
 * that match.
 */
const BODY = 303;

/** Each style has a second colour, which needs dye. */
const normal = styles.map((style, i) => ({
  id: 28101 + i,
  name: `${style}行`,
  colors: [
    { name: `${style}·本色`, style: i, star: 1 + (i % 3) },
    { name: `${style}·染色`, style: i + 5, star: 2, cost: { id: Item.Dye, count: 10 + 5 * i } },
  ],
}));

/** A suit that changes its colour while it is worn. */
const CHANGING = 28201;
/**
 * The position is the colour id. It selects the entry of `dyeColors` and sets the price, so a new
 * colour belongs at the end.
 */
const changing = [
  { name: '流光·翠', style: 10 },
  { name: '流光·枫', style: 11 },
  { name: '流光·霜', style: 12 },
];

/** Two matching suits. Each level has its own body piece. */
const LEVELS = 6;
/**
 * `partner` must point both ways, `skill` must be a key of `ownSkills`, and `attr` is an index
 * into `ATTRIBUTES`.
 */
const pair = [
  { id: 28301, partner: 28302, name: '比翼双飞', style: 13, attr: 1, skill: 5511 },
  { id: 28302, partner: 28301, name: '连枝同心', style: 14, attr: 2, skill: 5512 },
];
/**
 * Suit 28301 at level 2 gives 303000 + 100 + 2 = 303102. This stays clear of the ordinary bodies,
 * which end at 303015, as long as the suit id does not end in 00.
 */
const bodyOf = (suit: number, level: number): number => BODY * 1000 + (suit % 100) * 100 + level;

/** The common skill of the pair, which grows with their stars. */
const PAIR_SKILL = 5501;
/**
 * Level 0 promises 120% damage and 5% healing, level 5 promises 170% and 10%.
 */
const pairDesc = (level: number): number => words(`造成${120 + 10 * level}%伤害，并恢复自己${5 + level}%生命`);

/** The skill of each suit of the pair. */
const ownSkills: Record<number, [name: string, does: string, like: number]> = {
  5511: ['比翼', '造成110%伤害', 5012],
  5512: ['连枝', '造成90%伤害，并恢复自己4%生命', 5044],
};

/**
 * Returns a pair of key and row for `Object.fromEntries`. The effect, the word picture and the
 * icon are borrowed from the skill `like`. The action id is the skill id with a zero added: 5511
 * leads to 55110.
 */
const skillOf = (id: number, like: number, skillName: number, desc: number) => {
  const { effectId, wordPic } = lookOfSkill(like);
  return [id, { id, skillName, desc, icon: `skill_${like}`, tagIcons: [], effectId, wordPic, actions: [id * 10] }];
};

/**
 * The common skill takes the ids 5501 to 5506, one per level. With more than ten levels it would
 * run into 5511, and the later entry would replace it.
 */
export const suitSkills = Object.fromEntries([
  ...Array.from({ length: LEVELS }, (_, level) =>
    skillOf(PAIR_SKILL + level, 5014, words('心有灵犀'), pairDesc(level)),
  ),
  ...Object.entries(ownSkills).map(([id, [name, does, like]]) => skillOf(Number(id), like, words(name), words(does))),
]);

/** The effect of a suit at each star level. */
const ATTRIBUTES = ['', '生命', '攻击'];
/**
 * Levels count from 0, so the first one already gives 800 and the sixth 4800.
 */
const gainAt = (level: number): number => 800 * (level + 1);
/**
 * Attribute 1 at level 2 reads "生命 +2400". It uses the same `gainAt` as the real attributes, so
 * text and effect agree.
 */
const starText = (attr: number, level: number): number => words(`${ATTRIBUTES[attr]} +${gainAt(level)}`);

type Rows<Row> = Record<number, Row>;

/**
 * The index in this list is the gender. `iconOfSuit` builds on the first name, so the order
 * matters.
 */
const banner = (style: number): string[] => [`style_banner_${style}`, `style_banner_${style}_nv`];

/**
 * `isSuit` separates the three sorts: 0 for normal, 1 for the pair, 2 for the changing one. The
 * pair has no `attrs` here because its attributes grow by level in `levels`.
 */
export const suits: Rows<SuitRow> = byId([
  ...normal.map(({ id, name }, i) => ({
    id,
    isSuit: 0,
    name: words(name),
    banner: banner(i),
    attrs: { 1: 500 + 100 * i },
    priority: i + 4,
    getDesc: words('集齐全部部件后获得'),
  })),
  {
    id: CHANGING,
    isSuit: 2,
    name: words('流光溢彩'),
    banner: banner(changing[0].style),
    attrs: { 2: 200 },
    priority: 2,
    bg: 'poster_lake_png',
  },
  ...pair.map(({ id, style, name }) => ({
    id,
    isSuit: 1,
    name: words(name),
    banner: banner(style),
    priority: 3,
    bg: 'poster_temple_png',
    getDesc: words('参与活动获得'),
  })),
]);

type Variants = Rows<Rows<VariantRow>>;

/**
 * Colour 0 has no cost, and colour 1 is the style five places further on. For suit 28103 these are
 * styles 2 and 7, and the second costs 20 dye.
 */
export const colors: Variants = Object.fromEntries(
  normal.map(({ id, colors }) => [
    id,
    Object.fromEntries(
      colors.map(({ name, style, star, cost }, colorId) => [
        colorId,
        {
          id,
          colorId,
          name: words(name),
          icon: `style_${style}`,
          star,
          cost,
          fashionIds: piecesOf(style),
        },
      ]),
    ),
  ]),
);

/**
 * The three colours cost 30, 40 and 50 dye. `slice(1)` drops the first character of the dye
 * colour.
 */
export const changingColors: Variants = {
  [CHANGING]: Object.fromEntries(
    changing.map(({ name, style }, colorId) => [
      colorId,
      {
        id: CHANGING,
        colorId,
        name: words(name),
        icon: `style_${style}`,
        colorIcon: `dye_${colorId}`,
        color: dyeColors[colorId].slice(1),
        star: 3,
        cost: { id: Item.Dye, count: 30 + 10 * colorId },
        fashionIds: piecesOf(style),
      },
    ]),
  ),
};

/**
 * The level also serves as `colorId`. The ordinary body is swapped for the one of this level: for
 * suit 28301 the piece 303014 becomes 303100 at level 0 and 303105 at level 5, while the other
 * three pieces stay the same.
 */
export const levels: Variants = Object.fromEntries(
  pair.map(({ id, partner, style, attr, skill }) => [
    id,
    Object.fromEntries(
      Array.from({ length: LEVELS }, (_, level) => [
        level,
        {
          id,
          colorId: level,
          level,
          icon: `style_${style}`,
          attrs: { [attr]: gainAt(level) },
          desc: starText(attr, level),
          skillId: skill,
          cpSkill: PAIR_SKILL + level,
          cpSkillDesc: pairDesc(level),
          cpDressId: partner,
          consumes: [
            { id: Item.Silk, count: 5 * (level + 1) },
            { id: Item.Dye, count: 10 },
          ],
          fashionIds: piecesOf(style).map((piece) => (piece === clothesId(BODY, style) ? bodyOf(id, level) : piece)),
        },
      ]),
    ),
  ]),
);

/** The bodies of the pair, by level. */
const bodies = pair.flatMap(({ id, style }) =>
  Array.from({ length: LEVELS }, (_, level) => ({ id: bodyOf(id, level), style })),
);

/** Clothes that belong to a suit. They are not listed separately. */
export const bodyRows: Rows<WearRow> = byId(
  bodies.map(({ id, style }) => ({
    id,
    itemId: id,
    type: BODY,
    appearIds: [0, 1].map((gender) => faceOf(style, gender) + 3),
    swaps: [{ id: Item.Silk, count: 6 }],
    showType: 0,
  })),
);

/**
 * All levels of a body share the name and icon of the ordinary piece, such as 比翼喜服 for style 13.
 * `nameOfPiece` throws if no such piece exists, so the style must be in the list of clothes.
 */
export const bodyItems = byId(
  bodies.map(({ id, style }) => {
    const name = words(nameOfPiece(clothesId(BODY, style)));
    return { id, name, desc: name, icon: clothesIcon(BODY, style), quality: 7, type: 10, param: id };
  }),
);
