import { BaseClass } from './BaseClass';
import { GameModules } from './GameModules';
import { type Handler, server } from './server';

// biome-ignore lint/suspicious/noExplicitAny: replies are whatever the request asked for
type Reply = (reply: any) => void;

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
  protected regNetMsg(id: number, handler: Handler): void {
    server.AddHandler(id, handler, this);
  }

  /** Sends a request. `onError` runs when the answer carries an error or nothing. */
  Rpc(id: number, data?: object | null, onResult?: Reply, onError?: Reply): void {
    server.Rpc(id, data ?? null, onResult, this, onError);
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
