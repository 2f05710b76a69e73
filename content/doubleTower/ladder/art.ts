/*
 * Builds the pictures of the ship battle as SVG: skies with water, repeating wave strips, rank
 * badges, a laurel and small labels. The helpers return pieces of markup, which `picture` collects
 * under a name and a size; later pieces cover earlier ones, so each list runs from the back to the
 * front. These calls run while the module loads, so a constant has to stand above the first
 * picture that uses it. A gradient comes as a `def` and a `paint`, and both must go into the same
 * picture. The export sorts the pictures into two lists.
 */
import { box, brushed, circle, fade, glow, group, oval, path, picture, stroke, veil } from '../../art/draw';
import { form, INK, pen } from '../../art/forms';
import { cloud, disc, HEIGHT, mist, range, sky, WIDTH } from '../../art/scenes/land';

// ---- the water on which the tower ships meet

/** Length of the repeating water strips in px. */
const STRIP = 1326;
/**
 * Height in px at which sky and water meet. The water, its light strokes and the hills of
 * `meeting` follow it, but the ships have fixed positions and must be moved by hand if it changes.
 */
const HORIZON = 880;

/** Upper edge of a strip. Its waves repeat without a gap. */
function edge(y: number, parts: readonly [count: number, height: number, shift: number][]): string {
  // 103 points enclose 102 steps of 13 px. The first lies at 0 and the last exactly at `STRIP`, so
  // rounding x to whole px loses nothing.
  const points = Array.from({ length: 103 }, (_, i) => {
    const x = (i * STRIP) / 102;
    // Each wave makes `count` full turns over the strip. With a whole count the sine has the same
    // value at both ends, which closes the seam; 3.5 turns would leave a visible jump.
    const lift = parts.reduce(
      (sum, [count, height, shift]) => sum + height * Math.sin((x / STRIP) * count * Math.PI * 2 + shift),
      0,
    );
    // SVG counts y downwards, so the lift is subtracted to raise the edge: y 110 with a lift of 52
    // gives 58.
    return `${x.toFixed(0)} ${(y - lift).toFixed(1)}`;
  });
  return `M${points.join(' L')}`;
}

/**
 * Closes an open edge to a filled area. The edge must run from x = 0 to the right end, because the
 * path drops to `foot` there and returns to 0. `foot` has to lie below the deepest wave, or the
 * outline would cross itself.
 */
const strip = (line: string, foot: number, fill: string, opacity = 1): string =>
  path(`${line} V${foot} H0 Z`, { fill, opacity });

const water = (top: string, foot: string): string => {
  const sea = fade(top, foot);
  // The definition travels with the box that refers to it, so callers can insert the result as one
  // piece.
  return sea.def + box(0, HORIZON, WIDTH, HEIGHT - HORIZON, 0, { fill: sea.paint });
};

/** Short light strokes on the water, longer towards the viewer. */
const sparkle = (color: string): string =>
  Array.from({ length: 46 }, (_, i) => {
    // The rows run from y 890 to 1655 in steps of 17 px.
    const y = HORIZON + 10 + 17 * i;
    // The remainder scatters the strokes across the width without random numbers, so the picture
    // is the same each time: x starts with 0, 377 and 754 as long as the width is larger.
    const x = (i * 377) % WIDTH;
    // Grows from 20 px in the first row to 128 px in the last, while the line gets about twice as
    // thick.
    const length = 20 + i * 2.4;
    return stroke(`M${x} ${y} q${length / 2} ${-4 - i / 12} ${length} 0`, color, 2 + i / 22, { opacity: 0.28 });
  }).join('');

/**
 * The pale path after the water is the reflection of the sun. It widens from 180 px at the horizon
 * to 340 px at y 1240 around x = 690, the centre of the disc, so the two have to be moved
 * together.
 */
const evening = picture('dt_sky', WIDTH, HEIGHT, [
  sky('#123f57', '#2f7384', '#8fbcae', '#f3d9a2', '#e9b77e'),
  disc(690, 640, 70, '#fff0c8', 0.7),
  cloud(180, 420, 1.3, 0.7, '#f7e6c6', '#d8c09a'),
  cloud(700, 330, 1, 0.5, '#e6e3cf', '#bcc4b6'),
  cloud(470, 560, 0.8, 0.6, '#fbe9c6', '#e0c298'),
  water('#4d9a9c', '#0d3547'),
  path(`M600 ${HORIZON} H780 L860 1240 H520 Z`, { fill: '#ffe9b8', opacity: 0.16 }),
  sparkle('#e9f5e6'),
]);

/** A distant tower ship, for the announcement of battles. */
const tower = (x: number, y: number, size: number, hull: string, sail: string): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    path('M-120 0 H120 C112 40 84 58 60 60 H-60 C-84 58 -112 40 -120 0 Z', { fill: hull }),
    path('M-78 0 V-46 H78 V0 Z M-56 -46 V-92 H56 V-46 Z M-34 -92 V-134 H34 V-92 Z', { fill: hull }),
    path(
      'M-98 -44 Q0 -62 98 -44 L86 -58 H-86 Z M-76 -90 Q0 -106 76 -90 L64 -104 H-64 Z M-52 -132 Q0 -150 52 -132 L0 -168 Z',
      {
        fill: sail,
      },
    ),
    ...[-52, -18, 18, 52].map((at) => circle(at, -22, 7, { fill: '#ffe7a3', opacity: 0.9 })),
    ...[-30, 0, 30].map((at) => circle(at, -68, 6, { fill: '#ffe7a3', opacity: 0.9 })),
    stroke('M0 -168 V-214', hull, 5),
    path('M2 -212 C30 -222 40 -200 66 -208 V-182 C42 -174 30 -196 2 -186 Z', { fill: sail }),
    oval(0, 66, 130, 9, { fill: '#e9f5e6', opacity: 0.3 }),
  );

/**
 * One composition in different colours. `light` tints the disc, the mist and the strokes on the
 * water alike, and the first colour of `sea` is also passed to the hills to tie them to the water.
 * The blue ship is smaller and stands 50 px higher than the brown one, which makes it look farther
 * away.
 */
const meeting = (name: string, airs: string[], sea: [string, string], far: string, light: string) =>
  picture(name, WIDTH, HEIGHT, [
    sky(...airs),
    disc(480, 560, 90, light, 0.5),
    cloud(200, 330, 1.4, 0.35),
    cloud(760, 420, 1.1, 0.3),
    range(23, HORIZON + 8, 240, 6, far, sea[0]),
    mist(HORIZON - 90, 200, light, 0.35),
    water(...sea),
    sparkle(light),
    tower(300, 1010, 0.9, '#7a4526', '#e0a13c'),
    tower(690, 960, 0.74, '#24465f', '#6fb0cf'),
  ]);

/**
 * Three ridges from the farthest to the nearest. Each lies lower, has flatter waves and is more
 * opaque than the one behind it. The heights of the waves add up to 77, 53 and 12 px at most, so
 * the edges stay within the 220 px of the picture.
 */
const farShore = picture('dt_far_shore', STRIP, 220, [
  strip(
    edge(110, [
      [3, 52, 0.4],
      [7, 20, 2],
      [16, 5, 1],
    ]),
    220,
    '#7fb0ab',
    0.75,
  ),
  strip(
    edge(160, [
      [4, 34, 2.4],
      [9, 14, 0.7],
      [21, 5, 4],
    ]),
    220,
    '#4f8f90',
    0.9,
  ),
  strip(
    edge(198, [
      [5, 8, 1],
      [12, 4, 3],
    ]),
    220,
    '#3b7d80',
  ),
]);

const nearWaves = picture('dt_near_waves', STRIP, 420, [
  ...[0, 1, 2, 3].map((i) => {
    // The crests start at y 40, 136, 232 and 328. Nearer rows have more and higher waves, from 6
    // waves of 9 px to 9 of 15 px, and the shifts keep the rows from lining up. The counts are
    // whole for each `i`, so the strip still repeats.
    const line = edge(40 + 96 * i, [
      [6 + i, 9 + 2 * i, i],
      [13, 4, 2 * i],
    ]);
    // Each row is filled down to the foot of the picture, so the next one overlaps it and no gap
    // opens between them. The light line reuses the same edge and therefore sits exactly on the
    // crest.
    return (
      strip(line, 420, ['#2f7f89', '#256d79', '#1b5a68', '#134856'][i], 0.85) +
      stroke(line, '#d9f0e6', 3, { opacity: 0.45 })
    );
  }),
]);

// ---- ranks

const METALS: [light: string, dark: string, gem: string][] = [
  ['#cfe3a8', '#6e9a4c', '#4c7a3a'],
  ['#e6d3b0', '#a67c4a', '#7a5530'],
  ['#e8eef0', '#8aa0ac', '#4c6878'],
  ['#ffe9a6', '#d69a2c', '#a5541f'],
  ['#c9f3ec', '#3fa99c', '#1d6a78'],
  ['#ffd9c9', '#d2492f', '#7c1f2c'],
];
/**
 * Signs in the order of `METALS`: `badge` reads both with the same index, so a new rank needs an
 * entry in each.
 */
const SIGNS = ['筏', '舟', '楼', '帆', '龙', '王'];

/** Badge of a rank: a ship's wheel that gains handles, wings and a crown at higher ranks. */
const badge = ([light, dark, gem]: (typeof METALS)[number], i: number) => {
  const metal = fade(light, dark);
  const inner = glow(light, gem, 1);
  // From 5 handles on the first badge to 10 on the sixth, which puts them 72 to 36 degrees apart.
  const spokes = 5 + i;
  // The number in the name counts from 1 and has to match the `icon` of the rank table. Wings
  // start with the fourth badge and the crown belongs to the sixth. The handles come before the
  // discs because the large disc hides their inner 12 px.
  return picture(`dt_rank_${i + 1}`, 120, 120, [
    metal.def,
    inner.def,
    ...(i > 2
      ? [-1, 1].map((side) =>
          group(
            `translate(60 64) scale(${side} 1)`,
            path('M30 -6 C44 -30 56 -34 58 -40 C62 -16 56 6 34 22 Z', {
              fill: metal.paint,
              stroke: INK,
              strokeWidth: 3,
            }),
            pen('M38 0 L54 -24 M38 10 L54 -8', dark, 3),
          ),
        )
      : []),
    ...Array.from({ length: spokes }, (_, k) =>
      group(
        `rotate(${(k * 360) / spokes} 60 62)`,
        box(54.5, 8, 11, 26, 5, { fill: metal.paint, stroke: INK, strokeWidth: 2.6 }),
      ),
    ),
    circle(60, 62, 40, { fill: metal.paint, stroke: INK, strokeWidth: 3.4 }),
    circle(60, 62, 29, { fill: inner.paint, stroke: INK, strokeWidth: 2.4 }),
    brushed(SIGNS[i], 60, 75, 36, { fill: '#fffaf0', stroke: gem, strokeWidth: 1.2 }),
    ...(i === 5
      ? [form('M38 20 L34 0 L48 11 L60 -2 L72 11 L86 0 L82 20 Z', '#ffd45c', 'M60 -2 L72 11 L86 0 L82 20 H60 Z')]
      : []),
  ]);
};

/**
 * Shared by the full and the empty star, so that one can replace the other without a shift of the
 * outline.
 */
const STAR = 'M28 4 L35 20 L52 22 L39 33 L43 50 L28 41 L13 50 L17 33 L4 22 L21 20 Z';
const star = picture('dt_star', 56, 56, [
  form(STAR, '#ffcf4a', 'M28 4 L35 20 L52 22 L39 33 L43 50 L28 41 Z'),
  stroke('M15 24 L23 22 L27 13', '#fff4c9', 3),
]);
const emptyStar = picture('dt_star_empty', 56, 56, [
  path(STAR, { fill: '#16303d', opacity: 0.75, stroke: '#9fb9bd', strokeWidth: 2.4, strokeLinejoin: 'round' }),
]);

/** Two branches around the player's badge. */
const leaf = (x: number, y: number, turn: number): string =>
  group(
    `translate(${x} ${y}) rotate(${turn})`,
    path('M0 -24 C13 -10 13 10 0 24 C-13 10 -13 -10 0 -24 Z', { fill: '#e9bf55', stroke: '#7d5a1c', strokeWidth: 2.4 }),
    stroke('M0 -15 V15', '#a97a26', 2),
  );
const shine = glow('#fff3c9', '#ffe08a');
/**
 * The leaves are placed on a circle around the centre at (160, 160), above a soft light.
 */
const laurel = picture('dt_laurel', 320, 320, [
  shine.def,
  circle(160, 160, 150, { fill: shine.paint, opacity: 0.55 }),
  ...[-1, 1].flatMap((side) =>
    Array.from({ length: 8 }, (_, i) => {
      // Works out to 90 degrees plus or minus 14 + 19 * i. As y points down, 90 degrees is the
      // bottom: the branches start at 76 and 104 degrees, rise on both sides and leave a gap of 66
      // degrees at the top.
      const angle = ((100 + side * (14 + i * 19)) * Math.PI) / 180 - (10 * Math.PI) / 180;
      // Odd leaves lie at a radius of 137 px and even ones at 121 px, which gives each branch an
      // outer and an inner row.
      const far = 128 + (i % 2 ? 9 : -7);
      // A leaf is drawn upright, so turning it by its angle lays it along the circle. The rest
      // tilts it by 48 degrees in the outer row and by 8 in the inner one, with the sign of the
      // side, to keep the branches mirrored.
      return leaf(
        160 + far * Math.cos(angle),
        160 + far * Math.sin(angle),
        (angle * 180) / Math.PI + (side > 0 ? 24 : -24) + (i % 2 ? 24 : -16) * side,
      );
    }),
  ),
]);

// ---- small things

const ribbon = (name: string, color: string, dark: string) =>
  picture(name, 260, 44, [
    path('M0 4 H40 V40 H0 L14 22 Z M260 4 H220 V40 H260 L246 22 Z', { fill: dark }),
    path('M24 0 H236 V38 H24 Z', { fill: color }),
    stroke('M32 5 H228 M32 33 H228', '#fff4d6', 1.6, { opacity: 0.6 }),
  ]);

const avenged = picture('dt_avenged', 96, 84, [
  group(
    'rotate(-12 48 42)',
    box(8, 12, 80, 58, 10, { fill: 'none', stroke: '#b53a2c', strokeWidth: 5, opacity: 0.85 }),
    brushed('已战', 48, 55, 36, { fill: '#b53a2c', opacity: 0.9 }),
  ),
]);

/** The tab of an occupation. */
const jobTab = (name: string, word: string, color: string) =>
  picture(name, 40, 40, [
    box(3, 3, 34, 34, 9, { fill: color, stroke: '#fffaf0', strokeWidth: 2.5 }),
    brushed(word, 20, 28, 22, { fill: '#fffaf0' }),
  ]);

const row = (name: string, light: string, dark: string, line: string) => {
  const ground = fade(light, dark);
  // The last argument names the middle 48 px of the square. The 24 px left on each side hold the
  // whole rounded corner, which ends 16 px from the edge.
  return picture(
    name,
    96,
    96,
    [ground.def, box(2, 2, 92, 92, 14, { fill: ground.paint, stroke: line, strokeWidth: 3 })],
    [24, 24, 48, 48],
  );
};

const shade = veil('#0d3547', 0, 0.75);
/**
 * The ships stand on the right, and the veil is painted after them from y 90 down, so it also
 * covers the water and the lower hulls.
 */
const card = picture('chat_banner_wuhunzhenrong', 460, 160, [
  (() => {
    // Kept in a function of its own because the definition and the box need the same gradient.
    const air = fade('#2f7384', '#8fbcae', '#f3d9a2');
    return air.def + box(0, 0, 460, 160, 0, { fill: air.paint });
  })(),
  box(0, 112, 460, 48, 0, { fill: '#2f7f89' }),
  tower(330, 104, 0.5, '#7a4526', '#e0a13c'),
  tower(420, 98, 0.34, '#24465f', '#6fb0cf'),
  shade.def,
  box(0, 90, 460, 70, 0, { fill: shade.paint }),
]);

/**
 * The five signs follow the class numbers 1 to 5 of `JOB_NAMES`, so the index gives the class in
 * the name of a tab. Each class gets two tabs: `_1` in red and `_2` in grey blue.
 */
export const towerLadderArt = {
  doubleTowerScenes: [
    evening,
    farShore,
    nearWaves,
    meeting(
      'doubleTower_bg',
      ['#0f3148', '#1f5a70', '#5f9fa0', '#cfd9b0'],
      ['#3f8a90', '#0b2c3c'],
      '#2f6c78',
      '#fff0c8',
    ),
    meeting(
      'doubleTower_bg2',
      ['#1c1f45', '#3d3f78', '#8a6f9c', '#e8a98c'],
      ['#4f5f8f', '#141c38'],
      '#4a4a7c',
      '#ffd9b8',
    ),
    laurel,
  ],
  doubleTowerMarks: [
    ...METALS.map(badge),
    star,
    emptyStar,
    ribbon('doubleTower_bm_R', '#c98a2e', '#8f5a1c'),
    ribbon('doubleTower_bm_G', '#3f7fa8', '#27536f'),
    avenged,
    ...[...'锋守术愈袭'].flatMap((word, i) => [
      jobTab(`doubleTower_bm_jobTab_${i + 1}_1`, word, '#a5472f'),
      jobTab(`doubleTower_bm_jobTab_${i + 1}_2`, word, '#5f6f82'),
    ]),
    row('ui_ptjj_bm_tiao1', '#f3ddd0', '#e6c3b2', '#c98f78'),
    row('ui_ptjj_bm_tiao2', '#f6ecd0', '#ead9ab', '#c9ab68'),
    card,
  ],
};
