/*
 * Draws the still pictures of the fishing windows: set banners, ship's log pictures with their
 * names and masks, round buttons and chat cards. Fish are not drawn anew but come from `shapes`,
 * coloured by `coats` and moved into place by a group. Log pictures and chat cards go through
 * `viewOf`, which gets a scene, a part of it and a drawing to lay over it. The drawings are
 * strings of SVG, so whatever is joined later covers what came before. The three lists at the end
 * are what other modules take.
 */
import { box, brushed, circle, fade, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { cord, form, pen, WOOD } from '../art/forms';
import { cloud, dice } from '../art/scenes/land';
import { darker, lighter } from '../rigs/ink';
import { logs } from './book';
import { coats } from './coats';
import { kinds } from './fish';
import { shapes } from './shapes';
import { viewOf } from './waters';

/**
 * Turns a coloured drawing into a silhouette by replacing each lower-case hex colour. Named
 * colours and upper-case hex would keep their colour, so the shapes must not use them where a
 * silhouette is wanted.
 */
const flat = (drawn: string, color: string): string => drawn.replace(/#[0-9a-f]{3,6}/g, color);

/** Banner of a fish set, with its kind of fish. */
const setBanner = (_: unknown, kind: number): Picture => {
  // Step 2 of the kind sets the colours of the banner: the body tints the silhouettes, the fin
  // gives the background.
  const [body, , fin] = coats[kind][2];
  const ground = fade(lighter(fin, 0.2), darker(fin, 0.3));
  // The coat passed here has no effect on the result, because `flat` replaces its colours. Step 0
  // still selects the shape.
  const shadow = flat(shapes[kind](coats[kind][0], 0).join(''), lighter(body, 0.4));
  // The background has square corners and the last silhouette may reach past the edge. The clip
  // path with radius 14 cuts both to the rounded banner.
  return picture(`fish_set_${kind + 1}`, 620, 76, [
    ground.def,
    `<clipPath id="set">${box(0, 0, 620, 76, 14)}</clipPath><g clip-path="url(#set)">`,
    box(0, 0, 620, 76, 0, { fill: ground.paint }),
    ...[24, 46, 66].map((y, i) =>
      stroke(`M${300 + i * 40} ${y} h${150 - i * 30} M${500 - i * 60} ${y + 6} h60`, '#fff', 3, { opacity: 0.2 }),
    ),
    ...[
      [330, 8, 0.6],
      [420, -6, 0.9],
      [524, 2, 0.8],
    ].map(([x, y, size]) => group(`translate(${x} ${y}) scale(${size})`, `<g opacity="0.4">${shadow}</g>`)),
    '</g>',
  ]);
};

// ---- ship's logs

const [WIDE, HIGH] = [592, 356];

interface Sight {
  /** Part of the scene's background: left, top and width. */
  part: readonly [x: number, y: number, wide: number];
  /**
   * Drawn on top of the background, in the coordinates of the finished 592 × 356 picture.
   */
  over: string;
}
/**
 * SVG applies the transforms from right to left. The point (44, 44) of the shape first moves to
 * the origin, so the fish is scaled and turned about it, and it then lands on x, y. The same
 * `step` selects shape and coat, by default those of the highest quality.
 */
const giant = (kind: number, x: number, y: number, size: number, turn = 0, step = 5): string =>
  group(
    `translate(${x} ${y}) rotate(${turn}) scale(${size}) translate(-44 -44)`,
    ...shapes[kind](coats[kind][step], step),
  );
/**
 * Drawn around its own origin. At size 1.2 the water is 180 × 1.2 = 216 wide. Placed after a fish,
 * it hides the lower part of the body, so the fish seems to leap out.
 */
const splash = (x: number, y: number, size: number): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    oval(0, 6, 110, 20, { fill: '#fff', opacity: 0.5 }),
    path(
      'M-90 4 C-84 -30 -70 -46 -56 -52 C-58 -30 -46 -16 -36 -6 C-34 -40 -22 -58 -8 -70 C-8 -44 0 -24 10 -8 C18 -36 34 -50 50 -56 C46 -34 52 -20 58 -10 C66 -22 78 -30 90 -32 C84 -16 82 -4 78 6 Z',
      { fill: '#f2fffd' },
    ),
    ...[
      [-60, -70],
      [-20, -92],
      [30, -80],
      [70, -60],
    ].map(([dx, dy]) => circle(dx, dy, 6, { fill: '#fff' })),
  );
/**
 * The pale halo is a third wider than the disc and comes first, so that it stays behind it.
 */
const moon = (x: number, y: number, r: number): string =>
  circle(x, y, r * 1.35, { fill: '#fff6d2', opacity: 0.3 }) + circle(x, y, r, { fill: '#fff6d2' });

/**
 * Matched to `logs` by position. The order of the summands is the order of painting: in the last
 * sight the clouds cover the fish.
 */
const sights: readonly Sight[] = [
  { part: [60, 420, 840], over: moon(300, 130, 96) + splash(300, 306, 1.2) + giant(0, 300, 160, 2.2, -24) },
  { part: [100, 700, 800], over: giant(8, 290, 190, 2.5) + splash(300, 304, 1.3) },
  {
    part: [60, 400, 840],
    over:
      stroke('M330 330 C230 250 420 210 320 120 C280 80 330 40 380 20', '#ffe08a', 26, { opacity: 0.5 }) +
      giant(1, 320, 140, 2.3, -24) +
      splash(310, 318, 1.2),
  },
  { part: [60, 460, 840], over: giant(2, 296, 200, 2.5, -8) + splash(296, 318, 1.4) },
  { part: [30, 430, 840], over: moon(420, 120, 62) + giant(7, 250, 190, 3, -16) + splash(240, 322, 1.5) },
  {
    part: [60, 330, 840],
    over:
      giant(9, 300, 170, 3, -10) +
      cloud(180, 290, 1.1, 1, '#ffffff', '#e6cfee') +
      cloud(430, 300, 1.2, 1, '#ffffff', '#e6cfee'),
  },
];
/**
 * Each log yields two pictures, numbered from 1. It needs an entry in `sights`, otherwise reading
 * `part` throws. The name is painted twice: the dark copy with its thick stroke shows around the
 * light one as an outline.
 */
const logPictures: Picture[] = logs.flatMap(({ scene, called }, i) => [
  viewOf(`fish_log_${i + 1}`, scene, sights[i].part, [WIDE, HIGH], sights[i].over),
  picture(`fish_log_name_${i + 1}`, 220, 56, [
    brushed(called, 110, 42, 42, { fill: '#3a332a', stroke: '#3a332a', strokeWidth: 7, strokeLinejoin: 'round' }),
    brushed(called, 110, 42, 42, { fill: '#fff6da' }),
  ]),
]);

/**
 * Five strips of 592 / 5 = 118.4 each. After two thresholds the mask starts at 236.8; after the
 * fifth none is needed.
 */
const STEPS = 5;
/** Masks over a log's picture for 0 to 4 reached thresholds. The picture is uncovered from left to right. */
function mask(known: number): Picture {
  const random = dice(known + 3);
  const from = (WIDE / STEPS) * known;
  // Overlapping circles, 52 apart with a radius of at least 34, make the edge uneven. They are
  // created even for 0, which leaves them out, so the clouds draw the same later numbers from
  // `random` in each case.
  const edge = Array.from({ length: 8 }, (_, i) =>
    circle(from + random() * 26, i * 52, 34 + random() * 14, { fill: '#e9dcc0' }),
  );
  // The box starts 12 behind the edge so that its straight side stays hidden under the circles. It
  // and the clouds run past the right border, where the clip path cuts them off.
  return picture(`dy_bm_hhrzmask_${known}`, WIDE, HIGH, [
    `<clipPath id="fog">${box(0, 0, WIDE, HIGH, 18)}</clipPath><g clip-path="url(#fog)">`,
    ...(known ? edge : []),
    box(from + (known ? 12 : 0), 0, WIDE, HIGH, 0, { fill: '#e9dcc0' }),
    ...Array.from({ length: 12 }, () =>
      cloud(
        from + 90 + random() * (WIDE - from),
        20 + random() * HIGH,
        0.5 + random() * 0.4,
        0.9,
        '#f6eedc',
        '#cdb98f',
      ),
    ),
    '</g>',
  ]);
}

// ---- buttons and cards

const knob = (name: string, ...drawn: string[]): Picture => picture(name, 88, 88, drawn);
const purse = knob(
  'fishing_btn_purse',
  form(
    'M30 26 C14 38 8 56 14 70 C20 82 68 82 74 70 C80 56 74 38 58 26 Z',
    '#d98a4a',
    'M60 28 C76 40 80 58 74 70 C68 80 40 82 26 78 C60 76 70 50 60 28 Z',
    '',
  ),
  form('M26 10 L36 18 L44 9 L52 18 L62 10 L57 27 H31 Z', '#eab070'),
  cord('M28 27 H60', '#c5523f', 4),
  form('M44 40 C54 40 60 46 60 54 C60 62 54 68 44 68 C34 68 28 62 28 54 C28 46 34 40 44 40 Z', '#ffd45a'),
  path('M40 50 h8 v8 h-8 Z', { fill: '#3a332a' }),
);
const orders = knob(
  'fishing_btn_orders',
  form('M12 12 H76 V74 H12 Z', WOOD, 'M12 62 H76 V74 H12 Z'),
  form('M20 18 H44 V48 L38 44 L32 48 L26 44 L20 48 Z', '#fdf3dc'),
  form('M48 24 H70 V56 L64 52 L59 56 L54 52 L48 56 Z', '#fdf3dc'),
  pen('M25 26 H39 M25 33 H36 M53 32 H65 M53 39 H62', '#8c7a5c', 3),
  circle(32, 18, 4, { fill: '#c5523f' }),
  circle(59, 24, 4, { fill: '#c5523f' }),
);
const rod = knob(
  'fishing_btn_rod',
  cord('M12 78 L74 10', '#86b45c', 6),
  cord('M10 80 L28 60', '#6a4d3c', 9),
  stroke('M74 10 C82 28 76 44 70 52', '#fff', 2.4),
  form('M56 52 C68 42 80 46 84 54 C78 64 66 66 56 58 L46 66 V44 Z', '#f08a5a'),
  circle(75, 53, 2.6, { fill: '#3a332a' }),
);
/**
 * The scales put the middle of each fish on the middle of a page: 12 + 44 × 0.34 is about 27 on
 * the left, 48 + 44 × 0.32 about 62 on the right.
 */
const book = knob(
  'fishing_btn_book',
  form(
    'M10 18 C22 10 36 12 44 20 C52 12 66 10 78 18 V74 C66 66 52 68 44 76 C36 68 22 66 10 74 Z',
    '#fdf3dc',
    'M44 20 C52 12 66 10 78 18 V74 C66 66 52 68 44 76 Z',
    '',
  ),
  pen('M44 20 V76', '#3a332a', 3),
  group('translate(12 26) scale(0.34)', ...shapes[1](coats[1][3], 3)),
  group('translate(48 26) scale(0.32)', ...shapes[5](coats[5][2], 2)),
  pen('M18 62 H36 M52 62 H70', '#a89a7c', 3),
);
const card = knob(
  'fishing_btn_card',
  group(
    'rotate(-8 44 44)',
    form('M8 20 H80 V68 H8 Z', '#4f9f8a', 'M8 54 H80 V68 H8 Z'),
    form('M8 20 H80 V30 H8 Z', '#f2bc44'),
    group('translate(24 26) scale(0.46)', ...shapes[0](coats[0][5], 5)),
  ),
);

/** Card of a shared fish or log in the chat. */
const chatCard = (name: string, scene: number, part: readonly number[], over?: string): Picture =>
  viewOf(name, scene, part, [460, 160], over);

/**
 * `setBanner` uses the index that `map` passes second, while `mask` uses the number itself.
 */
export const pages: Picture[] = [
  ...kinds.map(setBanner),
  ...[0, 1, 2, 3, 4].map(mask),
  chatCard('chat_banner_yuhuo', 1, [120, 520, 700]),
  chatCard('chat_banner_xuanhaijiwen', 4, [60, 500, 700], giant(7, 366, 84, 1.5, -10)),
];
export const logArt: Picture[] = logPictures;
export const buttons: Picture[] = [purse, orders, rod, book, card];
