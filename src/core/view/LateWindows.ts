import { Container, type DisplayObject, frame, guard, Image, Phase, type Stage, TouchEvent } from '../../engine';
import { GameModules } from '../modules/GameModules';
import type { BaseEuiView } from './BaseEuiView';
import { LayerManager } from './LayerManager';

/** Maximum time in ms that a window waits for its landscape, and for smaller pictures. */
const [LANDSCAPE, ICONS] = [800, 350];
/** The width in px from which a picture counts as a landscape. */
const WIDE = 430;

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
  // Without a size in the skin, the width is 0 until the picture arrives.
  return age < (part.width && part.width < WIDE ? ICONS : LANDSCAPE);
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
    // The layout skips hidden windows, but they may use their sizes and places.
    guard(() => view.validateNow());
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
    // A frame without duration only prepares a touch. That touch belongs to what the player sees.
    if (!frame.step) return;
    const isTouched = this.stage!.touches.count > 0;
    for (const [view, late] of this.windows) {
      late.age += frame.step;
      // Without `guard`, a row that throws an error would keep its window hidden.
      guard(() => view.validateNow());
      if (late.age < LANDSCAPE && (isTouched || waitsFor(view, late.age))) continue;
      this.remove(view);
      late.appear();
    }
  }

  private onTap(): void {
    const button = this.stage?.touches.tappedButton;
    if (!button) return;
    const { ViewManager: views } = GameModules;
    const window = LayerManager.GetTopEuiView(button) as BaseEuiView | null;
    for (const [view, { opener }] of this.windows)
      if (button !== opener && !(window && views.isAbove(window, view))) views.close(view);
  }
}
