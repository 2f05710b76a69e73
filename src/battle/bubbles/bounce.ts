import { type DisplayObject, Ease, type EaseFunction, Tween } from '../../engine';

/** Bubbles move in steps of a thirtieth of a second. */
const FRAME = 1000 / 30;
const TILT = -11.8;

type Pose = Partial<Record<'x' | 'y' | 'scaleX' | 'scaleY' | 'rotation', number>>;
type Step = [pose: Pose, frames: number, ease?: EaseFunction];

const size = (scaleX: number, scaleY = scaleX, more: Pose = {}): Pose => ({ scaleX, scaleY, ...more });
const { sineInOut: soft, quadInOut: round } = Ease;

function follow(tween: Tween, steps: readonly Step[]): Tween {
  for (const [pose, frames, ease] of steps) tween.to({ ...pose }, frames * FRAME, ease);
  return tween;
}

/** Springs up; `shown` runs as soon as it is there. */
export function popIn(target: DisplayObject, shown?: () => void): Tween {
  const tween = Tween.get(target, { override: true }).set({ x: 0, y: 0, ...size(0.19) });
  follow(tween, [[size(1.05), 5, round]]).call(() => shown?.());
  return follow(tween, [
    [size(1.08), 2],
    [size(0.94), 3, round],
    [size(1), 4, round],
  ]);
}

export const popOut = (tween: Tween): Tween =>
  follow(tween, [
    [size(1.08), 3, round],
    [size(0.19), 5, round],
  ]);

/** Ways to wobble: how large it begins, and what follows. */
const WOBBLES: readonly { from?: Pose; steps: readonly Step[] }[] = [
  {
    steps: [
      [size(1.1, 0.88, { rotation: -5 }), 5, soft],
      [size(0.94, 1.14, { rotation: 10.29 }), 3],
      [size(1.05, 0.97), 4],
      [size(0.94, 1.14), 3],
      [size(1.05, 0.97), 4],
      [size(0.94, 1.14), 3],
      [size(1.05, 0.97), 4],
      [size(0.94, 1.14), 5],
      [size(1, 1, { rotation: TILT }), 9, soft],
    ],
  },
  {
    steps: [
      [size(1.2, 0.71, { x: 1.6, y: -7.8 }), 5, soft],
      [size(0.83, 1.21, { x: -5.6, y: 20.8 }), 4],
      [size(1.03, 0.98), 5],
      [size(0.95, 1.07), 6],
      [size(1, 1, { x: 0, y: 0 }), 10, soft],
    ],
  },
  {
    steps: [
      [size(1.13, 0.83, { x: 1.3, y: -5.3 }), 5, soft],
      [size(0.88, 1.15, { x: -2.8, y: 5.6 }), 4],
      [size(0.98, 1.04), 5],
      [size(0.95, 1.07), 6],
      [size(1, 1, { x: 0, y: 0 }), 10, soft],
    ],
  },
  {
    steps: [
      [size(0.84, 1.2, { x: 10.1, y: 11, rotation: 12.31 }), 5, soft],
      [size(1.15, 0.89, { x: 0, y: 0, rotation: TILT }), 3],
      [size(0.93, 1.08), 4],
      [size(1.15, 0.89), 3],
      [size(0.93, 1.08), 4],
      [size(1.15, 0.89), 3],
      [size(0.93, 1.08), 4],
      [size(1.15, 0.89), 5],
      [size(1), 5, soft],
    ],
  },
  {
    steps: [
      [size(1.07, 0.92), 10, soft],
      [size(0.93, 1.06), 3],
      [size(1.04, 0.96), 4],
      [size(0.91, 1.1), 5],
      [size(1.04, 0.96), 4],
      [size(1), 5, soft],
    ],
  },
  {
    from: size(0.97, 1.03),
    steps: [
      [size(1.04, 0.95, { x: 1.02, y: -11.73 }), 25],
      [size(0.97, 1.03, { x: 0, y: 0 }), 25, soft],
    ],
  },
];

/** Wobbles twice, in a way that a number chooses. */
export function wobble(target: DisplayObject, kind: number, done?: () => void): void {
  const { from = size(1), steps } = WOBBLES[kind % WOBBLES.length];
  const tween = Tween.get(target, { override: true }).set({ x: 0, y: 0, rotation: TILT, ...from } as Pose);
  follow(follow(tween, steps), steps).call(() => done?.());
}

/** Calls for a finger, over and over. */
export function beckon(target: DisplayObject): void {
  Tween.removeTweens(target);
  follow(Tween.get(target, { loop: true }).set(size(1)), [
    [size(1.1, 0.9), 2],
    [size(0.95, 1.1), 1, round],
    [size(0.85, 1.2), 2, soft],
    [size(0.95, 1.05), 2, soft],
    [size(1.1, 0.9), 2],
    [size(1.15, 0.92), 1],
    [size(1), 3],
  ]).wait(400);
  const { y } = target;
  follow(
    Tween.get(target, { loop: true })
      .set({ y })
      .wait(2 * FRAME),
    [
      [{ y: y - 4 }, 2, soft],
      [{ y }, 3, soft],
    ],
  ).wait(400 + 6 * FRAME);
}
