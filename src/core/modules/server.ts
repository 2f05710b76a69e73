// biome-ignore lint/suspicious/noExplicitAny: each message has its own data
export type Handler = (data: any) => void;

/** What systems need of the connection to the game server. */
export interface ServerLink {
  AddHandler(id: number, handler: Handler, owner: unknown): void;
  Rpc(id: number, data: object | null, onResult?: Handler, owner?: unknown, onError?: Handler): void;
}

/**
 * The connection, whoever provides it. Handlers that are named before there is one are handed over when it comes.
 */
class Server implements ServerLink {
  private link: ServerLink | undefined;
  private early: [number, Handler, unknown][] = [];

  connectThrough(link: ServerLink): void {
    this.link = link;
    for (const [id, handler, owner] of this.early) link.AddHandler(id, handler, owner);
    this.early = [];
  }

  AddHandler(id: number, handler: Handler, owner: unknown): void {
    if (this.link) this.link.AddHandler(id, handler, owner);
    else this.early.push([id, handler, owner]);
  }

  Rpc(id: number, data: object | null, onResult?: Handler, owner?: unknown, onError?: Handler): void {
    if (this.link) this.link.Rpc(id, data, onResult, owner, onError);
    else onError?.call(owner, undefined);
  }
}

export const server = new Server();
