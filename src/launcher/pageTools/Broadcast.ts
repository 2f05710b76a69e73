/*
 * Passes named events from any sender to the listeners registered for that name. Subscriptions end
 * through `off`, by their `thisArg`, or by themselves when their display object leaves the stage.
 */
import { type DisplayObject, Event, guard } from '../../engine';

type Listener = (data: unknown) => void;

interface Subscription {
  listener: Listener;
  thisArg: unknown;
  bindObj: DisplayObject | undefined;
}

/** Global events. A listener that is bound to a display object is removed when the object leaves the stage. */
export class Broadcast {
  static readonly instance = new Broadcast();
  private readonly _map = new Map<string, Subscription[]>();
  private readonly _remover = new Set<DisplayObject>();

  on(event: string, listener: Listener, bindObj?: DisplayObject, thisArg: unknown = bindObj): void {
    if (bindObj && !bindObj.stage) throw new Error('you should add listener after bindObj added to stage');
    const list = this._map.get(event) ?? [];
    this._map.set(event, list);
    // The same listener with the same `thisArg` is registered once per event, even if `bindObj`
    // differs.
    if (list.some((known) => known.listener === listener && known.thisArg === thisArg)) return;
    list.push({ listener, thisArg, bindObj });
    // One removal handler per object is enough, because it drops the object's subscriptions to all
    // events.
    if (!bindObj || this._remover.has(bindObj)) return;
    this._remover.add(bindObj);
    bindObj.once(Event.REMOVED_FROM_STAGE, () => {
      this._remover.delete(bindObj);
      this.drop((known) => known.bindObj === bindObj);
    });
  }

  off(thisArg: unknown): void {
    this.drop((known) => known.thisArg === thisArg);
  }

  private drop(matches: (known: Subscription) => boolean): void {
    for (const [event, list] of this._map)
      this._map.set(
        event,
        list.filter((known) => !matches(known)),
      );
  }

  dispatch(event: string, data?: unknown): void {
    // The copy keeps listeners that are added during the dispatch out of it; those removed
    // meanwhile are still called.
    for (const { listener, thisArg } of [...(this._map.get(event) ?? [])]) guard(() => listener.call(thisArg, data));
  }
}
