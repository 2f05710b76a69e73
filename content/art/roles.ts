/*
 * Draws badges and name scrolls for the kung-fu types, and buttons for the two genders. `WAYS`
 * drives the first two: the position of a row gives the number in its picture names, so moving a
 * row renames its pictures. A row yields two badges with the same drawing and two scrolls that
 * differ in paper colour.
 */
import { round } from '../rigs/ink';
import { brushed, fade, type Picture, path, picture } from './draw';
import { circle, form, GOLD, GOLD_DARK, group, INK, PAPER, pen, RED, WOOD } from './forms';
import { itemDrawing } from './items';

/** The kung-fu types: symbol, name and badge colours. */
const WAYS = [
  ['sword', '剑宗', '#e0eff8', '#86b5d6'],
  ['fan', '羽扇', '#dff1e8', '#86c0a8'],
  ['bow', '长弓', '#fdeed2', '#e6b568'],
  ['staff', '法杖', '#f0e5f9', '#b694d6'],
  ['pill', '丹道', '#fde7d6', '#eb9f6c'],
  ['talisman', '符道', '#fcf3d0', '#e8c65a'],
  ['drum', '音律', '#fde2da', '#e58c78'],
  ['gem_green', '灵修', '#e4f3de', '#92c47f'],
] as const;

/**
 * The item is scaled by 0.75 and shifted so that its point 44, 44 lands at 17 + 33 = 50 and 16 +
 * 33 = 49, the centre of the badge's face.
 */
function badge(name: string, [thing, , light, dark]: (typeof WAYS)[number]): Picture {
  const ground = fade(light, dark);
  return picture(name, 100, 100, [
    ground.def,
    circle(50, 53, 46, { fill: '#2a1c3a', opacity: 0.16 }),
    circle(50, 49, 46.5, { fill: GOLD_DARK }),
    circle(50, 49, 45, { fill: '#fff3cf' }),
    circle(50, 49, 40, { fill: ground.paint }),
    group('translate(17 16) scale(0.75)', itemDrawing(thing)),
  ]);
}

/** The name of a kung-fu type on a hanging scroll. */
const scroll = (name: string, [first, second]: string, paper = PAPER): Picture =>
  picture(name, 84, 196, [
    pen('M42 2 L26 16 M42 2 L58 16', GOLD, 3),
    form('M14 20 H70 V172 H14 Z', paper, 'M14 20 H70 V32 H14 Z'),
    pen('M20 36 V160 M64 36 V160', RED, 1.8, 0.5),
    brushed(first, 42, 88, 52, { fill: INK }),
    brushed(second, 42, 146, 52, { fill: INK }),
    ...[20, 172].map((y) => form(`M4 ${y - 6} H80 V${y + 6} H4 Z`, WOOD, `M4 ${y} H80 V${y + 8} H4 Z`)),
    pen('M42 180 V192', RED, 4),
  ]);

const ways = WAYS.flatMap((way, i) => [
  badge(`ui_mg_bm_${i + 1}`, way),
  badge(`ui_mg_bm_${i + 1}_s`, way),
  scroll(`kungfu_name_${i + 1}`, way[1]),
  scroll(`kungfu_name_${i + 1}_a`, way[1], '#fbe3a6'),
]);

/**
 * `ring` is the centre of a circle with radius 16, and `d` is the rest of the sign, which has to
 * start at its rim: for female 37 + 16 = 53, and the stem begins at 54.
 */
const SIGNS = {
  male: { color: '#4f86ad', light: '#cfe3f2', d: 'M55 35 L66 23 M54 22 H67 V35', ring: [40, 50] },
  female: { color: '#cf6680', light: '#f8dbe1', d: 'M44 54 V74 M34 64 H54', ring: [44, 37] },
} as const;

/**
 * A chosen button swaps the tones, with a cream sign on the full colour, and its name ends in 1;
 * the other one ends in 2.
 */
const gender = (name: keyof typeof SIGNS, chosen: boolean): Picture => {
  const { color, light, d, ring } = SIGNS[name];
  const [x, y] = ring;
  const sign = chosen ? '#fffaf0' : color;
  return picture(`creat_bm_gender_${name}_${chosen ? 1 : 2}`, 88, 88, [
    circle(44, 47, 40, { fill: '#2a1c3a', opacity: 0.16 }),
    form(round(44, 43, 39), chosen ? color : light),
    circle(44, 43, 34.5, { fill: 'none', stroke: '#fffaf0', strokeWidth: 2.5, opacity: 0.7 }),
    circle(x, y, 16, { fill: 'none', stroke: sign, strokeWidth: 7 }),
    path(d, { fill: 'none', stroke: sign, strokeWidth: 7, strokeLinecap: 'round', strokeLinejoin: 'round' }),
  ]);
};

export const roles: Picture[] = [
  ...ways,
  ...[true, false].flatMap((chosen) => [gender('male', chosen), gender('female', chosen)]),
];
