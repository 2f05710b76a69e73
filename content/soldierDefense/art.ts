/*
 * Draws the pictures of the soldier defense mode as SVG: stones, heroes, enemies, the field and a
 * few small signs. The figures share one template, `soldier`, which gets hat, face and weapon as
 * ready strings. The field takes its lane and cells from the modules of the mode and shifts them
 * by 120 and 210 into the picture. The lane and the hollows therefore follow changes there, while
 * the mouth of the lane and the frame of the board have fixed points that must be adapted by hand.
 */
import { cells, placeOf } from '../../src/modes/soldierDefense/board';
import { lanePath } from '../../src/modes/soldierDefense/lane';
import { box, circle, fade, glow, group, oval, type Picture, path, picture, stroke } from '../art/draw';

const INK = '#4a2a20';
/**
 * Shared outline, spread into the options of a path. Where a thinner line is wanted, `strokeWidth`
 * has to come after the spread, or the 4 from here would win.
 */
const inked = { stroke: INK, strokeWidth: 4, strokeLinejoin: 'round' };

// ---- stones: round, polished, each with the sign of its heroes

interface Kind {
  light: string;
  tone: string;
  dark: string;
  sign: string;
}
/**
 * The position decides the picture name: the first gives `hlw_icon_101`, the fourth
 * `hlw_icon_104`. A new kind belongs at the end, or the later stones change their names.
 */
const kinds: readonly Kind[] = [
  // Spear
  { light: '#ff9c7c', tone: '#dd4a36', dark: '#93241c', sign: 'M48 20 L56 38 L51 36 V74 H45 V36 L40 38 Z' },
  // Shield
  { light: '#9fd8ff', tone: '#3c83cf', dark: '#1f4d8c', sign: 'M48 22 L68 30 C68 54 62 66 48 74 C34 66 28 54 28 30 Z' },
  // Leaf
  { light: '#c9f08c', tone: '#5ba43c', dark: '#2c6a26', sign: 'M28 68 C24 40 42 24 70 26 C72 54 58 70 36 62 L30 72 Z' },
  // Sun
  {
    light: '#fff0a0',
    tone: '#f0b02c',
    dark: '#a2661a',
    sign: 'M48 18 L55 35 L72 28 L65 45 L82 52 L65 57 L70 74 L54 66 L46 80 L40 64 L24 70 L31 55 L15 48 L32 42 L26 26 L42 34 Z',
  },
];

/**
 * The lit disc is smaller and sits 4 higher than the dark one, so the dark rim is 7 wide at the
 * bottom and 1 at the top.
 */
const stone = ({ light, tone, dark, sign }: Kind, i: number): Picture => {
  const body = glow(light, tone, 1);
  return picture(`hlw_icon_${101 + i}`, 96, 96, [
    body.def,
    oval(48, 88, 34, 6, { fill: '#2a1410', opacity: 0.35 }),
    circle(48, 48, 42, { fill: dark, stroke: INK, strokeWidth: 3 }),
    circle(48, 44, 39, { fill: body.paint }),
    path(sign, { fill: '#fffdf0', stroke: dark, strokeWidth: 3, strokeLinejoin: 'round', opacity: 0.95 }),
    path('M18 38 C22 18 44 8 62 14', {
      fill: 'none',
      stroke: '#fff',
      strokeWidth: 6,
      strokeLinecap: 'round',
      opacity: 0.6,
    }),
  ]);
};

// ---- little soldiers: large heads, short legs

interface Soldier {
  cloth: string;
  trim: string;
  hat: string;
  /** Drawn behind and before the body. */
  behind?: string;
  held: string;
  /** Seen from behind. */
  isAway?: boolean;
  /**
   * Has no effect with `isAway`, where the head gets a fixed dark colour.
   */
  skin?: string;
  /** Drawn over the face. */
  face?: string;
}

/**
 * Paints from back to front: legs, body, trim, head, face, hat and at last the weapon, so the hat
 * may cover the head and the weapon the body. Without `face` plain eyes and a mouth are drawn;
 * with `isAway` there is no face, even if one is given.
 */
const soldier = (
  name: string,
  { cloth, trim, hat, behind = '', held, isAway, skin = '#f6d2ae', face }: Soldier,
): Picture =>
  picture(name, 96, 96, [
    behind,
    path('M36 74 L34 90 H45 L46 76 Z M60 74 L62 90 H51 L50 76 Z', { fill: '#5a3c34', ...inked, strokeWidth: 3 }),
    path('M30 56 C30 46 66 46 66 56 L70 80 C58 86 38 86 26 80 Z', { fill: cloth, ...inked }),
    path('M27 72 Q48 79 69 72 L70 79 Q48 86 26 79 Z', { fill: trim }),
    circle(48, 36, 21, { fill: isAway ? '#4a3430' : skin, ...inked }),
    isAway
      ? ''
      : (face ??
        oval(41, 38, 2.6, 4, { fill: INK }) +
          oval(55, 38, 2.6, 4, { fill: INK }) +
          stroke('M44 47 Q48 50 52 47', INK, 2.6)),
    hat,
    held,
  ]);

/**
 * From behind the helmet reaches down to about 43 in the middle and hides the back of the head;
 * from the front it ends near 28 there, which leaves the eyes at 38 free.
 */
const helmet = (tone: string, plume: string, isAway: boolean): string =>
  path(isAway ? 'M26 38 C24 8 72 8 70 38 Q48 48 26 38 Z' : 'M26 32 C26 8 70 8 70 32 Q48 24 26 32 Z', {
    fill: tone,
    ...inked,
  }) + path('M48 12 C40 0 54 -2 60 4 C56 6 52 8 50 14 Z', { fill: plume, ...inked, strokeWidth: 3 });

/**
 * The wide dark stroke below the narrow one leaves an outline of 2 on each side, as in the bow and
 * the mace. Heroes hold their things on the right side of the picture, enemies on the left.
 */
const spear =
  stroke('M78 92 V20', INK, 8) +
  stroke('M78 90 V22', '#b57a44', 4) +
  path('M78 2 L86 22 H70 Z', { fill: '#e8eef2', ...inked, strokeWidth: 3 });
const shield =
  path('M64 50 L90 50 C92 72 86 82 77 88 C68 82 62 72 64 50 Z', { fill: '#9fd0f4', ...inked }) +
  circle(77, 66, 6, { fill: '#fff6d0' });
const bow =
  stroke('M76 24 C94 40 94 70 76 88', INK, 8) +
  stroke('M76 24 C94 40 94 70 76 88', '#b57a44', 4) +
  stroke('M76 26 V86', '#fff6e0', 2);
const mace =
  stroke('M76 90 L80 40', INK, 8) +
  stroke('M76 88 L80 42', '#b57a44', 4) +
  circle(81, 30, 13, { fill: '#f6cf5a', ...inked });

/**
 * Each hero yields two pictures, one from behind and one from the front. `plume` is taken out
 * because it is for the helmet; the rest goes to `soldier`, and the helmet takes the colour of the
 * cloth.
 */
export const heroes = [
  { id: 511, cloth: '#dd4a36', trim: '#ffd06a', plume: '#ffd06a', held: spear },
  { id: 542, cloth: '#3c83cf', trim: '#d6ecff', plume: '#ffffff', held: shield },
  { id: 543, cloth: '#5ba43c', trim: '#e6f6b0', plume: '#f0a04a', held: bow },
  { id: 551, cloth: '#eaa62a', trim: '#fff3c4', plume: '#dd4a36', held: mace },
].flatMap(({ id, plume, ...look }) => [
  soldier(`hlw_summon_${id}_b_move_1`, { ...look, isAway: true, hat: helmet(look.cloth, plume, true) }),
  soldier(`dt_summon_${id}_f_move_1`, { ...look, hat: helmet(look.cloth, plume, false) }),
]);

/**
 * Passed as `face`, so it replaces the plain eyes and mouth. The colour is for the eyes; the
 * jagged mouth stays dark.
 */
const glare = (color: string): string =>
  path('M34 32 L45 38 L36 41 Z M62 32 L51 38 L60 41 Z', { fill: color }) +
  path('M40 48 L44 44 L48 48 L52 44 L56 48', { fill: 'none', stroke: INK, strokeWidth: 2.6, strokeLinejoin: 'round' });
const horns = (d: string, tone: string): string => path(d, { fill: tone, ...inked, strokeWidth: 3 });
const blade =
  stroke('M18 90 L14 50', INK, 8) + path('M8 52 L10 14 L24 26 L20 52 Z', { fill: '#cfd6de', ...inked, strokeWidth: 3 });
const club = stroke('M20 90 L14 44', INK, 16) + stroke('M20 88 L14 46', '#8a5a33', 10);

/**
 * In the hat of soldier 102 the horns come before the cap, which covers their roots.
 */
export const enemies = [
  soldier('hlw_soldier_101_f_move_1', {
    cloth: '#6a4a7c',
    trim: '#b58ad0',
    skin: '#a8c47a',
    face: glare('#fff08a'),
    hat: path('M24 32 C30 8 66 8 72 32 L80 26 L70 40 Q48 28 26 40 L16 26 Z', { fill: '#3c2c4a', ...inked }),
    held: blade,
  }),
  soldier('hlw_soldier_102_f_move_1', {
    cloth: '#7c3a34',
    trim: '#e0905a',
    skin: '#e59a72',
    face: glare('#ffffff'),
    hat:
      horns('M30 24 C14 20 12 4 20 0 C20 10 28 12 36 16 Z', '#fff0d0') +
      horns('M66 24 C82 20 84 4 76 0 C76 10 68 12 60 16 Z', '#fff0d0') +
      path('M28 26 C34 12 62 12 68 26 Q48 18 28 26 Z', { fill: '#4a2a2a', ...inked, strokeWidth: 3 }),
    held: club,
  }),
  soldier('hlw_soldier_501_f_move_1', {
    cloth: '#3a5460',
    trim: '#8fc0c8',
    skin: '#b9c6d2',
    face: glare('#ff8a6a'),
    hat: horns('M28 30 L20 2 L42 18 Z', '#8a9aa8') + horns('M68 30 L76 2 L54 18 Z', '#8a9aa8'),
    held: blade,
  }),
  soldier('hlw_soldier_502_f_move_1', {
    cloth: '#4a4038',
    trim: '#c2a27a',
    skin: '#f0e6d0',
    face:
      circle(40, 36, 6.5, { fill: INK }) +
      circle(56, 36, 6.5, { fill: INK }) +
      circle(40, 36, 2, { fill: '#ff7a5a' }) +
      circle(56, 36, 2, { fill: '#ff7a5a' }) +
      stroke('M40 49 H56 M44 46 V52 M48 46 V52 M52 46 V52', INK, 2.4),
    hat: path('M26 28 C30 10 66 10 70 28 L62 24 L56 30 L48 22 L40 30 L34 24 Z', {
      fill: '#9c3a34',
      ...inked,
      strokeWidth: 3,
    }),
    held: club,
  }),
];

// ---- the field: a sand lane between low walls, and a lacquered board in front of it

const at = (x: number, y: number): string => `${x + 120} ${y + 210}`;
/**
 * Starts at (900, 0) of the picture and follows `lanePath` backwards, on a copy. Each point bends
 * a curve that ends halfway to the next point, so the pieces join without corners: the points
 * (100, 100) and (200, 100) give `Q220 310 270 310`. After the last curve a straight line goes on
 * to 40 below the final point.
 */
const lane = `M${at(780, -210)} L${at(640, 70)} ${lanePath
  .toReversed()
  .map((point, i, all) => {
    const next = all[i + 1];
    return next
      ? `Q${at(point.x, point.y)} ${at((point.x + next.x) / 2, (point.y + next.y) / 2)}`
      : `L${at(point.x, point.y + 40)}`;
  })
  .join(' ')}`;

const range = (count: number): number[] => Array.from({ length: count }, (_, i) => i);

/**
 * (x, y) is the foot of the trunk. The leaves turn around its top, 96 above; the odd angles, -25
 * and 115, get the darker green, as `-25 % 2` is -1 and counts as true.
 */
const palm = (x: number, y: number, size: number): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    oval(6, 2, 40, 9, { fill: '#a2703c', opacity: 0.4 }),
    path('M-6 2 C-4 -40 -2 -70 10 -96 L18 -92 C8 -66 8 -36 8 2 Z', { fill: '#a8713f' }),
    ...[-70, -25, 20, 70, 115, 160].map((turn) =>
      group(
        `translate(14 -96) rotate(${turn})`,
        path('M0 0 C14 -20 46 -22 62 4 C42 -4 20 0 0 6 Z', { fill: turn % 2 ? '#6a9a48' : '#83b254' }),
      ),
    ),
  );
const tent = (x: number, y: number, tone: string): string =>
  group(
    `translate(${x} ${y})`,
    oval(0, 4, 74, 14, { fill: '#a2703c', opacity: 0.4 }),
    path('M0 -84 L66 0 H-66 Z', { fill: tone }),
    path('M0 -84 L20 0 H-20 Z', { fill: '#5a342c' }),
    path('M0 -84 L66 0 H34 Z', { fill: '#000', opacity: 0.12 }),
    stroke('M0 -84 V-104', '#7d4f2e', 5),
    path('M2 -104 L28 -96 L2 -86 Z', { fill: '#f0c04a' }),
  );
const rock = (x: number, y: number, size: number): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    path('M-34 4 L-26 -18 L-4 -28 L22 -20 L34 4 Z', { fill: '#b98a5a' }),
    path('M-26 -18 L-4 -28 L22 -20 L4 -12 Z', { fill: '#d9b080' }),
  );

const field = (): Picture => {
  const sand = fade('#e9c68c', '#dcb176', '#c9955a');
  const lacquer = fade('#8f2f28', '#6d1f1e');
  // The lane is one path stroked five times, from wide to narrow, so that the wider strokes remain
  // as edges: 142 below 128 leaves 7 on each side. The light dunes are scattered by a remainder:
  // for i 1 the left end is at x 291, for i 2 at 122.
  return picture('soldier_field', 960, 1700, [
    sand.def,
    lacquer.def,
    box(0, 0, 960, 1700, 0, { fill: sand.paint }),
    ...range(9).map((i) =>
      path(`M${-40 + ((i * 331) % 500)} ${120 + i * 98} q120 -46 260 0 q-130 -18 -260 0 Z`, {
        fill: '#f3d9a6',
        opacity: 0.55,
      }),
    ),
    stroke(lane, '#8f5f38', 142, { strokeLinecap: 'butt' }),
    stroke(lane, '#c08a55', 128, { strokeLinecap: 'butt', strokeDasharray: '34 5' }),
    stroke(lane, '#a2703f', 104, { strokeLinecap: 'butt' }),
    stroke(lane, '#f6deb0', 96, { strokeLinecap: 'butt' }),
    stroke(lane, '#ecca92', 40, { strokeLinecap: 'butt', strokeDasharray: '8 46', opacity: 0.8 }),
    // The lane opens towards the whole width of the board.
    path(
      `M${at(84, 680)} C${at(120, 610)} ${at(300, 640)} ${at(306, 580)} L${at(414, 580)} C${at(420, 640)} ${at(600, 610)} ${at(636, 680)} Z`,
      { fill: '#a2703f' },
    ),
    path(
      `M${at(94, 690)} C${at(130, 620)} ${at(308, 648)} ${at(313, 574)} L${at(407, 574)} C${at(412, 648)} ${at(590, 620)} ${at(626, 690)} Z`,
      { fill: '#f6deb0' },
    ),
    palm(206, 790, 1.1),
    palm(800, 600, 0.9),
    tent(820, 850, '#c5523f'),
    tent(430, 388, '#3f7f8c'),
    tent(170, 380, '#c98a3a'),
    rock(750, 470, 0.7),
    rock(250, 420, 0.7),
    // The board is wider in front.
    path(`M${at(86, 672)} L${at(634, 672)} L${at(708, 1240)} L${at(12, 1240)} Z`, { fill: '#3d1412' }),
    path(`M${at(92, 677)} L${at(628, 677)} L${at(698, 1226)} L${at(22, 1226)} Z`, { fill: '#d9a441' }),
    path(`M${at(100, 685)} L${at(620, 685)} L${at(686, 1216)} L${at(34, 1216)} Z`, { fill: lacquer.paint }),
    ...cells.map((cell) => {
      const { x, y } = placeOf(cell);
      // The hollows grow towards the front, as the board does: 0.8 at y 0, 0.9 at 600 and 1 at
      // 1200.
      const size = 0.8 + (0.2 * y) / 1200;
      // The ovals lie 6 and 9 lower than `at` would place the cell. The second is smaller and
      // lighter, so a dark rim stays around it, widest at the top.
      return (
        oval(x + 120, y + 216, 47 * size, 45 * size, { fill: '#3a0f10', opacity: 0.75 }) +
        oval(x + 120, y + 219, 45 * size, 43 * size, { fill: '#a8453a', opacity: 0.35 })
      );
    }),
  ]);
};

export const stones = kinds.map(stone);

export const art: Record<string, Picture[]> = {
  soldierDefense: [
    ...stones,
    ...heroes,
    ...enemies,
    picture('soldier_shadow', 60, 20, oval(30, 10, 28, 8, { fill: '#5a3420', opacity: 0.4 })),
    picture('soldier_heart', 56, 56, [
      path('M28 50 C4 34 2 18 12 10 C20 4 27 10 28 16 C29 10 36 4 44 10 C54 18 52 34 28 50 Z', {
        fill: '#ff6a5a',
        ...inked,
      }),
      stroke('M14 18 C16 14 18 13 21 14', '#fff', 4, { opacity: 0.8 }),
    ]),
    picture('soldier_banner', 720, 92, [
      path('M0 0 H720 V70 Q360 96 0 70 Z', { fill: '#5c1c1a' }),
      path('M0 66 Q360 92 720 66 V72 Q360 98 0 72 Z', { fill: '#d9a441' }),
    ]),
  ],
  soldierField: [field()],
};
