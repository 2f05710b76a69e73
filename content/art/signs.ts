/*
 * Builds a table that maps an icon name to a pair of background colours and a drawing in SVG
 * markup. Drawings are laid out around the point (44, 44), and their pieces are joined as text, so
 * later pieces cover earlier ones. Some icons are drawn by hand here, many reuse the drawing of an
 * item, and one shows a creature cut to a circle. The whole table is computed when the module
 * loads, so an item or figure that cannot be drawn fails at import and not when its icon is
 * requested.
 */
import { figureFor } from '../rigs';
import { round, shade } from '../rigs/ink';
import { box, plainNumber } from './draw';
import {
  brushed,
  circle,
  cog,
  cord,
  filled,
  form,
  GOLD,
  GOLD_DARK,
  group,
  INK,
  JADE,
  oval,
  PAPER,
  pen,
  RED,
  STEEL,
  WOOD,
} from './forms';
import { itemDrawing } from './items';

/**
 * The lighter colour comes first. Both entries are plain strings, so the compiler does not notice
 * when they are swapped. The pair is read-only because many icons refer to the same one.
 */
export type Ground = readonly [light: string, dark: string];

/**
 * Not to be confused with the imported `JADE`, a single colour for drawing: the `desktop` icon
 * uses this pair as its background and `JADE` for one of its tiles. A change here recolours the
 * background of each icon that names it, both the hand-drawn ones such as `role` and `map` and the
 * plain items such as `egg` and `herb`.
 */
export const jade: Ground = ['#ddf0e8', '#9fcfbf'];
/**
 * Several icons on this ground are themselves golden, such as `ranking` and `arena_top`, so a
 * darker or stronger yellow here would make their `GOLD` parts harder to tell from the background.
 */
export const sun: Ground = ['#fcf3d8', '#ecca76'];
/**
 * Stays pale because red shapes lie on it, such as the heart of `friends` and the roof of `shop`.
 * The item `flag` and the `guild` icon show the same drawing on this same ground under two names,
 * so a change to that item shows in both.
 */
export const rose: Ground = ['#fdeae2', '#f0ab98'];
/**
 * Within this module the name means a pair of colours; the landscape helpers export a function
 * with the same name that returns markup, so an import of both needs a rename.
 */
export const sky: Ground = ['#e4f0f9', '#a4c8e2'];
/**
 * Lies behind dark drawings such as the `dungeon` gate and the `INK` frame of `scan`, as well as
 * behind items such as `ring` and `shard`. In `limited` it is the same gift drawing as in `gift`,
 * with a clock added on top, that stands on it.
 */
export const lilac: Ground = ['#f1e8f9', '#c9b2e2'];
/**
 * A grey ground that only `settings`, `lock` and `code` use; no group of plain items is placed on
 * it. The body of the padlock has a similar tone and stands out through its shape and its dark
 * keyhole.
 */
export const stone: Ground = ['#efeee8', '#c0c2b8'];

/**
 * The left wing only. Its root lies at x = 44, the axis of the mirror that `wings` uses for the
 * right one: x becomes 88 - x, so the root stays in place while the tip moves from 4 to 84. If the
 * root moved off 44, the two halves would overlap or leave a gap. A gold circle of radius 6 is
 * painted last and covers part of the seam.
 */
const wing = form(
  'M44 62 C34 60 28 70 14 62 C20 60 22 58 23 56 C14 57 8 54 4 46 C10 47 14 46 16 44 C8 42 3 34 4 22 C20 24 40 32 44 50 Z',
  '#fbfbff',
  'M44 62 C34 60 28 70 14 62 C20 60 22 58 23 56 C34 58 40 54 44 48 Z',
);

/**
 * The sword is written upright around the line x = 44, which keeps its points easy to edit, and
 * only then turned by 45 degrees about (44, 44). Upright it reaches from -8 to 84 and would stick
 * out at the top; along the diagonal it fits. The tip at (44, -8) lands near (80.8, 7.2) at the
 * upper right, and the end of the grip at (44, 84) near (15.7, 72.3) at the lower left.
 */
const sword = group(
  'rotate(45 44 44)',
  form('M39 4 L44 -8 L49 4 V58 H39 Z', STEEL, 'M44 -10 H52 V60 H44 Z'),
  form('M28 58 Q44 52 60 58 L57 66 Q44 61 31 66 Z', GOLD),
  form('M41 64 H47 V84 H41 Z', RED),
);

/**
 * The mirrored copy is painted second and so lies on top; its tip comes out near (7.2, 7.2). Both
 * blades pass through (44, 44), which the mirror leaves in place. Icons that add something shrink
 * the pair and move it down: in `arena_top` a scale of 0.8 and a shift of (9, 18) bring the
 * crossing to (44.2, 53.2), below the crown, and in `arena_cross` it lies at (44, 57), in front of
 * the banners.
 */
const crossed = sword + group('translate(88 0) scale(-1 1)', sword);

/** The flag of a camp. */
const banner = (color: string, tilt: number): string =>
  group(
    `rotate(${tilt} 44 84)`,
    form('M41 4 H47 V82 H41 Z', WOOD),
    form('M47 8 C58 2 66 18 82 11 V38 C66 45 58 30 47 36 Z', color, 'M47 26 H82 V46 H47 Z'),
  );

/** The face of a creature, as far as the seal shows it. */
const face = (figure: string, x: number, y: number, size: number): string => {
  // Parts marked as hidden are left out. The others keep the order of the figure, which decides
  // what covers what, so they must not be sorted or grouped here.
  const drawing = figureFor(figure)
    .parts.filter(({ hidden }) => !hidden)
    .map(({ svg }) => svg);
  // SVG applies these steps from right to left: the point (x, y) of the figure moves to the
  // origin, is scaled there and then goes to the middle of the icon. In another order the scale
  // would also move the chosen point. `size` is the stretch of the figure that fills 100 units and
  // must not be zero. For the `boss` icon, 150 gives a scale of about 0.667, so (38, -112) lands
  // on (44, 44) and a point 75 units to its right on (94, 44).
  const place = `translate(44 44) scale(${100 / size}) translate(${-x} ${-y})`;
  // The clip sits on an outer group and the transform on an inner one, so the circle is measured
  // in icon units and keeps its radius of 56 whatever the scale. If both were on one element, the
  // circle would be moved and shrunk with the figure. It reaches from -12 to 100, beyond the 88
  // units that the mirrored drawings span. The id in the definition and the one in the reference
  // have to stay the same.
  return `<clipPath id="seal0">${circle(44, 44, 56, {})}</clipPath><g clip-path="url(#seal0)">${group(place, ...drawing)}</g>`;
};

/**
 * Background first, then finished markup. `things` makes one such pair for each item name and uses
 * that name as the key as well: things(jade, 'egg') yields an entry `egg` with the jade ground and
 * the drawing of the egg. These groups are spread at the end of the table, so an item added there
 * under a name that already exists above silently replaces the hand-drawn icon. To show an item
 * under another name, as `mail` does with the envelope, write the entry out by hand.
 */
type Sign = [ground: Ground, drawing: string];

/** Icons that use drawings of items. */
const things = (ground: Ground, ...kinds: string[]): Record<string, Sign> =>
  Object.fromEntries(kinds.map((kind) => [kind, [ground, itemDrawing(kind)]]));

/** The icons of the main screen: a special drawing or an item, on a paper seal. */
export const signs: Record<string, Sign> = {
  role: [
    jade,
    form('M8 84 C8 62 26 56 44 56 C62 56 80 62 80 84 Z', '#4f9f8d', 'M48 50 H84 V88 H48 Z') +
      filled('M30 57 L44 76 L58 57 Z', PAPER) +
      filled('M24 34 C24 18 64 18 64 34 C64 52 54 60 44 60 C34 60 24 52 24 34 Z', '#fbdcbf') +
      form(round(44, 8, 8.5), '#3a332f') +
      form(
        'M22 40 C16 18 30 12 44 12 C58 12 72 18 66 40 C62 34 60 28 52 26 C44 32 32 30 28 30 C25 33 24 37 22 40 Z',
        '#3a332f',
      ) +
      pen('M34 13 Q44 8 54 13', GOLD, 5) +
      circle(36, 42, 2.8, { fill: INK }) +
      circle(52, 42, 2.8, { fill: INK }),
  ],
  bag: [
    sun,
    form('M26 22 L18 8 C30 14 34 6 44 10 C54 6 58 14 70 8 L62 22 Z', '#e0a35c', 'M46 4 H74 V26 H46 Z') +
      form(
        'M28 24 H60 C74 34 82 50 80 66 C78 80 66 82 44 82 C22 82 10 80 8 66 C6 50 14 34 28 24 Z',
        '#d38d48',
        'M58 20 C74 50 60 74 20 76 V90 H90 V20 Z',
        'M20 46 C22 40 26 36 30 34 L32 38 C28 41 26 45 25 50 Z',
      ) +
      cord('M26 24 Q44 32 62 24', RED, 5) +
      cord('M58 28 C66 32 62 40 70 44', RED, 2.6) +
      circle(44, 56, 13, { fill: '#f6d48a', stroke: GOLD_DARK, strokeWidth: 2.6 }) +
      filled('M39 51 H49 V61 H39 Z', '#a9741f'),
  ],
  shop: [
    rose,
    form('M14 38 H74 V80 H14 Z', PAPER, 'M12 38 H76 V50 H12 Z') +
      form('M48 54 H66 V80 H48 Z', '#a5713f', 'M57 54 H68 V82 H57 Z') +
      form('M21 54 H41 V68 H21 Z', '#9fd0dd', '', 'M21 54 H31 L24 68 H21 Z') +
      form(
        'M10 12 H78 L84 34 C84 44 66 44 64 34 C64 44 46 44 44 34 C44 44 26 44 24 34 C22 44 4 44 4 34 Z',
        '#dd5f48',
        'M0 32 H90 V46 H0 Z',
      ) +
      [29, 59]
        .map(
          (x, i) =>
            `<path d="M${x - 7 + i} 13.500 H${x + 6 + i} L${x + 5 + i * 5} 33 C${x + 4} 41 ${x - 12} 41 ${x - 10 + i * 4} 33 Z" fill="${PAPER}"/>`,
        )
        .join('') +
      pen('M10 12 H78 L84 34 M10 12 L4 34 M27 12 L24 34 M44 12 V34 M61 12 L64 34', INK, 2.6),
  ],
  pets: [
    sun,
    [
      [17, 36, -24],
      [34, 19, -8],
      [55, 19, 8],
      [72, 36, 24],
    ]
      .map(([x, y, turn]) =>
        group(`rotate(${turn} ${x} ${y})`, form(round(x, y, 8.5, 11), '#c57f48', '', round(x - 2, y - 4, 2.6, 3.4))),
      )
      .join('') +
      form(
        'M44 36 C58 36 70 54 70 66 C70 78 56 80 44 75 C32 80 18 78 18 66 C18 54 30 36 44 36 Z',
        '#d38d52',
        'M50 30 H76 V84 H40 C60 76 62 54 50 30 Z',
        'M28 60 C30 52 34 48 38 46 L40 50 C36 53 34 57 33 62 Z',
      ),
  ],
  mount: [
    sky,
    form('M14 84 C6 54 12 26 30 8 L34 20 C24 40 30 64 34 84 Z', '#e9a04e') +
      form(
        'M24 84 C18 58 20 40 32 26 L30 6 L44 18 C58 20 66 32 82 46 C84 58 76 64 66 60 C58 58 54 56 50 58 C54 68 60 76 62 84 Z',
        '#fffaf0',
        'M50 58 C40 62 36 74 40 90 H66 Z',
      ) +
      circle(54, 36, 3.8, { fill: INK }) +
      circle(55, 34.6, 1.3, { fill: '#fff' }) +
      pen('M74 50 L70 52', INK, 3) +
      cord('M62 32 C58 42 56 50 58 58', RED, 3) +
      pen('M34 14 C38 18 40 22 40 30', '#e9a04e', 6),
  ],
  artifact: [
    lilac,
    pen('M26 74 L20 84 M62 74 L68 84', INK, 8) +
      form(
        'M14 40 C14 70 28 78 44 78 C60 78 74 70 74 40 Z',
        '#c98f3d',
        'M52 34 H80 V84 H40 C60 70 58 50 52 34 Z',
        'M22 46 C22 56 25 62 29 66 L25 68 C20 62 18 54 18 46 Z',
      ) +
      form('M8 32 H80 V42 H8 Z', GOLD, 'M46 30 H84 V44 H46 Z') +
      cord('M20 30 V18 H30 V30 M58 30 V18 H68 V30', GOLD, 3.6) +
      pen('M30 56 C30 48 42 48 42 56 C42 61 36 60 37 57 M46 58 C50 50 60 52 60 58', '#7a4f14', 3.2) +
      pen('M44 22 C38 16 50 12 44 4', JADE, 4.5),
  ],
  guild: [rose, itemDrawing('flag')],
  arena: [rose, crossed],
  arena_cross: [
    lilac,
    group('translate(9 2) scale(0.8)', banner('#a678d8', -30), banner('#3fb3c9', 22)) +
      group('translate(11 24) scale(0.75)', crossed),
  ],
  arena_top: [
    sun,
    group('translate(9 18) scale(0.8)', crossed) +
      form('M20 36 L14 8 L32 20 L44 2 L56 20 L74 8 L68 36 Q44 44 20 36 Z', GOLD, 'M48 0 H78 V44 H48 Z') +
      form(round(44, 27, 6), RED),
  ],
  /** The gate of a tomb, with steps that lead down. */
  dungeon: [
    lilac,
    form('M10 80 V34 C10 2 78 2 78 34 V80 Z', '#a9a69c', 'M52 4 H82 V84 H60 C66 50 64 24 52 4 Z') +
      filled('M24 80 V40 C24 18 64 18 64 40 V80 Z', '#3b3150') +
      form('M24 80 V74 H64 V80 Z M30 73 V67 H58 V73 Z M35 66 V61 H53 V66 Z', '#d9d4c4') +
      pen('M10 44 H23 M65 44 H78 M10 62 H23 M65 62 H78 M44 11 V22', INK, 2.4, 0.5) +
      circle(37, 46, 3.4, { fill: GOLD }) +
      circle(51, 46, 3.4, { fill: GOLD }),
  ],
  /** Two towers that face each other. */
  towers: [
    sky,
    [
      [23, '#d9694f'],
      [65, '#5c93b8'],
    ]
      .map(([x, roof]) =>
        group(
          `translate(${x} 0)`,
          form('M-13 84 V60 H13 V84 Z', '#f3e9d2', 'M3 60 H16 V86 H3 Z'),
          filled('M-5 84 V74 C-5 68 5 68 5 74 V84 Z', '#6b4a34'),
          form('M-11 60 V38 H11 V60 Z', '#f3e9d2', 'M3 38 H14 V60 H3 Z'),
          form('M-21 62 Q-12 60 -9 52 H9 Q12 60 21 62 Z', `${roof}`),
          form('M-19 40 Q-10 38 -7 30 H7 Q10 38 19 40 Z', `${roof}`),
          form('M-8 31 V20 H8 V31 Z', '#f3e9d2', 'M2 20 H10 V31 H2 Z'),
          form('M-16 22 Q-6 18 0 6 Q6 18 16 22 Z', `${roof}`),
        ),
      )
      .join(''),
  ],
  /** Three companions. */
  team: [
    jade,
    [
      [20, 6, '#d9694f'],
      [68, 6, '#5c93b8'],
      [44, 14, '#4f9f8d'],
    ]
      .map(([x, y, color]) =>
        group(
          `translate(${x} ${y})`,
          form('M-22 66 C-22 44 -12 38 0 38 C12 38 22 44 22 66 Z', `${color}`, 'M4 34 H24 V70 H8 Z'),
          filled('M-14 22 C-14 6 14 6 14 22 C14 34 8 40 0 40 C-8 40 -14 34 -14 22 Z', '#fbdcbf'),
          form(round(0, 3, 5), '#3a332f'),
          form('M-16 24 C-18 8 -8 4 0 4 C8 4 18 8 16 24 C10 16 -8 18 -16 24 Z', '#3a332f'),
        ),
      )
      .join(''),
  ],
  mail: [sky, itemDrawing('envelope')],
  chat: [
    jade,
    form(
      'M62 34 H80 Q86 34 86 40 V62 Q86 68 80 68 V78 L68 68 H52 Q46 68 46 62 V40 Z',
      '#f6c25f',
      'M46 58 H90 V80 H46 Z',
    ) +
      form(
        'M10 10 H64 Q72 10 72 18 V46 Q72 54 64 54 H34 L18 70 V54 H10 Q2 54 2 46 V18 Q2 10 10 10 Z',
        '#fffaf0',
        'M0 45 H74 V58 H0 Z',
      ) +
      [20, 37, 54].map((x) => circle(x, 31, 4.6, { fill: '#3e8e7e' })).join(''),
  ],
  friends: [
    rose,
    form(
      'M44 80 C8 56 2 38 8 24 C16 8 38 8 44 26 C50 8 72 8 80 24 C86 38 80 56 44 80 Z',
      '#e2654f',
      'M70 10 C84 40 66 62 34 72 L44 88 L90 50 V10 Z',
      'M16 34 C16 26 20 21 27 20 L28 25 C23 26 21 30 21 36 Z',
    ) + pen('M30 48 L40 58 L60 36', 'none'),
  ],
  tasks: [sun, itemDrawing('scroll')],
  settings: [
    stone,
    group('translate(44 44)', form(cog(8, 39, 29), '#a7b5b8', 'M22 -34 C36 6 10 26 -24 26 V46 H46 V-34 Z')) +
      form(round(44, 44, 20), '#c9d4d5') +
      form(round(44, 44, 9.5), '#fffaf0'),
  ],
  activity: [rose, itemDrawing('lantern')],
  ranking: [
    sun,
    cord('M24 18 H10 C8 34 16 42 28 44 M64 18 H78 C80 34 72 42 60 44', GOLD, 4) +
      form(
        'M22 8 H66 C68 36 62 54 44 56 C26 54 20 36 22 8 Z',
        GOLD,
        'M50 4 H72 V60 H40 C56 50 56 24 50 4 Z',
        'M28 16 H33 C33 30 35 38 39 44 L34 44 C29 36 28 26 28 16 Z',
      ) +
      form('M39 56 H49 V68 H39 Z', GOLD_DARK) +
      form('M26 67 H62 L66 80 H22 Z', RED, 'M46 64 H70 V84 H46 Z') +
      `<path d="M44 18 L47.500 26 L56 27 L49.500 32.500 L51.500 41 L44 36.500 L36.500 41 L38.500 32.500 L32 27 L40.500 26 Z" fill="#fff3cc"/>`,
  ],
  map: [
    jade,
    filled(
      'M6 20 L31 10 L57 20 L82 10 V66 L57 78 L31 68 L6 78 Z',
      PAPER,
      `<path d="M-4 60 L20 36 L38 56 L52 44 L90 70 V90 H-4 Z" fill="#a8d0a0"/><path d="M57 0 H90 V90 H57 Z M6 0 H31 V90 H6 Z" fill="#2a1c3a" opacity="0.08"/>`,
    ) +
      pen('M31 10 V68 M57 20 V78', INK, 2, 0.4) +
      pen('M16 56 C26 40 36 60 48 50 S60 44 64 42', RED, 3.4) +
      form('M66 6 C76 6 80 14 77 21 L66 38 L55 21 C52 14 56 6 66 6 Z', '#e2654f', 'M66 0 H84 V40 H66 Z') +
      circle(66, 17, 4, { fill: '#fffaf0' }),
  ],
  rivals: [
    sky,
    banner('#a678d8', -32) + banner('#3fb3c9', 32) + banner('#e9b93c', 0) + form('M20 78 Q44 66 68 78 V84 H20 Z', GOLD),
  ],
  battle: [
    rose,
    sword +
      group('translate(88 0) scale(-1 1)', sword) +
      form('M44 18 L68 26 V46 C68 62 56 72 44 78 C32 72 20 62 20 46 V26 Z', '#4f8f9f', 'M44 14 H72 V82 H44 Z') +
      brushed('战', 44, 60, 32, { fill: '#fff3d2' }),
  ],
  gift: [rose, itemDrawing('gift')],
  /** A gift that is there for a while. */
  limited: [
    lilac,
    itemDrawing('gift') +
      circle(64, 64, 21, { fill: GOLD }) +
      circle(64, 64, 16, { fill: '#fffaf0' }) +
      pen('M64 53 V64 L72 69', '#6b4a2a', 5),
  ],
  calendar: [
    sky,
    form('M8 18 H80 V74 Q80 80 74 80 H14 Q8 80 8 74 Z', '#fffaf0', 'M4 72 H84 V84 H4 Z') +
      form('M8 24 Q8 16 16 16 H72 Q80 16 80 24 V36 H8 Z', '#dd5f48', 'M4 30 H84 V38 H4 Z') +
      cord('M26 8 V22 M62 8 V22', GOLD, 4) +
      pen('M27 57 L39 68 L61 46', '#3e8e7e', 8),
  ],
  welfare: [sun, itemDrawing('ingot')],
  notice: [
    sun,
    cord('M30 58 L36 78', WOOD, 6) +
      form('M10 34 H28 L64 10 V76 L28 56 H10 Q4 56 4 45 Q4 34 10 34 Z', '#dd5f48', 'M0 46 H68 V80 H0 Z') +
      form(round(64, 43, 8, 33), '#f6c98a') +
      pen('M76 30 Q84 43 76 56', INK, 4.4),
  ],
  boss: [rose, face('nian', 38, -112, 150)],
  farm: [jade, itemDrawing('herb')],
  fish: [sky, itemDrawing('fish')],
  soul: [rose, itemDrawing('feather')],
  fate: [lilac, itemDrawing('gem_purple')],
  weapon: [sky, itemDrawing('sword')],
  hero: [sun, itemDrawing('helmet')],
  blood: [rose, itemDrawing('elixir')],
  treasure: [lilac, itemDrawing('ore')],
  realm: [jade, itemDrawing('exp')],
  formation: [sky, itemDrawing('talisman')],
  haste: [sun, itemDrawing('speed')],
  privilege: [jade, itemDrawing('token')],
  chest: [sun, itemDrawing('chest_gold')],
  games: [rose, itemDrawing('drum')],
  luck: [sun, itemDrawing('cake')],
  wings: [sky, wing + group('translate(88 0) scale(-1 1)', wing) + circle(44, 56, 6, { fill: GOLD })],
  /** A small flame spirit. */
  companion: [
    rose,
    form(
      'M44 6 C50 22 72 30 72 54 C72 72 60 82 44 82 C28 82 16 72 16 54 C16 42 24 36 28 24 C32 30 34 32 36 34 C40 26 42 16 44 6 Z',
      '#f59a52',
      'M54 20 H80 V90 H40 C62 76 64 44 54 20 Z',
    ) +
      filled('M44 46 C54 52 58 58 57 66 C56 74 50 78 44 78 C38 78 32 74 31 66 C30 58 34 52 44 46 Z', '#fde3a0') +
      circle(35, 58, 3.6, { fill: INK }) +
      circle(53, 58, 3.6, { fill: INK }) +
      pen('M40 66 Q44 70 48 66', INK, 3),
  ],
  /** For features that are not available yet. */
  lock: [
    stone,
    pen('M30 42 V30 A14 14 0 0 1 58 30 V42', '#8d8a80', 9) +
      form('M26 40 H62 Q70 40 70 48 V72 Q70 80 62 80 H26 Q18 80 18 72 V48 Q18 40 26 40 Z', '#cfcab8') +
      circle(44, 56, 6, { fill: INK }) +
      pen('M44 58 V68', INK, 5),
  ],
  alchemy: [jade, itemDrawing('pill')],
  story: [sky, itemDrawing('book')],
  elf: [
    jade,
    form(
      'M38 46 C18 22 2 26 4 42 C6 58 24 64 38 56 Z',
      '#c3e6f2',
      '',
      'M10 36 C18 32 28 40 34 48 L30 50 C22 44 16 42 10 42 Z',
    ) +
      form('M50 46 C70 22 86 26 84 42 C82 58 64 64 50 56 Z', '#c3e6f2') +
      form(
        'M44 30 C66 30 68 48 64 62 C60 78 50 84 44 84 C38 84 28 78 24 62 C20 48 22 30 44 30 Z',
        '#a9d690',
        'M52 24 H74 V90 H40 C58 74 60 50 52 24 Z',
      ) +
      form('M44 32 C36 22 36 8 50 2 C56 14 54 26 44 32 Z', '#6fae62', 'M46 6 L58 0 V30 L44 34 Z') +
      oval(35, 54, 4, 5.6, { fill: INK }) +
      oval(53, 54, 4, 5.6, { fill: INK }) +
      circle(36.4, 52, 1.6, { fill: '#fff' }) +
      circle(54.4, 52, 1.6, { fill: '#fff' }) +
      pen('M40 64 Q44 68 48 64', INK, 2.8),
  ],
  age: [
    jade,
    form('M44 4 L76 14 V42 C76 64 60 78 44 86 C28 78 12 64 12 42 V14 Z', '#4f9f8d', 'M44 0 H80 V90 H44 Z') +
      plainNumber('12+', 44, 55, 22, '#fffaf0'),
  ],
  service: [
    sky,
    cord('M16 50 V40 A28 28 0 0 1 72 40 V50', '#5f8fb0', 6) +
      form('M8 44 H20 Q26 44 26 50 V64 Q26 70 20 70 H14 Q8 68 8 62 Z', '#f0a548') +
      form('M80 44 H68 Q62 44 62 50 V64 Q62 70 68 70 H74 Q80 68 80 62 Z', '#f0a548') +
      cord('M72 70 C70 80 60 82 50 80', '#5f8fb0', 3) +
      form(round(46, 79, 6, 5), PAPER),
  ],
  scan: [
    lilac,
    pen(
      'M10 28 V16 Q10 10 16 10 H28 M60 10 H72 Q78 10 78 16 V28 M78 60 V72 Q78 78 72 78 H60 M28 78 H16 Q10 78 10 72 V60',
      INK,
      8,
    ) +
      filled('M24 24 H64 V64 H24 Z', '#fffaf0', shade('M46 20 H70 V70 H46 Z', 0.07)) +
      cord('M6 44 H82', RED, 4),
  ],
  /** A phone with a new tile on its home screen. */
  desktop: [
    jade,
    form('M26 2 H62 Q70 2 70 10 V78 Q70 86 62 86 H26 Q18 86 18 78 V10 Q18 2 26 2 Z', '#5f8fb0') +
      filled('M25 12 H63 V74 H25 Z', '#fffaf0') +
      box(31, 19, 11, 11, 3, { fill: GOLD }) +
      box(46, 19, 11, 11, 3, { fill: RED }) +
      box(31, 35, 11, 11, 3, { fill: JADE }) +
      form(round(58, 56, 19), '#4f9f8d') +
      pen('M58 46 V66 M48 56 H68', '#fffaf0', 6),
  ],
  home: [
    sun,
    form('M18 44 H70 V82 H18 Z', PAPER, 'M10 44 H78 V58 H10 Z M58 44 H78 V86 H58 Z') +
      filled('M36 82 V66 C36 58 52 58 52 66 V82 Z', '#a5713f') +
      form(
        'M2 48 Q20 42 28 16 H60 Q68 42 86 48 Q66 53 44 53 Q22 53 2 48 Z',
        '#4f9f8d',
        'M52 10 Q56 40 50 56 H90 V10 Z',
      ) +
      cord('M26 14 H62', GOLD, 4),
  ],
  code: [
    stone,
    filled('M8 8 H80 V80 H8 Z', '#fffaf0') +
      [
        [16, 16],
        [52, 16],
        [16, 52],
      ]
        .map(
          ([x, y]) =>
            box(x, y, 20, 20, 2, { fill: 'none', stroke: INK, strokeWidth: 5 }) +
            box(x + 7, y + 7, 6, 6, 0, { fill: INK }),
        )
        .join('') +
      [
        [46, 46],
        [58, 46],
        [68, 54],
        [46, 58],
        [56, 62],
        [66, 68],
        [46, 70],
      ]
        .map(([x, y]) => box(x, y, 7, 7, 1, { fill: INK }))
        .join(''),
  ],
  ...things(sun, 'coin', 'key', 'gem_yellow', 'scroll', 'chest_wood', 'talisman', 'cake'),
  ...things(sky, 'diamond', 'robe', 'chest_silver', 'gem_white', 'envelope', 'ticket', 'book'),
  ...things(jade, 'chest_jade', 'egg', 'manual', 'herb', 'token', 'food'),
  ...things(rose, 'flag', 'peach', 'drum', 'chest_gold'),
  ...things(lilac, 'shard', 'ring', 'gem_red', 'elixir'),
};
