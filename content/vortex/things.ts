/*
 * Draws the pictures of the event's items, buttons, bottle windows and drifting objects as SVG.
 * Helpers return markup strings, which are joined from back to front, so a later shape covers an
 * earlier one. The shell and the bottle are drawn around 0, 0, so that a group can turn and scale
 * them about their middle before moving them into place: at scale 0.4 on the shop button the 80 px
 * shell is 32 px wide. The floating bottle lies under a translucent wave because the wave comes
 * after it. Where a picture has a scale9grid, the grid gives x, y, width and height of the part
 * that stretches: 24, 24, 48, 48 in the 96 px letter keeps a border of 24 px on each side.
 */
import { circle, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { cord, type Drawing, form, GOLD, glint, PAPER, pen, RED, WOOD } from '../art/forms';

/**
 * Side of the square that each item and button is drawn in. Its middle is 44, 44, the point to
 * which the shell is moved. The coordinates below are written for 88 and do not follow this
 * constant, so another value would crop the drawings or leave them off centre.
 */
const SIZE = 88;

/** A scallop, 80 px wide, centred at 0, 0. */
export const scallop = (color: string, ribs: string): string =>
  form(
    'M-8 34 C-34 26 -46 4 -38 -14 C-34 -22 -28 -22 -24 -28 C-18 -36 -10 -32 0 -36 C10 -32 18 -36 24 -28 C28 -22 34 -22 38 -14 C46 4 34 26 8 34 Z',
    color,
    'M8 34 C34 26 46 4 38 -14 L24 -28 C30 0 20 20 0 34 Z',
  ) +
  pen(
    'M0 32 V-32 M-4 32 C-16 10 -22 -8 -22 -24 M4 32 C16 10 22 -8 22 -24 M-6 32 C-26 16 -34 2 -35 -10 M6 32 C26 16 34 2 35 -10',
    ribs,
    3.2,
  ) +
  form('M-14 30 H14 L10 40 H-10 Z', ribs);

/** An upright bottle, 80 px high, centred at 0, 0. */
export const bottle = (letter = true): string =>
  group(
    '',
    form('M-7 -40 H7 V-28 H-7 Z', WOOD),
    form(
      'M-9 -28 H9 V-16 C24 -8 24 4 22 30 C20 38 -20 38 -22 30 C-24 4 -24 -8 -9 -16 Z',
      '#bfe8e4',
      'M9 -20 C22 -6 22 10 20 36 H4 C14 20 14 0 9 -20 Z',
    ),
    letter
      ? form('M-12 -2 L8 -8 L14 22 L-8 28 Z', PAPER) + pen('M-6 5 L6 1 M-4 12 L8 8 M-3 19 L8 16', '#b99a68', 2.2)
      : '',
    glint('M-15 0 C-17 8 -17 16 -15 24'),
  );

/**
 * The drawings are painted in the order of the arguments, so the background shape comes first. On
 * the chest button the lid and the body come before the gold lock, which would otherwise be hidden
 * behind them.
 */
const thing = (name: string, ...drawn: Drawing): Picture => picture(name, SIZE, SIZE, drawn);

/**
 * The order matters here. The handle comes first, so that the hoop covers its upper end at 44, 40.
 * The pale filling follows, then the mesh, whose lines run out to the edge. The last stroke
 * repeats the outline of the filling as a brown rim and hides the ends of the mesh. Both outlines
 * are the same path, so a change to one must be made to the other.
 */
const net =
  cord('M12 78 L44 40', WOOD, 6) +
  form('M38 46 C22 26 42 4 62 8 C84 14 82 44 62 50 C54 52 44 52 38 46 Z', '#e8f4ee', '', '') +
  pen('M36 30 L72 46 M42 16 L80 32 M40 44 L66 8 M54 50 L80 20', '#6f9c92', 2.2) +
  pen('M38 46 C22 26 42 4 62 8 C84 14 82 44 62 50 C54 52 44 52 38 46 Z', '#8a5f3a', 5);

/**
 * The oval is the inside of the dish and the next shape its front wall. Both reach from x 10 to x
 * 78, as the oval has its centre at 44 and a radius of 34, so their sides meet. The heart is drawn
 * after them and its tip at 44, 60 rests just above the front edge, which dips to about 63 in the
 * middle. The highlight must stay last, or the heart would cover it.
 */
const heart =
  oval(44, 62, 34, 14, { fill: '#f7c9d8' }) +
  form('M10 56 C16 76 72 76 78 56 C60 66 28 66 10 56 Z', '#f09ab4', 'M44 72 C60 72 74 66 78 56 L60 62 Z') +
  form('M44 60 C8 36 22 6 44 22 C66 6 80 36 44 60 Z', '#ffe9f2', 'M44 60 C76 38 70 16 56 16 C64 32 56 46 44 60 Z') +
  glint('M28 26 C24 32 26 38 30 42', 4);

/** Items and buttons. */
export const eventThings: Picture[] = [
  thing(
    'item_tide_shell',
    group('translate(44 44)', scallop('#8fd6dc', '#3f8fa6'), circle(0, 6, 7, { fill: '#fff', opacity: 0.9 })),
  ),
  thing('item_bottle', group('translate(44 46) rotate(18)', bottle())),
  thing('item_bottle_net', net),
  thing('item_heart_pearl', heart),
  thing(
    'vortex_btn_shop',
    form('M12 34 H76 L70 78 H18 Z', '#c98f56', 'M44 34 H76 L70 78 H44 Z'),
    form('M8 18 H80 L76 38 C68 46 60 46 54 38 C48 46 40 46 34 38 C28 46 20 46 12 38 Z', RED),
    group('translate(44 58) scale(0.4)', scallop('#8fd6dc', '#3f8fa6')),
  ),
  thing(
    'vortex_btn_rank',
    form('M10 50 H32 V78 H10 Z', '#b8c6ce'),
    form('M32 34 H56 V78 H32 Z', GOLD),
    form('M56 58 H78 V78 H56 Z', '#d79a62'),
    form('M30 26 L28 8 L37 15 L44 4 L51 15 L60 8 L58 26 Z', '#ffd34a'),
  ),
  thing(
    'fishing_btn_games',
    form('M14 42 C14 22 26 14 44 14 C62 14 74 22 74 42 Z', '#a9713f', 'M44 14 C62 14 74 22 74 42 H44 Z'),
    form('M10 42 H78 V74 H10 Z', '#c98f56', 'M10 60 H78 V74 H10 Z'),
    form('M36 36 H52 V54 H36 Z', GOLD),
    path('M44 2 L47 9 L54 10 L49 15 L50 22 L44 18 L38 22 L39 15 L34 10 L41 9 Z', { fill: '#fff3b8' }),
  ),
];

/** Parts of the drift-bottle windows. */
export const seaThings: Picture[] = [
  picture('bottle_afloat', 110, 60, [
    oval(55, 44, 50, 11, { fill: '#0d4a60', opacity: 0.28 }),
    group('translate(55 28) rotate(-72) scale(0.78)', bottle()),
    path('M6 42 C18 32 28 32 38 40 C50 32 62 32 72 40 C84 32 94 34 104 42 C84 56 26 56 6 42 Z', {
      fill: '#5fc6cc',
      opacity: 0.72,
    }),
    stroke('M10 42 C20 34 28 34 38 41 C50 34 62 34 72 41 C82 35 92 36 100 42', '#fff', 2.6, { opacity: 0.8 }),
  ]),
  { ...picture('bottle_line', 40, 4, [path('M0 1 H40 V3 H0 Z', { fill: '#fffbe8' })]), scale9grid: [4, 0, 32, 4] },
  picture('bottle_button', 190, 170, [
    circle(95, 92, 76, { fill: '#0d3b45', opacity: 0.22 }),
    circle(95, 84, 76, { fill: '#fff3d0' }),
    circle(95, 84, 70, { fill: '#2f8f98' }),
    path('M29 62 A70 70 0 0 1 161 62 C120 40 70 40 29 62 Z', { fill: '#fff', opacity: 0.18 }),
  ]),
  {
    ...picture('bottle_letter', 96, 96, [
      path('M6 8 C30 2 66 12 90 6 V88 C66 94 30 84 6 90 Z', {
        fill: '#2a1c3a',
        opacity: 0.12,
        transform: 'translate(2 4)',
      }),
      path('M6 8 H90 V88 H6 Z', { fill: '#fbeecb', stroke: '#d3b27a', strokeWidth: 3 }),
      path('M12 14 H84 V82 H12 Z', { fill: 'none', stroke: '#e6cf9c', strokeWidth: 1.6 }),
    ]),
    scale9grid: [24, 24, 48, 48],
  },
  picture('bottle_weeds', 220, 130, [
    oval(110, 112, 90, 12, { fill: '#2a1c3a', opacity: 0.1 }),
    ...[40, 74, 108, 142, 176].map((x, i) =>
      stroke(
        `M${x} 112 C${x - 26} 86 ${x + 24} 66 ${x + (i % 2 ? 16 : -14)} ${24 + 9 * (i % 3)}`,
        i % 2 ? '#4f9f7c' : '#6fb98c',
        13,
      ),
    ),
  ]),
];

/** Drifting objects of the seasonal scenes. */
export const drifters: Picture[] = [
  picture('fishing_drift_ice', 100, 60, [
    path('M4 36 L22 18 L58 12 L90 24 L98 38 L64 54 L24 52 Z', { fill: '#a9cfe4' }),
    path('M4 30 L22 12 L58 6 L90 18 L98 32 L64 46 L24 44 Z', { fill: '#f4fbff' }),
  ]),
  picture('fishing_drift_lotus', 100, 60, [
    oval(50, 44, 44, 13, { fill: '#68b57a' }),
    group(
      'translate(50 40)',
      path('M0 4 C-30 0 -36 -18 -32 -28 C-16 -24 -4 -12 0 4 Z M0 4 C30 0 36 -18 32 -28 C16 -24 4 -12 0 4 Z', {
        fill: '#fbc0d4',
      }),
      path('M0 6 C-16 -8 -14 -26 0 -38 C14 -26 16 -8 0 6 Z', { fill: '#f99ab8' }),
    ),
  ]),
  picture('fishing_drift_shell', 100, 60, [
    oval(50, 48, 44, 10, { fill: '#0d4a60', opacity: 0.24 }),
    group('translate(50 28) scale(0.66)', scallop('#ffc9a0', '#e0805c')),
  ]),
  picture('fishing_drift_leaf', 100, 60, [
    oval(50, 46, 44, 9, { fill: '#123c44', opacity: 0.24 }),
    path('M6 38 C22 10 70 4 96 24 C78 50 30 54 6 38 Z', { fill: '#e2663a' }),
    stroke('M2 42 C30 36 60 30 90 25 M34 36 L44 20 M52 32 L64 18 M40 36 L54 46 M60 31 L76 38', '#b8401f', 3),
  ]),
];
