import type { FieldsOf, PushOf, ReplyOf } from '../../net/protocol/messages';
import { tip, type Wording } from '../text/words';
import { BaseClass } from './BaseClass';
import { GameModules } from './GameModules';
import { server, type Unanswered } from './server';

/** Result code → the words that say what it means: `{ 1: SOLD_OUT, 2: () => say('还没到时间') }`. */
type Refusals = Readonly<Record<number, Wording | undefined>>;
/** What is left of the possible replies when nothing was refused. */
type Accepted<Reply> = Reply extends { result: infer Result } ? (0 extends Result ? Reply : never) : Reply;

const NO_ANSWER = 30030072;
const [DONE, IN_FLIGHT] = [1, 2];

/** The base of every model: it hears the server's pushes, sends requests, and is told of day changes and lost connections. */
export class BaseSystem extends BaseClass {
  private m_Init = false;

  constructor() {
    super();
    GameModules.AllModule.push(this);
  }

  /** Runs `Init` once, when tables and all other systems are there. */
  InitConfig(): void {
    if (this.m_Init) return;
    this.m_Init = true;
    this.Init();
  }

  protected Init(): void {}

  /** Names who takes the server's pushes of this id. */
  protected regNetMsg<Id extends number>(id: Id, handler: (data: PushOf<Id>) => void): void {
    server.AddHandler(id, handler, this);
  }

  /**
   * Sends a request. `onError` runs when the answer carries an error or nothing, `onUnanswered` when none will come.
   * Whoever locks something until the answer takes `ask`.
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
   * Sends a request that may be refused. `done` takes the answer. `failed` runs instead when its `result` is not 0, after an
   * error, after a lost connection, and when the server says nothing: whatever waits for the answer is released there.
   * The player reads why. With `null` in place of the refusals every answer goes to `done`, whatever its `result`.
   */
  ask<Id extends number>(
    id: Id,
    fields: FieldsOf<Id> | null,
    refusals: null,
    done?: (reply: ReplyOf<Id>) => void,
    failed?: () => void,
  ): void;
  ask<Id extends number>(
    id: Id,
    fields: FieldsOf<Id> | null,
    refusals?: Refusals,
    done?: (reply: Accepted<ReplyOf<Id>>) => void,
    failed?: () => void,
  ): void;
  ask<Id extends number>(
    id: Id,
    fields: FieldsOf<Id> | null,
    refusals: Refusals | null = {},
    done?: (reply: never) => void,
    failed?: () => void,
  ): void {
    const tips = GameModules.UserTips;
    let isLost = false;
    const answered = (reply: ReplyOf<Id>): void => {
      // After a lost connection the player's record says what has become of it.
      if (isLost) return;
      const { result = 0 } = reply as { result?: number };
      if (!refusals || !result) {
        done?.call(this, reply as never);
        return;
      }
      const text = refusals[result];
      if (text) tip(text);
      failed?.call(this);
    };
    const refused = (error?: { msg?: string }): void => {
      tips?.showTips(error?.msg ?? '');
      failed?.call(this);
    };
    const unanswered = (why: Unanswered): void => {
      isLost = why === 'lost';
      // Of a lost connection the whole screen speaks.
      if (!isLost) tips?.showTipsByLangId(NO_ANSWER);
      failed?.call(this);
    };
    this.Rpc(id, fields, answered, refused, unanswered);
  }

  /** The same for what must not be sent again before it is answered. False when it is still under way. */
  askOnce<Id extends number>(
    id: Id,
    fields: FieldsOf<Id> | null,
    refusals: null,
    done?: (reply: ReplyOf<Id>) => void,
    failed?: () => void,
  ): boolean;
  askOnce<Id extends number>(
    id: Id,
    fields: FieldsOf<Id> | null,
    refusals?: Refusals,
    done?: (reply: Accepted<ReplyOf<Id>>) => void,
    failed?: () => void,
  ): boolean;
  askOnce<Id extends number>(
    id: Id,
    fields: FieldsOf<Id> | null,
    refusals: Refusals | null = {},
    done?: (reply: never) => void,
    failed?: () => void,
  ): boolean {
    const { RepeatRpcBlockModel: block } = GameModules;
    if (block?.checkRpc(id) === false) return false;
    block?.setRpcRecord(id, IN_FLIGHT);
    const release = (): void => block?.setRpcRecord(id, DONE);
    const answered = (reply: ReplyOf<Id>): void => {
      release();
      done?.call(this, reply as never);
    };
    const ended = (): void => {
      release();
      failed?.call(this);
    };
    this.ask(id, fields, refusals as null, answered, ended);
    return true;
  }

  OnDayTimer(): void {}

  OnSocketClose(): void {}
}

/** A system that adds to the player's attributes. What it offers is worked out when somebody reads it after a change. */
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
