import type { Posts } from '../../src/net/http/messages';
import type { Answer, HttpName, RequestName, UncheckedFields } from '../../src/net/protocol/messages';
import type { PlayerInfo } from '../../src/role/player/PlayerInfoModel';
import type { Context, WorldContext } from './Context';
import type { Account, Player, World } from './records';
import type { Server } from './Server';

/** Fields of a message from the client, unchecked. Read them with `whole`, `text` and `ids`. */
export type Fields = { readonly [name: string]: unknown };

// biome-ignore lint/suspicious/noExplicitAny: each message has its own
export type Reply = any;

/** A purchase of a shop entry. */
export interface Purchase {
  shopId: number;
  count: number;
  /** Price in yuan; 0 if it was free or paid with items. */
  paid: number;
  /** Time in ms at which the player ordered it. The payment can complete after midnight or after the end of an event. */
  at: number;
}

/** Thrown to refuse a request according to the rules. The client gets an error for a text, or an ordinary reply for an object. */
export class Refusal extends Error {
  constructor(readonly answer: string | object) {
    super(typeof answer === 'string' ? answer : JSON.stringify(answer));
  }
}

/** Handles a request and returns its reply immediately, not a promise. Changes are stored when it returns, and undone when it throws. */
export type RequestHandler<Name extends RequestName = RequestName> = (
  context: Context,
  fields: UncheckedFields<Name>,
) => (Answer<Name> & { then?: never }) | undefined;

/** Context of an HTTP request. Use `server.step` to change a player. */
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

/** Everything that a feature adds to the server. The order of features does not matter. */
export interface Feature {
  /** Adds the feature's part to a record: of a new player, a bot, or an old record without this part. */
  prepare?(player: Player, server: Server): void;
  prepareWorld?(world: World, server: Server): void;
  /** Data for the client at login. Members of the same name are merged. */
  record?(context: Context): { [Part in keyof PlayerInfo]?: Partial<PlayerInfo[Part]> };
  /** Runs after the client has received the player's record, to send further messages. */
  entered?(context: Context): void;
  /** Data that other players see on maps and in lists. */
  looks?(player: Player, now: number): object;
  /** Additional data for the player's detail window. */
  details?(context: Context): object;
  /** Bonus to the player's attributes. */
  attributes?(context: Context): Record<string, number>;
  /** Gives a bot possessions that fit its level. `chance` returns the same numbers each time. */
  settle?(context: Context, chance: () => number): void;
  /**
   * Starts a new day for a player. Returns the feature's part of the new-day message, which only older features have. New features use
   * `context.push` instead and return nothing.
   */
  newDay?(context: Context): object | undefined;
  /** Runs about once per second for each online player. */
  tick?(context: Context): void;
  /**
   * Ends and begins what is due at a time: seasons, days of a ranking, events. Runs in each second before anything else, also before requests
   * and logins. So nobody acts in a new season until the old one is rewarded. The times must be full seconds.
   */
  seasons?(context: WorldContext): void;
  /**
   * Runs about once per second for each world, even without players. Compare times to find what is due, since the server may have been off.
   */
  tickWorld?(context: WorldContext): void;
  /** Called before a player is deleted, so that he leaves everything in which other players would meet him: rooms, wars, ranks. */
  removed?(context: Context): void;
  /** Values for unlock conditions, by condition type. */
  measures?: Record<number, (context: Context) => number>;
  /**
   * Called in the same step after any request of the player, also if the reply is a refusal. Read the result from the reply, never from the
   * request.
   */
  answered?(context: Context, name: RequestName, fields: Fields, reply: Reply): void;
  /** Runs in the same step after the player has bought something. */
  bought?(context: Context, purchase: Purchase): void;
  requests?: { [Name in RequestName]?: RequestHandler<Name> };
  /** Account server messages that require a login. */
  http?: { [Name in HttpName]?: HttpHandler<Account, Name> };
  /** Account server messages without a login. */
  openHttp?: { [Name in HttpName]?: HttpHandler<undefined, Name> };
  /** Requests to the hosts' own services, by path. They are not authenticated. */
  plain?: Record<string, (context: HttpContext, fields: Fields) => object>;
  /** GM console commands, called with the rest of the line. */
  gm?: Record<string, GmCommand>;
  /** Console commands without a permission check. */
  openGm?: Record<string, GmCommand>;
}
