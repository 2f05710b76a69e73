import type { FieldsOf, PushOf, ReplyOf } from '../../net/protocol/messages';
import { tip, type Wording } from '../text/words';
import { BaseClass } from './BaseClass';
import { GameModules } from './GameModules';
import { server, type Unanswered } from './server';

/** Result code → message for the player: `{ 1: SOLD_OUT, 2: () => say('还没到时间') }`. */
type Refusals = Readonly<Record<number, Wording | undefined>>;
/** Why a request failed. Only after `refused` is it certain that the server has not executed it. */
export type Failure = 'refused' | Unanswered;
/** Type of the reply when the request succeeded. */
type Accepted<Reply> = Reply extends { result: infer Result } ? (0 extends Result ? Reply : never) : Reply;

const NO_ANSWER = 30030072; // 网络连接失败，请稍后再试
const [DONE, IN_FLIGHT] = [1, 2];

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

  /** Registers the handler for a push. */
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
   */
  ask<Id extends number>(
    id: Id,
    fields: FieldsOf<Id> | null,
    refusals: null,
    done?: (reply: ReplyOf<Id>) => void,
    failed?: (why: Failure) => void,
  ): void;
  ask<Id extends number>(
    id: Id,
    fields: FieldsOf<Id> | null,
    refusals?: Refusals,
    done?: (reply: Accepted<ReplyOf<Id>>) => void,
    failed?: (why: Failure) => void,
  ): void;
  ask<Id extends number>(
    id: Id,
    fields: FieldsOf<Id> | null,
    refusals: Refusals | null = {},
    done?: (reply: never) => void,
    failed?: (why: Failure) => void,
  ): void {
    let isLost = false;
    const answered = (reply: ReplyOf<Id>): void => {
      // After a reconnection, the new player record shows whether the request succeeded.
      if (isLost) return;
      const { result = 0 } = reply as { result?: number };
      if (!refusals || !result) {
        done?.call(this, reply as never);
        return;
      }
      const text = refusals[result];
      if (text) tip(text);
      failed?.call(this, 'refused');
    };
    const refused = (error?: { msg?: string }): void => {
      tip(error?.msg ?? '');
      failed?.call(this, 'refused');
    };
    const unanswered = (why: Unanswered): void => {
      isLost = why === 'lost';
      // A lost connection has its own overlay, so no message is needed.
      if (!isLost) tip(NO_ANSWER);
      failed?.call(this, why);
    };
    this.Rpc(id, fields, answered, refused, unanswered);
  }

  /**
   * Like `ask`, for requests that must not be sent twice at once. Returns false, without sending, while the previous one waits for its
   * reply.
   */
  askOnce<Id extends number>(
    id: Id,
    fields: FieldsOf<Id> | null,
    refusals: null,
    done?: (reply: ReplyOf<Id>) => void,
    failed?: (why: Failure) => void,
  ): boolean;
  askOnce<Id extends number>(
    id: Id,
    fields: FieldsOf<Id> | null,
    refusals?: Refusals,
    done?: (reply: Accepted<ReplyOf<Id>>) => void,
    failed?: (why: Failure) => void,
  ): boolean;
  askOnce<Id extends number>(
    id: Id,
    fields: FieldsOf<Id> | null,
    refusals: Refusals | null = {},
    done?: (reply: never) => void,
    failed?: (why: Failure) => void,
  ): boolean {
    const { RepeatRpcBlockModel: block } = GameModules;
    if (block?.checkRpc(id) === false) return false;
    block?.setRpcRecord(id, IN_FLIGHT);
    const release = (): void => block?.setRpcRecord(id, DONE);
    const answered = (reply: ReplyOf<Id>): void => {
      release();
      done?.call(this, reply as never);
    };
    const ended = (why: Failure): void => {
      release();
      failed?.call(this, why);
    };
    this.ask(id, fields, refusals as null, answered, ended);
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
