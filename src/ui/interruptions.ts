import { MessageCenter } from '../core/bus/MessageCenter';
import { MessageDef } from '../core/bus/MessageDef';
import { GameModules } from '../core/modules/GameModules';
import { TimerManager } from '../core/timers/TimerManager';
import type { BaseEuiView } from '../core/view/BaseEuiView';
import { frame } from '../engine';
import { SOCKET_CONNECTED } from '../net/socket/SocketClient';

/** Interval in ms at which windows that wait for the end of a fight look for it. No player closes the result sooner. */
const FIGHT_CHECK = 100;

/** Games with a clock of their own that are open now. */
const running = new Set<Interruptions>();
/** Functions that wait for the end of the running game. */
const waiting = new Set<() => void>();

/** Whether a game is running whose windows stay open during a reconnection. */
export const isGameRunning = (): boolean => [...running].some(({ isHeld }) => isHeld);

/** Opens something that the player has not asked for: now, or after the running game. */
export function afterGame(open: () => void): void {
  if (running.size) waiting.add(open);
  else open();
}

/**
 * Opens something now or after the current fight and its result. The fight may begin with the same messages of the server. If the result starts the
 * next fight automatically, opens it above the result, because that fight would close it.
 */
export function afterFight(open: () => void): void {
  const check = (): void => {
    const fight = GameModules.RaidMgr.mBattleRaid;
    if (fight && (fight.isRunning || !fight.kind.goesOn)) TimerManager.ins().doTimer(FIGHT_CHECK, 1, check);
    else afterGame(open);
  };
  TimerManager.ins().doNext(check);
}

/** Opens rewards and similar news: now, or after the running game or fight. The result of a fight does not delay them. */
export function whenFree(open: () => void): void {
  if (GameModules.RaidMgr?.mBattleRaid?.isRunning) afterFight(open);
  else afterGame(open);
}

/** Wraps a handler that opens a window after a reply. It does nothing if a fight has begun since the request. */
export function unlessFight<Args extends unknown[]>(open: (...args: Args) => void): (...args: Args) => void {
  const before = GameModules.RaidMgr?.mBattleRaid;
  return (...args) => {
    const fight = GameModules.RaidMgr?.mBattleRaid;
    if (!fight || fight === before) open(...args);
  };
}

function releaseWaiting(): void {
  if (running.size) return;
  for (const open of waiting) {
    waiting.delete(open);
    open();
  }
}

/**
 * All interruptions of a running game. The game asks `isPaused` in every frame and stands still while
 *
 *   - the connection is lost, until the server has accepted the player again,
 *   - the page is hidden, or catches up on the time that the device has slept,
 *   - another window lies above the game: a question, an offer, a help page, a settlement,
 *   - a cause lasts that the game has set itself with `pause`, for example an advert.
 *
 * Its windows stay open during a reconnection. What the player has not asked for waits for the end of the game: posters, announcements
 * and offers (`openInTurn`), and rewards (`GetRewardView`).
 */
export class Interruptions {
  private readonly causes = new Set<string>();

  /**
   * `own` names windows that belong to the game, such as details of a card. They do not stop it. `isHeld` is false for a game whose windows
   * close with the connection.
   */
  constructor(
    private readonly window: BaseEuiView,
    private readonly own: readonly string[] = [],
    readonly isHeld = true,
  ) {}

  /** Call it when the game's window opens. */
  begin(): void {
    if (running.has(this)) return;
    running.add(this);
    const bus = MessageCenter.ins();
    bus.addListener(MessageDef.SOCKET_CLOSE, () => this.pause('line'), this);
    bus.addListener(SOCKET_CONNECTED, () => this.resume('line'), this);
    bus.addListener(MessageDef.APPLICATION_ON_PAUSE, () => this.pause('hidden'), this);
    bus.addListener(MessageDef.APPLICATION_ON_RESUME, () => this.resume('hidden'), this);
  }

  /** Call it when the game's window closes, for whatever reason. */
  end(): void {
    if (!running.delete(this)) return;
    MessageCenter.ins().removeAll(this);
    TimerManager.ins().doNext(releaseWaiting);
  }

  get isPaused(): boolean {
    return !frame.isSeen || this.causes.size > 0 || GameModules.ViewManager.isCovered(this.window, this.own);
  }

  has(cause: string): boolean {
    return this.causes.has(cause);
  }

  pause(cause: string): void {
    this.causes.add(cause);
  }

  resume(cause: string): void {
    this.causes.delete(cause);
  }
}
