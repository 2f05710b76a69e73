/*
 * Draws a round gauge by masking its filled picture with a wedge, and moves it from 0 to the final
 * value of a throw. The movement is cut into sections that run one after another on a timer, each
 * passing its values to `setData`, which redraws wedge, flames and label together. One animation
 * runs at a time: `animCallback` belongs to the current one, and starting or stopping drops it
 * without calling it. It is called only when the last section has ended.
 */
import { MathUtils } from '../../../core/random/MathUtils';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Component, type Group, Shape } from '../../../engine';
import type { SkeletonAnimation } from '../../../ui/spine';

/** A section of the animation: initial value, final value, and duration in ms. */
interface Segment {
  from: number;
  to: number;
  time: number;
}

const FULL = 100;
const TICK = 16;
/** Radius in px on which the flames are placed. */
const RIM = 88;
/**
 * Angle 0 points to the right, so a quarter turn back starts the gauge at the top. As y grows
 * downwards, it fills clockwise: a share of 0.5 lies at (0, 88), the bottom.
 */
const TOP = -Math.PI / 2;
/**
 * Bounds for the number of straight pieces that form the arc. Half a circle gets 16, while a tenth
 * would get 3 and is raised to 8 to stay round.
 */
const [FEWEST, MOST] = [8, 32];

/** Position of a flame at a share of the circle. */
const fire = (share: number) => ({
  x: RIM * Math.cos(TOP + 2 * Math.PI * share),
  y: RIM * Math.sin(TOP + 2 * Math.PI * share),
  share,
});

export interface DungeonPetSoulCatchBar extends DungeonPetSoulCatchBarSkin {}
/** Circular gauge with three flames that shows the progress of a catch. */
export class DungeonPetSoulCatchBar extends Component {
  /**
   * Flames at 59, 180 and 301 degrees from the top. The order must be ascending, because
   * `getValueByCount` takes the last lit flame by its index.
   */
  static readonly fire_config = [fire(59 / 360), fire(0.5), fire(301 / 360)];

  private currentValue = 0;
  private maxValue = FULL;
  private animCallback: (() => void) | undefined;
  private readonly wedge = new Shape();

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.maskGr.addChild(this.wedge);
    this.valueBg.mask = this.wedge;
    for (const [i, { x, y }] of DungeonPetSoulCatchBar.fire_config.entries()) this.fires[i].setPosition({ x, y });
    this.setData(this.currentValue, this.maxValue);
  }

  private get fires(): Group[] {
    return this.fireGr.children as Group[];
  }

  // ---- value

  setData(value: number, max: number): void {
    this.currentValue = value;
    this.maxValue = max;
    this.updateFireShow(value, max);
    const radius = this.valueBg.width / 2;
    // Limits the wedge to between nothing and one full turn. At a share of 0 the points of the arc
    // coincide, so nothing of the picture shows.
    const share = Math.max(0, Math.min(1, value / max));
    const steps = Math.max(FEWEST, Math.floor(MOST * share));
    const pen = this.wedge.graphics.clear().beginFill(0).moveTo(0, 0);
    for (let step = 0; step <= steps; step++) {
      const angle = TOP + (2 * Math.PI * share * step) / steps;
      pen.lineTo(radius * Math.cos(angle), radius * Math.sin(angle));
    }
    pen.lineTo(0, 0).endFill();
    // Prints the value itself, not the share; the two agree as long as `max` is 100.
    this.valueLab.text = `${Math.floor(value)}%`;
  }

  updateFireShow(value: number, max: number): void {
    for (const [i, { share }] of DungeonPetSoulCatchBar.fire_config.entries()) {
      // Relies on the order in the skin: first the dark picture, then the lit one. `isLit` reads
      // the second one too.
      const [dark, lit] = this.fires[i].children;
      lit.visible = value > 0 && value / max >= share;
      dark.visible = !lit.visible;
    }
  }

  /** Whether a flame is lit. */
  isLit(index: number): boolean {
    return !!this.fires[index]?.children[1].visible;
  }

  /** Final value of a throw: full on success, otherwise just past the number of lit flames. */
  getValueByCount(count: number, success: boolean): number {
    if (success) return FULL;
    // A count of 0 finds no entry and gives 0; counts above 3 are treated as 3.
    const last = DungeonPetSoulCatchBar.fire_config[Math.min(count, 3) - 1];
    // Rounded up so that the flame really lights: the first one needs 16.39, so the value is 17.
    // Two flames give 50, three give 84.
    return last ? Math.ceil(FULL * last.share) : 0;
  }

  // ---- animation

  /** Splits the movement into sections. After a failure, the one that reaches the final value is the last. */
  private segmentsOf(success: boolean, count: number, parts: number): Segment[] {
    // With three parts, a failure with two flames runs from 0 to 33.3 and on to 50, and the third
    // part is dropped. A success runs to 33.3, 66.7 and 100.
    const end = this.getValueByCount(count, success);
    const segments: Segment[] = [];
    for (let part = 1; part <= parts; part++) {
      const from = segments.at(-1)?.to ?? 0;
      // The first section is kept even if the final value is 0, so a throw without flames still
      // takes 400 to 500 ms.
      if (part > 1 && !success && from >= end) break;
      const [shortest, longest] =
        part === 1 ? [400, 500] : part < parts ? [300, 600] : success ? [600, 900] : [200, 400];
      const to = Math.min((FULL * part) / parts, success ? FULL : end);
      segments.push({ from, to, time: MathUtils.limitInteger(shortest, longest) });
    }
    return segments;
  }

  private begin(callback: () => void): void {
    // Must come before the assignment below, because it clears `animCallback`.
    this.stopAnimation();
    this.animCallback = callback;
    this.setData(0, FULL);
  }

  playCatchAnimation(success: boolean, count: number, callback: () => void): void {
    this.begin(callback);
    this.playSegments(this.segmentsOf(success, count, MathUtils.limitInteger(5, 8)), success);
  }

  /** Like `playCatchAnimation`, with a shaking gourd between the sections. */
  playCatchAnimation2(
    success: boolean,
    gourdSpine: SkeletonAnimation | null | undefined,
    count: number,
    callback: () => void,
  ): void {
    this.begin(callback);
    this.startTime(this.segmentsOf(success, count, 3), success, gourdSpine);
  }

  private playSegments([segment, ...rest]: readonly Segment[], success: boolean): void {
    if (segment) this.play(segment, () => this.playSegments(rest, success));
    else this.onAnimationComplete(success);
  }

  private startTime(
    [segment, ...rest]: readonly Segment[],
    success: boolean,
    gourdSpine: SkeletonAnimation | null | undefined,
  ): void {
    if (!segment) {
      this.onAnimationComplete(success);
      return;
    }
    const { animCallback } = this;
    this.play(segment, () => {
      // The shaking of the gourd cannot be cancelled like a timer. If the animation was stopped or
      // replaced meanwhile, the callback differs and the old sections end here.
      const next = () => this.animCallback === animCallback && this.startTime(rest, success, gourdSpine);
      // The gourd shakes between sections, not after the last one; without a gourd the next
      // section follows directly.
      if (rest.length && gourdSpine) void gourdSpine.setAnimation(0, 'a_2', false).waitPlayEnd().then(next);
      else next();
    });
  }

  private play({ from, to, time }: Segment, next: () => void): void {
    let passed = 0;
    const step = (elapsed: number): void => {
      // Adds up the elapsed time instead of counting ticks, so slow frames do not stretch a
      // section. The share is capped at 1, so it ends exactly on `to`.
      passed += elapsed;
      const share = Math.min(1, passed / time);
      this.setData(from + (to - from) * share, FULL);
      if (share < 1) return;
      // This section's timer is removed before `next`, which may start the timer of the following
      // section.
      TimerManager.ins().remove(step, this);
      next();
    };
    TimerManager.ins().doTimer(TICK, 0, step, this);
  }

  stopAnimation(): void {
    TimerManager.ins().removeAll(this);
    this.animCallback = undefined;
  }

  onAnimationComplete(_success: boolean): void {
    // The callback is read before `stopAnimation` clears it and called last, so it may start a new
    // animation.
    const { animCallback } = this;
    this.stopAnimation();
    animCallback?.();
  }
}
