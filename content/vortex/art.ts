/*
 * Draws the still pictures of the fishing events: posters with title and slogan, backgrounds of
 * the mini games, contest banners, buttons and a head frame. Posters come from a table of
 * editions, whose position also picks the drawing laid over the scene. The backgrounds are painted
 * from back to front, so the order of their shapes decides what stays visible. At the end the
 * pictures are sorted into three named groups, together with the ready-made lists from `./things`.
 */
import { box, brushed, circle, fade, glow, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { plate } from '../art/entries';
import { itemDrawing } from '../art/items';
import { frame } from '../art/people';
import { sky } from '../art/signs';
import { viewOf } from '../fishing/waters';
import { bottle, drifters, eventThings, scallop, seaThings } from './things';

/** Brush lettering with an outline. */
const edged = (
  text: string,
  x: number,
  y: number,
  size: number,
  fill: string,
  edge: number,
  color = '#14394a',
): string =>
  brushed(text, x, y, size, { fill: color, stroke: color, strokeWidth: edge, strokeLinejoin: 'round' }) +
  brushed(text, x, y, size, { fill });

/** By edition: background and its scene, title, slogan, and the picture names. */
const events: readonly (readonly [
  name: string,
  water: number,
  title: string,
  titleName: string,
  words: string,
  wordsName: string,
])[] = [
  ['ui_ylwq_bg', 101, '渔场奇遇', 'ui_ylwq_txt_ylwq', '漩涡深处 必有珍奇', 'ui_ylwq_txt_xiaozi'],
  ['ui_ywzb_bg', 201, '鱼王争霸', 'ui_ywzb_bm_biaoti', '一竿定胜 谁与争锋', 'ui_ywzb_bm_zi'],
  ['ui_ptlq_bg', 401, '漂流瓶', 'ui_ptlq_bm_biaoti', '一瓶心事 万里潮声', 'ui_ptlq_bm_zi'],
];

/**
 * Matched to `events` by position, so a new edition needs an entry at the same index here. An
 * entry is one string, which is why the two scallops are joined with `+`.
 */
const over = [
  group('translate(430 190) scale(1.6)', scallop('#8fd6dc', '#3f8fa6')) +
    group('translate(520 236)', scallop('#f6c58a', '#c9844a')),
  group('translate(400 96) scale(1.9)', itemDrawing('fish')),
  group('translate(450 170) rotate(24) scale(2.3)', bottle()),
];

/**
 * An edition gives three pictures in a row: scene, title and slogan. The lettering is placed at
 * half the width, 165 of 330 and 150 of 300. `edged` brushes the outlined text first and the plain
 * one over it, so the outline only shows outside the letters.
 */
const posters: Picture[] = events.flatMap(([ground, water, title, titleName, words, wordsName], i) => [
  viewOf(ground, water, [150, 520, 660], [596, 300], over[i]),
  picture(titleName, 330, 92, [edged(title, 165, 72, 72, '#fff3c8', 9)]),
  picture(wordsName, 300, 44, [edged(words, 150, 33, 30, '#ffffff', 6)]),
]);

// ---- backgrounds of the mini games

const [WIDE, HIGH] = [700, 860];

const wreckAir = fade('#2b7a92', '#16506e', '#0d2f4c');
/**
 * Painted from the water forwards: shafts of light, timbers, two layers of sand, weed and bubbles.
 * The shafts are 70 wide at the top and spread to 130 or, for odd indexes, 190 at y = 620. The
 * weeds end 20 units lower from one to the next, at 590 to 650.
 */
const wreck = picture('vortex_wreck', WIDE, HIGH, [
  wreckAir.def,
  box(0, 0, WIDE, HIGH, 0, { fill: wreckAir.paint }),
  ...[90, 260, 450, 600].map((x, i) =>
    path(`M${x} 0 L${x + 70} 0 L${x + 20 + 60 * (i % 2)} 620 L${x - 110} 620 Z`, { fill: '#c8f4ff', opacity: 0.07 }),
  ),
  path(
    'M-10 170 C120 130 250 110 360 150 C480 110 620 120 710 180 V260 C600 200 480 190 360 226 C240 190 110 210 -10 250 Z',
    { fill: '#6b4a34', opacity: 0.55 },
  ),
  ...[60, 190, 330, 470, 610].map((x) =>
    stroke(`M${x} 180 C${x - 24} 320 ${x - 20} 480 ${x + 10} 640`, '#5a3f30', 20, { opacity: 0.5 }),
  ),
  path('M0 700 C140 660 300 690 420 672 C540 656 640 684 700 668 V860 H0 Z', { fill: '#d9c08a' }),
  path('M0 760 C160 730 320 770 700 732 V860 H0 Z', { fill: '#c4a76e' }),
  ...[50, 90, 620, 660].map((x, i) =>
    stroke(`M${x} 760 C${x - 22} 700 ${x + 22} 660 ${x - 4} ${590 + 20 * i}`, '#3f9a7c', 16),
  ),
  ...[
    [120, 120],
    [560, 200],
    [300, 90],
    [640, 420],
    [60, 440],
  ].map(([x, y], i) =>
    circle(x, y, 8 + 3 * (i % 3), { fill: 'none', stroke: '#d8f6ff', strokeWidth: 2.5, opacity: 0.6 }),
  ),
]);

const beachSea = fade('#8fe0e6', '#3fb0c4');
/**
 * The white shape and the sand after it have the same wavy edge, 26 units apart. Only that strip
 * stays visible as foam, so both curves must be changed together. Small shells alternate between
 * two colours and turn 40 degrees further from one to the next.
 */
const beach = picture('vortex_beach', WIDE, HIGH, [
  beachSea.def,
  box(0, 0, WIDE, HIGH, 0, { fill: beachSea.paint }),
  stroke('M40 60 H150 M420 40 H560 M240 120 H330 M520 150 H660 M60 180 H130', '#fff', 6, { opacity: 0.5 }),
  path('M0 236 C120 206 240 262 360 232 C480 204 600 258 700 224 V860 H0 Z', { fill: '#fff', opacity: 0.7 }),
  path('M0 262 C120 232 240 288 360 258 C480 230 600 284 700 250 V860 H0 Z', { fill: '#f6e0ac' }),
  path('M0 620 C180 580 420 640 700 590 V860 H0 Z', { fill: '#ecd092' }),
  ...[
    [80, 340],
    [600, 320],
    [130, 700],
    [560, 740],
    [330, 790],
  ].map(([x, y], i) =>
    group(
      `translate(${x} ${y}) rotate(${40 * i}) scale(0.4)`,
      i % 2 ? scallop('#f9b8a0', '#d77a64') : scallop('#fff3d8', '#d9b98a'),
    ),
  ),
  ...[
    [200, 360],
    [470, 390],
    [60, 560],
    [650, 520],
    [250, 720],
  ].map(([x, y]) => oval(x, y, 9, 4, { fill: '#cfae72' })),
]);

const storm = fade('#2a3558', '#4f6a8c', '#7fa8b8');
const light = glow('#f4fbff', '#a8c8e0');
/**
 * A row of six arches, each 140 wide, filled down to y = 860. The control points lie 54 above the
 * base line, which lifts a crest by three quarters of that, 40.5: a wave at 330 peaks at 289.5.
 * `shift` moves the row to the left, so that crests of neighbouring rows don't line up.
 */
const wave = (y: number, color: string, shift: number): string =>
  path(
    `M${-60 - shift} ${y} ${Array.from({ length: 6 }, (_, i) => `C${-20 + i * 140 - shift} ${y - 54} ${30 + i * 140 - shift} ${y - 54} ${80 + i * 140 - shift} ${y}`).join(' ')} V860 H-60 Z`,
    { fill: color },
  );
/**
 * The waves go from the farthest to the nearest, each lower and darker than the one before. As
 * they fill everything below them, the reverse order would hide the far ones. Lightning and rain
 * come earlier and so disappear behind the water.
 */
const stormSea = picture('vortex_storm', WIDE, HIGH, [
  storm.def,
  light.def,
  box(0, 0, WIDE, HIGH, 0, { fill: storm.paint }),
  circle(520, 120, 210, { fill: light.paint, opacity: 0.4 }),
  stroke('M540 0 L500 96 L540 100 L478 216', '#fff6c8', 8),
  ...[60, 180, 320, 450, 600].map((x, i) =>
    stroke(`M${x} ${60 + 40 * (i % 3)} l-26 90`, '#dcecf6', 3, { opacity: 0.4 }),
  ),
  wave(330, '#4f8fa8', 0),
  wave(420, '#3a7896', 70),
  wave(540, '#2b6482', 20),
  wave(680, '#1f4f6c', 90),
]);

/**
 * Points downwards with its tip at (20, 30). Tip and stem are symmetrical about x = 20, half the
 * width, so the middle of the picture marks the exact spot.
 */
const cursor = picture('vortex_cursor', 40, 96, [
  path('M4 4 H36 L20 30 Z', { fill: '#fff6da', stroke: '#3a332a', strokeWidth: 3, strokeLinejoin: 'round' }),
  path('M18 26 H22 V92 H18 Z', { fill: '#fff6da', stroke: '#3a332a', strokeWidth: 2 }),
]);

// ---- fishing contest

const pond = fade('#1f6f7c', '#3fa0a0', '#9fd6c0');
/**
 * The banner and the text picture share one gradient, but both list `pond.def`, because they are
 * separate pictures and neither can rely on the other's definition.
 */
const fishWeek: Picture[] = [
  plate('entry_great_catch', sky, group('translate(19 18) scale(0.66)', itemDrawing('fish'))),
  picture('loop_banner_fish', 560, 176, [
    pond.def,
    box(0, 0, 560, 176, 16, { fill: pond.paint }),
    stroke('M30 40 H140 M220 66 H300 M60 104 H120 M360 36 H450', '#fff', 5, { opacity: 0.35 }),
    group('translate(210 26) rotate(-14 44 44) scale(1.3)', itemDrawing('fish')),
  ]),
  picture('loop_text_fish', 560, 112, [
    pond.def,
    box(0, 0, 560, 112, 16, { fill: pond.paint }),
    group('translate(22 10) scale(1.04)', itemDrawing('fish')),
    brushed('渔获满仓', 232, 72, 46, { fill: '#fff1c8' }),
  ]),
];

/** Buttons that lead to the event scenes. */
const ways = [
  ['dy_txt_xwyc', '漩涡'],
  ['dy_txt_bcyc', '冰湖'],
  ['dy_txt_ymhd', '花汛'],
  ['dy_txt_bhxt', '碧浪'],
  ['dy_txt_lcfp', '红叶'],
].map(([name, word]) =>
  plate(
    name,
    sky,
    group('translate(22 8) scale(0.6)', itemDrawing('fish')) + edged(word, 48, 80, 30, '#ffffff', 6, '#1d4f5c'),
  ),
);

/**
 * Drawn around its own origin, then scaled, turned and moved. The stroke shrinks too, from 7 to
 * 2.8 units. The frame uses it in two opposite corners, the second time turned by 180 degrees.
 */
const crest = (x: number, y: number, turn: number): string =>
  group(
    `translate(${x} ${y}) rotate(${turn}) scale(0.4)`,
    path(
      'M-70 20 C-60 -30 -10 -46 24 -22 C44 -6 34 20 14 16 C28 4 10 -12 -6 -2 C-24 10 -20 28 0 34 C-30 44 -58 36 -70 20 Z',
      {
        fill: '#e8fbff',
        stroke: '#14506b',
        strokeWidth: 7,
      },
    ),
  );

/**
 * The keys name groups of pictures. `bottleSea` takes the same water, 401, as the bottle poster,
 * so both show the same scene at different sizes.
 */
export const art: Record<string, Picture[]> = {
  vortexArt: [
    ...posters,
    ...eventThings,
    ...ways,
    ...drifters,
    ...fishWeek,
    frame(
      'head_frame_waves',
      ['#c8f4ff', '#3fa6c8', '#14506b'],
      crest(18, 20, 0) + crest(122, 120, 180) + group('translate(70 128) scale(0.34)', scallop('#f6c58a', '#c9844a')),
    ),
  ],
  vortexGames: [wreck, beach, stormSea, cursor],
  bottleSea: [viewOf('bottle_sea', 401, [170, 436, 620], [620, 900]), ...seaThings],
};
