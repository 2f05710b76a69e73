/*
 * Holds keyframe tables for floating numbers and words, and plays them on a display object.
 * `float` reads the item's current y and scale as the base, so the caller must place and scale it
 * first. Each line of steps becomes its own tween on the same item, and the end of the first line
 * reports completion.
 */
import { GameConst } from '../../core/constants/GameConst';
import { type DisplayObject, Ease, type EaseFunction, Tween } from '../../engine';
import { BattleCtrl } from '../fight/BattleCtrl';

/** Positions are relative to the start, scales to the original size. */
interface Step {
  frames: number;
  /**
   * Total offset from the start, not from the previous step; negative values move up. An omitted
   * member leaves that property alone, so a step with only `frames` is a pause.
   */
  y?: number;
  scale?: number | [x: number, y: number];
  alpha?: number;
  ease?: EaseFunction;
}

interface Float {
  /** Initial scale. */
  from: number;
  /** Takes the same time at every fight speed. */
  isSteady?: boolean;
  /** Sequences that run in parallel. The first one determines the end. */
  lines: Step[][];
}

const { cubicIn, cubicOut, quadInOut, sineIn } = Ease;

/**
 * Pops up to `large`, drops to `middle`, settles at `rest`, then rises and fades, in 20 frames
 * altogether.
 */
const word = (large: number, middle: number, rest: number): Float => ({
  from: 0.27,
  lines: [
    [
      { frames: 2, scale: large },
      { frames: 3, scale: middle },
      { frames: 4, scale: rest, y: -7.5 },
      { frames: 6, y: -19 },
      { frames: 5, y: -45, alpha: 0 },
    ],
  ],
});

/** Animations of numbers and words. */
const floats = {
  NormalBloodTween: {
    from: 0.5,
    lines: [
      [
        { frames: 10, scale: 1.08, ease: cubicOut },
        { frames: 14, scale: 0.66, ease: quadInOut },
      ],
      [
        { frames: 10, y: -55, ease: cubicIn },
        { frames: 14, y: -90, ease: cubicOut },
      ],
      [{ frames: 6, alpha: 1, ease: cubicOut }, { frames: 9 }, { frames: 9, alpha: 0 }],
    ],
  },
  NormalCritBloodTween: {
    from: 0.3,
    lines: [
      [
        { frames: 1, y: -41, scale: [1.56, 2.16] },
        { frames: 1, y: -53, scale: [1.95, 2.7] },
        { frames: 1, y: -66, scale: [0.75, 0.65] },
        { frames: 4, scale: 1.02 },
        { frames: 4, scale: 1, y: -78 },
        { frames: 4, y: -90 },
        { frames: 10, y: -120, alpha: 0 },
      ],
    ],
  },
  NormalAddBloodTween: {
    from: 0.42,
    lines: [
      [
        { frames: 4, y: -36, scale: 0.93 },
        { frames: 5, y: -46, scale: 1 },
        { frames: 2, y: -47.5 },
        { frames: 10, y: -60, alpha: 0 },
      ],
    ],
  },
  TweenType1: {
    from: 1,
    isSteady: true,
    lines: [
      [
        { frames: 3, y: -20, scale: 1.5, alpha: 0.9, ease: sineIn },
        { frames: 6 },
        { frames: 6, scale: 1, alpha: 1, ease: sineIn },
        { frames: 10.5, y: -60, alpha: 0.3, ease: sineIn },
      ],
    ],
  },
  NormalImageTween: word(1.85, 0.95, 1),
  NormalBossImageTween: word(2.55, 1.3, 1.38),
  SkillNameImageTween: {
    from: 0.3,
    lines: [
      [
        { frames: 1, scale: [1.56, 2.16] },
        { frames: 1, scale: [1.95, 2.7] },
        { frames: 1, scale: [0.75, 0.65] },
        { frames: 4, scale: 1.02 },
        { frames: 4, scale: 1 },
        { frames: 10 },
        { frames: 10, alpha: 0 },
      ],
    ],
  },
} satisfies Record<string, Float>;

export type FloatName = keyof typeof floats;

/** Plays an animation. `done` runs at its end. */
export function float(item: DisplayObject, name: FloatName, done: () => void): void {
  // The annotation widens the entry to `Float`, since `isSteady` is missing from the narrower type
  // of some entries.
  const { from, isSteady, lines }: Float = floats[name];
  const timeOf = isSteady
    ? (frames: number) => frames * GameConst.SEC_MILLI_PER_FRAME
    : BattleCtrl.getBattleTimeByFrame;
  // Must be read before the initial scale is applied. With a scale of 1.4, `NormalCritBloodTween`
  // starts at 0.3 × 1.4 = 0.42 and first grows to 1.56 × 1.4 = 2.184 in width.
  const { y, scaleX, scaleY } = item;
  Object.assign(item, { scaleX: scaleX * from, scaleY: scaleY * from });
  for (const [i, line] of lines.entries()) {
    // Numbers that fade in start invisible.
    const isFadeIn = line[0].alpha === 1;
    // Parallel lines should change different properties, as in `NormalBloodTween`, where they
    // handle scale, y and alpha separately.
    const tween = Tween.get(item);
    // `BloodView` hands items over with alpha 1, so without this the first step would fade from 1
    // to 1.
    if (isFadeIn) tween.set({ alpha: 0 });
    for (const { frames, y: height, scale, alpha, ease } of line) {
      const [x, tall] = typeof scale === 'number' ? [scale, scale] : (scale ?? []);
      tween.to(
        {
          ...(height !== undefined && { y: y + height }),
          ...(x !== undefined && { scaleX: scaleX * x, scaleY: scaleY * tall! }),
          ...(alpha !== undefined && { alpha }),
        },
        timeOf(frames),
        ease,
      );
    }
    // Only the first line calls `done`, so it must last as long as the longest one; in
    // `NormalBloodTween` all three take 24 frames. `BloodView` returns the item to its pool here,
    // and a longer line would still be moving it.
    if (!i) tween.call(done);
  }
}
