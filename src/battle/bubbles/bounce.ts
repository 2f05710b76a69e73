/*
 * Describes the bubble motions as lists of steps, each with a duration and mostly a pose and an
 * easing, which `chain` and `follow` turn into tweens. popIn returns its tween and popOut extends
 * a given one, so a caller can put a pause between them. wobble runs to an end and reports it,
 * while beckon loops until its tweens are removed from the target.
 */
import { chain, follow, type Movement } from '../../core/effects/chain';
import { type DisplayObject, Ease, Tween } from '../../engine';

const TILT = -11.8;

type Pose = Partial<Record<'x' | 'y' | 'scaleX' | 'scaleY' | 'rotation', number>>;

/**
 * One number scales evenly, as in size(1.05); two squash or stretch, as in size(1.1, 0.88).
 */
const size = (scaleX: number, scaleY = scaleX, more: Pose = {}): Pose => ({ scaleX, scaleY, ...more });
const { sineInOut: soft, quadInOut: round } = Ease;

/** Springs up; `shown` runs as soon as it is there. */
export function popIn(target: DisplayObject, shown?: () => void): Tween {
  // The step of length 0 sets the small starting pose. `shown` fires at scale 1.05, before the
  // settling steps below, so whatever it starts overlaps with them.
  const tween = chain(target, [
    [0, size(0.19, 0.19, { x: 0, y: 0 })],
    [5, size(1.05), round],
  ]).call(() => shown?.());
  return follow(tween, [
    [2, size(1.08)],
    [3, size(0.94), round],
    [4, size(1), round],
  ]);
}

/**
 * Swells briefly and then shrinks to 0.19, not to 0, so the caller has to hide the target
 * afterwards.
 */
export const popOut = (tween: Tween): Tween =>
  follow(tween, [
    [3, size(1.08), round],
    [5, size(0.19), round],
  ]);

/** Variants of the wobble animation: the initial pose and the steps. */
const WOBBLES: readonly { from?: Pose; steps: readonly Movement[] }[] = [
  {
    steps: [
      [5, size(1.1, 0.88, { rotation: -5 }), soft],
      [3, size(0.94, 1.14, { rotation: 10.29 })],
      [4, size(1.05, 0.97)],
      [3, size(0.94, 1.14)],
      [4, size(1.05, 0.97)],
      [3, size(0.94, 1.14)],
      [4, size(1.05, 0.97)],
      [5, size(0.94, 1.14)],
      [9, size(1, 1, { rotation: TILT }), soft],
    ],
  },
  {
    steps: [
      [5, size(1.2, 0.71, { x: 1.6, y: -7.8 }), soft],
      [4, size(0.83, 1.21, { x: -5.6, y: 20.8 })],
      [5, size(1.03, 0.98)],
      [6, size(0.95, 1.07)],
      [10, size(1, 1, { x: 0, y: 0 }), soft],
    ],
  },
  {
    steps: [
      [5, size(1.13, 0.83, { x: 1.3, y: -5.3 }), soft],
      [4, size(0.88, 1.15, { x: -2.8, y: 5.6 })],
      [5, size(0.98, 1.04)],
      [6, size(0.95, 1.07)],
      [10, size(1, 1, { x: 0, y: 0 }), soft],
    ],
  },
  {
    steps: [
      [5, size(0.84, 1.2, { x: 10.1, y: 11, rotation: 12.31 }), soft],
      [3, size(1.15, 0.89, { x: 0, y: 0, rotation: TILT })],
      [4, size(0.93, 1.08)],
      [3, size(1.15, 0.89)],
      [4, size(0.93, 1.08)],
      [3, size(1.15, 0.89)],
      [4, size(0.93, 1.08)],
      [5, size(1.15, 0.89)],
      [5, size(1), soft],
    ],
  },
  {
    steps: [
      [10, size(1.07, 0.92), soft],
      [3, size(0.93, 1.06)],
      [4, size(1.04, 0.96)],
      [5, size(0.91, 1.1)],
      [4, size(1.04, 0.96)],
      [5, size(1), soft],
    ],
  },
  {
    from: size(0.97, 1.03),
    steps: [
      [25, size(1.04, 0.95, { x: 1.02, y: -11.73 })],
      [25, size(0.97, 1.03, { x: 0, y: 0 }), soft],
    ],
  },
];

/** Lets an object wobble twice. `kind` selects the variant. */
export function wobble(target: DisplayObject, kind: number, done?: () => void): void {
  // Wraps around the list: with six variants, kind 8 gives 2. A negative kind finds no entry and
  // fails.
  const { from = size(1), steps } = WOBBLES[kind % WOBBLES.length];
  // The first pose also resets position and rotation, so nothing of an earlier variant remains;
  // `from` comes last and can override it.
  chain(target, [[0, { x: 0, y: 0, rotation: TILT, ...from }], ...steps, ...steps]).call(() => done?.());
}

const HOP = 4;
/** Position of each bouncing object at rest. A call during a hop must not move the object. */
const rests = new WeakMap<DisplayObject, number>();

/** Bounces an object repeatedly to attract a tap. */
export function beckon(target: DisplayObject): void {
  // The last step has no pose and is a rest. The durations add up to 25.
  const squash: Movement[] = [
    [0, size(1)],
    [2, size(1.1, 0.9)],
    [1, size(0.95, 1.1), round],
    [2, size(0.85, 1.2), soft],
    [2, size(0.95, 1.05), soft],
    [2, size(1.1, 0.9)],
    [1, size(1.15, 0.92)],
    [3, size(1)],
    [12],
  ];
  chain(target, squash, true);
  const before = rests.get(target) ?? target.y;
  // Tells a hop from a real move. With a rest at 0, a target at -3 is within HOP, so 0 is kept; a
  // target at 30 has been moved, so 30 becomes the new rest. A real move of up to 4 therefore
  // counts as a hop.
  const y = Math.abs(before - target.y) <= HOP ? before : target.y;
  rests.set(target, y);
  // 2 + 2 + 3 + 18 makes 25, as long as the squash. If one list changes its length, the other must
  // follow, or hop and squash drift apart with each loop.
  const hop: Movement[] = [[2], [2, { y: y - HOP }, soft], [3, { y }, soft], [18]];
  // Runs in parallel with the squash tween.
  follow(Tween.get(target, { loop: true }), hop);
}
