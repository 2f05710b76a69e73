/*
 * Draws the small pictures for mounts, their skills and materials, the summoning cards, two skies
 * and the chat banner, and collects them in one list when the module loads. Mount pictures follow
 * the entries of kinds, while materials, skills and cards follow the tables in this module. The
 * keys of these tables become part of the picture names, so renaming a key renames its picture.
 */
import { mountDrawing } from '../art/companions';
import { box, brushed, circle, fade, glow, group, oval, type Picture, path, picture } from '../art/draw';
import { form, GOLD, GOLD_DARK, glint, pen } from '../art/forms';
import { kinds } from './kinds';

/**
 * The side of the square pictures. The shapes below are drawn in fixed coordinates for 88, so a
 * different size needs new paths as well.
 */
const SIZE = 88;

/**
 * Each key is the full picture name, and its shapes are painted in list order, base first and
 * highlights or lines on top.
 */
const things = {
  item_wind_stone: [
    form('M20 36 L38 14 L66 20 L76 46 L60 74 L28 72 L12 52 Z', '#8fc7c0', 'M66 18 L80 46 L62 78 L26 76 Q60 66 62 20 Z'),
    pen('M26 46 Q40 34 54 42 Q64 48 56 55 Q48 58 48 50 M30 58 Q40 52 46 60', '#f4fffb', 5),
    glint('M28 34 L38 22'),
  ],
  item_mount_token: [
    form('M30 10 H58 L70 24 V70 Q44 86 18 70 V24 Z', GOLD, 'M58 8 L74 24 V72 Q58 84 42 84 Q64 66 56 8 Z'),
    form('M34 20 H54 L61 29 V65 Q44 74 27 65 V29 Z', '#3e8e7e'),
    pen('M34 50 Q36 40 44 44 Q50 34 56 44 Q62 50 54 54 H36 Q30 54 34 50 Z', '#fdf9ef', 3.5),
    pen('M44 10 V4', GOLD_DARK, 4),
  ],
};

/** The sky behind a mount, with the height of its place. */
function heaven(name: string, high: number): Picture {
  const sky = fade('#a9d6e4', '#dceee6', '#fdf3da');
  const light = glow('#fffdf0', '#fffdf0');
  // Drawn around x with a flat base 20 below y. The lowest cloud, at size 1.9, spans about 169 to
  // 515 of the 680 width.
  const cloud = (x: number, y: number, size: number, opacity: number): string =>
    group(
      `translate(${x} ${y}) scale(${size})`,
      path('M-90 20 Q-110 -6 -74 -10 Q-66 -40 -28 -28 Q-6 -54 28 -32 Q62 -44 70 -12 Q108 -8 92 20 Z', {
        fill: '#ffffff',
        opacity,
      }),
    );
  // Vertical positions are fractions of high, so both heights keep the same composition: the first
  // ridge starts at about 245 for 340 and at 216 for 300. Cloud sizes and the radius of the light
  // don't scale. The clouds come last so that the low ones cover the foot of the mountains.
  return picture(name, 680, high, [
    sky.def,
    light.def,
    box(0, 0, 680, high, 16, { fill: sky.paint }),
    circle(340, high * 0.52, 230, { fill: light.paint }),
    path(
      `M0 ${high * 0.72} L120 ${high * 0.5} L210 ${high * 0.7} L300 ${high * 0.58} L400 ${high * 0.76} V${high} H0 Z`,
      {
        fill: '#8fbfb4',
        opacity: 0.4,
      },
    ),
    path(`M300 ${high * 0.8} L460 ${high * 0.54} L560 ${high * 0.72} L680 ${high * 0.5} V${high} H300 Z`, {
      fill: '#7fb0ac',
      opacity: 0.42,
    }),
    cloud(110, high * 0.24, 0.9, 0.85),
    cloud(590, high * 0.34, 0.7, 0.75),
    cloud(70, high * 0.84, 1.2, 0.9),
    cloud(620, high * 0.88, 1.3, 0.92),
    cloud(340, high * 0.95, 1.9, 0.95),
  ]);
}

/**
 * The single character is drawn as the picture itself, and the two colours form the background
 * from light to deep.
 */
const skillWords: Record<string, [word: string, light: string, deep: string]> = {
  sword: ['剑', '#cfe6f2', '#4c7fa8'],
  cloud: ['云', '#fdf3da', '#c99a4a'],
  gourd: ['壶', '#f2dca4', '#a8642c'],
  leaf: ['叶', '#d6ecb8', '#4f8a4a'],
  lotus: ['莲', '#f8d0cc', '#b04a5a'],
  scroll: ['图', '#d4d4f4', '#5a5a9e'],
};

const skill = (kind: string, [word, light, deep]: string[]): Picture => {
  const air = fade(light, deep);
  // The frame is inset by 2 because half of its stroke, 1.5, lies outside the box and would be cut
  // off at the edge. The character is painted twice, the dark copy first and 2 units to the right
  // and down, which gives it a shadow.
  return picture(`mount_skill_${kind}`, SIZE, SIZE, [
    air.def,
    box(2, 2, SIZE - 4, SIZE - 4, 14, { fill: air.paint, stroke: '#2a2f3a', strokeWidth: 3 }),
    oval(44, 66, 30, 9, { fill: '#ffffff', opacity: 0.25 }),
    brushed(word, 46, 63, 50, { fill: '#2a2f3a', opacity: 0.45 }),
    brushed(word, 44, 61, 50, { fill: '#fffaf0' }),
  ]);
};

/** By quality: the background of a mount that can be summoned. */
const cards: Record<number, [light: string, deep: string, rim: string]> = {
  3: ['#eef6ff', '#c4dcf2', '#4c7fb4'],
  4: ['#f6eeff', '#dcc8f0', '#7d57a8'],
  5: ['#fffae0', '#f4e2a0', '#b8922a'],
  6: ['#fff2e2', '#f6cfa4', '#cc7430'],
  7: ['#fff0ec', '#f6bcb0', '#b8453a'],
};

/**
 * The quality arrives as a string because it is an object key, giving names from mount_card_3 to
 * mount_card_7. The colours are read by position and typed as plain strings, so the compiler won't
 * notice a swapped order.
 */
const card = (quality: string, [light, deep, rim]: string[]): Picture => {
  const air = fade(light, deep);
  // The rim is 4 wide on a box inset by 2, so it reaches exactly to the picture's edge. The pale
  // shape from about 214 to 262 forms a floor near the bottom of the card.
  return picture(`mount_card_${quality}`, 212, 284, [
    air.def,
    box(2, 2, 208, 280, 18, { fill: air.paint, stroke: rim, strokeWidth: 4 }),
    box(9, 9, 194, 266, 13, { fill: 'none', stroke: '#ffffff', strokeWidth: 2, opacity: 0.8 }),
    path('M20 214 Q106 190 192 214 V262 H20 Z', { fill: '#ffffff', opacity: 0.35 }),
  ]);
};

/** The background of a shared mount in the chat. */
function banner(): Picture {
  const sky = fade('#a9d6e4', '#e9f2e2');
  // The white clouds end in corners of radius 14, like the sky box beneath them. Change both
  // together, or white shows outside the rounded corners.
  return picture('chat_banner_zuoqi', 460, 160, [
    sky.def,
    box(0, 0, 460, 160, 14, { fill: sky.paint }),
    path('M0 128 Q60 92 130 116 Q220 84 300 124 Q380 104 460 126 V146 Q460 160 446 160 H14 Q0 160 0 146 Z', {
      fill: '#ffffff',
      opacity: 0.8,
    }),
  ]);
}

/** Pictures of mounts, their skills and materials, and the sky. */
export const mountArt: Picture[] = [
  ...kinds.map(({ id }) => picture(`mount_${id}`, SIZE, SIZE, mountDrawing(id))),
  ...Object.entries(things).map(([name, shapes]) => picture(name, SIZE, SIZE, shapes)),
  ...Object.entries(skillWords).map(([kind, look]) => skill(kind, look)),
  ...Object.entries(cards).map(([quality, look]) => card(quality, look)),
  heaven('mount_sky', 340),
  heaven('mount_sky_low', 300),
  banner(),
];
