import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';
import { join } from 'node:path';
import { ByteArray } from '../../src/engine/bytes/ByteArray';
import { bin2json, json2bin } from '../../src/launcher/json';
import { deflate, inflate } from '../../src/launcher/zlib';
import { type Message, pack, packBatch, unpack } from '../../src/net/protocol/packet';
import type { Rows } from '../../tools/build/gather';
import { Store } from './store';
import { type Account, type Context, type Fields, type Player, Refusal, type SandboxFeature } from './types';

const DAY = 86_400_000;
/** Days begin at midnight in UTC+8. */
const ZONE = 8 * 3_600_000;
export const dayOf = (ms: number): number => Math.floor((ms + ZONE) / DAY);

const MOST_BYTES = 256 * 1024;
/** So many messages a second are a player's; more are not answered. */
const MOST_MESSAGES = 200;

export interface ServerOptions {
  /** Where the records lie; without it they live in memory. */
  dataDir?: string;
  tables?: Record<string, Rows>;
  features: SandboxFeature[];
  now?: () => number;
  random?: () => number;
  /** The address under which the game server is reached. */
  address?: string;
}

/** One client on the line. `send` and `close` are its wire. */
export class Connection {
  player: Player | undefined;
  private second = 0;
  private count = 0;

  constructor(
    readonly send: (bytes: Uint8Array<ArrayBuffer>) => void,
    readonly close: () => void,
  ) {}

  /** False when the client talks too fast. */
  allow(now: number): boolean {
    const second = Math.floor(now / 1000);
    if (second !== this.second) this.count = 0;
    this.second = second;
    return ++this.count <= MOST_MESSAGES;
  }

  push(id: number, data: object): void {
    this.send(id > 0xffff ? packBatch([{ tag: id, msgUid: 0, data }]) : pack(id, 0, data));
  }
}

/** The account server and the game server in one: it decides what the real ones would decide, by the simplest honest rule. */
export class Server {
  readonly accounts: Store<Account>;
  readonly players: Store<Player>;
  readonly tables: Record<string, Rows>;
  readonly features: SandboxFeature[];
  readonly now: () => number;
  readonly random: () => number;
  address: string;
  /** Set by a test or an operator: nobody gets in. */
  full = false;
  readonly openedAt: number;
  private readonly sessions = new Map<string, number>();
  private readonly online = new Map<number, Connection>();

  constructor({ dataDir, tables = {}, features, now = Date.now, random = Math.random, address = '' }: ServerOptions) {
    this.accounts = new Store(dataDir && join(dataDir, 'accounts'));
    this.players = new Store(dataDir && join(dataDir, 'players'));
    this.tables = tables;
    this.features = features;
    this.now = now;
    this.random = random;
    this.address = address;
    const first = Math.min(now(), ...this.accounts.values().map((account) => account.created));
    this.openedAt = first;
  }

  /** The opening day is day 1. */
  get serverDay(): number {
    return dayOf(this.now()) - dayOf(this.openedAt) + 1;
  }

  // ---- accounts

  createAccount(name: string, password: string): Account {
    if (this.accounts.has(name)) throw new Refusal('账号已存在');
    const salt = randomBytes(16).toString('hex');
    const id = 10001 + this.accounts.values().length;
    const account: Account = { id, name, salt, hash: hash(password, salt), isGM: false, created: this.now(), age: 30 };
    this.accounts.save(name, account);
    return account;
  }

  checkPassword(name: string, password: string): Account | undefined {
    const account = this.accounts.get(name);
    // An unknown name takes as long as a wrong password.
    const wanted = Buffer.from(account?.hash ?? hash('', 'none'), 'hex');
    const given = Buffer.from(hash(password, account?.salt ?? 'none'), 'hex');
    return timingSafeEqual(wanted, given) ? account : undefined;
  }

  startSession(account: Account): string {
    for (const [token, id] of this.sessions) if (id === account.id) this.sessions.delete(token);
    const token = randomBytes(24).toString('hex');
    this.sessions.set(token, account.id);
    return token;
  }

  accountOf(userId: unknown, token: unknown): Account | undefined {
    const id = this.sessions.get(String(token));
    return id !== undefined && id === userId ? this.accounts.values().find((account) => account.id === id) : undefined;
  }

  // ---- HTTP messages

  /** Answers the body of one message; a bad one is an error. */
  async http(bytes: Uint8Array<ArrayBuffer>): Promise<Uint8Array<ArrayBuffer>> {
    const body = new ByteArray(bytes);
    const id = body.readInt32();
    const length = body.readInt32();
    if (length > MOST_BYTES) throw new Refusal('too large');
    const fields = bin2json(inflate(body.readBytes()));
    const reply = await this.answerHttp(id, fields);
    return deflate(json2bin({ ret: 0, errInfo: '', serverTime: this.now(), ...reply }));
  }

  private async answerHttp(id: number, fields: Fields): Promise<object> {
    const handler = this.features.map((feature) => feature.http?.[id]).find(Boolean);
    if (!handler) return {};
    try {
      return await handler(
        { server: this, account: this.accountOf(fields.userId, fields.userToken), now: this.now() },
        fields,
      );
    } catch (error) {
      if (!(error instanceof Refusal)) console.error(error);
      return { ret: 1, errInfo: error instanceof Refusal ? error.message : '服务器繁忙' };
    }
  }

  // ---- the game's connection

  receive(connection: Connection, bytes: Uint8Array<ArrayBuffer>): void {
    if (bytes.length > MOST_BYTES || !connection.allow(this.now())) {
      connection.close();
      return;
    }
    let messages: Message[];
    try {
      messages = unpack(bytes);
    } catch {
      connection.close();
      return;
    }
    for (const { tag, msgUid, data } of messages) this.request(connection, tag, msgUid, (data ?? {}) as Fields);
  }

  private request(connection: Connection, id: number, uid: number, fields: Fields): void {
    const handler = this.features.map((feature) => feature.requests?.[id]).find(Boolean);
    const { player } = connection;
    try {
      if (id === 1) connection.send(pack(1, uid, this.enter(connection, fields)));
      else if (!player) throw new Refusal('not logged in');
      else {
        const reply = handler?.(this.contextOf(connection, player), fields) ?? {};
        this.save(player);
        if (uid) connection.send(pack(id, uid, reply));
      }
      if (id === 1 && connection.player) this.entered(connection, connection.player);
    } catch (error) {
      if (!(error instanceof Refusal)) console.error(error);
      const err = { code: 1, msg: error instanceof Refusal ? error.message : 'error' };
      if (uid) connection.send(pack(id, uid, err, 4));
    }
  }

  contextOf(connection: Connection, player: Player): Context {
    return {
      server: this,
      player,
      now: this.now(),
      push: (id, data) => connection.push(id, data),
      tables: this.tables,
      random: this.random,
    };
  }

  save(player: Player): void {
    this.players.save(String(player.account), player);
  }

  /** The account check: who may play, and as whom. */
  private enter(connection: Connection, fields: Fields): object {
    const account = this.accountOf(fields.userid, fields.userToken);
    if (!account) return { result: 1 };
    if (this.full) return { result: 6 };
    const before = this.online.get(account.id);
    if (before && before !== connection) {
      before.push(8, {});
      before.player = undefined;
      before.close();
    }
    const known = this.players.get(String(account.id));
    const player = known ?? this.createPlayer(account);
    for (const feature of this.features) feature.prepare?.(player, { tables: this.tables, now: this.now() });
    connection.player = player;
    this.online.set(account.id, connection);
    this.save(player);
    const { id, createTime, name, level } = player;
    return { result: 0, playerId: id, newCreated: !known, createTime, name, level };
  }

  private createPlayer(account: Account): Player {
    const id = randomBytes(12).toString('hex');
    return {
      id,
      account: account.id,
      name: '',
      level: 1,
      exp: 0,
      createTime: this.now(),
      day: dayOf(this.now()),
      items: {},
    };
  }

  private entered(connection: Connection, player: Player): void {
    const context = this.contextOf(connection, player);
    connection.push(6, { serverRunDay: this.serverDay, timeMS: this.now() });
    this.checkDay(context);
    for (const feature of this.features) feature.entered?.(context);
    this.save(player);
  }

  private checkDay(context: Context): void {
    const today = dayOf(this.now());
    if (context.player.day === today) return;
    context.player.day = today;
    for (const feature of this.features) feature.newDay?.(context);
  }

  /** Called every second: what goes on by itself, and the new day when there is one. */
  tick(): void {
    for (const connection of this.online.values()) {
      const { player } = connection;
      if (!player) continue;
      for (const feature of this.features) feature.tick?.(this.contextOf(connection, player));
      if (player.day === dayOf(this.now())) continue;
      connection.push(6, { serverRunDay: this.serverDay, timeMS: this.now() });
      this.checkDay(this.contextOf(connection, player));
      this.save(player);
    }
  }

  disconnected(connection: Connection): void {
    const account = connection.player?.account;
    if (account !== undefined && this.online.get(account) === connection) this.online.delete(account);
  }
}

const hash = (password: string, salt: string): string => scryptSync(password, salt, 32).toString('hex');
