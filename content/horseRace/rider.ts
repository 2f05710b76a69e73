/*
 * Builds the rider as a jointed figure whose movements match those of the horse. As there, a clip
 * gives changes to a resting stance, and `poseOf` turns them into joint angles. The clips pass
 * through `raceClips`, which puts them under the horse's clip names, and the moving ones share its
 * lengths. The colour affects only the drawing, so all riders use the same joints and clips.
 */
import { circle, oval } from '../art/draw';
import type { Clip, Figure, Joint, Part, Pose } from '../rigs/figure';
import { darker, INK, lighter, line, round, shade, solid } from '../rigs/ink';
import { pulse, through, wave } from '../rigs/moments';
import { raceClips } from './horse';

/**
 * For the two joints of the scarf. No pose sets their angles, so beyond following the body the
 * scarf moves only through this.
 */
const cloth = { stiff: 90, damp: 6, hang: 0.1, air: 12 };

/** The origin is the saddle. */
const joints: readonly Joint[] = [
  { name: 'all', x: 0, y: 0 },
  { name: 'body', parent: 'all', x: 0, y: -4, tip: [10, -40] },
  { name: 'head', parent: 'body', x: 16, y: -46, tip: [20, -76] },
  { name: 'eyes', parent: 'head', x: 30, y: -66 },
  { name: 'lids', parent: 'head', x: 30, y: -66 },
  { name: 'arm', parent: 'body', x: 10, y: -34, tip: [40, -22] },
  { name: 'leg', parent: 'all', x: 2, y: -4, tip: [10, 30] },
  { name: 'scarf1', parent: 'body', x: 4, y: -44, tip: [-26, -46], sway: cloth },
  { name: 'scarf2', parent: 'scarf1', x: -26, y: -46, tip: [-54, -42], sway: cloth },
];

/**
 * Listed from back to front: the scarf lies behind the body, and the arm with its stick comes
 * last, over everything else.
 */
const parts = (color: string): Part[] => {
  const dark = darker(color, 0.3);
  return [
    {
      name: 'scarf',
      on: ['body', 'scarf1', 'scarf2'],
      svg: solid(
        'M14 -52 C-8 -58 -34 -54 -62 -50 L-54 -42 L-64 -34 C-36 -36 -12 -38 10 -38 Z',
        lighter(color, 0.25),
        '',
        3,
      ),
    },
    {
      name: 'body',
      on: 'body',
      svg: solid(
        'M-16 4 C-20 -18 -8 -44 12 -50 C24 -50 30 -38 26 -24 C22 -10 18 0 18 6 Z',
        color,
        shade('M-26 10 C-22 -20 -12 -40 4 -52 h-30 Z') + line('M-18 -6 Q2 0 24 -8', '#f6e3b4', 6),
      ),
    },
    {
      name: 'leg',
      on: 'leg',
      svg: solid(
        'M-10 -8 C8 -14 22 -6 20 8 L16 26 Q26 28 26 34 H2 L4 12 Q-10 8 -10 -8 Z',
        '#fff3dc',
        `<path d="M-4 14 h40 v30 h-40 Z" fill="${dark}"/>`,
        3,
      ),
    },
    {
      name: 'head',
      on: 'head',
      svg:
        solid(
          round(22, -68, 24, 22),
          '#fbdcbf',
          shade('M-6 -80 h14 C2 -66 10 -52 24 -44 h-30 Z', 0.08) +
            oval(26, -57, 5, 3.4, { fill: '#f0806c', opacity: 0.5 }),
        ) +
        solid(
          'M-6 -70 C-6 -96 14 -104 30 -98 C42 -94 48 -84 47 -76 L54 -72 Q56 -68 50 -68 C34 -76 14 -78 -2 -64 Z',
          color,
          line('M-4 -76 Q20 -88 46 -78', '#f6e3b4', 4.4),
          3.2,
        ) +
        line('M33 -55 Q38 -52 42 -56', INK, 2.8),
    },
    {
      name: 'eyes',
      on: 'eyes',
      svg:
        oval(28, -66, 3.6, 5.4, { fill: INK }) +
        oval(40, -66, 3.2, 5, { fill: INK }) +
        circle(29, -68, 1.5, { fill: '#fff' }) +
        circle(41, -68, 1.4, { fill: '#fff' }),
    },
    { name: 'lids', on: 'lids', hidden: true, svg: line('M23 -65 Q28 -61 33 -65 M36 -65 Q40 -61 44 -65', INK, 3) },
    {
      name: 'arm',
      on: 'arm',
      svg:
        line('M40 -20 Q60 -24 78 -34', '#8a5a33', 3.4) +
        solid(
          'M2 -40 C14 -42 24 -32 42 -28 Q48 -22 42 -16 C26 -14 8 -20 2 -28 Z',
          color,
          `<path d="M34 -40 h20 v30 h-20 Z" fill="#fbdcbf"/>`,
          3,
        ),
    },
  ];
};

/**
 * Positive `lean` bends the rider forwards, and a negative y lifts him out of the saddle.
 */
const rest = { x: 0, y: 0, lean: 0, nod: 0, arm: 0, eyes: 1 };
type Stance = typeof rest;

/**
 * Head and arm are children of the body, so they take back part of its lean. At a lean of 40 the
 * head turns by -28 and ends only 12 forwards, which keeps the face up. The leg hangs from `all`
 * and stays on the saddle while the body bends.
 */
const poseOf = ({ x, y, lean, nod, arm, eyes }: Stance): Pose => ({
  all: { x, y },
  body: { turn: lean },
  head: { turn: nod - lean * 0.7 },
  arm: { turn: arm - lean * 0.5 },
  eyes: { alpha: eyes > 0.5 ? 1 : 0 },
  lids: { alpha: eyes > 0.5 ? 0 : 1 },
});

const loop = (seconds: number, stance: (turn: number) => Partial<Stance>, wind = 0): Clip => ({
  seconds,
  loop: true,
  wind,
  // Like the horse's loop, this passes a share of the loop and lets the changes override `rest`.
  pose: (time) => poseOf({ ...rest, ...stance(time / seconds) }),
});
const act = (seconds: number, moments: readonly (readonly [number, Partial<Stance>])[], wind = 0): Clip => {
  const stance = through(rest, seconds, moments);
  return { seconds, wind, pose: (time) => poseOf(stance(time)) };
};

/**
 * The blink comes at 0.5 of the loop and the horse's at 0.66, so the two don't blink together
 * while standing.
 */
const stand = loop(2.4, (turn) => ({
  lean: 2 * wave(turn),
  nod: 2 * wave(turn, 0.1),
  eyes: 1 - pulse(turn, 0.5, 0.57),
}));
/**
 * One bounce takes 0.44 seconds, the same as one stride of the horse. Another length here would
 * let the rider drift out of step.
 */
const run = loop(
  0.44,
  (turn) => ({ y: -3 - 3 * wave(turn, 0.2), lean: 26 + 4 * wave(turn), arm: 8 * wave(turn, 0.2) }),
  160,
);
/**
 * Deeper in the lean and with a far wider swing of the arm than `run`, 22 against 8, at the
 * shorter stride of the fast horse.
 */
const fast = loop(
  0.32,
  (turn) => ({ y: -5 - 3 * wave(turn, 0.2), lean: 40 + 4 * wave(turn), arm: -14 + 22 * wave(turn, 0.2) }),
  320,
);

/**
 * While the horse paws, the rider just sits. The moments of the trip fall at the same times as the
 * horse's, and the peak of the jump at 0.34 does too. The rider has no tongue clips, so plain
 * running fills these places, with only the middle one repeating, as for the horse. The cast is
 * needed because `map` returns a list without a fixed length.
 */
const clips = raceClips(
  {
    stand,
    paw: stand,
    toss: loop(2.2, (turn) => ({ arm: -50 * pulse(turn, 0.2, 0.6), nod: -8 * pulse(turn, 0.2, 0.6) })),
    run,
    fast,
    jump: act(
      0.9,
      [
        [0.1, { lean: 20 }],
        [0.34, { y: -10, lean: 44, arm: -10 }],
        [0.6, { y: -6, lean: 4, nod: -8 }],
        [0.76, { y: 4, lean: 30, eyes: 0 }],
      ],
      160,
    ),
    trip: act(
      1.1,
      [
        [0.12, { y: -8, lean: 52, eyes: 0, arm: -30 }],
        [0.34, { y: -16, x: 8, lean: 66, eyes: 0, arm: -70 }],
        [0.6, { y: -4, lean: -22, eyes: 0, arm: -40 }],
        [0.84, { lean: 14 }],
      ],
      80,
    ),
  },
  [run, run, run].map((clip, i) => (i === 1 ? clip : { ...clip, loop: false })) as [Clip, Clip, Clip],
);

/** A rider in the colour of his seat. */
export const rider = (color: string): Figure => ({ joints, parts: parts(color), clips, hooks: ['all'], fine: 1.3 });
