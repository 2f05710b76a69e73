/*
 * Draws the pictures of the underground area as vector shapes and collects them in one list, with
 * reduced copies of the floor maps beside it. Item symbols are lists of shapes on a common 88 by
 * 88 canvas, so one drawing can serve as item icon, entry plate and banner. The larger scenes
 * build their own gradients, and two of them scatter dots from a fixed seed. The tables in
 * tables.ts refer to these pictures by plain strings, so renaming a key here breaks the link
 * without a type error.
 */
import { box, circle, fade, glow, group, oval, type Picture, path, picture } from '../art/draw';
import { plate } from '../art/entries';
import { cord, type Drawing, form, GOLD, GOLD_DARK, glint, pen, RED } from '../art/forms';
import { head } from '../art/people';
import { dice } from '../art/scenes/land';
import { round, sign } from '../art/ui';
import { ribbon } from '../art/windows';
import { small } from '../main/maps';
import { figureFor } from '../rigs';
import { round as disc } from '../rigs/ink';
import { maps } from './maps';
import { beasts } from './tables';

/**
 * The third argument of form traces part of the same outline again, here the facets on the right,
 * so both paths must be edited together. Later shapes lie over earlier ones, which is why the
 * glint comes last.
 */
const crystal: Drawing = [
  form('M20 78 L12 52 L24 34 L34 50 L34 80 Z', '#6f8fd6', 'M24 34 L34 50 L34 80 L26 80 Z'),
  form('M30 82 L26 34 L44 6 L60 36 L56 82 Z', '#8fd3ea', 'M44 6 L60 36 L56 82 L44 82 Z'),
  form('M54 82 L56 52 L68 40 L78 56 L70 80 Z', '#a58fe0', 'M68 40 L78 56 L70 80 L64 80 Z'),
  glint('M34 40 L42 22'),
];

const STAR = 'M44 8 L54 32 L80 34 L60 51 L67 77 L44 62 L21 77 L28 51 L8 34 L34 32 Z';
/**
 * The third argument repeats the first six points of STAR, from the tip at 44 8 round to the notch
 * at 44 62, and so covers the right half. If STAR changes, this path has to follow.
 */
const star: Drawing = [
  form(STAR, GOLD, 'M44 8 L54 32 L80 34 L60 51 L67 77 L44 62 Z'),
  form(disc(44, 46, 13), '#fff3cf'),
  pen('M44 38 V54 M36 46 H52', GOLD_DARK, 3),
  glint('M30 36 L36 35'),
];

const order: Drawing = [
  form('M18 12 H70 V74 Q44 86 18 74 Z', '#c98f52', 'M58 12 H70 V74 Q64 78 58 79 Z'),
  form('M26 22 H62 V66 Q44 74 26 66 Z', '#fdf0d0'),
  pen('M34 32 H54 M34 42 H54 M34 52 H46', '#a0753f', 3),
  form(disc(56, 58, 8), RED),
  cord('M44 12 V4', RED, 4),
];

/**
 * The blue disc is laid on the gold, so the head of the key is filled and no background shows
 * through. The shaft begins at 44 42, inside the disc of radius 22 around 30 30, so the two parts
 * join.
 */
const key: Drawing = [
  form(disc(30, 30, 22), GOLD, 'M30 8 A22 22 0 0 1 30 52 Z'),
  form(disc(30, 30, 9), '#6f8fd6'),
  form('M44 42 L52 34 L82 66 L78 78 L70 76 L68 68 L60 68 L58 58 Z', GOLD, 'M52 34 L82 66 L78 78 Z'),
  glint('M16 26 Q19 17 27 15'),
];

const dew: Drawing = [
  form('M34 10 H54 V22 H34 Z', '#d8b27a'),
  form('M38 22 H50 C50 36 74 44 74 62 C74 76 60 82 44 82 C28 82 14 76 14 62 C14 44 38 36 38 22 Z', '#d9f2ec'),
  form('M20 60 Q44 50 68 60 C68 74 58 78 44 78 C30 78 20 74 20 60 Z', '#7fd0c0'),
  glint('M24 54 Q28 44 36 39'),
];

/**
 * The three ranks of chest share this shape and differ in their colours. Lid and body meet at y =
 * 40, and the metal band at y = 42, 7 wide, hides the seam. The lock plate runs from 34 to 54 and
 * is thus centred on 44.
 */
const chest = (wood: string, metal: string, stone: string): Drawing => [
  form('M10 40 H78 V78 H10 Z', wood, 'M10 62 H78 V78 H10 Z'),
  form('M10 40 C10 16 26 10 44 10 C62 10 78 16 78 40 Z', wood, 'M44 10 C62 10 78 16 78 40 H60 C60 24 54 14 44 10 Z'),
  pen('M10 42 H78', metal, 7),
  form('M34 34 H54 V56 H34 Z', metal),
  form(disc(44, 45, 7), stone),
  glint('M20 30 Q24 20 34 17'),
];

/**
 * Each key becomes part of a picture name: chest_1 is listed as item_dungeon_chest_1, which is the
 * icon that tables.ts asks for. A new item there needs a key here.
 */
const icons: Record<string, Drawing> = {
  crystal,
  star,
  order,
  key,
  dew,
  chest_1: chest('#8d93a8', '#c9cfdd', '#7fd0c0'),
  chest_2: chest('#5fae98', '#f4e2b0', '#e58fa4'),
  chest_3: chest('#c9543f', GOLD, '#6f8fd6'),
};

/** Symbols for actions: fight, inspect, spar, catch and dig. */
const signs: Record<string, string> = {
  fight: sign('M-11 -11 L7 7 M11 -11 L-7 7 M-11 5 L-5 11 M11 5 L5 11', 4.5),
  info: sign('M0 -3 V10 M0 -11 V-10.5', 6),
  duel: sign('M-10 8 L8 -10 M-12 2 L-4 10 M4 -13 H11 V-6', 4.5),
  catch: sign('M0 -12 A12 12 0 1 0 12 0 M-4 0 A4 4 0 1 0 0 -4 M7 -12 L12 -7', 4),
  portal: sign('M0 -12 A12 12 0 0 1 12 0 A9 9 0 0 1 -6 0 A6 6 0 0 1 6 0 M-12 3 A12 12 0 0 0 8 9', 4),
  dig: sign('M0 -13 V2 M-5 -13 H5 M-7 2 H7 V7 Q0 15 -7 7 Z', 4.5),
};

/** The pale light of caves. */
const air = ['#dfe5f4', '#a3aecb'] as const;

/** The display of the player's guilt: a vessel and its fill. */
const vessel = [
  picture('dungeon_vessel', 84, 84, [
    circle(42, 42, 41, { fill: '#2b2f45', opacity: 0.85 }),
    circle(42, 42, 38, { fill: '#171a2c' }),
    circle(42, 42, 38, { fill: 'none', stroke: '#b9a06a', strokeWidth: 4 }),
  ]),
  picture('dungeon_blood', 84, 84, [
    path('M0 10 Q14 0 28 8 T56 8 T84 8 V84 H0 Z', { fill: '#d8483f' }),
    path('M0 18 Q14 8 28 16 T56 16 T84 16 V30 Q70 22 56 30 T28 30 T0 30 Z', { fill: '#f07a5f', opacity: 0.7 }),
  ]),
];

/** The lair of the bosses, and the sky above the reels. */
function lair(): Picture {
  // This local air hides the module's constant of the same name, which is meant for the heads of
  // the beasts.
  const air = fade('#39415f', '#5a6384', '#2c3350');
  const light = glow('#b9d3ff', '#8fa8ff');
  // Nine teeth of 84 px starting at -20 reach to 736, beyond the width of 632. The remainder
  // varies their length without a random source: tooth 0 gets the factor 0.6, tooth 1 gets 0.6 +
  // 37 / 60, about 1.22.
  const teeth = (y: number, size: number) =>
    Array.from(
      { length: 9 },
      (_, i) => `M${i * 84 - 20} ${y} l42 ${size * (0.6 + ((i * 37) % 40) / 60)} l42 ${-size * 0.6} Z`,
    );
  // The group with the clip path is opened by one string and closed by the last one. Whatever
  // should be cut off at the rounded corners has to stand between the two.
  return picture('dungeon_lair', 632, 330, [
    air.def,
    light.def,
    `<clipPath id="lair0">${box(0, 0, 632, 330, 14)}</clipPath><g clip-path="url(#lair0)">`,
    box(0, 0, 632, 330, 0, { fill: air.paint }),
    oval(316, 200, 270, 150, { fill: light.paint, opacity: 0.5 }),
    path(teeth(0, 92).join(' '), { fill: '#262c47' }),
    path('M0 330 V286 Q160 250 316 276 T632 280 V330 Z', { fill: '#262c47' }),
    oval(316, 300, 210, 24, { fill: '#171a2c', opacity: 0.6 }),
    '</g>',
  ]);
}

/** Souls above the abyss, for the calendar of new features. */
function abyss(): Picture {
  const air = fade('#2b2348', '#5d4a86', '#2a2142');
  const light = glow('#e7d2ff', '#b58cf0');
  const random = dice(11);
  // Each mote takes four random numbers in the order x, y, radius and opacity. An additional call
  // in between would shift all the motes after it.
  const motes = Array.from({ length: 50 }, () =>
    circle(random() * 560, random() * 400, 1.5 + random() * 3.5, { fill: '#f0dcff', opacity: 0.25 + random() * 0.5 }),
  );
  const rock = (points: string) => path(points, { fill: '#1d1733' });
  const soul = (id: number, x: number, y: number, size: number) => {
    // Takes the visible parts of a soul's figure without its shadow and draws them unposed, moved
    // and scaled as one group.
    const parts = figureFor(`sp_shouhun_${id}`).parts.filter(({ name, hidden }) => !hidden && name !== 'shade');
    return group(`translate(${x} ${y}) scale(${size})`, ...parts.map(({ svg }) => svg));
  };
  // The order is the depth: motes lie behind the rock, and the souls stand in front of both.
  return picture('poster_abyss', 560, 400, [
    air.def,
    light.def,
    path('M0 0H560V400H0Z', { fill: air.paint }),
    oval(280, 220, 260, 170, { fill: light.paint, opacity: 0.45 }),
    ...motes,
    rock('M0 0 H560 V40 L490 96 L440 50 L376 120 L316 40 L246 84 L184 34 L112 126 L60 64 L0 108 Z'),
    rock('M0 400 V320 L80 292 L150 330 L228 306 L300 342 L396 298 L474 328 L560 284 V400 Z'),
    soul(64_033, 130, 290, 0.7),
    soul(64_064, 430, 276, 0.85),
    soul(64_042, 282, 230, 0.95),
  ]);
}

function starrySky(): Picture {
  const air = fade('#2c3358', '#4b3f74');
  const random = dice(5);
  const points = Array.from({ length: 46 }, () =>
    circle(random() * 560, random() * 260, 1 + random() * 2.4, { fill: '#fff3cf', opacity: 0.4 + random() * 0.5 }),
  );
  // The rings are 2.1 times as wide as high. The largest has radii of 256.2 and 122, which still
  // fits into the half canvas of 280 by 130.
  return picture('dungeon_stars', 560, 260, [
    air.def,
    box(0, 0, 560, 260, 18, { fill: air.paint }),
    ...points,
    ...[70, 96, 122].map((r) =>
      oval(280, 130, r * 2.1, r, { fill: 'none', stroke: '#e9c66a', strokeWidth: 2, opacity: 0.35 }),
    ),
  ]);
}

/**
 * Shrinks an 88 px drawing to about 58 px, so that it spans 19 to 77 across.
 */
const small88 = (drawing: Drawing): string => group('translate(19 18) scale(0.66)', ...drawing);
/** The background of a retrievable item: a coloured strip with its symbol. */
const banner = (name: string, [top, foot]: readonly [string, string], drawing: Drawing): Picture => {
  const ground = fade(top, foot);
  // An 88 px drawing moved by 14 and 24 leaves equal margins on opposite sides of the 116 by 136
  // strip.
  return picture(`jlzh_bm_banner_${name}`, 116, 136, [
    ground.def,
    box(0, 0, 116, 136, 14, { fill: ground.paint }),
    group('translate(14 24)', ...drawing),
  ]);
};
/**
 * Both states share the outline and the pupil, and the shut one adds a slash across them.
 */
const eye = (isShut: boolean): string =>
  sign('M-15 0 Q0 -14 15 0 Q0 14 -15 0 Z', 4) +
  circle(0, 0, 4.5, { fill: '#2f2a24' }) +
  (isShut ? sign('M-12 12 L12 -12', 4.5) : '');

/**
 * Pictures from icons, signs and beasts are named by key or position, so entries added there
 * appear here by themselves. Beasts count from 1, as in the dungeon_1 of the monster tables, so
 * the order of beasts ties each head to its monster.
 */
export const dungeonArt: Picture[] = [
  ...vessel,
  lair(),
  starrySky(),
  abyss(),
  plate('entry_dungeon_task', ['#fff3d6', '#f3c667'], small88(order)),
  round('syt_bt_eye_1', eye(false)),
  round('syt_bt_eye_2', eye(true)),
  ribbon('syt_bm_yzlxbg2', '#b79be0', '#7a5cb4', '#4b3678'),
  picture('syt_icon_jjmz', 88, 88, icons.chest_1),
  picture('syt_icon_xsrw', 88, 88, order),
  picture('syt_icon_sjtj', 88, 88, key),
  picture('syt_bm_tj', 30, 30, [
    circle(15, 15, 13, { fill: '#d8483f', stroke: '#fff3d6', strokeWidth: 2 }),
    group('translate(15 15)', sign('M-5 -5 L5 5 M5 -5 L-5 5', 3, '#fff3d6')),
  ]),
  picture('syt_bm_tj_hunted', 56, 56, [
    circle(28, 28, 25, { fill: '#ffd24a', stroke: '#8a5a14', strokeWidth: 2 }),
    circle(28, 28, 16, { fill: '#d8483f', stroke: '#fff3d6', strokeWidth: 2 }),
    group('translate(28 28)', sign('M-6 -6 L6 6 M6 -6 L-6 6', 3, '#fff3d6')),
  ]),
  banner('xs', ['#f7dfa8', '#e0a75a'], order),
  banner('tj', ['#f4c3b4', '#c9665a'], key),
  banner('mz', ['#c9d0ee', '#7d86bd'], icons.chest_3),
  banner('yz', ['#c9ead8', '#6fb59f'], icons.chest_1),
  ...Object.entries(icons).map(([name, drawing]) => picture(`item_dungeon_${name}`, 88, 88, drawing)),
  ...Object.entries(signs).map(([name, drawn]) => round(`btn_dungeon_${name}`, drawn)),
  ...beasts.map(([, figure], i) => head(`dungeon_${i + 1}`, figure, air, 'beast')),
];

/** The floors in small. */
export const dungeonMaps = maps.map((map) => small(map.picture));
