/*
 * Draws the pictures of a wooden block puzzle and groups them in `art` by named sets. Small
 * helpers return SVG pieces, which `picture` wraps with a name and a size. The finished `cells`
 * are used twice: as pictures of their own and, without their outer tag, inside the banner.
 */
import { box, brushed, circle, fade, group, type Picture, path, picture, stroke } from '../art/draw';

/**
 * Cells are 64 wide, while both the grid and the banner place them 62 apart, so neighbours overlap
 * by 2.
 */
const CELL = 64;

/** A carved piece of wood. */
function cell(type: number, light: string, main: string, deep: string, sign: string): Picture {
  // The gradient's definition has to be in the same picture as the face painted with it, so
  // `wood.def` comes along in the list. The dark box reaches down to 62 and the face only to 57;
  // the strip between them looks like the thickness of the wood.
  const wood = fade(light, main);
  return picture(`hyaxc_cell_${type}`, CELL, CELL, [
    wood.def,
    box(3, 4, 58, 58, 9, { fill: deep }),
    box(3, 2, 58, 55, 9, { fill: wood.paint, stroke: deep, strokeWidth: 2.5 }),
    stroke('M12 14 Q30 10 52 15 M10 44 Q34 40 54 46', deep, 2, { opacity: 0.3 }),
    group('translate(32 30)', path(sign, { fill: deep, opacity: 0.55 })),
    stroke('M10 8 H52', '#ffffff', 3, { opacity: 0.45 }),
  ]);
}
/**
 * Signs are drawn around the origin, because `cell` moves them to (32, 30), about the middle of
 * the face.
 */
const leaf = 'M0 -15 C11 -8 12 8 0 16 C-12 8 -11 -8 0 -15 Z';
/**
 * Types in the names run from 1 to 5, but the banner picks from this array by position, from 0 to
 * 4. Reordering it changes the colours there.
 */
const cells = [
  cell(1, '#f0b27a', '#c97a3f', '#6e3a1c', leaf),
  cell(2, '#f09a86', '#c9503f', '#6e2320', 'M0 -14 L5 -4 L15 -4 L7 3 L10 14 L0 8 L-10 14 L-7 3 L-15 -4 L-5 -4 Z'),
  cell(3, '#f6d98a', '#d6a23c', '#7a5212', 'M0 -14 L14 0 L0 14 L-14 0 Z'),
  cell(4, '#bcd69a', '#7c9c55', '#3c5526', 'M-13 9 C-11 -8 0 -14 13 -12 C12 4 4 14 -13 9 Z'),
  cell(
    5,
    '#c8b4dc',
    '#8d6fae',
    '#45305e',
    'M0 -14 C8 -14 14 -8 14 0 C14 8 8 14 0 14 C-8 14 -14 8 -14 0 C-14 -8 -8 -14 0 -14 Z',
  ),
];

/**
 * Ten squares at steps of 62: the last starts at 9 × 62 + 1 = 559, ends at 617, and half of its
 * outline reaches 618.
 */
const LENGTH = 618;
const grid = Array.from({ length: 100 }, (_, i) => {
  // Column and row of square `i`, counted row by row. Square 57 is in column 7 and row 5, so its
  // corner is at (434, 310), and the box begins one further in.
  const [x, y] = [(i % 10) * 62, Math.floor(i / 10) * 62];
  return box(x + 1, y + 1, 58, 58, 7, { fill: '#3a241b', stroke: '#57382a', strokeWidth: 2 });
});

/**
 * Stacks planks from the top and repeats the tones in turn. Rounding up covers the full height; a
 * height that `size` does not divide makes the last plank run over the lower edge. The ground gets
 * 16 planks, the banner 4.
 */
const planks = (width: number, height: number, tones: readonly string[], size: number): string =>
  Array.from({ length: Math.ceil(height / size) }, (_, i) => {
    // The grain is spread by multiplying with 137 and 311 and wrapping at the width, so it looks
    // irregular yet is the same on each run. On the ground, plank 6 has its first line at 822 %
    // 720 = 102.
    const y = i * size;
    return (
      box(0, y, width, size, 0, { fill: tones[i % tones.length] }) +
      stroke(`M0 ${y} H${width}`, '#1a0f0b', 3, { opacity: 0.6 }) +
      stroke(
        `M${(i * 137) % width} ${y + size * 0.4} q60 10 150 0 M${(i * 311) % width} ${y + size * 0.7} q70 -8 130 4`,
        '#1a0f0b',
        2,
        { opacity: 0.3 },
      )
    );
  }).join('');

/**
 * The leaf is drawn around the origin and about 80 wide. SVG applies the last transform first: it
 * is scaled, then turned, then moved, so `x` and `y` are its final centre whatever the size and
 * turn.
 */
const maple = (x: number, y: number, size: number, turn: number, color: string): string =>
  group(
    `translate(${x} ${y}) rotate(${turn}) scale(${size})`,
    path(
      'M0 40 L4 16 L26 24 L20 10 L40 2 L24 -6 L26 -24 L12 -14 L0 -40 L-12 -14 L-26 -24 L-24 -6 L-40 2 L-20 10 L-26 24 L-4 16 Z',
      { fill: color },
    ),
  );

/**
 * The dark copy goes first. Its stroke of 20 sticks out 10 around the letters, and the coloured
 * copy covers the inner half.
 */
const word = (i: number, text: string, fill: string): Picture =>
  picture(`hyaxc_word_${i}`, 420, 140, [
    brushed(text, 210, 104, 100, { fill: '#4a1f16', stroke: '#4a1f16', strokeWidth: 20, strokeLinejoin: 'round' }),
    brushed(text, 210, 104, 100, { fill }),
  ]);

/**
 * Drawn for a square of 46. The larger round button shifts it by 9 on both axes, which puts its
 * centre at 9 + 23 = 32.
 */
const refresh = (color: string): string =>
  stroke('M32 14 A14 14 0 1 0 36 26', color, 5) + path('M38 8 V20 H26 Z', { fill: color });
const chest = (color: string): string =>
  path('M8 18 L12 8 H34 L38 18 Z', { fill: color }) +
  box(8, 20, 30, 18, 3, { fill: color }) +
  circle(23, 27, 3, { fill: '#3a241b' });

/**
 * The body is one joined string instead of a list; `picture` is given both forms here. The
 * definition of the gradient still has to be part of it.
 */
const tray = (name: string): Picture => {
  const wood = fade('#6a4230', '#4a2c20');
  return picture(
    name,
    120,
    120,
    wood.def +
      box(2, 2, 116, 116, 18, { fill: wood.paint, stroke: '#c08a58', strokeWidth: 4 }) +
      box(10, 10, 100, 100, 12, { fill: '#2c1a14', opacity: 0.55 }),
    [40, 40, 40, 40],
  );
};

/**
 * In the banner, the opening `<g>` in the first entry is closed by the last one, and everything
 * between is cut to the rounded corners, so both must keep their places. Each triple is column,
 * row and position in `cells`. The expression strips the opening tag at the start and the closing
 * tag at the end; it needs the `g` flag to remove both. The block at column 6, row 2 lands at
 * (418, 142).
 */
export const art: Record<string, Picture[]> = {
  blockCells: [
    ...cells,
    picture(
      'hyaxc_icon_hy_xz',
      60,
      60,
      box(3, 3, 54, 54, 8, { fill: '#9be07a', opacity: 0.5, stroke: '#d8ffc0', strokeWidth: 3 }),
    ),
    picture(
      'hyaxc_icon_hy_xz2',
      60,
      60,
      box(3, 3, 54, 54, 8, { fill: '#e0604a', opacity: 0.35, stroke: '#ffb0a0', strokeWidth: 3 }),
    ),
    picture('hyaxc_icon_hy_gl', CELL, CELL, box(2, 2, 60, 58, 10, { fill: '#fff0b0' })),
    picture('hyaxc_icon_refresh', 46, 46, refresh('#ffe0a0')),
    picture('hyaxc_icon_hold', 46, 46, chest('#ffe0a0')),
    picture(
      'hyaxc_ad_refresh',
      64,
      64,
      circle(32, 32, 29, { fill: '#3e8e7e', stroke: '#fff3dc', strokeWidth: 3 }) +
        group('translate(9 9)', refresh('#fff')) +
        path('M44 42 L58 50 L44 58 Z', { fill: '#ffd34a' }),
    ),
    picture(
      'hyaxc_ad_hold',
      64,
      64,
      circle(32, 32, 29, { fill: '#b8643c', stroke: '#fff3dc', strokeWidth: 3 }) +
        group('translate(9 7)', chest('#fff')) +
        path('M44 42 L58 50 L44 58 Z', { fill: '#ffd34a' }),
    ),
    picture(
      'hyaxc_lid',
      112,
      40,
      box(2, 2, 108, 34, 10, { fill: '#a86c44', stroke: '#4a2c20', strokeWidth: 4 }) +
        box(44, 12, 24, 8, 4, { fill: '#ffd98a' }),
    ),
    tray('hyaxc_tray'),
  ],
  blockBoard: [
    picture(
      'hyaxc_board',
      654,
      654,
      box(3, 6, 648, 646, 24, { fill: '#140b08', opacity: 0.5 }) +
        box(3, 3, 648, 644, 24, { fill: '#8a5838', stroke: '#d09a62', strokeWidth: 5 }) +
        box(13, 13, 628, 628, 14, { fill: '#291812' }),
    ),
    picture('hyaxc_grid', LENGTH, LENGTH, grid),
  ],
  blockGround: [
    picture('hyaxc_bg', 720, 1600, [
      planks(720, 1600, ['#3a251c', '#40291f', '#36221a'], 100),
      maple(70, 300, 0.9, 20, '#b8452e'),
      maple(660, 1050, 1.2, -30, '#d0703a'),
      maple(40, 1240, 0.7, 70, '#c9932f'),
      maple(640, 250, 0.6, 130, '#9c3a2a'),
      maple(330, 1500, 1, -60, '#b8452e'),
    ]),
  ],
  blockWords: [
    word(1, '漂亮', '#ffe7a0'),
    word(2, '厉害', '#ffd06a'),
    word(3, '绝妙', '#ffa85a'),
    word(4, '无双', '#ff8a6a'),
  ],
  blockBanner: [
    picture('hyaxc_banner', 540, 220, [
      `<clipPath id="w"><rect width="540" height="220" rx="20"/></clipPath><g clip-path="url(#w)">`,
      planks(540, 220, ['#4a2f23', '#523427'], 55),
      ...[
        [0, 2, 0],
        [1, 2, 0],
        [2, 2, 1],
        [3, 2, 1],
        [4, 2, 2],
        [5, 2, 3],
        [1, 1, 0],
        [4, 1, 2],
        [5, 1, 3],
        [5, 0, 3],
        [6, 2, 4],
      ].map(([x, y, i]) =>
        group(`translate(${46 + x * 62} ${18 + y * 62})`, cells[i].svg.replace(/^<svg[^>]*>|<\/svg>$/g, '')),
      ),
      maple(488, 60, 0.8, 20, '#d0703a'),
      '</g>',
    ]),
  ],
};
