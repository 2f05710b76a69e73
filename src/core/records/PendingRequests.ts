import { type DisplayObject, frame } from '../../engine';
import { MessageCenter } from '../bus/MessageCenter';
import { GameModules } from '../modules/GameModules';

/** Id of a request. If its rows are independent, also the fields of one row. */
export type RequestKey = number | string;

/** Key of a request that `askPerRow` sends. */
export const rowKey = (id: number, fields: unknown): RequestKey => `${id} ${JSON.stringify(fields)}`;

/** Requests that must not be sent twice before their reply, and quick taps that wait for it. */
export class PendingRequests {
  /** Key of a pending request → taps that follow it. */
  private readonly followers = new Map<RequestKey, (() => void)[]>();

  has(key: RequestKey): boolean {
    return this.followers.has(key);
  }

  add(key: RequestKey): void {
    this.followers.set(key, []);
  }

  /** Ends a request that has failed. Taps that wait for it are dropped. */
  drop(key: RequestKey): void {
    this.followers.delete(key);
  }

  /** Ends a request that has succeeded. `done` uses the reply. The waiting taps run one after the other when the views have been redrawn. */
  finish(key: RequestKey, done?: () => void): void {
    const taps = this.followers.get(key) ?? [];
    this.followers.delete(key);
    done?.();
    if (!taps.length) return;
    const goOn = (): void => {
      // On slow devices, the views are redrawn some frames later.
      if (MessageCenter.ins().isLate) frame.afterRender(goOn);
      else for (const tap of taps) this.runAfter(key, tap);
    };
    frame.afterRender(goOn);
  }

  /** Runs `tap` now, or after all pending requests. */
  runAfterAll(tap: () => void): void {
    const [key] = this.followers.keys();
    if (key === undefined) tap();
    else this.runAfter(key, () => this.runAfterAll(tap));
  }

  /** Runs `tap` now, or after the pending request. */
  runAfter(key: RequestKey, tap: () => void): void {
    const taps = this.followers.get(key);
    if (taps) taps.push(tap);
    else tap();
  }
}

let isRemembered = false;

/** True while a tap runs that has waited for a reply. It never complains, since the player may have tapped once too often. */
export const isRememberedTap = (): boolean => isRemembered;

/**
 * Runs `tap` now, or after the reply to a pending request of `askOnce` or `askPerRow`. For quick taps whose effect depends on the previous
 * reply, such as the next free slot or the next level. `tap` must check again whether it is possible. After a refusal, waiting taps are dropped.
 */
export function afterReply(key: RequestKey, tap: () => void): void {
  const pending = GameModules.RepeatRpcBlockModel?.pending;
  if (!pending?.has(key)) {
    tap();
    return;
  }
  pending.runAfter(key, () => {
    isRemembered = true;
    try {
      tap();
    } finally {
      isRemembered = false;
    }
  });
}

function isShown(part: DisplayObject): boolean {
  for (let at: DisplayObject | null = part; at; at = at.parent) if (!at.visible) return false;
  return !!part.stage;
}

/** Like `afterReply`, for several taps on one button. They end when it disappears or the player touches anything else, such as the next entry. */
export function afterTaps(button: DisplayObject, id: number, tap: () => void): void {
  afterReply(id, () => {
    if (!isRemembered || (isShown(button) && button.stage!.touches.isLatest(button))) tap();
  });
}
