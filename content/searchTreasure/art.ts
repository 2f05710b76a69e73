/*
 * Draws the board, blocks, queue, buttons and banner of a treasure matching game as SVG pictures.
 * Gradients are made once at the top; a picture that paints with one also lists its def, so ground
 * and banner both carry that of the map. The symbols come from faces.ts and are used twice, shrunk
 * for the blocks and at full size on the banner. Within a picture, later parts cover earlier ones.
 */
import { box, brushed, circle, fade, glow, group, type Picture, path, picture, stroke } from '../art/draw';
import { itemDrawing } from '../art/items';
import { faces } from './faces';

/**
 * Faces are drawn on a grid of 88, so this makes them 61.6 wide, which fits their pictures of 62
 * and the inner frame of a tile, 68 wide.
 */
const FACE = 0.7;
const ivory = fade('#fffdf2', '#f4e6c2');
const wood = fade('#5b3a2c', '#472c22', '#382219');
const map = fade('#ecd9ab', '#dcc08a');
const felt = fade('#2f6f66', '#235650');

/**
 * Three equal boxes at y 9, 5 and 1 make the block look thick. That is why the picture is 8 taller
 * than it is wide; treasure_slot has the same size.
 */
const tile = picture('treasure_tile', 80, 88, [
  ivory.def,
  box(1, 9, 78, 78, 13, { fill: '#2d5f52', stroke: '#1d3f38', strokeWidth: 2 }),
  box(1, 5, 78, 78, 13, { fill: '#e0cfa0' }),
  box(1, 1, 78, 78, 13, { fill: ivory.paint, stroke: '#3a332a', strokeWidth: 2 }),
  box(6, 6, 68, 68, 9, { fill: 'none', stroke: '#d9bf85', strokeWidth: 2 }),
]);

/**
 * The origin is the middle of the cloud's base. The scale also applies to the line, so a size of
 * 0.9 draws it 3.6 wide.
 */
const cloud = (x: number, y: number, size: number): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    stroke(
      'M-40 0 Q-44 -18 -24 -18 Q-18 -36 4 -28 Q22 -36 26 -16 Q44 -14 40 0 Z M-14 0 Q-16 -12 -4 -12 Q8 -10 4 0',
      '#b28d50',
      4,
    ),
  );

/** An old map on a table. Its middle is plain, because the blocks lie there. */
const ground = picture('treasure_ground_bg', 960, 1700, [
  wood.def,
  map.def,
  box(0, 0, 960, 1700, 0, { fill: wood.paint }),
  ...[90, 240, 420, 610, 790, 900].map((x) =>
    stroke(`M${x} 0 C${x + 14} 600 ${x - 16} 1100 ${x + 6} 1700`, '#2c1a14', 3, { opacity: 0.5 }),
  ),
  path(
    'M142 262 L300 250 L480 262 L660 248 L822 264 L814 560 L826 800 L812 1010 L640 1000 L470 1014 L300 1002 L140 1012 L150 760 L136 520 Z',
    { fill: '#1f120e', opacity: 0.45, transform: 'translate(6 12)' },
  ),
  path(
    'M142 262 L300 250 L480 262 L660 248 L822 264 L814 560 L826 800 L812 1010 L640 1000 L470 1014 L300 1002 L140 1012 L150 760 L136 520 Z',
    { fill: map.paint, stroke: '#a98348', strokeWidth: 5, strokeLinejoin: 'round' },
  ),
  path('M170 920 Q260 820 350 900 Q430 800 520 890 Q620 790 700 880 Q760 850 800 900 V990 H170 Z', {
    fill: '#c3a064',
    opacity: 0.5,
  }),
  stroke('M210 360 Q330 300 400 420 T600 480 T700 680 T480 820', '#b0663f', 6, {
    strokeDasharray: '4 20',
    opacity: 0.7,
  }),
  stroke('M466 806 L494 834 M494 806 L466 834', '#b8452f', 9, { opacity: 0.8 }),
  cloud(270, 330, 1),
  cloud(700, 380, 1.2),
  cloud(240, 690, 0.9),
  group(
    'translate(726 900)',
    circle(0, 0, 46, { fill: 'none', stroke: '#b28d50', strokeWidth: 4 }),
    path('M0 -60 L10 0 L0 60 L-10 0 Z M-60 0 L0 10 L60 0 L0 -10 Z', { fill: '#b28d50' }),
  ),
]);

/**
 * The last argument is a rectangle 30 in from each side: 30 + 60 + 30 = 120 and 30 + 56 + 30 =
 * 116. The rounded corners lie wholly outside it, so keep it in step with the size and the radii.
 */
const tray = picture(
  'treasure_tray',
  120,
  116,
  [
    felt.def,
    box(0, 6, 120, 110, 20, { fill: '#1f120e', opacity: 0.4 }),
    box(2, 2, 116, 108, 20, { fill: '#b57b42', stroke: '#3a2419', strokeWidth: 4 }),
    box(11, 10, 98, 92, 13, { fill: felt.paint, stroke: '#3a2419', strokeWidth: 3 }),
    box(13, 12, 94, 9, 6, { fill: '#0d2522', opacity: 0.35 }),
  ],
  [30, 30, 60, 56],
);

/** One of the seven places in the queue. */
const slot = picture('treasure_slot', 80, 88, [
  box(4, 6, 72, 76, 11, { fill: '#123a35', opacity: 0.55, stroke: '#6fae9c', strokeWidth: 2, strokeDasharray: '7 7' }),
]);

const bronze = fade('#fbe6ae', '#e3b35c', '#bd8336');
/**
 * The mark is painted last, above the light band, in the coordinates of the 120 by 104 picture.
 */
const button = (name: string, mark: string): Picture =>
  picture(`treasure_btn_${name}`, 120, 104, [
    bronze.def,
    box(3, 8, 114, 94, 24, { fill: '#1f120e', opacity: 0.5 }),
    box(3, 3, 114, 94, 24, { fill: bronze.paint, stroke: '#5b3a1c', strokeWidth: 5 }),
    box(11, 10, 98, 30, 16, { fill: '#fff', opacity: 0.28 }),
    mark,
  ]);
/**
 * Strokes one path twice. The dark line of 17 shows 4 on either side of the light line of 9 and so
 * becomes its outline.
 */
const arrow = (d: string): string => stroke(d, '#5b2f1a', 17) + stroke(d, '#fff8e2', 9);

const halo = glow('#fff0b8', '#f2b948');
/**
 * The size and the drawing scale together, so a scale of 0.6 makes a picture 52.8 wide with the
 * chest filling the same share of it.
 */
const chest = (name: string, scale: number): Picture =>
  picture(name, 88 * scale, 88 * scale, group(`scale(${scale})`, itemDrawing('chest_gold')));

/**
 * The raw strings open and close a group clipped to rounded corners, so both must stay, with the
 * scene between them; the frame comes after the closing tag and is not clipped. Numbers in the
 * first column are indexes into faces, starting at 0, and each face turns around its own centre,
 * 44 44. The chest, doubled to 176 wide, starts at 212 and so is centred on 300.
 */
const banner = picture('treasure_banner', 600, 300, [
  map.def,
  halo.def,
  '<clipPath id="tb"><rect width="600" height="300" rx="22"/></clipPath><g clip-path="url(#tb)">',
  box(0, 0, 600, 300, 0, { fill: map.paint }),
  path('M0 250 Q90 170 190 236 Q270 150 380 230 Q470 160 600 240 V300 H0 Z', { fill: '#c3a064', opacity: 0.7 }),
  stroke('M30 70 Q120 20 170 110 T330 90 T420 170', '#b0663f', 6, { strokeDasharray: '4 18' }),
  cloud(90, 160, 0.9),
  cloud(520, 80, 1),
  circle(300, 172, 150, { fill: halo.paint }),
  ...[
    [10, 60, 70, -14],
    [4, 120, 150, 10],
    [0, 190, 32, -8],
    [8, 352, 30, 10],
    [11, 420, 130, -6],
    [15, 492, 168, 12],
    [6, 32, 200, 8],
  ].map(([face, x, y, turn]) => group(`translate(${x} ${y}) rotate(${turn} 44 44)`, faces[face])),
  group('translate(212 96) scale(2)', itemDrawing('chest_gold')),
  '</g>',
  box(3, 3, 594, 294, 20, { fill: 'none', stroke: '#8a5f2c', strokeWidth: 6 }),
]);

/**
 * The same word twice: the thick stroke below leaves a dark edge of about 7 around the light
 * letters on top.
 */
const title = picture('treasure_title', 300, 88, [
  brushed('寻宝', 150, 66, 70, { fill: '#5b2f1a', stroke: '#5b2f1a', strokeWidth: 14, strokeLinejoin: 'round' }),
  brushed('寻宝', 150, 66, 70, { fill: '#ffe7a6' }),
]);

/**
 * Card names count from 1 but faces from 0, so faces[10] on the banner is mlgb_bm_cardface_11
 * here. Reordering faces changes which symbol a name shows.
 */
export const art: Record<string, Picture[]> = {
  treasureGround: [ground],
  treasure: [
    tile,
    tray,
    slot,
    title,
    banner,
    chest('treasure_chest', 0.6),
    button('chehui', arrow('M42 66 H70 Q88 66 88 50 Q88 34 70 34 H40 M50 22 L36 34 L50 46')),
    button(
      'daluan',
      arrow(
        'M32 32 Q54 32 60 50 Q66 68 86 68 M32 68 Q54 68 60 50 Q66 32 86 32 M78 22 L90 32 L78 42 M78 58 L90 68 L78 78',
      ),
    ),
    button('yichu', arrow('M60 70 V28 M44 42 L60 26 L76 42 M34 76 H86')),
    ...faces.map((face, i) => picture(`mlgb_bm_cardface_${i + 1}`, 62, 62, group(`scale(${FACE})`, face))),
  ],
};
