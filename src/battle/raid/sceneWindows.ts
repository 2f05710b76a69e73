import { GameModules } from '../../core/modules/GameModules';
import type { BaseEuiView } from '../../core/view/BaseEuiView';
import type { Scene } from './Slot';

/** Scene → the full-screen window that shows it. */
const windows = new WeakMap<Scene, BaseEuiView>();

/**
 * Links a scene and its window. If another scene starts, the window closes; if the window closes for any reason, the player leaves the
 * scene.
 */
export function endTogether(scene: Scene, window: BaseEuiView): void {
  windows.set(scene, window);
  window.onceClosed(() => GameModules.RaidMgr.leave(scene));
}

/** Lets the window of a scene stay open when the scene ends, because the next scene continues in it. */
export const keepWindowOf = (scene: Scene): void => void windows.delete(scene);

export const windowOfScene = (scene: Scene): BaseEuiView | undefined => windows.get(scene);

export function closeWindowOf(scene: Scene): void {
  const window = windows.get(scene);
  windows.delete(scene);
  if (window) GameModules.ViewManager.close(window);
}
