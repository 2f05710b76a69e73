/*
 * Draws the pictures of the mine as vector shapes: breakable blocks, finds, the repeating
 * background, the gate, the target marker and round buttons. Small helpers return pieces of SVG as
 * strings, which are joined from back to front, so their order decides what covers what. A
 * gradient's def has to be part of the same picture as the shapes painted with it. The finds are
 * drawn once and reused for buttons and event pictures.
 */
import { box, brushed, circle, fade, glow, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { cloud, crane, dice } from '../art/scenes/land';
import { darker, lighter } from '../rigs/ink';
import { things } from './things';

const INK = '#53627a';
/**
 * The side of one block in px. Banks are two cells wide, rocks two cells wide and high.
 */
const CELL = 80;

// ---- blocks: clouds that one can break with a hand, white stones with jade and gold

const inked = { stroke: INK, strokeWidth: 3.5, strokeLinejoin: 'round' } as const;

/**
 * There are just two outlines, for 80 and 160 px; any other width would get the wide one. The
 * right curl is measured from the right edge, so it starts at x = 46 or 126.
 */
const puff = (width: number): string => {
  const body = fade('#ffffff', '#eef6fb', '#c7dcea');
  const top =
    width === CELL
      ? 'M8 60 C0 44 10 30 22 31 C22 12 46 6 55 20 C72 16 80 36 72 46 C80 60 70 72 58 70 C44 79 30 77 22 71 C14 74 6 70 8 60 Z'
      : 'M8 58 C0 42 12 28 26 31 C30 10 58 8 66 22 C82 8 108 12 112 28 C134 18 154 34 150 50 C158 66 142 74 128 69 C112 80 92 78 82 71 C66 80 42 80 32 71 C18 76 6 70 8 58 Z';
  return (
    body.def +
    path(top, { fill: body.paint, ...inked }) +
    stroke('M24 50 C24 38 40 38 40 48 C40 55 32 55 32 49', '#a9c4d8', 3) +
    stroke(`M${width - 34} 56 C${width - 34} 46 ${width - 20} 46 ${width - 20} 54`, '#a9c4d8', 3)
  );
};

/**
 * The index is the number of hits. The last entry repeats the whole path of the second and adds
 * branches, so a crack grows instead of jumping. A block with more stages needs more entries.
 */
const cracks = [
  '',
  'M30 6 L36 22 L28 34 L40 46',
  'M30 6 L36 22 L28 34 L40 46 L34 62 M40 46 L56 52 L62 70 M28 34 L12 40',
];

/**
 * The trim has to be drawn for the final size, since only the cracks are scaled, from the 80 px
 * cell they are designed in. They come last and so run across the ornament.
 */
const stone = (tone: string, size: number, hits: number, trim: string): string => {
  const body = fade(lighter(tone, 0.4), tone, darker(tone, 0.16));
  // A size of 80 gives end 77 and scale 1, a size of 160 gives 157 and 2. The margin of 3 px keeps
  // the outline, which reaches 1.75 px outwards, inside the picture.
  const [end, scale] = [size - 3, size / CELL];
  return (
    body.def +
    path(`M12 3 H${end - 9} L${end} 12 V${end - 9} L${end - 9} ${end} H12 L3 ${end - 9} V12 Z`, {
      fill: body.paint,
      ...inked,
    }) +
    path(`M13 8 H${end - 10} L${end - 5} 14 H8 Z`, { fill: '#fff', opacity: 0.75 }) +
    path(`M8 ${end - 12} H${end - 5} L${end - 10} ${end - 5} H13 Z`, { fill: darker(tone, 0.3), opacity: 0.35 }) +
    trim +
    (hits ? group(`scale(${scale})`, stroke(cracks[hits], '#55617a', 4), stroke(cracks[hits], '#ffffff', 1.4)) : '')
  );
};

/** A carved cloud, as on the steps of a palace. */
const carved = (x: number, y: number, size: number, color: string): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    stroke('M-22 10 H20 C30 10 30 -6 18 -6 C18 -20 -4 -20 -4 -6 C-4 2 8 3 8 -4 M-22 10 C-32 8 -30 -6 -18 -4', color, 4),
  );
const veins =
  path('M20 28 L32 18 L44 26 L40 40 L26 42 Z', { fill: '#f4c64f', stroke: '#a9741f', strokeWidth: 2.5 }) +
  path('M46 46 L58 42 L64 54 L54 64 L44 58 Z', { fill: '#8fe0c6', stroke: '#3c8f7c', strokeWidth: 2.5 }) +
  path('M24 30 L32 22 L38 26 Z M49 48 L57 45 L59 50 Z', { fill: '#fff', opacity: 0.8 });

/**
 * Names count from 1 but hits from 0, so mine_block_gold_3 shows two hits. Plain stone has two
 * stages, gold and rock have three.
 */
const blocks: Picture[] = [
  picture('mine_block_cloud', CELL, CELL, puff(CELL)),
  picture('mine_block_bank', 2 * CELL, CELL, puff(2 * CELL)),
  ...[0, 1].map((hits) =>
    picture(`mine_block_stone_${hits + 1}`, CELL, CELL, stone('#dfe4ec', CELL, hits, carved(40, 42, 0.85, '#b3bdcc'))),
  ),
  ...[0, 1, 2].map((hits) => picture(`mine_block_gold_${hits + 1}`, CELL, CELL, stone('#cfd9e6', CELL, hits, veins))),
  ...[0, 1, 2].map((hits) =>
    picture(
      `mine_block_rock_${hits + 1}`,
      2 * CELL,
      2 * CELL,
      stone(
        '#a9d8c8',
        2 * CELL,
        hits,
        box(20, 20, 120, 120, 16, { fill: 'none', stroke: '#d9b04a', strokeWidth: 5 }) + carved(80, 86, 1.7, '#5f9f8e'),
      ),
    ),
  ),
];

// ---- objects in the clouds

const dark = { stroke: '#4a3a34', strokeWidth: 3, strokeLinejoin: 'round' } as const;
const chest = (tone: string, trim: string, jewel: string): string =>
  path('M10 34 C10 14 54 14 54 34 V56 H10 Z', { fill: tone, ...dark }) +
  path('M10 34 H54 V40 H10 Z M18 19 H24 V56 H18 Z M40 19 H46 V56 H40 Z', { fill: trim }) +
  path('M26 32 H38 V46 L32 50 L26 46 Z', { fill: jewel, ...dark, strokeWidth: 2.5 });

/**
 * Drawn in a square of 64 units, which the buttons and the event pictures scale. The keys become
 * part of the file names.
 */
const finds: Record<string, string> = {
  1:
    path('M20 22 C6 40 10 58 32 58 C54 58 58 40 44 22 Z', { fill: '#e2694c', ...dark }) +
    path('M18 12 L26 16 L32 10 L38 16 L46 12 L44 24 H20 Z', { fill: '#f6c95a', ...dark }) +
    circle(32, 41, 8, { fill: '#f6c95a' }),
  2:
    path('M20 6 H44 V54 L32 60 L20 54 Z', { fill: '#ffe08a', ...dark }) +
    brushed('破', 32, 40, 22, { fill: '#b43a2e' }),
  3:
    path('M10 42 L20 18 L38 8 L54 24 L56 44 L40 58 L20 56 Z', { fill: '#8fdcc6', ...dark }) +
    stroke('M20 18 L36 34 L20 56 M36 34 L54 24 M36 34 L40 58', '#e9fff8', 2.6),
  4:
    path('M18 10 H46 L42 24 C56 34 54 56 32 58 C10 56 8 34 22 24 Z', { fill: '#7fb0d8', ...dark }) +
    path('M14 36 Q32 46 50 36 V42 Q32 52 14 42 Z', { fill: '#f4d27a' }),
  6:
    path('M12 26 H52 L48 58 H16 Z', { fill: '#c98a4e', ...dark }) +
    path('M6 26 L14 10 H50 L58 26 Z', { fill: '#58a893', ...dark }) +
    brushed('货', 32, 52, 22, { fill: '#fff3d0' }),
  7:
    path('M12 6 L34 36 L28 42 L6 14 Z M52 6 L30 36 L36 42 L58 14 Z', { fill: '#e6eef4', ...dark }) +
    path('M14 42 L24 36 L34 50 L26 58 Z M50 42 L40 36 L30 50 L38 58 Z', { fill: '#d8553f', ...dark }),
  box_1: chest('#b26a42', '#e8b65a', '#f6d98a'),
  box_2: chest('#e9f3ef', '#6fbfa6', '#6fbfa6'),
  box_3: chest('#f4c64f', '#d8553f', '#ff8f7a'),
};

/** The court at dawn and in the blue hour. */
const styles = {
  a: { air: ['#9fd0ee', '#cde8f4', '#fdf0d4'], wall: '#f4f7f8', shade: '#ccdbe5', trim: '#e0b653', jade: '#8cc9b6' },
  b: { air: ['#8a9fd8', '#bcc4ec', '#f6d5dc'], wall: '#eeeef8', shade: '#c0c4e2', trim: '#dca95a', jade: '#9fb4e4' },
} as const;

/** The shaft is 720 px wide. Wide pages also show what lies beside it. */
const [WIDTH, SIDE, HEIGHT] = [720, 120, 1600];

/** Background of the shaft: sky between two rows of pillars. Repeats vertically. */
function ground(style: keyof typeof styles): Picture {
  const { air, wall, shade, trim, jade } = styles[style];
  const random = dice(style === 'a' ? 7 : 19);
  // The colours are mirrored, so top and bottom are both air[0] and the repeated picture shows no
  // seam.
  const sky = fade(air[0], air[1], air[2], air[1], air[0]);
  // The size changes widths and ornaments but not the spacing. Rings sit at 180, 580, 980 and
  // 1380; the next would be at 1780, which is 180 in the following copy, so the rhythm survives
  // the repetition.
  const pillar = (x: number, size = 1): string =>
    box(x, 0, 52 * size, HEIGHT, 0, { fill: wall }) +
    box(x + 36 * size, 0, 16 * size, HEIGHT, 0, { fill: shade }) +
    [0, 400, 800, 1200]
      .map(
        (y) =>
          box(x - 8 * size, y + 180, 68 * size, 26 * size, 6, { fill: trim }) +
          box(x - 4 * size, y + 180 + 30 * size, 60 * size, 12 * size, 4, { fill: jade }),
      )
      .join('');
  const farther = (x: number, y: number): string => cloud(x, y, 0.6, 0.55, '#ffffff', air[1]);
  // The group is shifted by SIDE, so x from 0 to 720 is the shaft and anything beyond lies in the
  // margins of the 960 px picture. The pillars follow the clouds and cranes to stand in front of
  // them.
  return picture(`mine_bg_${style}`, WIDTH + 2 * SIDE, HEIGHT, [
    sky.def,
    box(0, 0, WIDTH + 2 * SIDE, HEIGHT, 0, { fill: sky.paint }),
    group(
      `translate(${SIDE} 0)`,
      ...Array.from({ length: 11 }, (_, i) =>
        cloud(90 + random() * 540, 110 + i * 135, 0.5 + random() * 0.6, 0.55, '#ffffff', air[1]),
      ),
      crane(500, 520, 0.5),
      crane(560, 560, 0.34),
      crane(220, 1180, 0.42),
      ...[320, 860, 1390].map((y) => farther(-60, y) + farther(780, y - 190)),
      pillar(-92, 0.6),
      pillar(781, 0.6),
      pillar(-14),
      pillar(682),
    ),
  ]);
}

/** The gate at the top of a level. */
function exit(style: keyof typeof styles): Picture {
  const { wall, shade, trim, jade } = styles[style];
  const light = glow('#fffbe0', '#ffe9a0', 0.1);
  // As wide as the background, with the same shift, so that both line up. The clouds come last and
  // hide the feet of the posts, which end at y = 332.
  return picture(`mine_bg_pass_${style}`, WIDTH + 2 * SIDE, 380, [
    light.def,
    group(
      `translate(${SIDE} 0)`,
      oval(360, 190, 330, 190, { fill: light.paint }),
      path('M150 96 C240 84 300 56 360 14 C420 56 480 84 570 96 L552 124 H168 Z', {
        fill: jade,
        stroke: INK,
        strokeWidth: 4,
      }),
      path('M186 124 H534 V142 H186 Z', { fill: trim }),
      box(206, 142, 44, 190, 4, { fill: wall, stroke: INK, strokeWidth: 3 }),
      box(470, 142, 44, 190, 4, { fill: wall, stroke: INK, strokeWidth: 3 }),
      box(236, 142, 13, 190, 0, { fill: shade }),
      box(500, 142, 13, 190, 0, { fill: shade }),
      path('M250 332 V190 C270 150 450 150 470 190 V332 Z', { fill: '#fff8dc' }),
      box(300, 92, 120, 44, 8, { fill: '#b9513c', stroke: trim, strokeWidth: 4 }),
      brushed('天门', 360, 125, 32, { fill: '#fff0c4' }),
      ...[-130, 40, 210, 380, 550, 690, 850].map((x, i) => cloud(x, 352, 1.1 - (i % 2) * 0.2, 1)),
    ),
  ]);
}

/**
 * The same corners are stroked twice: the dark line of 8 px leaves a rim of 1.75 px on each side
 * of the bright one.
 */
const marker = picture(
  'mine_target',
  80,
  80,
  [
    stroke('M4 24 V4 H24 M56 4 H76 V24 M76 56 V76 H56 M24 76 H4 V56', '#5a3c20', 8),
    stroke('M4 24 V4 H24 M56 4 H76 V24 M76 56 V76 H56 M24 76 H4 V56', '#ffdc5e', 4.5),
  ],
  [26, 26, 28, 28],
);

/**
 * The scale turns the 64 units of a drawing into about 68 px, and the shift by 10 centres it in
 * the 88 px picture.
 */
const button = (name: string, tone: string, drawing: string): Picture =>
  picture(`mine_btn_${name}`, 88, 88, [
    circle(44, 44, 40, { fill: tone, stroke: '#fff6d8', strokeWidth: 4 }),
    circle(44, 44, 40, { fill: 'none', stroke: '#4a3a34', strokeWidth: 2 }),
    group('translate(10 10) scale(1.06)', drawing),
  ]);

const buttons: Picture[] = [
  button('shop', '#bfe3d6', finds[6]),
  button('event', '#ffe6a6', finds[1]),
  button('card', '#cfe0f6', finds[3]),
  button(
    'artifact',
    '#f4cfc2',
    path('M46 6 L58 18 L30 46 L18 34 Z', { fill: '#e6eef4', ...dark }) +
      path('M14 30 L34 50 L28 56 L8 36 Z M12 46 L18 52 L10 60 L4 54 Z', { fill: '#f4c64f', ...dark }),
  ),
];

/**
 * Every find yields two pictures, one per style, such as mine_event_box_1_a and
 * mine_event_box_1_b. Scaling by 3 makes the 64 units fill 192 px.
 */
export const art = {
  mine: [
    ...blocks,
    marker,
    ...buttons,
    ...Object.entries(finds).flatMap(([name, drawing]) =>
      (['a', 'b'] as const).map((style) =>
        // The windows of the events show these pictures in up to 190 px.
        picture(
          `mine_event_${name}_${style}`,
          192,
          192,
          group(
            'scale(3)',
            circle(32, 34, 30, { fill: style === 'a' ? '#fff3b8' : '#dfe2ff', opacity: 0.75 }) + drawing,
          ),
        ),
      ),
    ),
  ],
  mineHalls: [ground('a'), ground('b'), exit('a'), exit('b')],
  mineItems: things,
};
