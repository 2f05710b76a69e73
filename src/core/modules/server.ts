import type { FieldsOf, PushOf, ReplyOf } from '../../net/protocol/messages';

// biome-ignore lint/suspicious/noExplicitAny: each message has its own data
export type Handler = (data: any) => void;

/** Why a request gets no reply: connection lost, or timeout. */
export type Unanswered = 'lost' | 'silent';

/** The methods of the game connection that models use. */
export interface ServerLink {
  AddHandler<Id extends number>(id: Id, handler: (data: PushOf<Id>) => void, owner: unknown): void;
  Rpc<Id extends number>(
    id: Id,
    data: FieldsOf<Id> | null,
    onResult?: (reply: ReplyOf<Id>) => void,
    owner?: unknown,
    onError?: Handler,
    onUnanswered?: (why: Unanswered) => void,
  ): void;
  /** Registers listeners for a lost and for a restored connection. */
  setOnClose(listener: () => void, owner: unknown): void;
  setOnConnected(listener: () => void, owner: unknown): void;
}

/** Placeholder for the game connection. Stores registrations until the real connection exists, then passes them on. */
class Server implements ServerLink {
  private link: ServerLink | undefined;
  private early: ((link: ServerLink) => void)[] = [];

  connectThrough(link: ServerLink): void {
    this.link = link;
    for (const register of this.early) register(link);
    this.early = [];
  }

  private with(register: (link: ServerLink) => void): void {
    if (this.link) register(this.link);
    else this.early.push(register);
  }

  AddHandler<Id extends number>(id: Id, handler: (data: PushOf<Id>) => void, owner: unknown): void {
    this.with((link) => link.AddHandler(id, handler, owner));
  }

  setOnClose(listener: () => void, owner: unknown): void {
    this.with((link) => link.setOnClose(listener, owner));
  }

  setOnConnected(listener: () => void, owner: unknown): void {
    this.with((link) => link.setOnConnected(listener, owner));
  }

  Rpc<Id extends number>(
    id: Id,
    data: FieldsOf<Id> | null,
    onResult?: (reply: ReplyOf<Id>) => void,
    owner?: unknown,
    onError?: Handler,
    onUnanswered?: (why: Unanswered) => void,
  ): void {
    if (this.link) this.link.Rpc(id, data, onResult, owner, onError, onUnanswered);
    else onError?.call(owner, undefined);
  }
}

export const server = new Server();
