import { TimerManager } from '../../../core/timers/TimerManager';
import type { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { DisplayObject } from '../../../engine';

const PLAYING = 600;

/**
 * Disables buttons that end a run or cost something, for a moment after their window has opened. The player may still be tapping the game
 * below it.
 */
export function ignoreGameTaps(window: BaseEuiView, ...buttons: DisplayObject[]): void {
  const enable = (isEnabled: boolean): void => {
    for (const button of buttons) button.touchEnabled = isEnabled;
  };
  enable(false);
  TimerManager.ins().doTimer(PLAYING, 1, () => enable(true), window);
}
