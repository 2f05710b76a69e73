import type { FieldsOf, PushOf, ReplyOf } from '../../net/protocol/messages';
import { type RequestKey, rowKey } from '../records/PendingRequests';
import { tip, type Wording } from '../text/words';
import { TimerManager } from '../timers/TimerManager';
import { awaitReply } from './awaited';
import { BaseClass } from './BaseClass';
import { GameModules } from './GameModules';
import { server, type Unanswered } from './server';

/** Result code → message for the player: `{ 1: SOLD_OUT, 2: () => say('还没到时间') }`. */
type Refusals = Readonly<Record<number, Wording | undefined>>;
/** Why a request failed. Only after `refused` is it certain that the server has not executed it. */
export type Failure = 'refused' | Unanswered;
/** Type of the reply when the request succeeded. */
type Accepted<Reply> = Reply extends { result: infer Result } ? (0 extends Result ? Reply : never) : Reply;
/** Type of the reply that `done` receives. */
type Answered<Id extends number, Texts> = Texts extends null ? ReplyOf<Id> : Accepted<ReplyOf<Id>>;

const NO_ANSWER = 30030072; // 网络连接失败，请稍后再试
/** Time in ms after which a tap on the same button is no longer part of a double tap. */
const REPEAT_GUARD = 1000;

/** Base of every model. Receives pushes, sends requests, and is notified of a new day and of a lost connection. */
export class BaseSystem extends BaseClass {
  private m_Init = false;

  constructor() {
    super();
    GameModules.AllModule.push(this);
  }

  /** Calls `Init` once, when all tables and models exist. */
  InitConfig(): void {
    if (this.m_Init) return;
    this.m_Init = true;
    this.Init();
  }

  protected Init(): void {}

  /** Registers the handler for a push. It replaces the handler of any other model; tests that start with `startUi` then fail. */
  protected regNetMsg<Id extends number>(id: Id, handler: (data: PushOf<Id>) => void): void {
    server.AddHandler(id, handler, this);
  }

  /**
   * Sends a request. `onError` runs if the reply has an error or is empty, `onUnanswered` if there will be no reply. Use `ask` if something
   * is locked until the reply arrives.
   */
  Rpc<Id extends number>(
    id: Id,
    data?: FieldsOf<Id> | null,
    onResult?: (reply: ReplyOf<Id>) => void,
    // biome-ignore lint/suspicious/noExplicitAny: an error's text, or whatever came in its place
    onError?: (error: any) => void,
    onUnanswered?: (why: Unanswered) => void,
  ): void {
    server.Rpc(id, data ?? null, onResult, this, onError, onUnanswered);
  }

  /**
   * Sends a request that the server may refuse. `done` receives a successful reply. `failed` runs if `result` is not 0, after an error, a
   * lost connection or a timeout: release there whatever waits for the reply. The player sees the reason. If `refusals` is `null`, `done`
   * receives every reply, whatever its `result`.
   *
   * Without `done`, a missing or empty reply is no error, because some servers send only a push. `failed` then still runs after 15 seconds
   * without a reply, but the player is told nothing.
   */
  ask<Id extends number, Texts extends Refusals | null = Refusals>(
    id: Id,
    fields: FieldsOf<Id> | null,
    refusals?: Texts,
    done?: (reply: Answered<Id, Texts>) => void,
    failed?: (why: Failure) => void,
  ): void {
    this.request(id, fields, refusals, done, failed, !!done);
  }

  /** Like `askOnce`, for requests that the game sends and repeats by itself. The player is not told why one of them failed. */
  askInBackground<Id extends number, Texts extends Refusals | null = Refusals>(
    id: Id,
    fields: FieldsOf<Id>,
    refusals?: Texts,
    done?: (reply: Answered<Id, Texts>) => void,
    failed?: (why: Failure) => void,
  ): boolean {
    return this.askLocked(id, id, fields, refusals, done, failed, () => {});
  }

  /** `isReplyDue`: a missing or empty reply is an error. */
  private request<Id extends number, Texts extends Refusals | null>(
    id: Id,
    fields: FieldsOf<Id> | null,
    refusals: Texts | undefined,
    done: ((reply: Answered<Id, Texts>) => void) | undefined,
    failed: ((why: Failure) => void) | undefined,
    isReplyDue: boolean,
    tell: (text: Wording) => void = tip,
  ): void {
    let isLost = false;
    const ended = awaitReply(isReplyDue);
    const answered = (reply: ReplyOf<Id>): void => {
      ended();
      // After a reconnection, the new player record shows whether the request succeeded.
      if (isLost) return;
      const { result = 0 } = reply as { result?: number };
      if (refusals === null || !result) {
        done?.call(this, reply as never);
        return;
      }
      const text = refusals?.[result];
      if (text) tell(text);
      failed?.call(this, 'refused');
    };
    const refused = (error?: { msg?: string }): void => {
      ended();
      if (!error && !isReplyDue) {
        done?.call(this, {} as never);
        return;
      }
      tell(error?.msg ?? '');
      failed?.call(this, 'refused');
    };
    const unanswered = (why: Unanswered): void => {
      ended();
      isLost = why === 'lost';
      // A lost connection has its own overlay, so no message is needed.
      if (!isLost && isReplyDue) tell(NO_ANSWER);
      failed?.call(this, why);
    };
    this.Rpc(id, fields, answered, refused, unanswered);
  }

  /**
   * Like `ask`, for requests that must not be sent twice at once. Returns false, without sending, while the previous one waits for its
   * reply. Without `done`, it waits only for a second, because some servers send only a push.
   */
  askOnce<Id extends number, Texts extends Refusals | null = Refusals>(
    id: Id,
    fields: FieldsOf<Id> | null,
    refusals?: Texts,
    done?: (reply: Answered<Id, Texts>) => void,
    failed?: (why: Failure) => void,
  ): boolean {
    return this.askLocked(id, id, fields, refusals, done, failed);
  }

  /**
   * Like `askOnce`, for lists whose rows do not depend on each other, such as claims and likes. Requests for other rows, which have other
   * fields, may be sent meanwhile.
   */
  askPerRow<Id extends number, Texts extends Refusals | null = Refusals>(
    id: Id,
    fields: FieldsOf<Id>,
    refusals?: Texts,
    done?: (reply: Answered<Id, Texts>) => void,
    failed?: (why: Failure) => void,
  ): boolean {
    return this.askLocked(rowKey(id, fields), id, fields, refusals, done, failed);
  }

  private askLocked<Id extends number, Texts extends Refusals | null>(
    key: RequestKey,
    id: Id,
    fields: FieldsOf<Id> | null,
    refusals?: Texts,
    done?: (reply: Answered<Id, Texts>) => void,
    failed?: (why: Failure) => void,
    tell?: (text: Wording) => void,
  ): boolean {
    const pending = GameModules.RepeatRpcBlockModel?.pending;
    if (pending?.has(key)) return false;
    pending?.add(key);
    // A late reply or the timer must not unlock the next request with this key.
    let isLocked = !!pending;
    const release = (): void => {
      if (isLocked) pending?.drop(key);
      isLocked = false;
    };
    const answered = (reply: Answered<Id, Texts>): void => {
      const take = (): void => done?.call(this, reply);
      if (isLocked) {
        isLocked = false;
        pending?.finish(key, take);
      } else take();
    };
    const ended = (why: Failure): void => {
      release();
      failed?.call(this, why);
    };
    const isReplyDue = !!done;
    this.request(id, fields, refusals, answered, ended, isReplyDue, tell);
    if (!isReplyDue) TimerManager.ins().doTimer(REPEAT_GUARD, 1, release, release);
    return true;
  }

  OnDayTimer(): void {}

  OnSocketClose(): void {}
}

/** Base of models that contribute to the player's attributes. The contribution is calculated on the first read after a change. */
export class OfferAttrSystem<T = unknown> extends BaseSystem {
  private needRefresh = true;
  private attrCache: T | null = null;

  getAttrCache(): T | null {
    if (this.needRefresh) {
      this.attrCache = this.calculateAllAttrs();
      this.needRefresh = false;
    }
    return this.attrCache;
  }

  setNeedRefresh(): void {
    this.needRefresh = true;
  }

  protected calculateAllAttrs(): T | null {
    return null;
  }
}
