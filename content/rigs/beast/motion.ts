/*
 * Describes how a beast moves, as a tree of joints and a set of named clips. Clips do not set
 * joints directly: they give partial stances in a flat record of controls, and poseOf turns the
 * completed stance into joint poses. Repeating clips compute their stance from the fraction of the
 * cycle that has passed. One-off clips run through a list of timed moments and can also carry
 * events for the times of impact. Joint names in a pose must match the joint list here and the
 * parts in the artwork.
 */
import type { Clip, Joint, Pose } from '../figure';
import { gaze, pulse, through, wave } from '../moments';
import { named } from '../names';

/**
 * Coordinates are those of the artwork, not offsets from the parent: tail2 starts at (-72, -74),
 * exactly where tail1 has its tip. The legs hang on roll rather than on body, so leaning the body
 * does not swing them, while a spin of roll carries the whole animal. The joint 'all' lies on the
 * ground at y 0, so stretching from there keeps the feet down. The x values of the legs repeat
 * those used to draw them.
 */
export const beastJoints: readonly Joint[] = [
  { name: 'all', x: 0, y: 0 },
  { name: 'roll', parent: 'all', x: 0, y: -62 },
  { name: 'body', parent: 'roll', x: -8, y: -46, tip: [16, -46] },
  { name: 'center', parent: 'body', x: 0, y: -60 },
  { name: 'farBack', parent: 'roll', x: -22, y: -30, tip: [-22, -2] },
  { name: 'farFront', parent: 'roll', x: 30, y: -30, tip: [30, -2] },
  { name: 'nearBack', parent: 'roll', x: -36, y: -30, tip: [-36, -2] },
  { name: 'nearFront', parent: 'roll', x: 16, y: -30, tip: [16, -2] },
  { name: 'tail1', parent: 'body', x: -48, y: -54, tip: [-72, -74], sway: { stiff: 90, damp: 6, hang: 0.1, air: 8 } },
  { name: 'tail2', parent: 'tail1', x: -72, y: -74, tip: [-84, -106], sway: { stiff: 80, damp: 5, hang: 0.1, air: 8 } },
  { name: 'head', parent: 'body', x: 18, y: -66, tip: [40, -100] },
  { name: 'eyes', parent: 'head', x: 50, y: -96 },
  { name: 'lids', parent: 'head', x: 50, y: -96 },
  { name: 'farEar', parent: 'head', x: 54, y: -126, tip: [62, -154], sway: { stiff: 520, damp: 20, hang: 0, air: 6 } },
  { name: 'nearEar', parent: 'head', x: 18, y: -126, tip: [10, -154], sway: { stiff: 520, damp: 20, hang: 0, air: 6 } },
];

/**
 * The neutral stance, which supplies every field that a repeating clip leaves out. Its type is
 * also the full list of controls, so a new control starts here and then needs a use in poseOf. A
 * side of -1 mirrors the animal, and eyes goes from 1 for open to 0 for shut.
 */
const rest = {
  x: 0,
  y: 0,
  spin: 0,
  /** The height of the whole animal. */
  rise: 0,
  side: 1,
  stretch: 1,
  /** Positive: nose down. */
  pitch: 0,
  nod: 0,
  /** The head reaches ahead. */
  reach: 0,
  eyes: 1,
  tail: 0,
  ears: 0,
  /** Turns of the four legs, and how far the front and the back pair are off the ground. */
  farBack: 0,
  farFront: 0,
  nearBack: 0,
  nearFront: 0,
  liftFront: 0,
  liftBack: 0,
};

type Stance = typeof rest;
type Change = Partial<Stance>;

/**
 * Needs a stretch above zero, since the width is divided by its square root.
 */
function poseOf(s: Stance): Pose {
  const radians = (s.pitch * Math.PI) / 180;
  // Legs are no children of body, so they have to copy its shift and follow its pitch by hand;
  // otherwise they would come apart from a tilted trunk. The signed value from is positive in
  // front and negative behind. With pitch 12 the near front leg moves 24 × 0.208, about 5 units
  // down, and the near hind leg 30 × 0.208, about 6.2 units up. The lift is subtracted because up
  // is negative.
  const leg = (turn: number, lift: number, from: number) => ({
    turn,
    x: s.x,
    y: s.y - lift + Math.sin(radians) * from,
  });
  // Width shrinks as height grows, so a squash looks solid: stretch 0.86 gives a width of about
  // 1.08. The head takes back 0.6 of the pitch that it inherits from body, so pitch 12 with nod 10
  // leaves a turn of 2.8 for the joint itself. The second tail joint adds 0.6 of the turn on top
  // of the first, which curls the tail.
  return {
    all: { wide: s.side / Math.sqrt(s.stretch), high: s.stretch },
    roll: { turn: s.spin, y: -s.rise },
    body: { x: s.x, y: s.y, turn: s.pitch },
    head: { turn: s.nod - s.pitch * 0.6, x: s.reach },
    ...gaze(s.eyes),
    tail1: { turn: s.tail },
    tail2: { turn: s.tail * 0.6 },
    nearEar: { turn: -s.ears },
    farEar: { turn: -s.ears },
    farBack: leg(s.farBack, s.liftBack, -22),
    nearBack: leg(s.nearBack, s.liftBack, -30),
    farFront: leg(s.farFront, s.liftFront, 34),
    nearFront: leg(s.nearFront, s.liftFront, 24),
  };
}

/**
 * The stance function gets the time as a fraction of the cycle: 0.2 s into the 0.8 s walk is 0.25.
 * Each pose starts from rest again, so nothing carries over from the one before. The wind goes
 * into the clip unchanged and rises here from 30 in walk to 150 in move and 330 in dash.
 */
const loop = (seconds: number, stance: (turn: number) => Change, wind = 0): Clip => ({
  seconds,
  loop: true,
  wind,
  pose: (time) => poseOf({ ...rest, ...stance(time / seconds) }),
});

/**
 * Moments and hits are both in seconds from the start of the clip, not in fractions. The course of
 * stances is prepared once and then sampled for each pose. Without hits the events list is empty;
 * the bite has one at 0.27, the time of its furthest lunge, and the rolling blow has two.
 */
const act = (seconds: number, moments: readonly (readonly [number, Change])[], hits: number[] = []): Clip => {
  const stance = through(rest, seconds, moments);
  return { seconds, pose: (time) => poseOf(stance(time)), events: hits.map((time) => [time, 'e_gj'] as const) };
};

/**
 * Drops from 1 as the pulse rises. The bounds are fractions of a cycle, so in the 2.2 s stand they
 * fall at about 1.45 s and 1.61 s.
 */
const blink = (turn: number): number => 1 - pulse(turn, 0.66, 0.73);

/**
 * The idle movement that other clips spread first and then override. The ready clip keeps its
 * breathing but replaces the tail and fixes eyes at 1, so the beast does not blink there.
 */
const breathe = (turn: number): Change => ({
  stretch: 1 + 0.016 * wave(turn),
  nod: 2 * wave(turn, 0.1),
  tail: 9 * wave(turn),
  ears: 16 * pulse(turn, 0.36, 0.44),
  eyes: blink(turn),
});

/** Jumps with both front legs, then with both hind legs. */
const bound = (turn: number, wide: number): Change => ({
  y: -9 - 8 * wave(turn, 0.1),
  pitch: 9 * wave(turn, 0.35),
  nod: 3 * wave(turn, 0.45),
  stretch: 1 + 0.04 * wave(turn, 0.1),
  nearFront: -wide * wave(turn),
  farFront: -wide * wave(turn, 0.08),
  nearBack: wide * wave(turn, 0.16),
  farBack: wide * wave(turn, 0.24),
  liftFront: 6 + 6 * wave(turn, 0.3),
  liftBack: 6 - 6 * wave(turn, 0.3),
  ears: -18,
  tail: -12,
});

/**
 * Front legs reach ahead with negative turns, hind legs trail with positive ones. Dash, rise,
 * touch and land all build on this stance and mostly replace its height, so a change here reaches
 * four clips.
 */
const flying: Change = {
  y: -26,
  pitch: -8,
  nearFront: -52,
  farFront: -44,
  nearBack: 52,
  farBack: 44,
  ears: -22,
  reach: 4,
};
/**
 * A squat, 6 units down and 0.86 high, shared by several clips and blows. Values written after the
 * spread win: land uses 0.82 for a harder impact.
 */
const low: Change = {
  y: 6,
  stretch: 0.86,
  pitch: 6,
  nearBack: -14,
  farBack: -10,
  nearFront: 12,
  farFront: 16,
  ears: -14,
  tail: 16,
};

/**
 * The first jolt of both hurt and die. The second moment of hurt spreads it again, so the eyes are
 * still shut there and open at 0.3.
 */
const hurt: Change = { x: -14, pitch: -13, nod: -12, eyes: 0, stretch: 0.92, nearFront: -26, farFront: -20, ears: -24 };

/**
 * The stop clip begins with the running bound at turn 0, so braking starts from a stride. Spins go
 * on to 360 instead of back to 0, because 360 is upright again and a return would unwind the roll.
 * At the end of die the spin of -180 about roll, at y -62, brings the top of the head from -143 to
 * 19, and a rise of 22 lifts it to -3, just above the ground. Changing that pivot or rise would
 * sink or float the body.
 */
export const beastClips = named({
  stand: loop(2.2, breathe),
  // Lies down and sleeps.
  sit: loop(3.2, (turn) => ({
    y: 18,
    stretch: 0.97 + 0.025 * wave(turn),
    pitch: 4,
    nod: 9 + 2 * wave(turn, 0.1),
    nearFront: -62,
    farFront: -56,
    nearBack: -58,
    farBack: -54,
    liftFront: 8,
    liftBack: 8,
    eyes: 0,
    tail: -22 + 5 * wave(turn, 0.2),
  })),
  ready: loop(1.3, (turn) => ({
    ...breathe(turn),
    y: 3 + 2 * wave(turn),
    pitch: 5,
    nearFront: 10,
    nearBack: -8,
    tail: 16 + 6 * wave(turn),
    eyes: 1,
  })),
  back: loop(2.2, (turn) => ({ ...breathe(turn), side: -1 })),
  turn: act(0.36, [
    [0.12, { side: 0.9, stretch: 0.92 }],
    [0.24, { side: -0.9, y: -8 }],
    [0.36, { side: -1 }],
  ]),
  // Chases its tail and shakes itself.
  extra: act(1.8, [
    [0.2, { nod: -14, ears: 12 }],
    [0.4, { y: -16, side: -1, liftFront: 4, liftBack: 4 }],
    [0.65, { y: 0, side: -1, nod: 8 }],
    [0.85, { y: -16, side: 1 }],
    [1.05, { y: 0, side: 1, stretch: 0.9, nod: 0 }],
    [1.2, { nod: 12, stretch: 1 }],
    [1.3, { nod: -12 }],
    [1.4, { nod: 10 }],
    [1.5, { nod: -8 }],
  ]),
  walk: loop(
    0.8,
    (turn) => ({
      y: -2 + 1.6 * wave(turn * 2),
      nod: 3 * wave(turn * 2, 0.1),
      nearFront: 20 * wave(turn),
      farFront: -20 * wave(turn),
      nearBack: -20 * wave(turn),
      farBack: 20 * wave(turn),
      tail: 10 * wave(turn),
    }),
    30,
  ),
  move: loop(0.46, (turn) => bound(turn, 44), 150),
  stop: act(0.4, [
    [0, bound(0, 44)],
    [0.1, { x: -6, pitch: 12, nearFront: -34, farFront: -30, nearBack: -20, farBack: -16, stretch: 0.93, y: 4 }],
    [0.26, { pitch: -4, stretch: 1.03 }],
  ]),
  crouch: act(0.26, [
    [0.2, low],
    [0.26, { ...low, stretch: 0.9 }],
  ]),
  dash: loop(0.36, (turn) => ({ ...flying, y: -18 + 2 * wave(turn), nearBack: 52 + 6 * wave(turn) }), 330),
  rise: act(0.34, [
    [0, { stretch: 1.1, y: -6 }],
    [0.18, flying],
    [0.34, { ...flying, y: -20 }],
  ]),
  touch: act(0.18, [
    [0, { ...flying, y: -12 }],
    [0.09, low],
    [0.18, { stretch: 1.12, y: -6 }],
  ]),
  flip: act(0.42, [
    [0, { stretch: 1.08 }],
    [0.1, { rise: 40, spin: 40, nearFront: -40, farFront: -40, nearBack: 40, farBack: 40 }],
    [0.32, { rise: 40, spin: 340, nearFront: -40, farFront: -40, nearBack: 40, farBack: 40 }],
    [0.42, { y: -4, spin: 360 }],
  ]),
  land: act(0.4, [
    [0, { ...flying, y: -16 }],
    [0.12, { ...low, stretch: 0.82 }],
    [0.26, { stretch: 1.04 }],
  ]),
  blows: [
    // Bites.
    act(
      0.6,
      [
        [0.18, { ...low, x: -14, reach: -4, pitch: -6, nod: -10 }],
        [
          0.27,
          {
            x: 30,
            y: -10,
            pitch: 12,
            reach: 14,
            nod: 10,
            nearFront: -46,
            farFront: -40,
            nearBack: 34,
            farBack: 30,
            stretch: 1.04,
          },
        ],
        [
          0.36,
          {
            x: 28,
            y: 0,
            pitch: 9,
            reach: 10,
            nod: 14,
            nearFront: -20,
            farFront: -16,
            nearBack: 16,
            farBack: 14,
            stretch: 0.96,
          },
        ],
      ],
      [0.27],
    ),
    // Strikes with both paws from above.
    act(
      0.66,
      [
        [
          0.2,
          { pitch: -40, x: -4, y: -12, nod: 10, nearFront: -70, farFront: -62, liftFront: 0, stretch: 1.08, ears: 10 },
        ],
        [0.32, { pitch: 16, x: 22, y: 2, nearFront: -16, farFront: -12, nod: 8, stretch: 0.88 }],
        [0.44, { pitch: 10, x: 20, stretch: 1 }],
      ],
      [0.31],
    ),
    // Rolls into the enemy.
    act(
      0.76,
      [
        [0.16, low],
        [0.26, { x: 12, rise: 34, spin: 60, nearFront: -50, farFront: -50, nearBack: 50, farBack: 50 }],
        [0.46, { x: 36, rise: 28, spin: 350, nearFront: -50, farFront: -50, nearBack: 50, farBack: 50 }],
        [0.56, { x: 30, rise: 0, spin: 360, stretch: 0.86 }],
        [0.76, { spin: 360 }],
      ],
      [0.34, 0.48],
    ),
    // Rams with its forehead.
    act(
      0.6,
      [
        [0.14, { ...low, x: -18, nearBack: 24 }],
        [0.22, { ...low, x: -20, nearBack: -24, nod: 12 }],
        [
          0.31,
          { x: 38, y: -4, pitch: 8, nod: 24, nearFront: 40, farFront: 34, nearBack: 44, farBack: 38, stretch: 0.94 },
        ],
        [0.42, { x: 26, pitch: -8, nod: -6, stretch: 1.05 }],
      ],
      [0.3],
    ),
  ],
  hurt: act(0.4, [
    [0.06, hurt],
    [0.18, { ...hurt, x: -15, pitch: -7, stretch: 1.02 }],
    [0.3, { pitch: 4, eyes: 1 }],
  ]),
  die: act(0.9, [
    [0.1, hurt],
    [0.34, { x: -18, rise: 34, spin: -90, eyes: 0, nearFront: -30, farFront: 20, nearBack: 30, farBack: -20 }],
    [0.54, { x: -10, rise: 22, spin: -178, eyes: 0, stretch: 0.9 }],
    [0.66, { rise: 26, spin: -184, stretch: 1.02, eyes: 0, nearFront: 10, farFront: -14, nearBack: -10, farBack: 14 }],
    [
      0.9,
      {
        x: -10,
        rise: 22,
        spin: -180,
        eyes: 0,
        stretch: 1,
        pitch: 0,
        nod: 0,
        ears: 0,
        nearFront: 8,
        farFront: -10,
        nearBack: -8,
        farBack: 10,
      },
    ],
  ]),
  stun: loop(1.2, (turn) => ({
    x: 3 * wave(turn),
    pitch: 4 * wave(turn),
    nod: 11 * wave(turn, 0.2),
    eyes: 0.12,
    ears: -20,
    nearFront: 8,
    nearBack: -8,
  })),
  gain: act(0.8, [
    [0.14, low],
    [0.32, { y: -36, pitch: -14, stretch: 1.08, nearFront: -40, farFront: -30, nearBack: 26, farBack: 20, tail: 20 }],
    [0.52, { y: 2, stretch: 0.86 }],
    [0.64, { stretch: 1.04 }],
  ]),
  dig: loop(0.5, (turn) => ({
    pitch: 12,
    y: 3,
    nod: 8,
    nearFront: -10 + 30 * wave(turn),
    farFront: -10 - 30 * wave(turn),
    tail: 12 * wave(turn),
  })),
  appear: act(0.6, [
    [0, { y: -90, stretch: 1.14 }],
    [0.2, { y: 0, stretch: 0.76 }],
    [0.36, { y: -10, stretch: 1.1 }],
    [0.48, { y: 0, stretch: 0.95 }],
  ]),
});
