import type { Handler } from '../../core/modules/server';
import type { Message } from '../protocol/packet';
import { localNetMsgLog, MessageKind } from './messageLog';

/** Who waits for which message of the server: one handler for each kind of push, and whoever has asked for a reply. */
export class Listeners {
  private readonly m_RpcReqHandlerDict = new Map<number, Handler>();
  /** By the uid of the request. They outlive a lost connection: the server may answer on the next one. */
  private readonly _resListenerMap = new Map<number, Handler>();
  private readonly _resListenerErrorMap = new Map<number, Handler>();

  onPush(id: number, handler: Handler, owner: unknown): void {
    this.m_RpcReqHandlerDict.set(id, handler.bind(owner));
  }

  onReply(uid: number, onResult: Handler | undefined, onError: Handler | undefined, owner: unknown): void {
    if (onResult) this._resListenerMap.set(uid, onResult.bind(owner));
    if (onError) this._resListenerErrorMap.set(uid, onError.bind(owner));
  }

  deliver({ tag, msgUid, data, err }: Message): void {
    if (err) console.error(err);
    if (msgUid) this.answer(tag, msgUid, data, err);
    else this.tell(tag, MessageKind.Push, this.m_RpcReqHandlerDict.get(tag), data);
  }

  /** A request is answered once, on one of its two sides. */
  private answer(tag: number, uid: number, data: unknown, err: unknown): void {
    const [onResult, onError] = [this._resListenerMap.get(uid), this._resListenerErrorMap.get(uid)];
    this._resListenerMap.delete(uid);
    this._resListenerErrorMap.delete(uid);
    if (data) this.tell(tag, MessageKind.Reply, onResult, data);
    else onError?.(err);
  }

  private tell(tag: number, kind: MessageKind, handler: Handler | undefined, data: unknown): void {
    if (!handler) return;
    localNetMsgLog(tag, data, kind);
    handler(data);
  }
}
