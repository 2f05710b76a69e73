import { GameModules } from '../core/modules/GameModules';
import { type Class, type Instance, type Known, registry } from '../core/modules/registry';
import { setIncludeInLayoutVisible, setRoleButtonLock } from '../core/ui/looks';
import type { ArgumentsOf, BaseEuiView, WindowClass } from '../core/view/BaseEuiView';
import { PopPanelMgr, type PopUpTurn } from '../core/view/PopPanelMgr';
import type { Container } from '../engine';

/** Window class by name; null if its feature has been removed. */
export const windowOf = <Name extends string>(name: Known<Name>): WindowClass | null =>
  (registry.find(name) as WindowClass | undefined) ?? null;

/** Whether a window is open, by name. */
export const isOpen = <Name extends string>(name: Known<Name>): boolean =>
  registry.has(name) && GameModules.ViewManager.isShow(registry.find(name) as unknown as WindowClass);

/** Opens a window by name. Returns false if it does not open. Use `ViewManager.open` to get the window object. */
export function openWindow<Name extends string>(name: Known<Name>, ...args: ArgumentsOf<Instance<Name>>): boolean;
export function openWindow<T extends BaseEuiView>(
  type: (new () => T) | WindowClass | null | undefined,
  ...args: ArgumentsOf<T>
): boolean;
// biome-ignore lint/suspicious/noExplicitAny: the forms above say what fits
export function openWindow(which: any, ...args: any[]): boolean {
  const type: WindowClass | null = typeof which === 'string' ? windowOf(which) : which;
  return !!type && !!GameModules.ViewManager.open(type, ...args);
}

/** Like `openWindow`, for an offer that the player has not asked for. It takes no taps until he can have read the price. */
export function openOffer<Name extends string>(name: Known<Name>, ...args: ArgumentsOf<Instance<Name>>): boolean {
  return PopPanelMgr.ins().openOffer(() => openWindow(name, ...args));
}

/** Opens a window that the player has not asked for: one at a time, and only while he is not busy. */
export function openInTurn<Name extends string>(
  turn: PopUpTurn,
  name: Known<Name>,
  ...args: ArgumentsOf<Instance<Name>>
): void {
  PopPanelMgr.ins().Add(name, () => openWindow(name, ...args) || null, turn);
}

/**
 * Updates a button that opens a window: hidden if its feature has been removed, locked while the window refuses to open. A tap still calls
 * the window's check, which tells the player the reason.
 */
export function showWayTo<Name extends string>(button: Container, name: Known<Name>): void {
  const type = registry.get(name) as Partial<WindowClass> | undefined;
  setIncludeInLayoutVisible(button, !!type);
  if (type) setRoleButtonLock(button, type.openCheck?.(false) === false);
}

/** A class with its static methods, by name. */
export const classOf = <T>(name: string): (Class & T) | undefined =>
  registry.has(name) ? (registry.find(name) as Class & T) : undefined;
