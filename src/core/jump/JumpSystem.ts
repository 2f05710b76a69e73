import { BaseSystem } from '../modules/BaseSystem';
import { featureWith } from '../modules/feature';
import { GameModules } from '../modules/GameModules';
import { type ClassName, registry } from '../modules/registry';
import type { WindowClass } from '../view/BaseEuiView';

/** Only clears the main screen. */
const HOME = 1;

/** Opens a window at a page. Does nothing if the window's feature has been removed. */
function open(name: ClassName, ...pages: ClassName[]): void {
  const type = registry.find(name as string) as WindowClass | undefined;
  if (type) GameModules.ViewManager.open(type, ...pages.map((page) => registry.find(page as string)));
}

/** Tells the player why a locked system is closed. */
const isOpen = (system: number | undefined): boolean =>
  !system || !GameModules.Config.SystemConfig?.[system] || GameModules.UnlockSystem.isSystemUnlockTip(system);

/** Opens the place for a jump id from the tables. Features register their places under `jumps`. */
export class JumpSystem extends BaseSystem {
  /** Other ids can start a guide. An unknown one does nothing. */
  jumpToView(id: number, ...args: (number | undefined)[]): void {
    const { jumps, system } = featureWith('jumps', id) ?? {};
    const jump = jumps?.[id];
    if (typeof jump === 'function') GameModules.ViewManager.jump(() => jump(...args));
    else if (jump) isOpen(system) && GameModules.ViewManager.jump(() => open(...jump));
    else if (id === HOME) GameModules.ViewManager.closeAllPopUp();
    else if (id) GameModules.GuideUtil?.showByJump(id);
  }
}
