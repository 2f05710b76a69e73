/*
 * Draws small pictures as vector shapes and exports them under the names by which they are
 * registered. Shared parts are built once as strings when the module loads, then joined or moved
 * into place. Later parts cover earlier ones, so the order of joining matters.
 */
import { brushed, circle, glow, group, type Picture, path, picture } from '../art/draw';
import { INK, line, round, shade, shine, solid } from '../rigs/ink';

/** The player's hand: silver coins, cards, and the marks on buttons and heads. */

const GOLD = '#f0bf4a';
const BLUE = '#2f7f93';

/**
 * Fits a box of 40 by 40, so it serves as an icon by itself and, shifted, above the hull.
 */
const arrowUp = (color: string): string =>
  solid(
    'M20 3 L36 20 H27 V36 H13 V20 H4 Z',
    color,
    shade('M20 0 H40 V40 H20 Z', 0.14) + shine('M9 18 L20 7 V12 L14 18 Z', 0.6),
    3,
  );

/**
 * Stays in the lower half of its 60 by 60 box to leave room for the arrow.
 */
const hull = solid(
  'M6 34 Q30 42 54 34 L47 51 Q30 56 13 51 Z',
  '#a9673a',
  shade('M30 30 H60 V60 H30 Z', 0.15) + line('M10 41 Q30 48 50 41', GOLD, 3),
  3,
);

/**
 * Turns around a point below the card's lower edge, so that several cards spread like a fan.
 */
const card = (turn: number, color: string): string =>
  group(
    `rotate(${turn} 30 54)`,
    solid(
      'M18 10 H42 Q45 10 45 13 V47 Q45 50 42 50 H18 Q15 50 15 47 V13 Q15 10 18 10 Z',
      color,
      shade('M30 6 H50 V54 H30 Z', 0.1),
      3,
    ),
  );

/**
 * Keeps 4 units away from the 148 by 200 border, so the thick outline isn't cut off. The card back
 * uses it twice, for the base and for the light over it.
 */
const frame = 'M12 4 H136 Q144 4 144 12 V188 Q144 196 136 196 H12 Q4 196 4 188 V12 Q4 4 12 4 Z';
/**
 * A corner ornament; negative scales mirror it. The one at x = 132 with scale -1 reaches left to
 * 106, matching the one from 16 to 42.
 */
const knot = (x: number, y: number, sx: number, sy: number): string =>
  group(`translate(${x} ${y}) scale(${sx} ${sy})`, line('M0 26 V6 Q0 0 6 0 H26 M8 26 V12 Q8 8 12 8 H26', GOLD, 3));
/**
 * Its def has to be part of the picture in which its paint is used.
 */
const light = glow('#7fe0ea', '#7fe0ea');

/**
 * The sticks are drawn twice: a wide ink line first, then a narrower brown one, which leaves an
 * outline.
 */
const drum =
  solid('M22 46 Q60 62 98 46 L92 92 Q60 108 28 92 Z', '#c9473a', shade('M60 40 H110 V110 H60 Z', 0.16), 4) +
  solid(round(60, 44, 40, 17), '#fff0cf', shade('M60 20 H110 V70 H60 Z', 0.08), 4) +
  line('M24 60 Q60 76 96 60 M29 84 Q60 100 91 84', GOLD, 4) +
  line('M84 8 L66 36 M38 6 L52 34', INK, 10) +
  line('M84 8 L66 36 M38 6 L52 34', '#c98f52', 5) +
  solid(round(65, 37, 8) + round(53, 35, 8), '#f5d27a', '', 3);

/**
 * The mast comes first, so that the sails and the hull cover parts of it.
 */
const sail =
  line('M58 8 V104', INK, 12) +
  line('M58 9 V103', '#a9713f', 6) +
  solid(
    'M62 14 Q112 32 104 82 Q84 74 62 84 Z',
    '#f3ead2',
    shade('M84 10 H120 V90 H84 Z', 0.12) + line('M64 38 Q90 36 106 48 M63 60 Q88 56 106 66', '#b98a4b', 3),
    4,
  ) +
  solid('M54 26 Q22 40 18 78 Q38 72 54 78 Z', '#e27a52', shade('M36 20 H56 V84 H36 Z', 0.12), 4) +
  solid('M18 98 Q60 112 102 98 L94 110 Q60 118 26 110 Z', '#8a5a33', '', 4);

const tally =
  solid(
    'M20 72 C14 54 24 40 42 42 C46 26 62 20 76 28 L84 18 L90 32 C104 40 106 56 94 64 C100 78 94 92 80 92 H70 L66 82 H46 L42 94 H28 Q20 88 20 72 Z',
    '#d6a441',
    shade('M60 10 H110 V100 H60 Z', 0.14) + line('M38 50 L46 62 M52 44 L58 58 M68 40 L72 52', '#7a4a1e', 5),
    4,
  ) +
  circle(84, 46, 4, { fill: INK }) +
  brushed('令', 56, 80, 26, { fill: '#7a2f1e' });

/**
 * A round badge with one character, for a 40 by 40 icon.
 */
const mark = (sign: string, color: string): string =>
  solid(round(20, 20, 16), color, shade('M20 0 H40 V40 H20 Z', 0.12), 3) +
  brushed(sign, 20, 28, 22, { fill: '#ffffff' });

export const cardPictures: Picture[] = [
  picture(
    'dt_coin',
    60,
    60,
    solid(
      round(30, 30, 25),
      '#e8eef2',
      shade('M30 0 H60 V60 H30 Z', 0.12) + shine('M10 24 Q14 10 28 9 L28 14 Q18 16 15 26 Z', 0.9),
      4,
    ) + solid('M22 22 H38 V38 H22 Z', '#8fa3ae', '', 3),
  ),
  picture('dt_icon_upgrade', 60, 60, hull + group('translate(10 -2)', arrowUp('#8fdc5a'))),
  picture(
    'dt_icon_cards',
    60,
    60,
    card(-20, '#9fd8d6') + card(0, '#fdf3dc') + card(20, '#f3a65c') + line('M30 22 V38 M22 30 H38', '#c9473a', 4),
  ),
  picture('dt_icon_rise', 40, 40, arrowUp('#ffd24a')),
  picture('dt_icon_advice', 40, 40, mark('合', '#4fae7a')),
  picture('dt_icon_formation', 40, 40, mark('阵', BLUE)),
  picture('dt_card_back', 148, 200, [
    light.def,
    solid(frame, BLUE, shade('M74 0 H150 V200 H74 Z', 0.1), 5),
    path(frame, { fill: light.paint, opacity: 0.35 }),
    knot(16, 16, 1, 1),
    knot(132, 16, -1, 1),
    knot(16, 184, 1, -1),
    knot(132, 184, -1, -1),
    solid(round(74, 100, 40), '#fdf3dc', '', 4),
    solid(round(74, 100, 32), '#c9473a', shade('M74 60 H120 V140 H74 Z', 0.12), 3),
    brushed('塔', 74, 115, 42, { fill: '#fff3d4' }),
  ]),
  picture('dt_equip_1', 120, 120, drum),
  picture('dt_equip_2', 120, 120, sail),
  picture('dt_equip_3', 120, 120, tally),
];
