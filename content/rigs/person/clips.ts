/*
 * Describes how people move, as tables and formulas of stance values, and turns them into clips.
 * Repeating movements compute a stance from the progress within one round, while single actions
 * interpolate between keyframes with `through`. Both fill missing values from `rest` and pass the
 * complete stance to `poseOf`. Attacks are single actions that also carry events at their hit
 * times. Times are in seconds and angles in degrees, and a negative y lifts the body. The
 * constants for common poses are spread into several clips, so a change to one of them affects all
 * of these.
 */
import type { Clip } from '../figure';
import { pulse, through, wave } from '../moments';
import { type PersonStance, poseOf, rest } from './stance';

/**
 * What a missing value means depends on the builder. In `loop` it is the value of `rest` at that
 * moment. In `act` a missing value in one keyframe is interpolated between the neighbouring
 * keyframes that have it.
 */
type Change = Partial<PersonStance>;
/**
 * Additions that are copied into the clip unchanged. Here `wind` is given to loops that travel,
 * from 40 for walking to 420 for a dash, and `events` to attacks.
 */
type Extra = Pick<Clip, 'wind' | 'events'>;

/** A repeating animation. `stance` returns the pose for a progress from 0 to 1. */
const loop = (seconds: number, stance: (turn: number) => Change, extra: Extra = {}): Clip => ({
  seconds,
  loop: true,
  // `rest` comes first, so a stance only has to name what differs from it. The time is not wrapped
  // here: sine waves would continue beyond a progress of 1, but a blink would not come again. The
  // stance at 1 has to equal the one at 0, or the figure jumps at each repetition.
  pose: (time) => poseOf({ ...rest, ...stance(time / seconds) }),
  ...extra,
});

/** An animation that plays once. */
const act = (seconds: number, moments: readonly (readonly [number, Change])[], extra: Extra = {}): Clip => {
  // The curves are prepared once for each clip, and `pose` only evaluates them. Keyframes must be
  // in ascending order of time. A value that is not set at exactly `seconds` returns to `rest` by
  // then. That is why `m_turn_back_1` sets `side` to -1 at 0.42, its full length: without this
  // keyframe the person would turn round again. For the same reason `m_attack_7_a` repeats `spin:
  // 360` at 0.9, otherwise the somersault would unwind.
  const stance = through(rest, seconds, moments);
  return { seconds, pose: (time) => poseOf(stance(time)), ...extra };
};

/** An attack. The game shows the damage at the time of the hit. */
const blow = (seconds: number, hits: number[], moments: readonly (readonly [number, Change])[]): Clip =>
  act(seconds, moments, { events: hits.map((time) => [time, 'e_gj'] as const) });

/**
 * Gives 1 for open eyes and drops to 0 in the middle of a short window. By default this runs from
 * 0.72 to 0.79, so the eyes are closed at 0.755. In a loop of 2.6 seconds the whole blink takes
 * about 0.18 seconds.
 */
const blink = (turn: number, at = 0.72): number => 1 - pulse(turn, at, at + 0.07);

/**
 * Every wave has exactly one period per round, so the end joins the start. The different shifts
 * make head, arms and elbows follow the body with a delay instead of moving in step. The body's y
 * stays between 0.4 and 4.
 */
const breathe = (turn: number): Change => ({
  y: 2.2 + 1.8 * wave(turn, 0.25),
  lean: 0.8 * wave(turn),
  nod: 1.3 * wave(turn, 0.12),
  nearArm: 6 + 2.5 * wave(turn, 0.1),
  nearElbow: -8 - 2 * wave(turn, 0.18),
  farArm: -6 - 2.5 * wave(turn, 0.1),
  farElbow: -10 - 2 * wave(turn, 0.18),
  eyes: blink(turn),
});

interface Stride {
  /** The length of a step. */
  reach: number;
  /**
   * The greatest height of the foot above the ground, reached in the middle of the swing.
   */
  lift: number;
  /**
   * The mean lean of the body. `legs` adds a sway of 2 degrees to both sides.
   */
  lean: number;
  /**
   * How far the body moves up and down from its mean height of 5.
   */
  bounce: number;
}

/** A foot pushes back along the ground and swings forwards through the air. */
function foot(turn: number, { reach, lift }: Stride): [x: number, y: number, tilt: number] {
  // Brings any progress into the range from 0 to 1. The second remainder is needed for negative
  // numbers, because `%` keeps the sign: -0.25 becomes 0.75. The far foot regularly passes values
  // above 1, such as 1.3, which becomes 0.3.
  const t = ((turn % 1) + 1) % 1;
  // For 45% of the round the foot is on the ground and moves evenly from `reach` to `-reach`, so
  // it fits ground that passes at a constant speed. At 0.225 it is exactly under the body. From
  // 0.3 on the heel rises, to 17 degrees at 0.375 and 34 at the end.
  if (t < 0.45) return [reach * (1 - (2 * t) / 0.45), 0, t > 0.3 ? ((t - 0.3) / 0.15) * 34 : 0];
  // Progress of the swing from 0 to 1. It takes more than half of the round, so both feet are in
  // the air twice per round, from 0.45 to 0.5 and from 0.95 to 1.
  const air = (t - 0.45) / 0.55;
  // Starts at `-reach`, where the ground phase ended, and arrives at `reach`, where the next one
  // begins. The cosine makes the foot slow at both ends and fastest in the middle.
  const x = -reach * Math.cos(air * Math.PI);
  // The sine is not negative during the swing, which the fractional power needs, as a negative
  // base would give NaN. The tilt starts at 34, the last value on the ground, so the foot does not
  // snap when it leaves it. Halfway it is 21.75.
  return [
    x,
    -lift * Math.sin(air * Math.PI) ** 0.9,
    34 * (1 - air) ** 2 - 14 * air ** 3 + 30 * Math.sin(air * Math.PI) * (1 - air),
  ];
}

/**
 * Also sets `y` and `lean`, so clips spread this result first and put their own values after it.
 * `m_move_2` replaces the lean in this way.
 */
function legs(turn: number, stride: Stride): Change {
  const [nearX, nearY, nearTilt] = foot(turn, stride);
  // Half a round later than the near foot, so the feet alternate.
  const [farX, farY, farTilt] = foot(turn + 0.5, stride);
  // Two periods per round, one for each step. The shift of 0.9 puts the lowest point at a progress
  // of about 0.07, shortly after a foot has landed, as if the body gave way under its weight. With
  // a bounce of 4.5, y goes from 0.5 to 9.5.
  const y = 5 + stride.bounce * Math.cos(turn * Math.PI * 4 - 0.9);
  return { nearX, nearY, nearTilt, farX, farY, farTilt, y, lean: stride.lean + 2 * wave(turn * 2) };
}

/** The arms are stretched backwards. */
const run = (turn: number): Change => ({
  ...legs(turn, { reach: 27, lift: 25, lean: 15, bounce: 4.5 }),
  x: 3,
  nod: -3 + 2 * wave(turn * 2, 0.2),
  nearArm: 52 + 9 * wave(turn),
  nearElbow: 12 + 6 * wave(turn, 0.1),
  farArm: 34 - 9 * wave(turn),
  farElbow: 14,
  blade: 196 + 5 * wave(turn),
});

/**
 * The fighting stance. `m_stand_3` moves around it, and `m_moveStop_2` ends with it at its full
 * length of 1.2, so these values do not return to `rest`.
 */
const ready: Change = {
  y: 8,
  nearX: -9,
  farX: 10,
  lean: 6,
  nearArm: -28,
  nearElbow: -46,
  farArm: -30,
  farElbow: -40,
  blade: -38,
};

/**
 * Preparation for a jump or dash. The clips spread it first and then set a smaller `stretch`, for
 * example 0.88 in `m_jump_1`, so the order within those objects matters.
 */
const crouch: Change = { y: 22, nearX: -10, farX: 12, lean: 16, stretch: 0.96, nearArm: 44, farArm: 36, blade: 190 };
/**
 * The body during a dash. `m_dash_1_1` ends with it, and the two dash loops start with the same
 * lean, arms and blade, so the passage from one to the other stays smooth. The loops replace `y`
 * and place the legs themselves.
 */
const fly: Change = { lean: 40, x: 12, y: 8, nod: -14, nearArm: 62, nearElbow: 6, farArm: 58, farElbow: 6, blade: 204 };

/**
 * The legs of a sitting person. `stand2` keeps the positions along x, the tilts and the knees, but
 * replaces `nearY` and `farY` with moving values.
 */
const seat = { nearX: 26, nearY: -8, nearTilt: -8, farX: -24, farY: -8, farTilt: 8, nearKnee: -1, farKnee: 1 };

/**
 * The body is drawn back before a strike. `m_attack_7_a` takes it as it is, while the second and
 * third attacks replace single values after spreading it.
 */
const wound: Change = {
  lean: -16,
  x: -9,
  y: 7,
  nearArm: 118,
  nearElbow: -40,
  farArm: -50,
  farElbow: -24,
  blade: 238,
  nearX: -10,
  farX: 8,
};

/**
 * Attacks with a weapon. The list after the length holds the hit times, which have to stay close
 * to the keyframes that show the impact: in `m_attack_1_a` both are at 0.24. Angles are
 * interpolated as plain numbers and never take the shorter way. The blade starts there at -208 and
 * moves 58 degrees to -150, but from 152, which looks the same, it would swing 302 degrees the
 * other way. In `m_attack_3_a` two equal keyframes at 0.36 and 0.43 hold `side` at -1 before the
 * person turns back.
 */
const blade: Record<string, Clip> = {
  // From above, with the full weight of the body.
  m_attack_1_a: blow(
    0.62,
    [0.24],
    [
      [0, { blade: -208 }],
      [
        0.16,
        {
          lean: -17,
          x: -8,
          y: 3,
          nearArm: -196,
          nearElbow: -24,
          farArm: -62,
          blade: -150,
          nearX: -8,
          farX: 6,
          nod: -4,
        },
      ],
      [
        0.24,
        {
          lean: 24,
          x: 15,
          y: 15,
          nearArm: -52,
          nearElbow: -10,
          farArm: 40,
          blade: 28,
          nearX: -14,
          farX: 22,
          stretch: 0.97,
        },
      ],
      [
        0.34,
        {
          lean: 27,
          x: 17,
          y: 16,
          nearArm: -30,
          nearElbow: -6,
          farArm: 46,
          blade: 52,
          nearX: -14,
          farX: 22,
          stretch: 1,
        },
      ],
    ],
  ),
  // Upwards from below.
  m_attack_2_a: blow(
    0.6,
    [0.22],
    [
      [0.13, { ...wound, lean: 18, nearArm: 24, nearElbow: 8, blade: 140, x: 2, y: 14 }],
      [
        0.22,
        {
          lean: -10,
          x: 14,
          y: 2,
          nearArm: -118,
          nearElbow: -12,
          farArm: 42,
          blade: -58,
          nearX: -12,
          farX: 18,
          stretch: 1.05,
        },
      ],
      [
        0.33,
        {
          lean: -13,
          x: 14,
          y: 1,
          nearArm: -134,
          nearElbow: -16,
          farArm: 48,
          blade: -82,
          nearX: -12,
          farX: 18,
          stretch: 1,
        },
      ],
    ],
  ),
  // A full turn.
  m_attack_3_a: blow(
    0.86,
    [0.3, 0.48],
    [
      [0.16, { ...wound, y: 12, side: 1 }],
      [
        0.3,
        { lean: 14, x: 10, y: 6, side: 1, nearArm: -84, nearElbow: -6, farArm: 70, blade: 4, nearX: -10, farX: 18 },
      ],
      [0.36, { side: -1, y: -8, nearArm: -88, blade: 2, lean: 4 }],
      [0.43, { side: -1, y: -8, nearArm: -88, blade: 2, lean: 4 }],
      [
        0.5,
        { lean: 20, x: 18, y: 14, side: 1, nearArm: -80, nearElbow: -4, farArm: 62, blade: 10, nearX: -14, farX: 24 },
      ],
      [0.62, { lean: 22, x: 18, y: 14, side: 1, nearArm: -62, farArm: 56, blade: 26, nearX: -14, farX: 24 }],
    ],
  ),
  // A thrust with the whole body.
  m_attack_4_a: blow(
    0.58,
    [0.22],
    [
      [
        0.14,
        {
          lean: -12,
          x: -13,
          y: 12,
          nearArm: 58,
          nearElbow: -96,
          farArm: -78,
          farElbow: -6,
          blade: 0,
          nearX: -12,
          farX: 6,
          stretch: 0.97,
        },
      ],
      [
        0.22,
        {
          lean: 27,
          x: 24,
          y: 16,
          nearArm: -88,
          nearElbow: -2,
          farArm: 78,
          farElbow: 6,
          blade: -4,
          nearX: -16,
          farX: 34,
        },
      ],
      [0.33, { lean: 28, x: 25, y: 16, nearArm: -86, nearElbow: -2, farArm: 80, blade: -3, nearX: -16, farX: 34 }],
    ],
  ),
  m_attack_6_a: blow(
    0.7,
    [0.3],
    [
      [0, { blade: -208 }],
      [
        0.2,
        {
          lean: -20,
          x: -8,
          y: -24,
          nearY: -26,
          farY: -34,
          nearArm: -200,
          nearElbow: -24,
          farArm: -190,
          blade: -160,
          stretch: 1.06,
        },
      ],
      [
        0.3,
        {
          lean: 30,
          x: 16,
          y: 20,
          nearY: 0,
          farY: 0,
          nearArm: -40,
          nearElbow: -4,
          farArm: -30,
          blade: 40,
          nearX: -14,
          farX: 24,
          stretch: 0.93,
        },
      ],
      [0.42, { lean: 32, x: 16, y: 20, nearArm: -34, farArm: -24, blade: 44, nearX: -14, farX: 24, stretch: 1 }],
    ],
  ),
  m_attack_7_a: blow(
    0.9,
    [0.34, 0.46, 0.58],
    [
      [0.16, { ...wound }],
      [0.3, { y: -100, nearY: -108, farY: -96, spin: 0, nearArm: -84, blade: 0, farArm: 82, lean: 6 }],
      [0.58, { y: -90, nearY: -86, farY: -100, spin: 360, nearArm: -84, blade: 0, farArm: 82, lean: 6 }],
      [0.68, { y: 18, nearY: 0, farY: 0, spin: 360, nearX: -12, farX: 18, nearArm: -50, blade: 30, stretch: 0.94 }],
      [0.9, { spin: 360 }],
    ],
  ),
  // Controls a flying sword with two fingers.
  m_attack_8_a: blow(
    0.84,
    [0.42],
    [
      [
        0.24,
        { lean: -8, x: -6, y: 6, nearArm: 150, nearElbow: -30, farArm: -120, farElbow: -60, blade: 270, eyes: 0.1 },
      ],
      [
        0.36,
        { lean: -10, x: -8, y: 7, nearArm: 156, nearElbow: -30, farArm: -126, farElbow: -60, blade: 272, eyes: 0.1 },
      ],
      [
        0.44,
        { lean: 16, x: 14, y: 10, nearArm: 50, farArm: -92, farElbow: -2, blade: 184, nearX: -12, farX: 22, eyes: 1 },
      ],
      [
        0.6,
        { lean: 17, x: 15, y: 10, nearArm: 52, farArm: -93, farElbow: -2, blade: 186, nearX: -12, farX: 22, eyes: 1 },
      ],
    ],
  ),
};

/**
 * Attacks without a weapon. No keyframe here contains `blade`, so it stays as in `rest`. The keys
 * end in `_b` and those above in `_a`, so neither group overwrites the other when both are spread
 * into `personClips`. After a punch a nearly equal keyframe holds the arm for a moment, from -90
 * at 0.17 to -88 at 0.26 in `m_attack_1_b`, before everything returns to `rest`. In `m_attack_3_b`
 * the near foot kicks at 0.24 and has to be down again by 0.44, when the far foot kicks.
 */
const fists: Record<string, Clip> = {
  m_attack_1_b: blow(
    0.48,
    [0.17],
    [
      [0.1, { lean: -8, x: -7, y: 9, nearArm: 40, nearElbow: -104, farArm: -40, farElbow: -70, nearX: -9, farX: 8 }],
      [0.17, { lean: 20, x: 18, y: 11, nearArm: -90, nearElbow: 0, farArm: 34, farElbow: -90, nearX: -12, farX: 24 }],
      [0.26, { lean: 20, x: 18, y: 11, nearArm: -88, nearElbow: 0, farArm: 34, farElbow: -90, nearX: -12, farX: 24 }],
    ],
  ),
  m_attack_2_b: blow(
    0.5,
    [0.18],
    [
      [0.1, { lean: 6, x: -4, y: 10, farArm: 52, farElbow: -96, nearArm: -50, nearElbow: -70, nearX: -9, farX: 8 }],
      [0.18, { lean: 16, x: 18, y: 9, farArm: -96, farElbow: 0, nearArm: 40, nearElbow: -80, nearX: -14, farX: 22 }],
      [0.28, { lean: 16, x: 18, y: 9, farArm: -94, farElbow: 0, nearArm: 40, nearElbow: -80, nearX: -14, farX: 22 }],
    ],
  ),
  m_attack_3_b: blow(
    0.78,
    [0.24, 0.44],
    [
      [0.12, { lean: -10, y: 12, nearArm: 40, farArm: -40, nearElbow: -80, farElbow: -80 }],
      [0.24, { lean: -26, x: 8, y: 2, nearX: 58, nearY: -64, nearTilt: -74, farX: -2, nearArm: 50, farArm: 40 }],
      [0.33, { lean: 4, y: 8, nearX: 12, nearY: -10, nearTilt: 0, farX: 0, farY: 0, nearArm: -40, farArm: 30 }],
      [
        0.44,
        { lean: -30, x: 16, y: -4, farX: 66, farY: -72, farTilt: -80, nearX: 4, nearY: 0, nearArm: 60, farArm: 50 },
      ],
      [0.54, { lean: -28, x: 16, y: -3, farX: 62, farY: -66, farTilt: -78, nearX: 4, nearArm: 58, farArm: 50 }],
    ],
  ),
  m_attack_4_b: blow(
    0.62,
    [0.24],
    [
      [
        0.15,
        {
          lean: 22,
          x: -2,
          y: 26,
          nearArm: 46,
          nearElbow: -70,
          farArm: -30,
          farElbow: -80,
          stretch: 0.94,
          nearX: -9,
          farX: 11,
        },
      ],
      [
        0.25,
        {
          lean: -12,
          x: 14,
          y: -26,
          nearY: -22,
          farY: -34,
          nearTilt: 40,
          farTilt: 30,
          nearArm: -164,
          nearElbow: -8,
          farArm: 50,
          stretch: 1.09,
        },
      ],
      [
        0.34,
        { lean: -10, x: 14, y: -30, nearY: -26, farY: -36, nearArm: -168, nearElbow: -8, farArm: 54, stretch: 1.04 },
      ],
      [0.5, { y: 14, x: 8, nearY: 0, farY: 0, nearTilt: 0, farTilt: 0, stretch: 0.95, nearArm: -20, farArm: 20 }],
    ],
  ),
};

/** Stands on a flying sword, with bent knees, one hand behind the back and fluttering clothes. */
const ride = (turn: number, lean: number): Change => ({
  y: 7 + 2 * wave(turn),
  nearX: -13,
  farX: 13,
  lean: lean + 1.5 * wave(turn, 0.1),
  nod: wave(turn, 0.2),
  nearArm: 28 + 3 * wave(turn, 0.2),
  nearElbow: 22,
  farArm: -44 + 3 * wave(turn, 0.3),
  farElbow: -36,
  blade: 190,
  eyes: blink(turn),
});

/**
 * The person falls backwards and stays down. The last keyframe is at 0.9, the length of `die`, and
 * repeats what must remain, such as `spin`, `y` and `eyes`. If the clip became longer without
 * moving this keyframe, the body would get up again. The small bounce after the impact comes from
 * `spin`, which goes from -88 to -84 and back, and from `y`, which goes from 36 to 30 and back.
 * `x` is missing at 0.6 and stays at -36, because both neighbours have this value.
 */
const fall: readonly (readonly [number, Change])[] = [
  [0.12, { lean: -18, x: -10, y: 4, nod: -10, nearArm: -60, farArm: -80, eyes: 0.1 }],
  [
    0.34,
    {
      x: -26,
      y: 12,
      spin: -46,
      lean: -12,
      nearArm: -110,
      farArm: -120,
      nearX: 8,
      farX: 20,
      nearY: -12,
      farY: -16,
      eyes: 0.1,
    },
  ],
  [0.5, { x: -36, y: 36, spin: -88, lean: 0, nearX: -2, farX: -2, nearY: 0, farY: 0, stretch: 0.94, eyes: 0 }],
  [0.6, { y: 30, spin: -84, stretch: 1.01, eyes: 0 }],
  [
    0.9,
    {
      x: -36,
      y: 36,
      spin: -88,
      nod: 0,
      lean: 0,
      nearArm: -100,
      farArm: -112,
      nearX: 0,
      farX: 0,
      stretch: 1,
      eyes: 0,
      blade: 180,
    },
  ],
];

/**
 * Sits in the air with closed eyes and floats up and down. Body and feet use the same wave without
 * a shift, so their distance stays 70: at a progress of 0.25 they are at 49 and -21, at 0.75 at 39
 * and -31. A change to only one of the waves would bend and stretch the legs. `seat` has to come
 * first, because two of its values are replaced here.
 */
const stand2 = (turn: number): Change => ({
  ...seat,
  spread: 34 + 3 * wave(turn, 0.1),
  y: 44 + 5 * wave(turn),
  nearY: -26 + 5 * wave(turn),
  farY: -26 + 5 * wave(turn),
  nod: 3 + wave(turn, 0.1),
  nearArm: -26,
  nearElbow: -52 + 2 * wave(turn, 0.2),
  farArm: 22,
  farElbow: -30 - 2 * wave(turn, 0.2),
  blade: 205,
  eyes: 0,
});

/**
 * One clip for both `hurt` and `hurt_1`. The blow arrives almost at once, with the greatest lean
 * of -21 at 0.06. The body then swings slightly forwards, to 5 at 0.3, before it comes to rest at
 * 0.4. The elbows have a single keyframe and need the whole remaining time to return. The far foot
 * leaves the ground only briefly, as `farY` is 0 again at 0.17.
 */
const flinch = act(0.4, [
  [
    0.06,
    {
      lean: -21,
      x: -13,
      y: 6,
      nod: -16,
      nearArm: -46,
      farArm: -70,
      farElbow: 10,
      nearElbow: 10,
      eyes: 0,
      stretch: 0.95,
      farY: -8,
    },
  ],
  [0.17, { lean: -15, x: -14, y: 8, nod: -8, nearArm: -30, farArm: -50, eyes: 0, stretch: 1.01, farY: 0 }],
  [0.3, { lean: 5, x: -2, y: 4, nod: 3, eyes: 1 }],
]);

/** All animations of people, by the names used in the game. */
export const personClips: Readonly<Record<string, Clip>> = {
  m_stand_1: loop(2.6, breathe),
  m_stand_2: loop(3.4, stand2),
  m_stand_3: loop(1.7, (turn) => ({
    ...breathe(turn),
    ...ready,
    y: 9 + 2.4 * wave(turn),
    nearArm: -28 + 3 * wave(turn, 0.15),
    farArm: -30 + 3 * wave(turn, 0.25),
    blade: -38 + 4 * wave(turn, 0.2),
  })),
  m_stand_back_1: loop(2.6, (turn) => ({ ...breathe(turn), side: -1 })),
  m_turn_back_1: act(0.42, [
    [0.14, { side: 0.9, y: 7, stretch: 0.95 }],
    [0.26, { side: -0.9, y: -3, stretch: 1.03 }],
    [0.42, { side: -1 }],
  ]),
  // Stretches, yawns and looks at the sky.
  m_extra_1: act(2.8, [
    [0.5, { y: 9, lean: 6, nod: 6, nearArm: 10, farArm: -10, eyes: 0 }],
    [
      1.1,
      {
        y: -1,
        lean: -9,
        nod: -12,
        nearArm: 160,
        nearElbow: 18,
        farArm: -160,
        farElbow: -18,
        stretch: 1.05,
        eyes: 0,
        blade: 270,
      },
    ],
    [
      1.7,
      {
        y: 0,
        lean: -8,
        nod: -11,
        nearArm: 166,
        nearElbow: 14,
        farArm: -168,
        farElbow: -14,
        stretch: 1.04,
        eyes: 0,
        blade: 274,
      },
    ],
    [2.15, { y: 7, lean: 4, nod: 4, nearArm: 12, farArm: -14, stretch: 0.97, eyes: 1 }],
  ]),

  m_walk_1: loop(
    0.96,
    (turn) => ({
      ...legs(turn, { reach: 16, lift: 11, lean: 3, bounce: 2.4 }),
      nearArm: 4 - 20 * wave(turn, 0.22),
      farArm: -4 + 20 * wave(turn, 0.22),
      nearElbow: -14,
      farElbow: -16,
      eyes: 1,
    }),
    { wind: 40 },
  ),
  m_move_1: loop(0.58, run, { wind: 200 }),
  m_move_2: loop(
    0.5,
    (turn) => ({ ...run(turn), lean: 22, nearArm: 66, farArm: -30 + 12 * wave(turn), farElbow: -70 }),
    { wind: 250 },
  ),
  // The ground continues to move for a while, so the person slides on the heels.
  m_moveStop: act(1.3, [
    [0, { ...run(0), farX: 18, nearX: -14, y: 7, farY: 0, nearY: 0, nearTilt: 0, farTilt: 0 }],
    [
      0.14,
      {
        lean: -15,
        x: -9,
        y: 14,
        farX: 20,
        nearX: 2,
        nearArm: -22,
        farArm: -50,
        farTilt: -16,
        blade: 120,
        stretch: 0.97,
      },
    ],
    [0.95, { lean: -9, y: 11, farX: 16, farArm: -34, blade: 134 }],
    [1.15, { lean: 5, x: 0, y: 6, farX: 8, nearX: 0, nearArm: 12, farArm: 4, farTilt: 0, blade: 158, stretch: 1 }],
  ]),
  m_moveStop_2: act(1.2, [
    [0, { ...run(0), farX: 18, nearX: -14, y: 7, farY: 0, nearY: 0, nearTilt: 0, farTilt: 0 }],
    [0.14, { lean: -12, x: -8, y: 14, farX: 22, nearX: -2, stretch: 0.96 }],
    [0.9, { lean: -8, y: 11, farX: 18 }],
    [1.2, ready],
  ]),
  m_dash_1_1: act(0.26, [
    [0.15, { ...crouch, stretch: 0.9 }],
    [0.26, { ...fly, nearX: -16, farX: 16, stretch: 1.04 }],
  ]),
  m_dash_1_2: loop(
    0.4,
    (turn) => ({
      ...fly,
      nearX: -34,
      nearY: -16,
      nearTilt: 46,
      farX: -8,
      farY: -24,
      farTilt: 30,
      y: 6 + 2 * wave(turn),
    }),
    { wind: 420 },
  ),
  dash_normal: loop(
    0.4,
    (turn) => ({
      ...fly,
      nearX: -34,
      nearY: -16,
      nearTilt: 46,
      farX: -8,
      farY: -24,
      farTilt: 30,
      y: 6 + 2 * wave(turn),
    }),
    { wind: 420 },
  ),

  m_jump_1: act(0.2, [
    [0.12, { ...crouch, stretch: 0.88 }],
    [0.2, { y: -8, stretch: 1.1, lean: 12, nearArm: -40, farArm: -60, nearTilt: 40, farTilt: 40 }],
  ]),
  m_jump_2: act(0.4, [
    [0, { y: -8, stretch: 1.1, lean: 12, nearArm: -40, farArm: -60, nearTilt: 40, farTilt: 40 }],
    [0.2, { y: -16, stretch: 1.02, lean: 8, nearX: -16, nearY: -40, farX: 12, farY: -48, nearArm: 70, farArm: -90 }],
    [0.4, { y: -6, lean: 10, nearX: -12, nearY: -20, farX: 14, farY: -18, nearArm: 60, farArm: -70 }],
  ]),
  m_jump_3: act(0.18, [
    [0, { y: -6, lean: 10, nearX: -12, nearY: -20, farX: 14, farY: -18, nearArm: 60, farArm: -70 }],
    [0.08, { ...crouch, nearY: 0, farY: 0, stretch: 0.86 }],
    [0.18, { y: -8, nearY: 0, farY: 0, stretch: 1.1, lean: 12, nearArm: -40, farArm: -60 }],
  ]),
  m_jump_4: act(0.42, [
    [0, { y: -8, spin: 0, stretch: 1.06 }],
    [0.08, { y: -120, spin: 20, nearY: -160, farY: -164, lean: 24, nod: 20, nearArm: -60, farArm: -60 }],
    [0.32, { y: -120, spin: 350, nearY: -160, farY: -164, lean: 24, nod: 20, nearArm: -60, farArm: -60 }],
    [0.42, { y: -6, spin: 360, nearY: -18, farY: -18, lean: 10, nearArm: 60, farArm: -70 }],
  ]),
  m_jump_5: act(0.46, [
    [0, { y: -8, stretch: 1.08, lean: 10 }],
    [0.16, { y: -12, lean: 14, nearX: -16, nearY: -34, farX: 14, farY: -40, nearArm: 96, farArm: -96 }],
    [0.28, { y: 24, lean: 16, nearX: -12, nearY: 0, farX: 14, farY: 0, nearArm: 30, farArm: -34, stretch: 0.87 }],
    [0.36, { y: 3, lean: 2, stretch: 1.03 }],
  ]),

  ...blade,
  ...fists,

  hurt_1: flinch,
  hurt: flinch,
  die: act(0.9, fall),
  stun: loop(1.3, (turn) => ({
    y: 9 + 2 * wave(turn * 2),
    x: 4 * wave(turn),
    lean: 7 * wave(turn, 0.05),
    nod: 10 * wave(turn, 0.2),
    nearArm: 8 - 12 * wave(turn, 0.15),
    farArm: -8 - 12 * wave(turn, 0.15),
    nearElbow: -4,
    farElbow: -4,
    nearX: -6,
    farX: 6,
    eyes: 0.15,
    blade: 120,
  })),
  // Jumps for joy with one arm raised.
  gain: act(0.9, [
    [0.16, { y: 18, stretch: 0.9, lean: 8, nearArm: 30, farArm: -24 }],
    [
      0.34,
      {
        y: -34,
        nearY: -32,
        farY: -38,
        nearX: -6,
        farX: 6,
        stretch: 1.08,
        lean: -7,
        nod: -8,
        nearArm: 40,
        farArm: -170,
        farElbow: 6,
      },
    ],
    [0.46, { y: -30, nearY: -28, farY: -30, stretch: 1.02, lean: -7, nod: -8, nearArm: 44, farArm: -174 }],
    [0.6, { y: 14, nearY: 0, farY: 0, stretch: 0.91, lean: 3, nod: 2, farArm: -150 }],
    [0.72, { y: 0, stretch: 1.02, farArm: -60 }],
  ]),
  dig: loop(1, (turn) => {
    // Strength of the dig, from 0 up to 1 at 0.425 and back to 0 at 0.75. The rest of the round is
    // a pause, and the loop closes without a jump because the value is 0 at both ends. At the peak
    // the lean is 14 + 22 = 36 and y is 12 + 8 = 20. Of `ready` only the positions of the feet
    // remain, as all its other values are replaced below.
    const stroke = pulse(turn, 0.1, 0.75);
    return {
      ...ready,
      y: 12 + 8 * stroke,
      lean: 14 + 22 * stroke,
      x: 4 + 6 * stroke,
      nearArm: -20 - 30 * stroke,
      farArm: -40 - 26 * stroke,
      nearElbow: -30,
      farElbow: -20,
      blade: 70,
    };
  }),
  // Rests on the shovel between two blocks of the mine.
  m_stand_2_dig: loop(2.6, (turn) => ({
    ...breathe(turn),
    lean: 5 + wave(turn),
    nearArm: -34 + 2 * wave(turn, 0.1),
    nearElbow: -34,
    farArm: -44 + 2 * wave(turn, 0.1),
    farElbow: -24,
    blade: 82,
  })),

  m_stand_1_fj: loop(2.2, (turn) => ride(turn, -2), { wind: 70 }),
  m_move_1_fj: loop(1.2, (turn) => ride(turn, 9), { wind: 260 }),
  m_move_2_fj: loop(1, (turn) => ride(turn, 14), { wind: 320 }),
};

/** Short gestures of people on the map. Avatars do not use them. */
export const gestures: Record<string, Clip> = {
  // Strokes the chin and thinks.
  moxiaba: act(2.4, [
    [0.35, { nearArm: -62, nearElbow: -122, nod: 5, lean: 2 }],
    [0.8, { nearArm: -58, nearElbow: -116, nod: 8, lean: 2 }],
    [1.2, { nearArm: -62, nearElbow: -122, nod: 4, lean: 2 }],
    [1.6, { nearArm: -58, nearElbow: -116, nod: 8, lean: 2 }],
    [2, { nearArm: -62, nearElbow: -122, nod: -4, lean: 0 }],
  ]),
  // Scratches the head.
  naotou: act(2, [
    [0.35, { nearArm: -150, nearElbow: -96, nod: 8, lean: -3 }],
    [0.6, { nearArm: -142, nearElbow: -104, nod: 10, lean: -3 }],
    [0.85, { nearArm: -152, nearElbow: -94, nod: 7, lean: -3 }],
    [1.1, { nearArm: -142, nearElbow: -104, nod: 10, lean: -3 }],
    [1.4, { nearArm: -150, nearElbow: -96, nod: 8, lean: -3 }],
  ]),
};
