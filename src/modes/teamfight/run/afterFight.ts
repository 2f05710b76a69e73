import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { TimerManager } from '../../../core/timers/TimerManager';
import type { BaseEuiView, WindowClass } from '../../../core/view/BaseEuiView';
import { isOpen, windowOf } from '../../../ui/windows';

/** Methods of the entrance window used after a fight. */
export interface Entrance extends BaseEuiView {
  setLootGrTouchEnabled(isEnabled: boolean): void;
  playOneFlagAnim(flag: number, done: () => void): void;
  heroMoveAnim(flag: number, done?: () => void): void;
  updateFlagInfo(): void;
}

const NAME = 'TeamFightEntranceMainPanel';
/** Pause in ms in which the last flag is visible before the result of a won run. */
const PAUSE = 400;

/** The entrance, while it is there. */
export const entrance = (): Entrance | undefined => {
  const type = isOpen(NAME) ? windowOf(NAME) : null;
  return type ? (GameModules.ViewManager.getView(type) as Entrance | undefined) : undefined;
};

/** Raises the flag of a won stage and moves the figure to the next one. */
export function walkOn(stage: number, done: () => void): void {
  const view = entrance();
  if (!view) {
    done();
    return;
  }
  view.playOneFlagAnim(stage - 1, () => {
    view.heroMoveAnim(stage);
    view.updateFlagInfo();
    done();
  });
}

export const afterPause = (isWon: boolean, done: () => void): void => {
  if (isWon) TimerManager.ins().doTimer(PAUSE, 1, done, done);
  else done();
};

interface EndWindow extends BaseEuiView {
  setCloseHandler(closed: () => void): void;
}

/** Opens a result window. Returns when the player has closed it. */
export function openEnd(name: string, args: readonly unknown[], closed: () => void): void {
  const type = registry.find(name) as WindowClass | undefined;
  const view = type && (GameModules.ViewManager.open(type, ...(args as never[])) as EndWindow | null);
  if (view) view.setCloseHandler(closed);
  else closed();
}
