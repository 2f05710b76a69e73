import { GameModules } from '../core/modules/GameModules';
import { type Class, type Instance, type Known, registry } from '../core/modules/registry';
import { setIncludeInLayoutVisible, setRoleButtonLock } from '../core/ui/looks';
import type { ArgumentsOf, BaseEuiView, WindowClass } from '../core/view/BaseEuiView';
import type { Container } from '../engine';

/** A window of a feature, by its name; nothing while that is not built. */
export const windowOf = <Name extends string>(name: Known<Name>): WindowClass | null =>
  (registry.find(name) as WindowClass | undefined) ?? null;

/** Whether a window of a feature is open. */
export const isOpen = <Name extends string>(name: Known<Name>): boolean =>
  registry.has(name) && GameModules.ViewManager.isShow(registry.find(name) as unknown as WindowClass);

/**
 * Opens a window: the feature's own by its class, that of another by its name. False when it does not open.
 * Who needs the window itself asks `ViewManager.open`.
 */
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

/**
 * How a button looks that leads to a window or needs a model: hidden while nobody has built that, and under its lock while the
 * window refuses to open. A tap still asks the window, which then says why.
 */
export function showWayTo<Name extends string>(button: Container, name: Known<Name>): void {
  const type = registry.get(name) as Partial<WindowClass> | undefined;
  setIncludeInLayoutVisible(button, !!type);
  if (type) setRoleButtonLock(button, type.openCheck?.(false) === false);
}

/** A class of a feature with its shared operations. */
export const classOf = <T>(name: string): (Class & T) | undefined =>
  registry.has(name) ? (registry.find(name) as Class & T) : undefined;
