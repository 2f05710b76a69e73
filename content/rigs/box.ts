/*
 * Draws a chest as SVG parts in two given colours and moves it with clips that turn a time into a
 * pose. A clip first yields a stance of a few plain numbers, poseOf translates it into moves for
 * named joints, and extra moves for lights and sparks are laid over the result. Joints and clips
 * are built once and shared by all boxes, so only the parts depend on the looks.
 */
import { circle, oval, path } from '../art/draw';
import type { Clip, Figure, Joint, Part, Pose } from './figure';
import { hooksFor } from './hooks';
import { darker, INK, lighter, line, round, shade, shine, solid } from './ink';
import { gaze, pulse, through, wave } from './moments';

export interface BoxLooks {
  wood: string;
  metal: string;
}

/** The light of an opened chest, by the quality of its contents. */
const LIGHTS = ['#5fc56e', '#4b9ff0', '#a86ce8', '#f4bb35', '#f28a38', '#ea5848', '#f0609f', '#38c6dc'];
/**
 * Offset between an index in LIGHTS and the number in a name: the eight lights become light2 to
 * light9 and their clips a_32 to a_39. Joints, parts and clips add the same offset, so a change
 * here renames all three together.
 */
const FIRST_QUALITY = 2;

const SPARKS = [
  [-64, -150],
  [58, -168],
  [-24, -196],
  [30, -214],
  [-78, -210],
  [82, -228],
] as const;

/**
 * Coordinates are those of the whole drawing, not offsets from the parent. Glow and sparks hang on
 * all instead of chest, so a hop or a tilt of the chest leaves them in place, while a stretch of
 * all takes everything along.
 */
const joints: readonly Joint[] = [
  { name: 'all', x: 0, y: 0 },
  { name: 'chest', parent: 'all', x: 0, y: -10 },
  { name: 'lid', parent: 'chest', x: 0, y: -104 },
  { name: 'inside', parent: 'chest', x: 0, y: -112 },
  { name: 'eyes', parent: 'chest', x: 0, y: -58 },
  { name: 'lids', parent: 'chest', x: 0, y: -58 },
  { name: 'glow', parent: 'all', x: 0, y: -118 },
  ...LIGHTS.map((_, i) => ({ name: `light${i + FIRST_QUALITY}`, parent: 'glow', x: 0, y: -118 })),
  ...SPARKS.map(([x, y], i) => ({ name: `spark${i}`, parent: 'all', x, y })),
  { name: 'center', parent: 'all', x: 0, y: -70 },
];

const rest = {
  x: 0,
  y: 0,
  tilt: 0,
  /** Below 1: compressed, above 1: stretched. */
  stretch: 1,
  /** 0 closed, 1 thrown open. */
  open: 0,
  eyes: 1,
  /** The light behind the lid. */
  glow: 0,
};

type Stance = typeof rest;

/** The pose of the chest. When the lid opens, its front becomes lower first, then its inner side appears behind it. */
function poseOf({ x, y, tilt, stretch, open, eyes, glow }: Stance): Pose {
  // Reaches its lower limit at about open 0.41, just after the lid turns invisible at 0.4. The
  // limit keeps the scale above zero, since a negative one would flip the lid. With open 0.2 the
  // front still has 0.52 of its height.
  const front = Math.max(0.02, 1 - open * 2.4);
  // Grows from open 0.35 to full height at 1, so 0.94 gives about 0.91. The inside becomes visible
  // just above 0.34, before the lid vanishes at 0.4, and this overlap avoids a frame with neither.
  const inner = Math.max(0.02, (open - 0.35) / 0.65);
  // The width follows the inverse square root of the stretch, so a pressed chest bulges and a
  // stretched one gets slimmer: 0.78 gives a width of 1.13, and 1.16 gives 0.93.
  return {
    all: { x, wide: 1 / Math.sqrt(stretch), high: stretch },
    chest: { y, turn: tilt },
    lid: { high: front, y: -18 * open, alpha: open < 0.4 ? 1 : 0 },
    inside: { high: inner, alpha: open > 0.34 ? 1 : 0 },
    ...gaze(eyes),
    glow: { alpha: glow, wide: 0.7 + 0.3 * glow, high: 0.5 + 0.5 * glow },
  };
}

type Change = Partial<Stance>;
type Moments = readonly (readonly [number, Change])[];

/**
 * Builds a clip from key moments given in seconds. Entries from more replace a joint's whole move
 * instead of merging with it, so they should name joints that poseOf leaves alone, as the lights
 * and sparks do.
 */
const act = (seconds: number, moments: Moments, more?: (time: number) => Pose): Clip => {
  const stance = through(rest, seconds, moments);
  return { seconds, pose: (time) => ({ ...poseOf(stance(time)), ...more?.(time) }) };
};

/**
 * Builds a repeating clip. Unlike in act, the callbacks get the elapsed fraction of the cycle and
 * not seconds: 1.2 of 2.4 seconds arrives as 0.5. Their values at 0 and 1 should match, or the
 * repeat shows a jump.
 */
const loop = (seconds: number, stance: (turn: number) => Change, more?: (turn: number) => Pose): Clip => ({
  seconds,
  loop: true,
  pose: (time) => ({ ...poseOf({ ...rest, ...stance(time / seconds) }), ...more?.(time / seconds) }),
});

/** Sparks rise and fade, one after another. */
const sparkle = (time: number, start: number, end: number): Pose =>
  Object.fromEntries(
    SPARKS.map((_, i) => {
      // Each spark takes 70 percent of the window, and the other 30 percent is spread over the
      // starts. From 0.26 to 0.7 a spark lasts 0.308 seconds, and the last one starts at 0.392, so
      // it ends exactly at 0.7.
      const seconds = (end - start) * 0.7;
      const from = start + ((end - start - seconds) * i) / (SPARKS.length - 1);
      const share = Math.max(0, Math.min(1, (time - from) / seconds));
      return [
        `spark${i}`,
        {
          alpha: pulse(share, 0, 1),
          y: 40 - 90 * share,
          turn: 90 * share,
          wide: 0.5 + 0.7 * pulse(share, 0, 1),
          high: 0.5 + 0.7 * pulse(share, 0, 1),
        },
      ];
    }),
  );

const blink = (turn: number): number => 1 - pulse(turn, 0.62, 0.68) - pulse(turn, 0.72, 0.78);

/**
 * Crouch, leap, lid thrown open in the air, landing and settling. The last moment leaves the lid
 * open with glow 0.7, and a_3, a_4 and close begin with the same values, so they can follow
 * without a jump.
 */
const spring = (from: number): Moments => [
  [from, { stretch: 1 }],
  [from + 0.12, { stretch: 0.78, eyes: 0 }],
  [from + 0.24, { stretch: 1.16, y: -34, open: 0.2, eyes: 1 }],
  [from + 0.34, { stretch: 1.08, y: -26, open: 1, glow: 1 }],
  [from + 0.46, { stretch: 0.84, y: 0, open: 0.94, glow: 0.8 }],
  [from + 0.58, { stretch: 1.06, open: 1 }],
  [from + 0.7, { stretch: 1, open: 1, glow: 0.7 }],
];

const close: Clip = act(0.4, [
  [0, { open: 1, glow: 0.7, stretch: 1 }],
  [0.12, { open: 0.9, stretch: 1.06 }],
  [0.22, { open: 0, glow: 0, stretch: 0.86, eyes: 0 }],
  [0.32, { stretch: 1.04, eyes: 1 }],
]);

/** The animations of the chest on the main screen. It waits calmly, or eagerly while it is opened automatically. */
const clips: Record<string, Clip> = {
  a_9: loop(2.4, (turn) => ({ stretch: 1 + 0.014 * wave(turn), eyes: blink(turn) })),
  a_10: act(0.5, [
    [0.12, { stretch: 0.86, eyes: 0 }],
    [0.26, { stretch: 1.1, y: -22, eyes: 1 }],
    [0.38, { stretch: 0.92, y: 0 }],
  ]),
  a_1: loop(1.6, (turn) => {
    const hop = pulse(turn, 0.3, 0.46) + 0.5 * pulse(turn, 0.52, 0.64);
    // Presses before the first hop, between the two and after the second. Each window slightly
    // overlaps the neighbouring hop, so the chest passes from crouching to flying without a pause.
    const press = pulse(turn, 0.2, 0.31) + pulse(turn, 0.45, 0.53) + 0.5 * pulse(turn, 0.63, 0.7);
    return {
      y: -20 * hop,
      stretch: 1 - 0.1 * press + 0.06 * hop,
      tilt: 5 * pulse(turn, 0.3, 0.46) - 4 * pulse(turn, 0.5, 0.66),
      eyes: 1 - pulse(turn, 0.85, 0.92),
    };
  }),
  a_7: act(0.7, spring(0), (time) => sparkle(time, 0.26, 0.7)),
  a_2: act(0.7, spring(0), (time) => sparkle(time, 0.26, 0.7)),
  a_3: act(0.5, [
    [0, { open: 1, glow: 0.7 }],
    [0.2, { stretch: 1.05, glow: 1 }],
    [0.5, { open: 1, glow: 0.7 }],
  ]),
  ...Object.fromEntries(
    LIGHTS.map((_, i) => [
      `a_3${i + FIRST_QUALITY}`,
      act(
        0.36,
        [
          [0, { open: 1, glow: 0.7, stretch: 1 }],
          [0.08, { stretch: 0.9, tilt: -2 }],
          [0.18, { stretch: 1.07, tilt: 2, glow: 1 }],
          [0.36, { open: 1, glow: 0.7, tilt: 0, stretch: 1 }],
        ],
        (time) => ({
          [`light${i + FIRST_QUALITY}`]: { alpha: pulse(time, 0, 0.36), wide: 0.7 + time, high: 0.8 + time * 1.2 },
          ...sparkle(time, 0, 0.36),
        }),
      ),
    ]),
  ),
  a_4: act(
    0.6,
    [
      [0, { open: 1, glow: 0.7 }],
      [0.12, { stretch: 0.86 }],
      [0.26, { stretch: 1.12, glow: 1 }],
      [0.4, { stretch: 0.97 }],
      [0.6, { stretch: 1, open: 1, glow: 0.7 }],
    ],
    (time) => sparkle(time, 0.1, 0.6),
  ),
  a_5: loop(
    2,
    (turn) => ({ open: 1, glow: 0.7 + 0.12 * wave(turn), stretch: 1 + 0.012 * wave(turn, 0.1), eyes: blink(turn) }),
    (turn) =>
      Object.fromEntries(
        SPARKS.map((_, i) => {
          // Shifts each spark by a sixth of the cycle, and the remainder wraps it back to its
          // start. The pulse ends at 0.7, so the jump from top to bottom at 1 is not visible.
          const share = (turn + i / SPARKS.length) % 1;
          return [`spark${i}`, { alpha: 0.9 * pulse(share, 0, 0.7), y: 30 - 70 * share, wide: 0.8, high: 0.8 }];
        }),
      ),
  ),
  a_6: close,
  a_8: close,
};

const star = (x: number, y: number): string =>
  path(
    `M${x} ${y - 14} Q${x + 2} ${y - 2} ${x + 12} ${y} Q${x + 2} ${y + 2} ${x} ${y + 14} Q${x - 2} ${y + 2} ${x - 12} ${y} Q${x - 2} ${y - 2} ${x} ${y - 14} Z`,
    { fill: '#fff6d4', stroke: '#e2a233', width: 2.4 },
  );

const rays = [-60, -38, -18, 3, 24, 44, 64]
  .map((turn, i) => {
    const [half, top] = i % 2 ? [15, -300] : [23, -335];
    return `<path d="M-9 -112 L${-half} ${top} H${half} L9 -112 Z" transform="rotate(${turn * 0.62} 0 -60)" fill="url(#ray)"/>`;
  })
  .join('');
/**
 * White, so that the tint of each part that uses it gives the colour. The gradient is measured in
 * drawing units and turns with its ray, so each ray fades along its own length.
 */
const beam = `<linearGradient id="ray" gradientUnits="userSpaceOnUse" x1="0" y1="-110" x2="0" y2="-325"><stop offset="0" stop-color="#fff" stop-opacity="1"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></linearGradient>${rays}`;

/**
 * Listed from back to front, with shadow, light and inside before the base and the lid. The
 * inside, the light and the sparks are marked hidden and get their alpha from the poses.
 */
function parts({ wood, metal }: BoxLooks): Part[] {
  const band = (d: string): string => solid(d, metal, shine('M-200 -300 h400 v8 h-400 Z', 0.2), 3.4);
  return [
    { name: 'shadow', on: 'all', svg: oval(0, -2, 122, 14, { fill: '#2a1c3a', opacity: 0.16 }) },
    { name: 'glow', on: 'glow', hidden: true, tint: '#ffdf85', svg: beam },
    ...LIGHTS.map((tint, i) => ({
      name: `light${i + FIRST_QUALITY}`,
      on: `light${i + FIRST_QUALITY}`,
      hidden: true,
      tint,
      svg: beam,
    })),
    {
      name: 'inside',
      on: 'inside',
      hidden: true,
      svg:
        solid(
          'M-100 -108 C-108 -150 -98 -182 -84 -194 H84 C98 -182 108 -150 100 -108 Z',
          darker(wood, 0.42),
          shade('M-120 -200 h240 v26 h-240 Z', 0.25),
        ) +
        solid(
          'M-92 -112 Q-84 -134 -58 -128 Q-44 -150 -18 -138 Q6 -156 28 -138 Q54 -146 64 -128 Q88 -130 92 -112 Z',
          '#f2c14e',
          shine('M-100 -160 h200 v18 h-200 Z', 0.4),
        ) +
        [-52, -8, 40].map((x, i) => solid(round(x, -128 - (i % 2) * 6, 10, 8), '#ffdf7e', '', 2.6)).join(''),
    },
    {
      name: 'base',
      on: 'chest',
      svg:
        solid(
          'M-106 -108 H106 L98 -10 Q96 -4 90 -4 H-90 Q-96 -4 -98 -10 Z',
          wood,
          shade('M-120 -120 h44 L-64 0 h-56 Z') + line('M-104 -74 H104 M-101 -40 H101', darker(wood, 0.25), 3),
        ) +
        band('M-108 -114 H108 V-96 H-108 Z') +
        band('M-84 -96 h20 l-1 92 h-16 Z') +
        band('M64 -96 h20 l-3 92 h-16 Z') +
        oval(-40, -38, 9, 5.5, { fill: '#f0806c', opacity: 0.5 }) +
        oval(40, -38, 9, 5.5, { fill: '#f0806c', opacity: 0.5 }) +
        solid('M-14 -44 Q0 -34 14 -44 Q10 -28 0 -28 Q-10 -28 -14 -44 Z', '#a04838', '', 2.8),
    },
    { name: 'lids', on: 'lids', hidden: true, svg: line('M-37 -58 Q-28 -49 -19 -58 M19 -58 Q28 -49 37 -58', INK, 4.4) },
    {
      name: 'eyes',
      on: 'eyes',
      svg: [-28, 28]
        .map(
          (x) =>
            oval(x, -60, 8.5, 12, { fill: INK }) +
            circle(x + 3, -65, 3.4, { fill: '#fff' }) +
            circle(x - 3, -55, 1.6, { fill: '#fff', opacity: 0.8 }),
        )
        .join(''),
    },
    {
      name: 'lid',
      on: 'lid',
      svg:
        solid(
          'M-112 -102 C-114 -150 -92 -182 -62 -184 H62 C92 -182 114 -150 112 -102 Z',
          lighter(wood, 0.1),
          shade('M-130 -200 h46 C-92 -160 -94 -130 -90 -96 h-40 Z') +
            line('M-108 -140 Q0 -148 108 -140', darker(wood, 0.2), 3),
        ) +
        band('M-114 -116 H114 V-98 H-114 Z') +
        band('M-88 -116 C-90 -146 -82 -170 -68 -184 h20 C-62 -168 -70 -144 -68 -116 Z') +
        band('M88 -116 C90 -146 82 -170 68 -184 h-20 C62 -168 70 -144 68 -116 Z') +
        solid('M-20 -128 h40 v22 Q20 -88 0 -84 Q-20 -88 -20 -106 Z', lighter(metal, 0.25), '', 3.4) +
        circle(0, -110, 5, { fill: INK }) +
        line('M0 -108 V-97', INK, 4),
    },
    ...SPARKS.map(([x, y], i) => ({ name: `spark${i}`, on: `spark${i}`, hidden: true, svg: star(x, y) })),
  ];
}

const hooks = hooksFor(220, 190);

/** A treasure chest with a face. */
export const box = (looks: BoxLooks): Figure => ({
  joints: [...hooks, ...joints],
  parts: parts(looks),
  clips,
  hooks: [...hooks.map(({ name }) => name), 'center'],
});
