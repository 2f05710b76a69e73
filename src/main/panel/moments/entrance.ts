/*
 * Lets the parts of the main screen pop, unfold, slide or fade in after staggered delays. A table
 * maps the name of a part to its first pose, delay and steps; `playEntrance` finds the parts
 * through the caller's function, and `enter` turns the poses into absolute values and queues them
 * in one tween. What a part looks like at the call counts as its normal pose, so it should be at
 * rest then.
 */
import { type DisplayObject, Ease, type EaseFunction, Tween } from '../../../engine';

/** Scales are relative to the normal size, `left` to the normal position. */
interface Pose {
  x?: number;
  y?: number;
  left?: number;
  alpha?: number;
}
type Step = [pose: Pose, ms: number, ease?: EaseFunction];
interface Entrance {
  from: Pose;
  wait: number;
  /**
   * The steps must end at scale and alpha 1 and `left` 0, because nothing resets the part
   * afterwards.
   */
  steps: Step[];
}

const { quadInOut, linear } = Ease;
const both = (scale: number): Pose => ({ x: scale, y: scale });

/** Grows beyond the normal size, then returns to it. */
const pop = (from: number, wait: number, steps: Step[]): Entrance => ({ from: both(from), wait, steps });
const SETTLE: Step[] = [
  [both(1), 100, quadInOut],
  [both(1.16), 133],
  [both(1), 133, quadInOut],
];
/** Unfolds to both sides. */
const unfold = (wait: number): Entrance => ({
  from: { x: 0.32 },
  wait,
  steps: [
    [{ x: 1 }, 200, quadInOut],
    [{ x: 1.04 }, 133],
    [{ x: 1 }, 233, quadInOut],
  ],
});
const button = (wait: number): Entrance =>
  pop(0.24, wait, [
    [both(1.12), 133, quadInOut],
    [both(1), 166, quadInOut],
  ]);
/**
 * The part is in place after the first step and then only stretches sideways. `taskLayer` starts
 * 286 px further left and rests after 100 + 333 + 133 + 133 = 699 ms.
 */
const slide = (left: number, wait: number): Entrance => ({
  from: { left, x: 0.42 },
  wait,
  steps: [
    [{ left: 0, x: 1 }, 333, quadInOut],
    [{ x: 1.16 }, 133],
    [{ x: 1 }, 133, quadInOut],
  ],
});

/** Entrance animations of the main screen's parts. */
const entrances: Record<string, Entrance> = {
  bottomBtnGroupBg: { from: { alpha: 0 }, wait: 0, steps: [[{ alpha: 1 }, 230, quadInOut]] },
  boxLayer: pop(0.33, 100, [
    [both(1.06), 133, quadInOut],
    [both(0.93), 133, quadInOut],
    [both(1), 200, quadInOut],
  ]),
  farmBtn: button(166),
  raidBtn: button(166),
  guildBtn: button(233),
  arenaBtn: button(233),
  summonBossBtn: button(233),
  chatGroup: { from: { left: -316 }, wait: 220, steps: [[{ left: 0 }, 300, quadInOut]] },
  equipPanel: unfold(233),
  middleBottomBtnGroup: unfold(266),
  attrInfo: unfold(333),
  goThroughBtn: pop(0.5, 333, SETTLE),
  expProgressBar: unfold(266),
  rightGroup: pop(0.42, 366, SETTLE),
  taskLayer: slide(-286, 100),
  leftGroup: slide(-80, 200),
  headGroup: pop(0.43, 166, [
    [both(1), 100, quadInOut],
    [both(1.16), 133],
    [both(0.95), 133, quadInOut],
    [both(1), 133, quadInOut],
  ]),
  powerCell: pop(0.32, 366, [
    [both(1), 200, quadInOut],
    [both(1.16), 133],
    [both(1), 233, quadInOut],
  ]),
  currencyGroup: pop(0.35, 233, [[both(1), 266, quadInOut]]),
};

function enter(part: DisplayObject, { from, wait, steps }: Entrance): void {
  const { scaleX, scaleY, left, alpha } = part;
  // Leaves out what a pose does not name, so the tween does not touch it. With a normal `scaleX`
  // of 0.5, `x: 1.16` gives 0.58.
  const at = (pose: Pose) => ({
    ...(pose.x !== undefined && { scaleX: scaleX * pose.x }),
    ...(pose.y !== undefined && { scaleY: scaleY * pose.y }),
    ...(pose.left !== undefined && { left: left + pose.left }),
    ...(pose.alpha !== undefined && { alpha: alpha * pose.alpha }),
  });
  // Takes the first pose while hidden, so that the part does not show at its normal size during
  // the delay.
  Object.assign(part, { visible: false, ...at(from) });
  const tween = Tween.get(part).wait(wait).set({ visible: true });
  for (const [pose, ms, ease = linear] of steps) tween.to(at(pose), ms, ease);
}

/** Plays the entrance animations. For buttons in a row only their `face` moves. */
export function playEntrance(partOf: (name: string) => (DisplayObject & { face?: DisplayObject }) | undefined): void {
  for (const [name, entrance] of Object.entries(entrances)) {
    const part = partOf(name);
    // Hidden parts are skipped, because the tween would make them visible.
    if (part?.stage && part.visible) enter(part.face ?? part, entrance);
  }
}
