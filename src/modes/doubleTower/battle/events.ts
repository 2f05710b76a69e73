import { MessageCenter } from '../../../core/bus/MessageCenter';
import type { BattleEvent, BattleEvents } from '../constants';

type Handler = (...args: never[]) => void;

/**
 * Events of a battle. Its rules use this bus, which follows the battle's time, so that a battle also runs without a screen. The events are
 * then sent to the game's message bus for the windows.
 */
export class BattleBus {
  private readonly listeners = new Map<string, { handler: Handler; owner: unknown }[]>();
  private queue: [name: BattleEvent, args: unknown[]][] = [];

  constructor(private readonly isShown: boolean) {}

  on<Name extends BattleEvent>(name: Name, handler: (...args: BattleEvents[Name]) => void, owner: unknown): void {
    const list = this.listeners.get(name) ?? [];
    if (list.some((one) => one.handler === handler && one.owner === owner)) return;
    this.listeners.set(name, [...list, { handler: handler as Handler, owner }]);
  }

  off(name: BattleEvent, handler: unknown, owner: unknown): void {
    const list = this.listeners.get(name);
    if (list)
      this.listeners.set(
        name,
        list.filter((one) => one.handler !== handler || one.owner !== owner),
      );
  }

  offAll(owner: unknown): void {
    for (const [name, list] of this.listeners)
      if (list.some((one) => one.owner === owner))
        this.listeners.set(
          name,
          list.filter((one) => one.owner !== owner),
        );
  }

  /** Delivers an event immediately. */
  send<Name extends BattleEvent>(name: Name, ...args: BattleEvents[Name]): void {
    this.deliver(name, args);
    if (this.isShown) MessageCenter.ins().dispatchImmediate<string>(name, ...args);
  }

  /** Delivers an event before the next step. */
  post<Name extends BattleEvent>(name: Name, ...args: BattleEvents[Name]): void {
    if (this.listeners.get(name)?.length) this.queue.push([name, args]);
    if (this.isShown) MessageCenter.ins().dispatch<string>(name, ...args);
  }

  /** Delivers all waiting events. */
  flush(): void {
    if (!this.queue.length) return;
    const queue = this.queue;
    this.queue = [];
    for (const [name, args] of queue) this.deliver(name, args);
  }

  clear(): void {
    this.listeners.clear();
    this.queue = [];
  }

  private deliver(name: string, args: unknown[]): void {
    for (const { handler, owner } of this.listeners.get(name) ?? []) handler.apply(owner, args as never[]);
  }
}
