/*
 * Draws the pictures for the exorcise mode: four weapon cards, a red warning strip and the street
 * behind the board. Small helpers return pieces of SVG as strings, which picture joins under a
 * name and a size. The road and the board frame are placed from track and boardAt, so the
 * background follows the layout that the mode itself uses. Within a picture, later shapes cover
 * earlier ones, so the order of the pieces matters.
 */
import { boardAt, track } from '../../src/modes/exorcise/track';
import { box, brushed, circle, fade, glow, group, oval, type Picture, path, picture, stroke } from '../art/draw';

const INK = '#141a30';
/**
 * The shared outline. A strokeWidth has to come after the spread to replace this one.
 */
const inked = { stroke: INK, strokeWidth: 3.4, strokeLinejoin: 'round' };

/** Weapons point up, in 50 × 100. */
const weapon = (i: number, halo: string, drawing: string): Picture =>
  picture(`exorcise_weapon_${i}`, 50, 100, [
    box(3, 3, 44, 94, 14, { fill: halo, opacity: 0.3 }),
    box(3, 3, 44, 94, 14, { fill: 'none', stroke: halo, strokeWidth: 2.5, opacity: 0.9 }),
    drawing,
  ]);
/**
 * A gradient has two halves: def has to be put into the picture that uses paint. That is why the
 * spear starts with steel.def and the sword with wood.def.
 */
const steel = fade('#ffffff', '#a9c6e6');
const wood = fade('#f6cf8a', '#b9783c');
/**
 * The number in each name is the weapon's place, from 1. The mace turns one spike in steps of 60
 * degrees about the centre of its head; the spike's base at y 12 sits just inside the head, whose
 * top is at y 11, so no gap shows.
 */
export const weapons = [
  // Peach-wood sword
  weapon(
    1,
    '#f0b43c',
    wood.def +
      path('M25 8 L33 22 L31 66 H19 L17 22 Z', { fill: wood.paint, ...inked }) +
      box(12, 65, 26, 7, 3, { fill: '#c5403a', ...inked, strokeWidth: 2.6 }) +
      box(21, 71, 8, 20, 3, { fill: '#7a4a2a', ...inked, strokeWidth: 2.6 }),
  ),
  // Spear
  weapon(
    2,
    '#6ac4ee',
    steel.def +
      stroke('M25 40 V92', INK, 9) +
      stroke('M25 40 V90', '#5a8ac0', 5) +
      path('M25 7 L36 30 L25 44 L14 30 Z', { fill: steel.paint, ...inked }) +
      path('M17 44 H33 L29 56 L25 48 L21 56 Z', { fill: '#e5526a', ...inked, strokeWidth: 2.4 }),
  ),
  // Paper charm on an arrow
  weapon(
    3,
    '#8fdc7a',
    stroke('M25 14 V92', INK, 7) +
      stroke('M25 14 V90', '#c9a06a', 3.5) +
      path('M25 6 L33 20 H17 Z', { fill: '#e8eef2', ...inked, strokeWidth: 2.6 }) +
      box(12, 28, 26, 42, 3, { fill: '#fff0a8', ...inked, strokeWidth: 2.6 }) +
      stroke('M19 36 H31 M25 36 V62 M19 46 L31 54 M31 46 L19 54', '#c5403a', 3),
  ),
  // Great mace
  weapon(
    4,
    '#ff8a70',
    stroke('M25 46 V92', INK, 10) +
      stroke('M25 46 V90', '#7a4a2a', 6) +
      circle(25, 28, 17, { fill: '#f0a03c', ...inked }) +
      [0, 60, 120, 180, 240, 300]
        .map((turn) =>
          group(
            `rotate(${turn} 25 28)`,
            path('M21 12 L25 4 L29 12 Z', { fill: '#fff0c0', ...inked, strokeWidth: 2.2 }),
          ),
        )
        .join('') +
      brushed('镇', 25, 36, 22, { fill: '#7a2a1c' }),
  ),
];

/**
 * Shifts a point of the track into the picture and writes it as a path coordinate.
 */
const at = (x: number, y: number): string => `${x + 120} ${y + 210}`;
/**
 * Starts at 194 -50, above the upper edge of the picture, so the road comes in from outside and
 * its flat end stays hidden.
 */
const way = `M${at(74, -260)} ${track.map(({ x, y }) => `L${at(x, y)}`).join(' ')}`;

/**
 * The halo lies outside the scaled group, so its radius is multiplied by size separately: 66.6 at
 * size 0.9.
 */
const lantern = (x: number, y: number, size = 1): string => {
  const light = glow('#ffd98a', '#ff9a3c');
  return (
    light.def +
    circle(x, y + 8, 74 * size, { fill: light.paint, opacity: 0.5 }) +
    group(
      `translate(${x} ${y}) scale(${size})`,
      stroke('M0 -34 V-18', '#2a3050', 4),
      oval(0, 6, 20, 23, { fill: '#f0643c' }),
      oval(0, 6, 9, 22, { fill: '#ffb060', opacity: 0.7 }),
      box(-11, -20, 22, 7, 3, { fill: '#f0c46a' }),
      box(-11, 25, 22, 7, 3, { fill: '#f0c46a' }),
      stroke('M0 32 V48', '#f0c46a', 4),
    )
  );
};

/**
 * The point x, y is the middle of the base, and the house rises from there. With a width of 150 at
 * x 330, the walls run from 255 to 405 and the eaves reach 22 further on both sides.
 */
const house = (x: number, y: number, width: number, tone: string, isLit = true): string =>
  group(
    `translate(${x} ${y})`,
    box(-width / 2, -90, width, 90, 4, { fill: tone }),
    path(
      `M${-width / 2 - 22} -84 Q${-width / 2} -96 ${-width / 2 + 14} -134 H${width / 2 - 14} Q${width / 2} -96 ${width / 2 + 22} -84 Z`,
      { fill: '#27305a' },
    ),
    box(-18, -58, 36, 58, 4, { fill: isLit ? '#ffce7a' : '#1a2140' }),
    stroke('M0 -58 V0 M-18 -30 H18', '#7a4a2a', 4),
  );

/**
 * Painted from back to front: sky, stars, moon, houses, road, board and lanterns. The stars are
 * scattered by remainders instead of random numbers, so the picture comes out the same each time.
 * A dark circle over the pale one leaves a crescent moon. The road is one path stroked four times,
 * and the step from 150 to 132 leaves a dark edge of 9 on each side. Nine faint lines, 50 apart,
 * mark eight columns on the board.
 */
const street = (): Picture => {
  const night = fade('#0f1736', '#1c2850', '#27366a');
  const floor = fade('#32406e', '#263158');
  return picture('exorcise_street', 960, 1700, [
    night.def,
    floor.def,
    box(0, 0, 960, 1700, 0, { fill: night.paint }),
    ...Array.from({ length: 40 }, (_, i) =>
      circle((i * 197) % 960, (i * 83) % 300, 1.5 + (i % 3), { fill: '#dfe8ff', opacity: 0.6 }),
    ),
    circle(760, 130, 58, { fill: '#fff0c8' }),
    circle(738, 118, 52, { fill: '#141d42' }),
    house(330, 330, 150, '#37436e'),
    house(590, 330, 190, '#3d4a78', false),
    house(470, 318, 110, '#303b64'),
    stroke(way, '#0c1228', 150, { strokeLinejoin: 'round', strokeLinecap: 'butt' }),
    stroke(way, '#55628f', 132, { strokeLinejoin: 'round', strokeLinecap: 'butt' }),
    stroke(way, '#67759f', 116, { strokeLinejoin: 'round', strokeLinecap: 'butt', strokeDasharray: '46 6' }),
    stroke(way, '#55628f', 5, { strokeLinecap: 'butt', opacity: 0.8 }),
    box(boardAt.x + 96, boardAt.y + 164, 500, 774, 26, { fill: '#0c1228', opacity: 0.7 }),
    box(boardAt.x + 104, boardAt.y + 172, 484, 758, 22, { fill: floor.paint, stroke: '#c9a24a', strokeWidth: 4 }),
    ...Array.from({ length: 9 }, (_, col) =>
      stroke(`M${boardAt.x + 120 + col * 50} ${boardAt.y + 180} V${boardAt.y + 906}`, '#ffffff', 1.5, {
        opacity: 0.06,
      }),
    ),
    lantern(330, 1445, 1),
    lantern(630, 1445, 1),
    lantern(38, 560, 0.9),
    lantern(922, 700, 0.9),
    lantern(922, 1160, 0.9),
    lantern(38, 1080, 0.9),
    circle(430, 436, 62, { fill: 'none', stroke: '#ffd98a', strokeWidth: 5, strokeDasharray: '16 10' }),
    circle(430, 436, 48, { fill: '#ffd98a', opacity: 0.16 }),
  ]);
};

/**
 * Fades from solid red on the left to clear on the right. The id has to match the url in the fill
 * below.
 */
const danger = `<linearGradient id="danger"><stop offset="0" stop-color="#ff3a2a"/><stop offset="1" stop-color="#ff3a2a" stop-opacity="0"/></linearGradient>`;

/**
 * The street has a key of its own, apart from the small pictures.
 */
export const art: Record<string, Picture[]> = {
  exorcise: [...weapons, picture('exorcise_danger', 96, 96, [danger, box(0, 0, 96, 96, 0, { fill: 'url(#danger)' })])],
  exorciseStreet: [street()],
};
