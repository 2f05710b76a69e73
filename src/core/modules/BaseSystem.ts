import type { FieldsOf, PushOf, ReplyOf } from '../../net/protocol/messages';
import { BaseClass } from './BaseClass';
import { GameModules } from './GameModules';
import { server } from './server';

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

  /** Sends a request. `onError` runs when the answer carries an error or nothing. */
  Rpc<Id extends number>(
    id: Id,
    data?: FieldsOf<Id> | null,
    onResult?: (reply: ReplyOf<Id>) => void,
    // biome-ignore lint/suspicious/noExplicitAny: an error's text, or whatever came in its place
    onError?: (error: any) => void,
  ): void {
    server.Rpc(id, (data as object | null) ?? null, onResult, this, onError);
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
