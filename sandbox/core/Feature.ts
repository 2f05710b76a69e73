import type { Posts } from '../../src/net/http/messages';
import type { Answer, HttpName, RequestName, UncheckedFields } from '../../src/net/protocol/messages';
import type { Context, WorldContext } from './Context';
import type { Account, Player, World } from './records';
import type { Server } from './Server';

/** What somebody has sent may hold anything. It is read with `whole`, `text` and `ids`. */
export type Fields = { readonly [name: string]: unknown };

// biome-ignore lint/suspicious/noExplicitAny: each message has its own
export type Reply = any;

/** What somebody has bought of a shop's entry. */
export interface Purchase {
  shopId: number;
  count: number;
  /** In yuan; 0 for what costs items or nothing. */
  paid: number;
}

/** A request that the rules refuse. The client gets it as an error; with a record instead of a text, as an ordinary reply. */
export class Refusal extends Error {
  constructor(readonly answer: string | object) {
    super(typeof answer === 'string' ? answer : JSON.stringify(answer));
  }
}

/** Answers at once, never with a promise: what a handler changes is kept when it returns, and undone when it throws. */
export type RequestHandler<Name extends RequestName = RequestName> = (
  context: Context,
  fields: UncheckedFields<Name>,
) => (Answer<Name> & { then?: never }) | undefined;

/** Whoever changes a player here does it in a `server.step`. */
export interface HttpContext {
  server: Server;
  now: number;
  /** The address from which the message came. */
  from: string;
}
export type HttpHandler<Who, Name extends HttpName = HttpName> = (
  context: HttpContext & { account: Who },
  fields: { readonly [Field in keyof Parameters<Posts[Name]>[0]]?: unknown },
) => ReturnType<Posts[Name]> | Promise<ReturnType<Posts[Name]>>;

type GmCommand = (context: Context, ...words: string[]) => void;

/** What a feature answers, and what it adds to a player. The features' order means nothing. */
export interface Feature {
  /** Gives a record its part: a new player's, a bot's, or one that is older than the feature. */
  prepare?(player: Player, server: Server): void;
  prepareWorld?(world: World, server: Server): void;
  /** What the client learns at login. Members of the same name are joined. */
  record?(context: Context): object;
  /** Runs when the client has the player's record: what else it must be told. */
  entered?(context: Context): void;
  /** What others see of a player on maps and in lists. */
  looks?(player: Player): object;
  /** What only his detail window shows. */
  details?(context: Context): object;
  /** What it adds to his attributes. */
  attributes?(context: Context): Record<string, number>;
  /** Gives somebody whom nobody plays what people of his level have. The same numbers come from `chance` each time. */
  settle?(context: Context, chance: () => number): void;
  /** Begins a player's new day. The answer is the feature's part of the message that tells him. */
  newDay?(context: Context): object | undefined;
  /** Runs about every second for each player who is there. */
  tick?(context: Context): void;
  /** The same for each world, also when nobody is there. What is due is found by comparing times: the server may have slept. */
  tickWorld?(context: WorldContext): void;
  /** What unlock conditions ask for, by their type. */
  measures?: Record<number, (context: Context) => number>;
  /**
   * Runs in the same step after any request of the player was answered, also by a reply that refuses. What was done is read
   * from the reply, never from what was asked.
   */
  answered?(context: Context, name: RequestName, fields: Fields, reply: Reply): void;
  /** Runs in the same step after the player has bought something. */
  bought?(context: Context, purchase: Purchase): void;
  requests?: { [Name in RequestName]?: RequestHandler<Name> };
  /** Messages of the account server, for those who are logged in. */
  http?: { [Name in HttpName]?: HttpHandler<Account, Name> };
  /** Those that anybody may send. */
  openHttp?: { [Name in HttpName]?: HttpHandler<undefined, Name> };
  /** What is asked for the hosts' own services, by its path. Whoever asks may be anybody. */
  plain?: Record<string, (context: HttpContext, fields: Fields) => object>;
  /** Words of the GM console, with what follows them on the line. */
  gm?: Record<string, GmCommand>;
  /** Those that everybody may say. */
  openGm?: Record<string, GmCommand>;
}
