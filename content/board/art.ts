/*
 * Draws the pictures of a dice game on a lotus pond as SVG and gathers them in boardArt, each
 * under its own name. Small drawings such as leaves, flowers and dice have their own coordinates
 * and are moved and scaled into the larger ones. Within a picture, later shapes cover earlier
 * ones, so shadows and grounds come first. A gradient has two parts: its def must be in the same
 * picture as the shapes that use its paint.
 */
import { box, brushed, circle, fade, glow, group, oval, type Picture, path, picture, stroke, veil } from '../art/draw';
import { plate } from '../art/entries';
import { form, GOLD, GOLD_DARK, glint, pen, RED, WOOD } from '../art/forms';
import { petal } from '../rigs/effects/shapes';
import { darker, lighter, round, shine, solid } from '../rigs/ink';
import { die, jadeDie, wishDie } from './cube';
import { fateDrawings } from './fates';
import { houses } from './houses';
import { flower, leaf, pod } from './lotus';

/** Fixed positions, so that the picture is the same in every build. */
const scatter = (count: number, place: (i: number, a: number, b: number) => string): string =>
  Array.from({ length: count }, (_, i) => place(i, (i * 61.8 + 7) % 100, (i * i * 7.31 + 23) % 100)).join('');

/**
 * Scales around the drawing's own origin and then moves that origin to (x, y), so the size doesn't
 * shift the position.
 */
const at = (x: number, y: number, size: number, ...drawing: string[]): string =>
  group(`translate(${x} ${y}) scale(${size})`, ...drawing);

// ---- the lake

const koi = (x: number, y: number, turn: number, color: string, size = 1): string =>
  group(
    `translate(${x} ${y}) rotate(${turn}) scale(${size})`,
    path('M-34 0 C-22 -15 8 -16 26 0 C8 16 -22 15 -34 0 Z M-30 0 L-56 -13 C-50 -4 -50 4 -56 13 Z', {
      fill: color,
      opacity: 0.75,
    }),
    path('M2 -11 L-8 -23 L-12 -11 Z M2 11 L-8 23 L-12 11 Z', { fill: color, opacity: 0.5 }),
    path('M-14 -8 C-4 -12 8 -8 8 -2 C0 4 -12 2 -14 -8 Z', { fill: '#fff6e6', opacity: 0.7 }),
  );

/**
 * The roots are at the origin and the stems grow upwards to -150. At size 0.9 and y 450, the top
 * is at 315. The second pen adds thick heads to two of the three stems.
 */
const reed = (x: number, y: number, size: number): string =>
  at(
    x,
    y,
    size,
    pen('M0 0 Q-8 -70 -26 -124 M6 0 Q8 -80 4 -150 M12 0 Q26 -60 48 -104', '#4f8f6b', 6),
    pen('M4 -150 V-116 M-26 -124 L-19 -98', '#8a5c3a', 12),
  );

/** A pond on a summer morning, high enough for the tallest screen. The board is in the middle. */
function lake(): Picture {
  const [width, height] = [720, 1530];
  // Inside this function, the gradient hides the other water, the shadow below the tiles.
  const water = fade('#cdeee2', '#a5ddd2', '#79c6c0', '#5db0b1', '#4698a2');
  const sun = glow('#fffdf0', '#fff4cc');
  const mist = veil('#fffdf2', 0.85, 0);
  // Half of the height. Fish and plants around the board are placed from here, but the sun, the
  // hills and the ripples have fixed positions and don't follow a new height.
  const middle = 765;
  const ripples = scatter(46, (i, a, b) => {
    // Scatter gives a and b from 0 to below 100, so x covers the width of 720 and y runs from 250
    // to below 1510. The first ripple has a 7 and b 23, which puts it at 50.4 and 539.8 with a
    // half width of 26.
    const [x, y, wide] = [a * 7.2, 250 + b * 12.6, 26 + (i % 5) * 12];
    // Starts one width to the left of x and ends one to the right. The t command mirrors the curve
    // before it, so a crest is followed by a trough.
    return stroke(`M${x - wide} ${y} q${wide / 2} -7 ${wide} 0 t${wide} 0`, '#ffffff', 3.4, {
      opacity: 0.16 + (i % 4) * 0.07,
    });
  });
  const hill = (d: string, color: string): string => path(d, { fill: color });
  // Goes from back to front: the sun, the far hills, the nearer ones, mist, ripples, fish and then
  // plants. The fish come before the leaves, so a leaf that meets a fish covers it.
  return picture('xgtb_bg', width, height, [
    water.def,
    sun.def,
    mist.def,
    box(0, 0, width, height, 0, { fill: water.paint }),
    circle(520, 330, 330, { fill: sun.paint, opacity: 0.75 }),
    hill('M0 250 C60 176 130 160 200 214 C260 130 360 120 430 206 C500 150 600 150 720 236 V330 H0 Z', '#a9d7c6'),
    hill('M0 300 C90 232 190 250 260 288 C360 236 470 250 540 292 C610 262 670 262 720 282 V350 H0 Z', '#84c2a4'),
    path('M0 322 Q180 296 360 316 T720 312 V352 Q540 334 360 348 T0 346 Z', { fill: '#6fb08c' }),
    box(0, 300, width, 150, 0, { fill: mist.paint, opacity: 0.5 }),
    ripples,
    koi(256, middle + 178, -24, '#ef8354', 0.95),
    koi(470, middle - 168, 160, '#f2b04e', 0.8),
    koi(196, middle - 120, 38, '#ef8354', 0.7),
    koi(508, middle + 150, 200, '#fff1dc', 0.75),
    at(42, 470, 1.1, leaf('#6bb58a')),
    at(686, 452, 0.9, leaf('#7cc39a')),
    at(24, middle + 420, 1.35, leaf('#4fa07c')),
    at(128, middle + 462, 0.9, leaf('#66b38c')),
    at(700, middle + 414, 1.4, leaf('#4fa07c')),
    at(600, middle + 470, 1, leaf('#66b38c')),
    at(360, middle + 500, 1.2, leaf('#58a884')),
    at(52, middle + 396, 0.8, flower('#f7b4c6')),
    at(660, middle + 400, 0.95, flower('#fbd3dc')),
    at(690, 438, 0.55, flower('#f7b4c6')),
    reed(22, 450, 0.9),
    reed(694, middle + 330, 1.05),
    reed(10, middle + 350, 1),
    at(186, middle - 232, 0.62, leaf('#7cc39a')),
    at(232, middle - 214, 0.42, leaf('#8fd0a8')),
    at(196, middle - 236, 0.42, flower('#fbd3dc')),
    at(536, middle - 70, 0.5, leaf('#7cc39a')),
    at(170, middle + 262, 0.56, leaf('#66b38c')),
    at(546, middle + 236, 0.66, leaf('#66b38c')),
    at(500, middle + 262, 0.42, leaf('#7cc39a')),
    at(556, middle + 230, 0.46, flower('#f7b4c6')),
    at(60, middle + 640, 1.6, leaf('#3f8f78')),
    at(640, middle + 660, 1.7, leaf('#3f8f78')),
  ]);
}

/** The large leaf on which the dice are thrown. */
const tray = picture('board_tray', 380, 236, [
  oval(190, 136, 176, 92, { fill: '#1f5a58', opacity: 0.22 }),
  solid(
    round(190, 116, 178, 100),
    '#4f9d78',
    path(round(190, 108, 160, 84), { fill: '#8ccc98' }) +
      path(round(190, 106, 128, 64), { fill: '#9ed8a4' }) +
      Array.from({ length: 14 }, (_, i) => {
        // Fourteen veins divide the full circle, about 25.7 degrees apart.
        const angle = (i / 14) * 2 * Math.PI;
        // The tips lie on an ellipse slightly smaller than the leaf's 160 by 84, so they stay
        // inside its edge. The first ends at 348.0 and 108.0; one decimal keeps the path short.
        return pen(
          `M190 106 L${(190 + 158 * Math.cos(angle)).toFixed(1)} ${(108 + 82 * Math.sin(angle)).toFixed(1)}`,
          '#62ae7f',
          4,
          0.6,
        );
      }).join('') +
      shine('M40 92 C60 44 130 24 190 26 L188 38 C130 38 78 56 58 98 Z', 0.4),
    4.5,
  ),
  at(316, 44, 0.5, flower('#f7b4c6')),
]);

// ---- tiles, drawn in an area of 124 × 92

const water = oval(62, 58, 58, 27, { fill: '#1f5a58', opacity: 0.22 });
/**
 * The position sets the name, from xgtb_bm_floor_1 to xgtb_bm_floor_4, so a new order would give
 * the names to other tiles. The first three share one shadow, and the islet has a wider one of its
 * own.
 */
const floors = [
  // The landing stage.
  [
    water,
    solid(
      'M12 34 L112 34 L122 62 L2 62 Z',
      '#d9a567',
      pen('M28 34 L20 62 M50 34 L46 62 M74 34 L78 62 M96 34 L104 62', '#a9713f', 3) +
        shine('M14 36 H110 L112 42 H12 Z', 0.4),
      3.4,
    ),
    solid('M2 62 H122 V70 H2 Z', '#a9713f', '', 3.4),
    solid('M10 68 h10 v12 h-10 Z M104 68 h10 v12 h-10 Z', '#8a5a33', '', 3),
  ],
  [water, at(62, 50, 1, leaf('#7cc58d'))],
  [water, at(62, 50, 1, leaf('#5fb389')), at(24, 62, 0.42, flower('#f7b4c6'))],
  // An islet.
  [
    oval(62, 62, 61, 27, { fill: '#1f5a58', opacity: 0.2 }),
    solid(
      'M4 52 C4 34 30 28 62 28 C94 28 120 34 120 52 C120 70 94 78 62 78 C30 78 4 70 4 52 Z',
      '#b99a72',
      path('M4 48 C4 32 30 26 62 26 C94 26 120 32 120 48 C120 62 94 70 62 70 C30 70 4 62 4 48 Z', { fill: '#a6d38a' }) +
        shine('M16 42 C26 34 44 31 62 31 L62 37 C46 37 32 40 22 47 Z', 0.45),
      3.4,
    ),
  ],
].map((drawing, i) => picture(`xgtb_bm_floor_${i + 1}`, 124, 92, drawing));

/**
 * A glow with a bright ring. At 160 by 100 it is larger than a tile, so it can show around the
 * edge.
 */
const halo = (): Picture => {
  const light = glow('#fff6c4', '#ffe08a');
  return picture('xgtb_bm_markPoint', 160, 100, [
    light.def,
    oval(80, 50, 78, 48, { fill: light.paint }),
    oval(80, 50, 60, 30, { fill: 'none', stroke: '#fff6c4', strokeWidth: 5 }),
  ]);
};
/**
 * The tip is at the middle of the width, just above the lower edge.
 */
const marker = picture('main_bm_mark', 48, 52, [
  form('M24 50 L4 18 Q2 4 16 4 H32 Q46 4 44 18 Z', RED, 'M26 2 H50 V30 L26 50 Z', 'M10 10 H20 V18 H12 Z'),
]);

/** Up to three buds tell how far a tile has grown. */
const buds = [1, 2, 3].map((level) =>
  picture(
    `board_level_${level}`,
    54,
    22,
    [1, 2, 3].map((bud) =>
      solid(
        `M${bud * 17 - 7} 20 C${bud * 17 - 16} 14 ${bud * 17 - 13} 5 ${bud * 17 - 7} 2 C${bud * 17 - 1} 5 ${bud * 17 + 2} 14 ${bud * 17 - 7} 20 Z`,
        bud <= level ? '#f58fa9' : '#e4efe4',
        '',
        2.2,
      ),
    ),
  ),
);

// ---- cards

const [CARD, CARD_HEIGHT] = [196, 286];
/**
 * Leaves 11 on every side, which makes 174 by 264 on a card of 196 by 286. Without a fill, the
 * card's ground stays visible.
 */
const frame = (color: string): string =>
  box(11, 11, CARD - 22, CARD_HEIGHT - 22, 13, { fill: 'none', stroke: color, strokeWidth: 3 });
function cards(): Picture[] {
  const deep = fade('#3f8f8a', '#2b6a70', '#214f5c');
  const paper = fade('#fffdf4', '#fdf1d8');
  // Drawn for the upper left, with arms to the right and down. A quarter turn makes them point
  // down and left, as the upper right needs.
  const corner = (x: number, y: number, turn: number): string =>
    group(`translate(${x} ${y}) rotate(${turn})`, stroke('M0 26 V8 Q0 0 8 0 H26 M9 26 V14 Q9 9 14 9 H26', GOLD, 3));
  const corners =
    corner(18, 18, 0) +
    corner(CARD - 18, 18, 90) +
    corner(CARD - 18, CARD_HEIGHT - 18, 180) +
    corner(18, CARD_HEIGHT - 18, 270);
  // The back comes first, with waves, a disc and a flower. The front has only an empty disc and a
  // line at 196, with free space around them.
  return [
    picture('xgtb_bm_card_b', CARD, CARD_HEIGHT, [
      deep.def,
      box(3, 3, CARD - 6, CARD_HEIGHT - 6, 18, { fill: deep.paint, stroke: GOLD_DARK, strokeWidth: 5 }),
      frame(GOLD),
      scatter(12, (i, a, b) =>
        stroke(`M${20 + a * 1.2} ${30 + b * 2.2} q12 -7 24 0 t24 0`, '#8fd0c8', 3, { opacity: 0.25 + (i % 3) * 0.1 }),
      ),
      circle(CARD / 2, 142, 56, { fill: '#1d4854', stroke: GOLD, strokeWidth: 4 }),
      at(CARD / 2, 160, 1.05, flower('#f7b4c6')),
      corners,
    ]),
    picture('xgtb_bm_card', CARD, CARD_HEIGHT, [
      paper.def,
      box(3, 3, CARD - 6, CARD_HEIGHT - 6, 18, { fill: paper.paint, stroke: GOLD_DARK, strokeWidth: 5 }),
      frame('#e3c98c'),
      circle(CARD / 2, 92, 62, { fill: '#dff1ea' }),
      stroke('M30 196 H166', '#e3c98c', 3),
    ]),
  ];
}

/**
 * Writes the word twice: a dark one with a thick outline, then a light one slightly higher, so
 * that a dark rim remains. At size 62 the outline is 12.4 wide and the shift 1.24. The word isn't
 * fitted to the width: five characters of this size need about 310, plus the outline.
 */
const headline = (name: string, word: string, width: number, size: number): Picture =>
  picture(name, width, size * 1.5, [
    brushed(word, width / 2, size * 1.12, size, {
      fill: '#1f4f57',
      stroke: '#1f4f57',
      strokeWidth: size * 0.2,
      strokeLinejoin: 'round',
    }),
    brushed(word, width / 2, size * 1.1, size, { fill: '#fff4d2' }),
  ]);

// ---- shop and score rewards

function banner(): Picture {
  const sky = fade('#d6f1e6', '#8fd0c6', '#5db0b1');
  // The raw string opens a group that is clipped to rounded corners, and the last string closes
  // it. Everything to be cut at the edge, such as the leaves at the bottom, must stand between the
  // two.
  return picture('xgtb_bm_giftBanner', 600, 170, [
    sky.def,
    `<clipPath id="boardShop">${box(0, 0, 600, 170, 20)}</clipPath><g clip-path="url(#boardShop)">`,
    box(0, 0, 600, 170, 0, { fill: sky.paint }),
    path('M0 84 C90 30 170 40 240 78 C330 30 450 36 600 90 V110 H0 Z', { fill: '#84c2a4', opacity: 0.7 }),
    scatter(14, (i, a, b) =>
      stroke(`M${a * 6} ${104 + b * 0.6} q14 -6 28 0 t28 0`, '#fff', 3, { opacity: 0.25 + (i % 3) * 0.1 }),
    ),
    at(560, 158, 1.2, leaf('#4fa07c')),
    at(24, 160, 1.1, leaf('#4fa07c')),
    at(40, 148, 0.7, flower('#f7b4c6')),
    at(462, 38, 1.06, ...houses.tea),
    group('translate(392 126)', die(6, jadeDie, 21)),
    group('translate(350 132)', die(1, wishDie, 18, 50)),
    '</g>',
  ]);
}

/** A stem that connects the rewards. */
const vine = picture('xgtb_bm_line_2', 200, 30, [
  stroke('M4 15 C40 -2 60 32 100 15 S160 -2 196 15', '#5fa77f', 6),
  form('M52 14 C56 0 70 -2 78 3 C74 12 64 18 52 14 Z M128 18 C132 30 146 32 154 26 C150 18 138 14 128 18 Z', '#8fcf9c'),
]);

/**
 * The pod is at the left end, so the rest of the plate stays free.
 */
const score = picture(
  'xgtb_bm_rewardBg',
  132,
  48,
  [
    solid(
      'M6 24 C6 8 18 4 30 4 H102 C114 4 126 8 126 24 C126 40 114 44 102 44 H30 C18 44 6 40 6 24 Z',
      '#fff8e2',
      '',
      3,
    ),
    at(24, 26, 0.3, ...pod),
  ],
  [50, 10, 60, 28],
);

/**
 * The end of the name decides the face of the die: a name ending in lltz shows a six, any other a
 * five. A new name can therefore change the picture. The shadow lies 7 below the wooden rim, and
 * the coloured disc and the die come on top.
 */
const button = (name: string, look: typeof jadeDie, ground: string): Picture =>
  picture(name, 150, 150, [
    circle(75, 82, 68, { fill: '#173f44', opacity: 0.25 }),
    solid(round(75, 75, 68), WOOD, path(round(75, 71, 60), { fill: lighter(WOOD, 0.25) }), 4),
    solid(
      round(75, 72, 52),
      ground,
      path(round(75, 92, 56, 40), { fill: darker(ground, 0.3), opacity: 0.35 }) +
        shine('M32 62 C36 38 58 26 76 26 L76 34 C58 36 44 46 40 66 Z', 0.5),
      3.4,
    ),
    group('translate(75 72)', die(name.endsWith('lltz') ? 6 : 5, look, 25)),
  ]);

/**
 * Small square pictures with their middle at 44, which is where the drawings passed in are
 * centred.
 */
const thing = (name: string, ...drawing: string[]): Picture => picture(name, 88, 88, drawing);
/**
 * Being constant, this pair is readonly; it is spread into a new array where it is used.
 */
const water2 = ['#dff3ec', '#8fcfc6'] as const;

/** The pictures of the dice game on the pond. */
export const boardArt: Picture[] = [
  lake(),
  tray,
  ...floors,
  picture('board_shadow', 76, 18, oval(38, 9, 37, 8, { fill: '#16382f', opacity: 0.3 })),
  halo(),
  marker,
  ...buds,
  ...cards(),
  headline('xgtb_txt_qingxuanze', '请抽一支签', 420, 62),
  headline('xgtb_bm_giftSlogan', '满载而归', 300, 56),
  headline('board_title', '莲池寻宝', 300, 58),
  banner(),
  vine,
  score,
  button('xgtb_btn_pttz', jadeDie, '#7cc3ae'),
  button('xgtb_btn_lltz', wishDie, '#c2695a'),
  picture('board_house_fortune', 124, 124, houses.fortune),
  picture('board_house_fisher', 124, 124, houses.fisher),
  picture('board_house_tea', 124, 124, houses.tea),
  ...fateDrawings.map((drawing, i) => picture(`board_fate_${i + 1}`, 120, 120, drawing)),
  ...[1, 2, 3, 4, 5, 6].map((face) =>
    picture(`board_face_${face}`, 120, 120, group('translate(60 60)', die(face, wishDie, 33))),
  ),
  thing('item_jade_die', group('translate(44 44)', die(5, jadeDie, 23))),
  thing(
    'item_wish_die',
    glint('M14 20 V34 M7 27 H21 M74 60 V72 M68 66 H80', 4),
    group('translate(44 44)', die(6, wishDie, 23)),
  ),
  thing('item_lotus_seed', at(44, 46, 1, ...pod)),
  thing(
    'footprint_ripple',
    oval(44, 48, 40, 22, { fill: '#8fd0c8', stroke: '#4698a2', strokeWidth: 3 }),
    oval(44, 48, 29, 15, { fill: 'none', stroke: '#eafffb', strokeWidth: 4 }),
    group(
      'translate(44 47) scale(1 .6)',
      ...[0, 1, 2, 3, 4, 5, 6, 7].map((i) =>
        group(`rotate(${i * 45}) translate(0 -13) scale(.8)`, petal(i % 2 ? '#f9c3d0' : '#ee8fa8')),
      ),
    ),
  ),
  plate('entry_board', [...water2], at(48, 66, 0.44, leaf('#5fb389')) + group('translate(48 44)', die(5, jadeDie, 15))),
  plate('entry_board_shop', ['#fff3d6', '#f3c667'], group('translate(22 20) scale(0.42)', ...houses.tea)),
];
