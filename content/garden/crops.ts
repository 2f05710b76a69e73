/*
 * Draws five kinds of grain as SVG markup at five growth levels and makes a named picture of each
 * pair of field and level. The record holds what differs between the grains: two colours, the lean
 * of the stalk and a function that draws the head around its attachment. The plant function reads
 * that record and builds blades, stalk and head over a foot at 0, 0, with smaller y being higher.
 * The list at the end then moves each plant onto its canvas.
 */
import { type Picture, picture } from '../art/draw';
import { circle, form, group, oval, pen } from '../art/forms';
import { darker, lighter, shade, solid } from '../rigs/ink';

/**
 * The lists indexed by level in plant end at 5, and tables.ts gives five reward counts per field,
 * so a higher value needs longer lists in both places.
 */
export const LEVELS = 5;

interface Crop {
  name: string;
  /** The colours of the leaves and of the ripe parts. */
  green: string;
  ripe: string;
  /** The head of the plant, with its attachment at 0, 0. It is green while the plant is flowering. */
  head(color: string): string;
  /** How far the stalk bends under its weight. */
  bends: number;
}

/**
 * Translating before scaling means that size changes the grain but not its place.
 */
const grains = (places: readonly (readonly [x: number, y: number])[], color: string, size = 1): string =>
  places
    .map(([x, y]) =>
      group(`translate(${x} ${y}) scale(${size})`, form('M0 -8 C7 -5 7 5 0 9 C-7 5 -7 -5 0 -8 Z', color)),
    )
    .join('');

/** The five kinds of grain, by number of their field. */
export const crops: Record<number, Crop> = {
  1: {
    name: '稻',
    green: '#86bd5e',
    ripe: '#f0c04e',
    bends: 22,
    // The ear hangs: its places have positive y, so they lie below the attachment at the tip of
    // the stalk.
    head: (color) =>
      pen('M0 0 C10 2 18 12 20 30', darker(color, 0.3), 3) +
      grains(
        [
          [6, 2],
          [13, 9],
          [18, 18],
          [21, 28],
          [9, 14],
          [14, 24],
        ],
        color,
        0.95,
      ),
  },
  2: {
    name: '麦',
    green: '#9dbf55',
    ripe: '#e2a73c',
    bends: 3,
    // The bristles come first, so the grains cover their lower ends.
    head: (color) =>
      pen('M-5 -34 L-12 -58 M0 -38 V-64 M5 -34 L12 -58 M-8 -22 L-20 -44 M8 -22 L20 -44', darker(color, 0.25), 2.4) +
      grains(
        [
          [-6, -4],
          [6, -4],
          [-6, -15],
          [6, -15],
          [-5, -26],
          [5, -26],
          [0, -36],
        ],
        color,
      ),
  },
  3: {
    name: '黍',
    green: '#74b57c',
    ripe: '#e9cf6a',
    bends: 12,
    head: (color) =>
      pen('M0 0 C6 -12 20 -14 30 -4 M0 0 C2 -18 12 -26 24 -24 M0 0 C-4 -16 -2 -28 6 -36', darker(color, 0.3), 2.4) +
      [
        [30, -2],
        [26, 6],
        [25, -22],
        [30, -14],
        [7, -36],
        [13, -30],
        [17, -12],
        [12, -20],
        [20, -4],
      ]
        .map(([x, y]) => circle(x, y, 5.6, { fill: color, stroke: '#3a332a', strokeWidth: 2.4 }))
        .join(''),
  },
  4: {
    name: '稷',
    green: '#6ea56a',
    ripe: '#cc5a3c',
    bends: 2,
    head: (color) =>
      solid(
        'M0 4 C-16 0 -20 -18 -14 -32 C-10 -44 -4 -50 0 -54 C4 -50 10 -44 14 -32 C20 -18 16 0 0 4 Z',
        color,
        shade('M2 -60 H30 V10 H0 C10 -14 10 -36 2 -54 Z', 0.16) +
          [
            [-7, -10],
            [4, -6],
            [-2, -20],
            [8, -20],
            [-8, -28],
            [2, -32],
            [-2, -42],
          ]
            .map(([x, y]) => circle(x, y, 3.4, { fill: lighter(color, 0.35) }))
            .join(''),
        3,
      ),
  },
  5: {
    name: '菽',
    green: '#7fbf6a',
    ripe: '#c9b24e',
    bends: 0,
    // Each entry is x, y and turn. The pods left of the stalk turn clockwise and those on the
    // right the other way, and the beans turn with them because they are in the same group.
    head: (color) =>
      [
        [-20, 14, 24],
        [18, 4, -24],
        [-12, -14, 18],
        [12, -26, -16],
      ]
        .map(([x, y, turn]) =>
          group(
            `translate(${x} ${y}) rotate(${turn})`,
            form('M0 -18 C10 -14 9 14 0 20 C-9 14 -10 -14 0 -18 Z', color) +
              [-8, 1, 10].map((bean) => circle(0, bean, 3.2, { fill: lighter(color, 0.4) })).join(''),
          ),
        )
        .join(''),
  },
};

/**
 * The base stays at x, y, and the tip lies a full length above it before turning. A negative turn
 * leans the blade left, a positive one right.
 */
const blade = (x: number, y: number, turn: number, length: number, color: string): string =>
  group(
    `translate(${x} ${y}) rotate(${turn})`,
    form(
      `M0 0 C-9 ${-length * 0.3} -8 ${-length * 0.7} 4 ${-length} C10 ${-length * 0.6} 8 ${-length * 0.3} 3 0 Z`,
      color,
    ),
  );

/**
 * The height has to hold the ripe plant of field 2: its stalk of 82 and bristles of 64 make 131.4
 * after scaling by 0.9, and the foot stands at 134.
 */
const [WIDTH, HEIGHT] = [84, 140];

/** A plant at a growth level, with its foot at the lower centre. */
export function plant(land: number, level: number): string {
  // The land must be a key of crops, 1 to 5; for another number the lookup gives undefined and the
  // destructuring throws.
  const { green, ripe, head, bends } = crops[land];
  if (level === 1)
    return (
      pen('M0 0 C-1 -10 1 -16 0 -22', '#3a332a', 8) +
      pen('M0 0 C-1 -10 1 -16 0 -22', green, 4) +
      form('M0 -20 C-6 -34 -20 -36 -26 -30 C-22 -20 -10 -16 0 -20 Z', lighter(green, 0.2)) +
      form('M0 -20 C4 -36 18 -40 26 -34 C22 -22 10 -16 0 -20 Z', green)
    );
  // The leading zeros keep index and level equal. Growth slows down: 20, 12 and then 4 units per
  // level.
  const tall = [0, 0, 46, 66, 78, 82][level];
  const color = level === LEVELS ? lighter(ripe, 0.15) : green;
  // Lengths and starting heights are shares of tall, so the leaves keep their proportions. At
  // level 2 the fourth blade is an upright shoot of the full 46, as there is no stalk yet.
  const leaves =
    blade(-3, 0, -34, tall * 0.66, darker(color, 0.08)) +
    blade(3, 0, 32, tall * 0.72, darker(color, 0.08)) +
    blade(-2, -tall * 0.26, -24, tall * 0.62, color) +
    (level > 2 ? blade(2, -tall * 0.4, 26, tall * 0.54, color) : blade(0, 0, 3, tall, lighter(color, 0.15)));
  if (level === 2) return leaves;
  // A head that is not ripe bends the stalk by half. In field 1 the tip is 5.5 to the side at
  // level 4 and 11 at level 5.
  const bent = level === LEVELS ? bends : bends / 2;
  const stalk = `M0 0 C0 ${-tall * 0.5} 0 ${-tall * 0.8} ${bent * 0.5} ${-tall}`;
  const top = [0, 0, 0, '#a8d489', lighter(ripe, 0.45), ripe][level] as string;
  const size = [0, 0, 0, 0.5, 0.8, 1][level];
  // The wide dark stroke under the narrower coloured one leaves an outline of 2 on each side. The
  // head is moved to the end point of the stalk path, so the two must change together.
  return (
    pen(stalk, '#3a332a', 8.5) +
    pen(stalk, darker(color, 0.12), 4.5) +
    leaves +
    group(`translate(${bent * 0.5} ${-tall}) scale(${size})`, head(top))
  );
}

const shadow = oval(0, 0, 24, 6, { fill: '#2a1c3a', opacity: 0.2 });

/** The plants of each field, by level. */
export const cropArt: Picture[] = Object.keys(crops).flatMap((land) =>
  Array.from({ length: LEVELS }, (_, i) =>
    picture(
      `grain_${land}_${i + 1}`,
      WIDTH,
      HEIGHT,
      group(`translate(${WIDTH / 2 - 4} ${HEIGHT - 6}) scale(0.9)`, shadow, plant(Number(land), i + 1)),
    ),
  ),
);
