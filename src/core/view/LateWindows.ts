import { Container, type DisplayObject, frame, Image, Phase, type Stage, TouchEvent } from '../../engine';
import { GameModules } from '../modules/GameModules';
import type { BaseEuiView } from './BaseEuiView';

/** Maximum time in ms that a window waits for its landscape, and for smaller pictures. */
const [LANDSCAPE, ICONS] = [800, 350];
/** The share of the screen's width from which a picture counts as a landscape. */
const WIDE = 0.6;

interface Late {
  /** Time in ms since the window has opened. */
  age: number;
  /** The button whose tap has opened the window. */
  readonly opener: DisplayObject | null;
  readonly appear: () => void;
}

/** Whether a window that has opened `age` ms ago still waits for a picture inside this part. */
function waitsFor(part: DisplayObject, age: number): boolean {
  if (part instanceof Container) return part.children.some((child) => child.visible && waitsFor(child, age));
  if (!(part instanceof Image) || !part.source || part.isShown) return false;
  return age < (part.width >= WIDE * part.stage!.stageWidth ? LANDSCAPE : ICONS);
}

/**
 * Open windows that stay hidden until their pictures have arrived. Otherwise, the landscape would jump in behind the figures. All parts of such a
 * window exist from the beginning, so code that opens it can use them at once.
 *
 * The last tap counts: a tap on another button closes a window that has not appeared yet.
 */
export class LateWindows {
  private readonly windows = new Map<BaseEuiView, Late>();
  private stage: Stage | null = null;

  get size(): number {
    return this.windows.size;
  }

  has(view: BaseEuiView): boolean {
    return this.windows.has(view);
  }

  /** Hides a window that has just opened, and calls `appear` when it is complete. Returns false if it already is. */
  add(view: BaseEuiView, appear: () => void): boolean {
    if (!view.stage || !waitsFor(view, 0)) return false;
    view.setVisible(false);
    // The hand of a guide waits, too.
    GameModules.GuideUtil?.setEntering(view, true);
    if (!this.stage) {
      this.stage = view.stage;
      this.stage.addEventListener(TouchEvent.TAP, this.onTap, this, true);
      frame.start(this.check, this, Phase.Tween);
    }
    this.windows.set(view, { age: 0, opener: this.stage.touches.tappedButton, appear });
    return true;
  }

  /** Returns false if the window was not waiting. */
  remove(view: BaseEuiView): boolean {
    if (!this.windows.delete(view)) return false;
    GameModules.GuideUtil?.setEntering(view, false);
    if (!this.windows.size) {
      this.stage?.removeEventListener(TouchEvent.TAP, this.onTap, this, true);
      this.stage = null;
      frame.stop(this.check, this, Phase.Tween);
    }
    return true;
  }

  private check(): void {
    for (const [view, late] of this.windows) {
      late.age += frame.step;
      // The layout skips hidden windows, but they may use their sizes and places.
      view.validateNow();
      if (waitsFor(view, late.age)) continue;
      this.remove(view);
      late.appear();
    }
  }

  private onTap(): void {
    const button = this.stage?.touches.tappedButton;
    if (!button) return;
    for (const [view, { opener }] of this.windows) {
      const above = view.parent!.children.slice(view.parent!.getChildIndex(view) + 1);
      const isInFront = above.some((part) => part instanceof Container && part.contains(button));
      if (button !== opener && !isInFront) GameModules.ViewManager.close(view);
    }
  }
}
