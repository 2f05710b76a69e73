/*
 * Draws the pictures for the suit draw as SVG strings: backgrounds, title, card faces, links
 * between suits, icons and entry plates. Small helpers return pieces of markup drawn about their
 * own origin, and each picture places them with a transform and lists them from back to front. The
 * heart, the reel and the knot are reused at several sizes, so a change to one of them shows in
 * many pictures. Nothing here is random, and the exported array collects the results.
 */
import { box, brushed, circle, fade, glow, group, oval, type Picture, path, picture, stroke, veil } from '../art/draw';
import { plate } from '../art/entries';
import { form, glint, pen, RED, WOOD } from '../art/forms';
import { frame } from '../art/people';
import { round } from '../rigs/ink';
import { qualityTones } from '../theme/palette';

const GOLD = '#f2c765';

/** Fixed positions, so that the picture is the same in every build. */
const scatter = (count: number, place: (i: number, a: number, b: number) => string): string =>
  Array.from({ length: count }, (_, i) => place(i, (i * 61.8) % 100, (i * i * 7.31 + 11) % 100)).join('');

/**
 * The bird is drawn about the origin with its beak to the right. The transform scales first, then
 * turns, then moves, so x and y stay in picture units. A negative size acts on both axes and
 * equals a half turn: -0.55 with a turn of 184 ends as size 0.55 at 4 degrees.
 */
const magpie = (x: number, y: number, size: number, turn = 0): string =>
  group(
    `translate(${x} ${y}) rotate(${turn}) scale(${size})`,
    path('M-6 4 C-30 -34 -62 -34 -78 -26 C-56 -18 -40 0 -22 14 Z', { fill: '#2c2446' }),
    path('M-2 2 C4 -40 30 -56 48 -54 C32 -36 26 -12 16 8 Z', { fill: '#3c3158' }),
    path('M-64 26 C-34 4 4 -4 30 2 C42 -6 54 -2 58 4 L72 8 L58 12 C46 26 6 30 -24 24 L-84 44 Z', { fill: '#2c2446' }),
    path('M4 12 C18 22 36 18 44 12 C30 26 12 26 4 12 Z', { fill: '#f3ead8' }),
    circle(52, 4, 2.2, { fill: '#fff' }),
  );

/**
 * The point given is near the upper left of the cloud, not its centre: before scaling the shape
 * runs from about -20 to 164 across. With x = -40 and size 2 it covers about -80 to 288, so it is
 * cut by the left edge of the picture.
 */
const cloud = (x: number, y: number, size: number, color: string, opacity: number): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    path(
      'M0 40 C-26 40 -28 10 -2 10 C0 -16 44 -20 54 2 C70 -18 112 -10 110 14 C140 8 146 40 118 40 Z M20 54 H150 C168 54 168 66 150 66 H34 C16 66 10 54 20 54 Z',
      { fill: color, opacity },
    ),
  );

/** A knot of red thread with a tassel. */
const knot = (x: number, y: number, size: number, color = '#e0503f'): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    stroke(
      'M0 -26 L26 0 L0 26 L-26 0 Z M-13 -13 L13 13 M13 -13 L-13 13 M-26 0 C-44 -18 -36 -34 -18 -26 M26 0 C44 -18 36 -34 18 -26 M-26 0 C-44 18 -36 34 -18 26 M26 0 C44 18 36 34 18 26',
      color,
      6,
    ),
    stroke('M-6 34 V66 M0 32 V72 M6 34 V66', GOLD, 4),
  );

/** A bridge of magpies in the evening sky, with hanging threads. */
function bridge(): Picture {
  // Each gradient has a def and a paint. The def has to be among the parts of the same picture, or
  // the fill that uses the paint has nothing to refer to.
  const sky = fade('#2b2350', '#5d3c74', '#b9607c', '#f0a98c', '#f9d3a6');
  const halo = glow('#fff0cf', '#ffd9a8');
  const moon = glow('#fffdf2', '#ffe6bb', 1);
  const planks = fade('#7c4459', '#4a2b4a');
  // The control point lies 12 to the right at half the length, which gives the thread a slight
  // bend, yet it ends straight below its start. The callers put the centre of the knot 26 or 32
  // below that end, more for the larger knot.
  const thread = (x: number, long: number, end: string): string =>
    stroke(`M${x} 0 Q${x + 12} ${long / 2} ${x} ${long}`, '#e0503f', 3) + end;
  const posts = Array.from({ length: 9 }, (_, i) => {
    const x = 40 + i * 80;
    // The sine follows the curve of the deck, which also runs from x = -60 over a width of 840.
    // The middle post, x = 360, gets y = 782 - 74 = 708, between the planks at 706 and their gold
    // edge at 710. If the deck is reshaped, these constants have to follow.
    const y = 782 - 74 * Math.sin((Math.PI * (x + 60)) / 840);
    // The post ends 4 below the deck line so that no gap shows, and its ball sits 66 above that
    // line, close to the red rail.
    return box(x - 5, y - 62, 10, 66, 3, { fill: '#8c4d5c' }) + circle(x, y - 66, 8, { fill: GOLD });
  }).join('');
  // Later parts cover earlier ones: the rail is drawn over the posts, and the lower clouds and
  // hills hide the underside of the bridge. The scattered stars get 0 to 100 on both axes,
  // stretched to the full width of 720 but only to the upper 460, and one in five is larger.
  return picture('suit_draw_bridge', 720, 1280, [
    sky.def,
    halo.def,
    moon.def,
    planks.def,
    box(0, 0, 720, 1280, 0, { fill: sky.paint }),
    scatter(44, (i, a, b) =>
      circle(a * 7.2, b * 4.6, i % 5 ? 1.8 : 3.2, { fill: '#fff0d8', opacity: 0.4 + (i % 4) * 0.14 }),
    ),
    circle(360, 420, 300, { fill: halo.paint, opacity: 0.6 }),
    circle(360, 420, 168, { fill: moon.paint }),
    cloud(-40, 500, 2, '#ffe3d0', 0.5),
    cloud(470, 540, 1.9, '#ffe3d0', 0.45),
    cloud(480, 130, 1.1, '#c98fa4', 0.35),
    cloud(20, 200, 1, '#c98fa4', 0.3),
    thread(46, 250, knot(46, 282, 0.8)),
    thread(120, 120, knot(120, 146, 0.6)),
    thread(604, 130, knot(604, 156, 0.6)),
    thread(676, 270, knot(676, 302, 0.8)),
    magpie(180, 352, 0.6, -8),
    magpie(556, 320, -0.55, 184),
    path('M-60 780 Q360 632 780 780 V850 Q360 712 -60 850 Z', { fill: planks.paint }),
    stroke('M-60 784 Q360 636 780 784', '#f2c765', 4, { opacity: 0.8 }),
    posts,
    stroke('M-60 724 Q360 576 780 724', '#e0503f', 6),
    cloud(-70, 820, 2.6, '#fff0e2', 0.95),
    cloud(230, 846, 2.2, '#ffe9d6', 0.95),
    cloud(470, 810, 2.6, '#fff0e2', 0.95),
    path('M0 930 Q180 880 360 930 T720 920 V1280 H0 Z', { fill: '#fff0e2' }),
    path('M0 1010 Q200 960 400 1010 T720 1000 V1280 H0 Z', { fill: '#fbe0cc' }),
  ]);
}

/**
 * The lettering is drawn twice. The dark copy has a wide outline and sits 2 lower, so it remains
 * visible as a rim and a shadow around the light copy.
 */
const title = picture('suit_draw_title', 420, 120, [
  path('M20 40 H400 L380 66 L400 92 H20 L40 66 Z', { fill: '#b93f36' }),
  path('M28 46 H388 L372 66 L388 86 H28 L48 66 Z', { fill: 'none', stroke: GOLD, strokeWidth: 2 }),
  brushed('天赐良缘', 210, 94, 82, { fill: '#5c1f2a', stroke: '#5c1f2a', strokeWidth: 14, strokeLinejoin: 'round' }),
  brushed('天赐良缘', 210, 92, 82, { fill: '#fff0c8' }),
]);

function gift(): Picture {
  const sky = fade('#5d3c74', '#b9607c', '#f6c09a');
  const moon = glow('#fffdf2', '#ffe6bb', 1);
  // The first part opens a clipped group and the last part closes it, so new parts must go between
  // them. The clip gives the banner round corners and cuts off the clouds that reach past its
  // edges.
  return picture('suit_draw_gift', 600, 170, [
    `<clipPath id="giftField">${box(0, 0, 600, 170, 20)}</clipPath><g clip-path="url(#giftField)">`,
    sky.def,
    moon.def,
    box(0, 0, 600, 170, 0, { fill: sky.paint }),
    circle(470, 78, 58, { fill: moon.paint }),
    magpie(420, 74, 0.8, -6),
    magpie(540, 110, -0.6, 186),
    cloud(360, 128, 1.2, '#fff0e2', 0.9),
    cloud(-20, 134, 1.3, '#fff0e2', 0.9),
    knot(52, 66, 0.9, '#ff7b66'),
    brushed('鹊桥小铺', 210, 92, 58, { fill: '#4a2440', stroke: '#4a2440', strokeWidth: 10, strokeLinejoin: 'round' }),
    brushed('鹊桥小铺', 210, 90, 58, { fill: '#fff4dc' }),
    '</g>',
  ]);
}

/** A reel of red thread. */
const reel = [
  form('M16 14 H72 V24 H16 Z M16 64 H72 V74 H16 Z', WOOD, 'M48 10 H76 V78 H48 Z'),
  form('M24 24 H64 Q70 44 64 64 H24 Q18 44 24 24 Z', RED, 'M50 20 H76 V68 H44 Q58 44 50 20 Z'),
  pen('M22 34 Q44 42 67 34 M21 44 Q44 52 68 44 M22 54 Q44 62 67 54', '#a5392b', 3),
  pen('M66 56 C84 58 84 76 70 80 C60 84 54 78 58 74', '#cf5b46', 4.5),
  glint('M30 30 Q27 44 30 56', 4),
];

/**
 * The tip is at x = 44, the middle of an 88 unit square. Placements rely on this: in the head
 * frame, 48 + 0.5 * 44 puts the large heart at 70, midway between the two small ones.
 */
const heart = 'M44 74 C8 48 8 20 28 16 C38 14 44 24 44 28 C44 24 50 14 60 16 C80 20 80 48 44 74 Z';

/** The front of a card, by the quality of its reward. */
const faces = Array.from({ length: 8 }, (_, quality) => {
  // Qualities 0 and 1 share the first set of tones, as the index must not fall below 0. Quality 7
  // reads index 6, so seven sets are needed.
  const [light, main, dark] = qualityTones[Math.max(0, quality - 1)];
  const paper = fade('#fffaf0', light, main);
  return picture(`ui_tcly_quality_${quality}`, 124, 180, [
    paper.def,
    box(3, 5, 118, 172, 14, { fill: '#2a1c3a', opacity: 0.2 }),
    box(3, 3, 118, 172, 14, { fill: paper.paint, stroke: dark, strokeWidth: 4 }),
    box(9, 9, 106, 160, 9, { fill: 'none', stroke: '#fffaf0', strokeWidth: 2, opacity: 0.9 }),
    path('M12 130 H112 V160 Q112 168 104 168 H20 Q12 168 12 160 Z', { fill: '#fffaf0', opacity: 0.85 }),
  ]);
});

/** The connection between two suits: complete or incomplete. */
const links = [1, 2].map((state) => {
  // State 1 is the tied link and state 2 the broken one; the number goes into the picture name.
  const isTied = state === 1;
  const color = isTied ? '#e0503f' : '#b9ab95';
  // Tied threads reach in to x = 40 and 80, behind the heart. Loose ones stop at 28 and 92, and a
  // pale crack runs down the heart near its middle at x = 60.
  return picture(`tcly_tcfl_bm_fuhao${state}`, 120, 96, [
    isTied
      ? stroke('M4 56 C20 30 30 74 40 52 M80 52 C90 74 100 30 116 56', color, 5)
      : stroke('M4 56 C14 36 22 60 28 54 M92 54 C98 60 106 36 116 56', color, 5),
    group('translate(16 2)', form(heart, color), glint('M26 34 Q28 26 34 25', 5)),
    isTied ? '' : stroke('M60 20 L52 40 L66 50 L56 74', '#fffaf0', 5),
  ]);
});

const tab = picture('suit_draw_tab', 104, 104, [
  (() => {
    // The gradient is made inside a function called on the spot, so that its def and the box that
    // uses it stay in one part.
    const sky = fade('#5d3c74', '#f0a98c');
    return sky.def + box(4, 4, 96, 96, 22, { fill: sky.paint });
  })(),
  knot(52, 40, 0.9, '#ff8a74'),
]);

const shadeBelow = (): Picture => {
  const dark = veil('#2b2038', 0, 0.72);
  // The last argument is a rectangle given as x, y, width and height: 40 + 608 leaves a border of
  // 40 on the right, equal to the one on the left.
  return picture(
    'suit_draw_veil',
    688,
    260,
    [dark.def, box(0, 0, 688, 260, 0, { fill: dark.paint })],
    [40, 0, 608, 260],
  );
};

/**
 * The constant tuple is read-only, so it is spread into a new array where it is used.
 */
const rose = ['#fdeae2', '#f0ab98'] as const;

/** Pictures of the draw for matching suits. */
export const suitDrawArt: Picture[] = [
  bridge(),
  title,
  gift(),
  tab,
  shadeBelow(),
  picture('item_red_thread', 88, 88, reel),
  frame(
    'head_frame_thread',
    ['#f9b7a4', '#d1503f', '#7a2c20'],
    group('translate(48 104) scale(0.5)', form(heart, '#f2c765')) +
      group('translate(2 0) scale(0.36)', form(heart, '#f2c765')) +
      group('translate(106 0) scale(0.36)', form(heart, '#f2c765')),
  ),
  ...faces,
  ...links,
  plate(
    'entry_suit_draw',
    [...rose],
    group('translate(20 18) scale(0.64)', form(heart, '#e0604d'), glint('M26 34 Q28 26 34 25', 5)),
  ),
  plate('entry_suit_shop', ['#fff3d6', '#f3c667'], group('translate(19 18) scale(0.66)', ...reel)),
  plate(
    'entry_suit_chances',
    ['#f1e8f9', '#c9b2e2'],
    group(
      'translate(19 17) scale(0.66)',
      form('M14 10 H60 V78 H14 Z', '#fffaf0', 'M44 8 H64 V80 H34 Z'),
      pen('M22 26 H52 M22 40 H52 M22 54 H42', '#a5392b', 5),
    ),
  ),
  plate(
    'entry_suit_stars',
    ['#e2eff8', '#a9cbe3'],
    group(
      'translate(19 18) scale(0.66)',
      form('M44 6 L55 32 L84 34 L62 53 L70 82 L44 66 L18 82 L26 53 L4 34 L33 32 Z', GOLD),
    ),
  ),
  picture('suit_draw_limit', 56, 30, [
    box(1, 1, 54, 28, 8, { fill: '#c5523f', stroke: '#fff4dc', strokeWidth: 2 }),
    brushed('限定', 28, 22, 19, { fill: '#fff' }),
  ]),
  picture('suit_draw_owned', 76, 40, [
    group(
      'rotate(-8 38 20)',
      box(4, 6, 68, 28, 8, { fill: '#fffaf0', opacity: 0.92, stroke: '#286257', strokeWidth: 3 }),
      brushed('已拥有', 38, 27, 19, { fill: '#286257' }),
    ),
  ]),
  picture('suit_draw_ground', 220, 50, [oval(110, 25, 104, 20, { fill: '#2a1c3a', opacity: 0.28 })]),
  picture('suit_draw_dot', 20, 20, form(round(10, 10, 7), '#f2c765')),
];
