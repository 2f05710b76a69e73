/*
 * Draws the two tower ships as jointed figures and animates them standing, gaining a level and
 * sinking. A set of looks passes through `ship` and `parts` into helpers that return SVG text,
 * while the joints and clips are built once and shared by both ships. Poses reach the art through
 * joint names, so the names in `joints`, `parts` and the clips have to agree. A level is a pose
 * rather than a drawing of its own: the art of all six is present, and `upTo` sets which of it can
 * be seen.
 */
import { FIELD } from '../../src/modes/doubleTower/constants';
import { oval } from '../art/draw';
import type { Clip, Figure, Joint, Part, Pose } from '../rigs/figure';
import { darker, INK, lighter, line, round, shade, shine, solid } from '../rigs/ink';
import { pulse, wave } from '../rigs/moments';

/** The tower ship of a side. It gains a deck, roofs and flags with each level, and its heroes sit where `FIELD.seats` says. */

const LEVELS = 6;
/**
 * Counts from 1, since the numbers go straight into names such as `level1` and `stand_1`.
 */
const levels = Array.from({ length: LEVELS }, (_, i) => i + 1);

interface Looks {
  wood: string;
  cloth: string;
  trim: string;
  /** True for the player's ship, which is seen from behind. */
  isAway: boolean;
}

/**
 * Seats, flags and levels hang on the hull and follow it when a clip stretches it. Foam, smoke and
 * shine hang on `all`, so they share the rocking and sinking but not that stretch. The seats are
 * numbered from 1 in the order of `FIELD.seats`.
 */
const joints: Joint[] = [
  { name: 'all', x: 0, y: 0 },
  { name: 'hull', parent: 'all', x: 0, y: 40 },
  ...levels.map((level) => ({ name: `level${level}`, parent: 'hull', x: 0, y: 0 })),
  { name: 'flags', parent: 'hull', x: 0, y: -170 },
  { name: 'foam', parent: 'all', x: 0, y: 96 },
  { name: 'smoke', parent: 'all', x: 0, y: -40 },
  { name: 'shine', parent: 'all', x: 0, y: -40 },
  { name: 'center', parent: 'hull', x: 0, y: -40 },
  { name: 'p_s', parent: 'hull', x: 0, y: 60 },
  { name: 'p_o', parent: 'hull', x: 0, y: -200 },
  ...FIELD.seats.map(({ x, y }, i) => ({ name: `seat_${i + 1}`, parent: 'hull', x, y })),
];

/** A step of the tower on which two heroes stand. */
function terrace(y: number, width: number, { wood, cloth }: Looks): string {
  // The given width is half of the real one: 148 makes a terrace 296 wide. Its top board starts 18
  // above `y` and sticks out by 4 on both sides.
  const [left, right] = [-width, width];
  return (
    solid(
      `M${left} ${y} H${right} L${right + 6} ${y + 34} H${left - 6} Z`,
      wood,
      shade(`M0 ${y} H${right + 20} V${y + 40} H0 Z`, 0.1) +
        line(`M${left} ${y + 17} H${right}`, darker(wood, 0.2), 3) +
        [-0.66, -0.33, 0, 0.33, 0.66]
          .map((at) => line(`M${at * width} ${y} V${y + 34}`, darker(wood, 0.2), 2))
          .join(''),
      3.6,
    ) +
    solid(`M${left - 4} ${y - 18} H${right + 4} V${y + 3} H${left - 4} Z`, lighter(wood, 0.28), '', 3.4) +
    solid(`M-12 ${y - 18} H12 V${y + 20} L0 ${y + 30} L-12 ${y + 20} Z`, cloth, '', 3)
  );
}

/**
 * Here too the width is a half, measured from the middle `x`. `roof(0, -180, 58, cloth)` has eaves
 * from -68 to 68 at y = -177 and a ridge at y = -206, about 42 wide.
 */
const roof = (x: number, y: number, width: number, color: string): string =>
  solid(
    `M${x - width - 10} ${y + 3} Q${x - width / 2} ${y - 4} ${x - width * 0.36} ${y - 26} H${x + width * 0.36} Q${x + width / 2} ${y - 4} ${x + width + 10} ${y + 3} Q${x} ${y + 12} ${x - width - 10} ${y + 3} Z`,
    color,
    shade(`M${x} ${y - 40} H${x + width + 20} V${y + 20} H${x} Z`, 0.14) +
      line(
        `M${x - width * 0.5} ${y + 4} L${x - width * 0.2} ${y - 24} M${x} ${y + 6} V${y - 26} M${x + width * 0.5} ${y + 4} L${x + width * 0.2} ${y - 24}`,
        darker(color, 0.2),
        2.6,
      ),
    3.6,
  );

/**
 * `y` is the foot of the turret. The roof goes on last, 44 higher, and covers the upper edge of
 * the wall.
 */
const turret = (x: number, y: number, { wood, cloth }: Looks): string =>
  solid(
    `M${x - 19} ${y - 44} H${x + 19} L${x + 22} ${y} H${x - 22} Z`,
    lighter(wood, 0.12),
    shade(`M${x} ${y - 50} h30 v60 h-30 Z`, 0.14),
    3.4,
  ) +
  solid(`M${x - 8} ${y - 34} H${x + 8} V${y - 14} H${x - 8} Z`, '#3b2c2a', '', 2.8) +
  roof(x, y - 44, 24, cloth);

/**
 * The pole is 66 long, so the main flag, with its top at -238, has its foot at -172. `FLAG_DROPS`
 * is matched to that number: 174 at level 1 brings the foot to 2, close to the top of the first
 * terrace at 26 - 18 = 8. Changing the pole or a terrace means changing the drops as well.
 */
const flag = (x: number, top: number, { cloth, trim }: Looks): string =>
  line(`M${x} ${top + 66} V${top}`, INK, 6) +
  line(`M${x} ${top + 65} V${top + 1}`, '#c99a58', 3) +
  solid(
    `M${x + 2} ${top + 3} Q${x + 22} ${top - 6} ${x + 44} ${top + 8} Q${x + 30} ${top + 16} ${x + 42} ${top + 28} Q${x + 20} ${top + 18} ${x + 2} ${top + 28} Z`,
    cloth,
    line(`M${x + 4} ${top + 16} Q${x + 22} ${top + 6} ${x + 36} ${top + 17}`, trim, 4),
    3,
  );

/**
 * Both ships are made of a dark body and a lighter deck laid over it, which leaves the body
 * visible as a rim. `isAway` changes the two outlines and nothing else, so an edit to one outline
 * needs the matching edit to its deck.
 */
const hull = ({ wood, cloth, trim, isAway }: Looks): string =>
  // The round end of the ship points to the opponent's ship.
  solid(
    isAway
      ? 'M-250 -38 C-210 -92 210 -92 250 -38 L262 58 C250 92 150 108 0 108 C-150 108 -250 92 -262 58 Z'
      : 'M-262 -62 C-150 -86 150 -86 262 -62 L250 34 C212 96 120 104 0 104 C-120 104 -212 96 -250 34 Z',
    darker(wood, 0.16),
    shade('M-300 70 H300 V130 H-300 Z', 0.16) +
      line('M-262 66 Q0 98 262 66 M-252 84 Q0 116 252 84', darker(wood, 0.34), 4),
    4.4,
  ) +
  solid(
    isAway
      ? 'M-232 -32 C-190 -76 190 -76 232 -32 L242 38 C200 62 100 70 0 70 C-100 70 -200 62 -242 38 Z'
      : 'M-242 -54 C-150 -72 150 -72 242 -54 L232 22 C190 62 110 70 0 70 C-110 70 -190 62 -232 22 Z',
    lighter(wood, 0.34),
    [-46, -24, -2, 20, 42].map((y) => line(`M-250 ${y} H250`, lighter(darker(wood, 0.1), 0.16), 2.6)).join(''),
    3.4,
  ) +
  [-232, 232]
    .map((x) => solid(round(x, 36, 17, 17), cloth, '', 3.6) + solid(round(x, 36, 8, 8), trim, '', 2.6))
    .join('');

/**
 * The order of this list is the stacking order, from back to front. Parts marked `hidden` wait for
 * a pose to give them alpha. `level1` isn't marked, because `upTo` starts at level 2 and would
 * never switch it on. The three clouds of smoke stand at x = -92, 0 and 92, the middle one 44
 * higher.
 */
const parts = (looks: Looks): Part[] => {
  const { cloth, trim } = looks;
  return [
    {
      name: 'foam',
      on: 'foam',
      svg:
        oval(0, 92, 268, 26, { fill: '#d5f3ee', opacity: 0.5 }) +
        oval(0, 88, 236, 18, { fill: '#ffffff', opacity: 0.4 }),
    },
    { name: 'hull', on: 'hull', svg: hull(looks) },
    { name: 'flags', on: 'flags', svg: flag(-2, -238, looks) },
    // Later levels stand behind the terraces.
    {
      name: 'level6',
      on: 'level6',
      hidden: true,
      svg:
        flag(-188, -150, looks) +
        flag(184, -150, looks) +
        solid(round(0, -194, 15), '#ffd75c', shine('M-12 -208 h12 v12 h-12 Z', 0.5), 3.4),
    },
    { name: 'level4', on: 'level4', hidden: true, svg: turret(-196, -6, looks) + turret(196, -6, looks) },
    {
      name: 'level5',
      on: 'level5',
      hidden: true,
      svg:
        solid('M-40 -184 H40 L44 -112 H-44 Z', lighter(looks.wood, 0.14), shade('M0 -198 H60 V-98 H0 Z', 0.12), 3.6) +
        roof(0, -180, 58, cloth),
    },
    { name: 'level3', on: 'level3', hidden: true, svg: terrace(-102, 76, looks) },
    { name: 'level2', on: 'level2', hidden: true, svg: terrace(-38, 112, looks) },
    { name: 'level1', on: 'level1', svg: terrace(26, 148, looks) },
    ...['#6b6a70', '#8d8a88', '#4e4a50'].map((color, i) => ({
      name: `smoke${i}`,
      on: 'smoke',
      hidden: true,
      svg: oval((i - 1) * 92, -60 - (i % 2) * 44, 66, 52, { fill: color, opacity: 0.86 }),
    })),
    { name: 'shine', on: 'shine', hidden: true, svg: oval(0, -40, 250, 130, { fill: trim, opacity: 0.75 }) },
  ];
};

/** The flag stands on the highest part. */
const FLAG_DROPS = [174, 110, 46, 46, -8, -8];

/** Shows the parts up to a level. */
const upTo = (level: number): Pose => ({
  ...Object.fromEntries(levels.slice(1).map((one) => [`level${one}`, { alpha: one <= level ? 1 : 0 }])),
  flags: { y: FLAG_DROPS[level - 1] },
});

/**
 * `turn` counts rounds of the loop: the standing clip lasts 3 seconds and passes time / 3, so it
 * ends on a full round and starts again without a jump.
 */
const rocking = (turn: number): Pose => ({
  all: { y: 2.5 * wave(turn), turn: 0.5 * wave(turn, 0.2) },
  foam: { wide: 1 + 0.02 * wave(turn, 0.5) },
});

/**
 * Makes three clips for each level, 18 in all. They hold no colours, which is why both ships can
 * use the same ones.
 */
const clips: Record<string, Clip> = Object.fromEntries(
  levels.flatMap((level): [string, Clip][] => [
    [`stand_${level}`, { seconds: 3, loop: true, pose: (time) => ({ ...upTo(level), ...rocking(time / 3) }) }],
    [
      `up_${level}`,
      {
        seconds: 0.6,
        // The entry for the new level has to follow `upTo`, whose alpha of 1 it replaces;
        // otherwise the part would be there in full from the first frame. After 0.1 seconds `rise`
        // is 0.4, so the part has an alpha of 0.4 and sits 15.6 too low. From 0.25 seconds on it
        // rests in place.
        pose: (time) => {
          const rise = Math.min(time / 0.25, 1);
          return {
            ...upTo(level),
            hull: { high: 1 + 0.1 * pulse(time, 0, 0.3) - 0.05 * pulse(time, 0.3, 0.5) },
            [`level${level}`]: { alpha: rise, y: 26 * (1 - rise) },
            shine: { alpha: pulse(time, 0, 0.45), wide: 0.6 + time, high: 0.6 + time },
          };
        },
      },
    ],
    [
      `die_${level}`,
      {
        seconds: 1.4,
        // The square makes the ship sink slowly at first: 11.5 after 0.65 seconds, then the full
        // 46 at 1.3. Smoke is dense after 0.25 seconds and thins from 0.9 on, but still has an
        // alpha of 0.75 when the clip ends.
        pose: (time) => ({
          ...upTo(level),
          all: { turn: -9 * Math.min(time, 1), y: 46 * Math.min(time / 1.3, 1) ** 2 },
          hull: { high: 1 - 0.1 * Math.min(time, 1) },
          smoke: {
            alpha: Math.min(time * 4, 1) * (1 - 0.5 * Math.max(0, time - 0.9)),
            wide: 0.5 + time * 0.7,
            high: 0.5 + time * 0.7,
          },
        }),
      },
    ],
  ]),
);

/**
 * The three extra names point to the standing clip of level 1, so a caller asking for them gets a
 * ship at rest. Every joint is also a hook, the seats included.
 */
const ship = (looks: Looks): Figure => ({
  joints,
  parts: parts(looks),
  clips: { ...clips, m_stand_1: clips.stand_1, m_move_1: clips.stand_1, stop_1: clips.stand_1 },
  hooks: joints.map(({ name }) => name),
  paper: [-320, -300, 640, 440],
});

/**
 * The values are functions, so a ship is drawn when its entry is called, not when the module
 * loads.
 */
export const towerShips: Record<string, () => Figure> = {
  sp_dt_chariot_b: () => ship({ wood: '#b9763f', cloth: '#d9583c', trim: '#ffd978', isAway: true }),
  sp_dt_chariot_f: () => ship({ wood: '#6f7f96', cloth: '#3d6fb4', trim: '#cfe8ff', isAway: false }),
};
