import type { Handler, Unanswered } from '../../core/modules/server';
import { guard } from '../../engine';
import { PushId } from '../protocol/messages';
import type { Message } from '../protocol/packet';
import { localNetMsgLog, MessageKind } from './messageLog';

/** Seconds after which a request counts as unanswered, if the server then still sends other messages. */
const REPLY_TIMEOUT_SECONDS = 15;

/** The handlers for server messages: one for each kind of push, and one for each pending request. */
export class Listeners {
  private readonly m_RpcReqHandlerDict = new Map<number, Handler>();
  /** By the uid of the request. Kept after a lost connection, because the server may answer on the next one. */
  private readonly _resListenerMap = new Map<number, Handler>();
  private readonly _resListenerErrorMap = new Map<number, Handler>();
  /** Requests that must be informed if no answer arrives. `isLost`: their connection was lost. */
  private readonly patient = new Map<number, { seconds: number; isLost?: true; tell: (why: Unanswered) => void }>();

  onPush(id: number, handler: Handler, owner: unknown): void {
    this.m_RpcReqHandlerDict.set(id, handler.bind(owner));
  }

  onReply(uid: number, onResult: Handler | undefined, onError: Handler | undefined, owner: unknown): void {
    if (onResult) this._resListenerMap.set(uid, onResult.bind(owner));
    if (onError) this._resListenerErrorMap.set(uid, onError.bind(owner));
  }

  whenUnanswered(uid: number, tell: (why: Unanswered) => void): void {
    this.patient.set(uid, { seconds: 0, tell });
  }

  /**
   * Called every second while the connection is open. Uses a counter instead of a clock, because the page may have been inactive. Returns
   * whether a request has just become overdue. It ends with the next message, or as `lost` if the connection turns out to be dead.
   */
  secondPassed(): boolean {
    let isOverdue = false;
    for (const request of this.patient.values())
      if (!request.isLost && ++request.seconds === REPLY_TIMEOUT_SECONDS) isOverdue = true;
    return isOverdue;
  }

  private giveUpOverdue(): void {
    for (const [uid, { isLost, seconds }] of this.patient)
      if (!isLost && seconds >= REPLY_TIMEOUT_SECONDS) this.giveUp(uid, 'silent');
  }

  /** Ids of all requests without an answer. */
  get unanswered(): number[] {
    return [...this._resListenerMap.keys()];
  }

  /** The server may have executed the pending requests, and repeats their answers after the next login. */
  lineLost(): void {
    for (const request of this.patient.values()) request.isLost = true;
  }

  /** The player's record has arrived, and with it all repeated answers. */
  private giveUpLost(): void {
    for (const [uid, { isLost }] of this.patient) if (isLost) this.giveUp(uid, 'lost');
  }

  private giveUp(uid: number, why: Unanswered): void {
    const request = this.patient.get(uid);
    this.patient.delete(uid);
    guard(() => request?.tell(why));
  }

  deliver({ tag, msgUid, data, err }: Message): void {
    if (err) console.error(err);
    if (msgUid) this.answer(tag, msgUid, data, err);
    else if (!err) {
      guard(() => this.tell(tag, MessageKind.Push, this.m_RpcReqHandlerDict.get(tag), data));
      if (tag === PushId.playerInfo) this.giveUpLost();
    }
    this.giveUpOverdue();
  }

  /** Calls the reply or the error handler of a request, and removes both. */
  private answer(tag: number, uid: number, data: unknown, err: unknown): void {
    const [onResult, onError] = [this._resListenerMap.get(uid), this._resListenerErrorMap.get(uid)];
    this._resListenerMap.delete(uid);
    this._resListenerErrorMap.delete(uid);
    this.patient.delete(uid);
    if (data) this.tell(tag, MessageKind.Reply, onResult, data);
    else onError?.(err);
  }

  private tell(tag: number, kind: MessageKind, handler: Handler | undefined, data: unknown): void {
    if (!handler) return;
    localNetMsgLog(tag, data, kind);
    handler(data);
  }
}
