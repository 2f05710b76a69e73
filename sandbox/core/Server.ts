import { randomBytes } from 'node:crypto';
import { join } from 'node:path';
import { Accounts } from './Accounts';
import type { Connection } from './Connection';
import { Context, type Outbox, WorldContext } from './Context';
import { dayOf } from './days';
import type { Feature } from './Feature';
import { Game } from './Game';
import { HttpMessages } from './HttpMessages';
import type { Player, World } from './records';
import { Store } from './Store';
import { finishStep, putInPlace } from './severalFiles';
import type { Trouble } from './trouble';

/** Rows by table and id, as `content/` has them. */
// biome-ignore lint/suspicious/noExplicitAny: each table has its own rows
export type Tables = Record<string, Record<string, any> | undefined>;

export interface ServerOptions {
  features: Record<string, Feature>;
  /** Where the records lie; without it they live in memory. */
  dataDir?: string;
  tables?: Tables;
  now?: () => number;
  random?: () => number;
  /** The address under which the game server is reached. */
  address?: string;
  /** So many ms an answer takes at least, and at most twice as long. */
  delay?: number;
  trouble?: Trouble;
  /** Whether all worlds are closed. */
  maintenance?: boolean;
}

type Step = (context: Context) => void;

const MOST_PLAYERS = 1000;
const DIGITS = ' 一二三四五六七八九十';

function report(run: () => void): void {
  try {
    run();
  } catch (error) {
    console.error(error);
  }
}

/** The account server and the game server in one: it decides what the real ones would decide, by the simplest honest rule. */
export class Server {
  readonly accounts: Accounts;
  readonly players: Store<Player>;
  readonly worlds: Store<World>;
  readonly features: Feature[];
  readonly tables: Tables;
  readonly random: () => number;
  readonly game: Game;
  readonly http: HttpMessages;
  address: string;
  delay: number;
  /** Where records of a kind lie; nowhere when all live in memory. */
  readonly folder: (name: string) => string | undefined;
  /** Messages that fail. A test may change it at any time. */
  trouble: Trouble;
  private readonly dataDir: string | undefined;
  private readonly clock: () => number;
  private ahead = 0;
  private securing: Promise<void> | undefined;

  constructor(options: ServerOptions) {
    const { features, dataDir, tables = {}, now = Date.now, random = Math.random } = options;
    const folder = (name: string) => dataDir && join(dataDir, name);
    if (dataDir) finishStep(dataDir);
    this.dataDir = dataDir;
    this.folder = folder;
    this.clock = now;
    this.random = random;
    this.tables = tables;
    this.address = options.address ?? '';
    this.delay = options.delay ?? 0;
    this.trouble = options.trouble ?? {};
    this.accounts = new Accounts(folder('accounts'), () => this.now());
    this.players = new Store(folder('players'));
    this.worlds = new Store(folder('worlds'));
    this.features = Object.values(features);
    this.game = new Game(this, features);
    this.http = new HttpMessages(this, features);
    for (const player of this.players.values()) {
      this.players.lend(player.id);
      this.prepare(player);
    }
    for (const world of this.worlds.values()) {
      this.worlds.lend(world.id);
      this.prepareWorld(world);
    }
    for (const id of [1, ...this.players.values().map(({ world }) => world)])
      if (!this.worlds.get(id)) this.openWorld(id);
    if (options.maintenance) for (const world of this.worlds.values()) world.closed = true;
    this.keep();
  }

  // ---- time

  now(): number {
    return this.clock() + this.ahead;
  }

  /** Puts the clock forward, for tests and for whoever wants to see tomorrow. */
  advance(ms: number): void {
    this.ahead += ms;
    this.game.tick();
    this.game.tellTime();
  }

  /** The day on which a world opens is its day 1. */
  today({ openedAt }: World): { serverRunDay: number; timeMS: number } {
    return { serverRunDay: dayOf(this.now()) - dayOf(openedAt) + 1, timeMS: this.now() };
  }

  // ---- worlds and players

  get newestWorld(): World {
    return this.worlds.values().reduce((newest, world) => (world.id > newest.id ? world : newest));
  }

  openWorld(id = this.newestWorld.id + 1): World {
    const world = { id, name: `云起${DIGITS[id] ?? id}区`, openedAt: this.now(), capacity: MOST_PLAYERS } as World;
    this.worlds.add(id, world);
    this.prepareWorld(world);
    return world;
  }

  private prepareWorld(world: World): void {
    for (const feature of this.features) feature.prepareWorld?.(world, this);
  }

  worldOf({ world }: Player): World {
    return this.worlds.get(world)!;
  }

  /** Everybody who plays in a world. To look at: who is changed goes through `context.of`. */
  playersOf({ id }: World): Player[] {
    return this.players.values().filter(({ world }) => world === id);
  }

  createPlayer(world: World, account: number): Player {
    const player = this.newRecord(world, randomBytes(12).toString('hex'), account);
    return this.players.add(player.id, player);
  }

  /** The record of somebody who begins. Without an account nobody plays him, and he is not kept. */
  newRecord(world: World, id: string, account = 0): Player {
    const now = this.now();
    const player = { id, account, world: world.id, name: '', level: 1, createTime: now, day: dayOf(now) } as Player;
    this.prepare(player);
    return player;
  }

  removePlayer(player: Player): void {
    this.game.dismiss(player);
    this.players.remove(player.id);
  }

  private prepare(player: Player): void {
    for (const feature of this.features) feature.prepare?.(player, this);
  }

  // ---- steps of the game

  /** One step of a player's game: all that it changes is kept and told, or nothing of it. */
  step(playerId: string, run: Step): void {
    this.run((outbox) => run(new Context(this, this.players.get(playerId)!, outbox)));
  }

  /** The same for a world. */
  stepWorld({ id }: World, run: (context: WorldContext) => void): void {
    this.run((outbox) => run(new WorldContext(this, id, outbox)));
  }

  private run(step: (outbox: Outbox) => void): void {
    const outbox: Outbox = new Map();
    let packets: [Connection, Uint8Array<ArrayBuffer>[]][];
    try {
      step(outbox);
      packets = [...outbox].map(([connection, messages]) => [connection, connection.packets(messages)]);
      this.keep();
    } catch (error) {
      this.undo();
      throw error;
    }
    for (const [connection, bytes] of packets) for (const packet of bytes) connection.send(packet);
  }

  /** A step that nobody waits for: when it fails it is reported, and the others go on. */
  attempt(playerId: string, run: Step): void {
    report(() => this.step(playerId, run));
  }

  /** Called every second: what goes on in a world by itself. */
  tickWorld(world: World): void {
    for (const { tickWorld } of this.features) if (tickWorld) report(() => this.stepWorld(world, tickWorld));
  }

  /** What all features say of one thing. Members of the same name are joined. */
  gather(playerId: string, ask: (feature: Feature, context: Context) => object | undefined): Record<string, unknown> {
    const all: Record<string, unknown> = {};
    for (const feature of this.features)
      this.attempt(playerId, (context) => {
        for (const [name, part] of Object.entries(ask(feature, context) ?? {}))
          all[name] = Object.hasOwn(all, name) ? Object.assign({}, all[name], part) : part;
      });
    return all;
  }

  keep(): void {
    const stores = [this.players, this.worlds];
    const paths = stores.flatMap((store) => store.write());
    putInPlace(this.dataDir, paths, () => {
      for (const store of stores) store.publish();
    });
  }

  /** Brings all records to the disk for good. Called every second; a slow disk is waited for. */
  secure(): Promise<void> {
    const all = async () => {
      for (const store of [this.accounts, this.players, this.worlds]) await store.secure();
      this.securing = undefined;
    };
    this.securing ??= all();
    return this.securing;
  }

  undo(): void {
    this.players.undo();
    this.worlds.undo();
  }
}
