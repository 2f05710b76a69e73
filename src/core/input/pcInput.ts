/*
 * Passes browser key and wheel events to callbacks that windows register. Each instance attaches
 * its listeners to `document` once, in its constructor, so share one through `ins()`; a second
 * instance would listen as well, with its own lists.
 */
import { guard, system } from '../../engine';
import { BaseClass } from '../modules/BaseClass';

/** Keyboard and mouse wheel exist only on desktop pages. */
const listen = (types: readonly string[], listener: (event: never) => void): void => {
  // Checked only at construction. On other platforms callbacks can still be registered, but no
  // event reaches them.
  if (system.runtime !== 'web' || system.os !== 'Windows PC' || typeof document === 'undefined') return;
  for (const type of types) document.addEventListener(type, listener as unknown as EventListener);
};

type OnKey = (keyCode: number) => void;

/** Passes key events to windows. */
export class KeyboardUtils extends BaseClass {
  private readonly key_ups: { callback: OnKey; owner: unknown }[] = [];
  private readonly key_downs: { callback: OnKey; owner: unknown }[] = [];

  constructor() {
    super();
    // Keeps the array itself, so `key_ups` and `key_downs` must be changed in place and never
    // replaced.
    const tell = (list: KeyboardUtils['key_ups']) => (event: KeyboardEvent) => {
      // The copy makes callbacks added during an event wait for the next one, and `includes` skips
      // those removed meanwhile.
      for (const entry of [...list])
        if (list.includes(entry)) guard(() => entry.callback.call(entry.owner, event.keyCode));
    };
    listen(['keyup'], tell(this.key_ups));
    listen(['keydown'], tell(this.key_downs));
  }

  addKeyUp(callback: OnKey, owner?: unknown): void {
    this.key_ups.push({ callback, owner });
  }

  addKeyDown(callback: OnKey, owner?: unknown): void {
    this.key_downs.push({ callback, owner });
  }
}

type OnWheel = (event: WheelEvent) => void;

/** Passes mouse wheel events to windows. */
export class MouseWheelUtils extends BaseClass {
  private wheelCallbacks: { target: unknown; fun: OnWheel }[] = [];

  constructor() {
    super();
    listen(['mousewheel', 'DOMMouseScroll'], (event: WheelEvent) => {
      // The event `DOMMouseScroll` has its distance in `detail`.
      if (event.deltaY === undefined) Object.assign(event, { deltaY: event.detail });
      for (const entry of [...this.wheelCallbacks])
        if (this.wheelCallbacks.includes(entry)) guard(() => entry.fun.call(entry.target, event));
    });
  }

  addMouseWheel(fun: OnWheel, target?: unknown): void {
    this.wheelCallbacks.push({ target, fun });
  }

  /**
   * Removes every entry with this function and target. Both must be the same values as in
   * `addMouseWheel`; a new arrow function matches nothing.
   */
  removeMouseWheel(fun: OnWheel, target?: unknown): void {
    this.wheelCallbacks = this.wheelCallbacks.filter((entry) => entry.fun !== fun || entry.target !== target);
  }
}
