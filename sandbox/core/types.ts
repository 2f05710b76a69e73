import type { Rows } from '../../tools/build/gather';
import type { Server } from './Server';

// biome-ignore lint/suspicious/noExplicitAny: each message has its own fields
export type Fields = any;

export interface Account {
  id: number;
  name: string;
  salt: string;
  hash: string;
  isGM: boolean;
  created: number;
  /** Years; 0 is not verified. */
  age: number;
  bindPhone?: string;
}

/** What the server keeps of one player. Each feature has a part of its own in it. */
export interface Player {
  id: string;
  account: number;
  name: string;
  level: number;
  exp: number;
  createTime: number;
  /** The server day of the last visit, for what begins anew every day. */
  day: number;
  items: Record<number, number>;
  [feature: string]: Fields;
}

/** What a handler can use. The player is the one of the connection, whatever a message says. */
export interface Context {
  server: Server;
  player: Player;
  now: number;
  /** Tells this player something. */
  push(id: number, data: object): void;
  tables: Record<string, Rows>;
  random(): number;
}

/** A request that the rules refuse. The client gets it as an error. */
export class Refusal extends Error {}

export type RequestHandler = (context: Context, fields: Fields) => object | undefined;
export interface HttpContext {
  server: Server;
  account: Account | undefined;
  now: number;
}
export type HttpHandler = (context: HttpContext, fields: Fields) => object | Promise<object>;

/** What a feature answers, and what it adds to a player. */
export interface SandboxFeature {
  requests?: Record<number, RequestHandler>;
  http?: Record<number, HttpHandler>;
  /** Runs for a new player, and for one whose record is older than the feature. */
  prepare?(player: Player, context: { tables: Record<string, Rows>; now: number }): void;
  /** Adds the feature's part to what the client learns at login. */
  login?(context: Context): object;
  /** Runs after the login record was sent. */
  entered?(context: Context): void;
  /** Runs once for each new day of a player. */
  newDay?(context: Context): void;
  /** Runs every second while the player is there. */
  tick?(context: Context): void;
  /** A line of the GM console; true when it was meant for this feature. */
  gm?(context: Context, words: string[]): boolean;
}
