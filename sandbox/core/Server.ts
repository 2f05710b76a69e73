import { randomBytes } from 'node:crypto';
import type { Tables } from '../../src/core/config/rows';
import { Accounts } from './Accounts';
import { Context, type Outbox, WorldContext } from './Context';
import { dayOf } from './days';
import type { Feature } from './Feature';
import { Game } from './Game';
import { HttpMessages } from './HttpMessages';
import type { Player, World } from './records';
import type { Store } from './Store';
import { Stores } from './Stores';
import type { Trouble } from './trouble';

export interface ServerOptions {
  features: Record<string, Feature>;
  /** Folder of the database. Without it all records live in memory. */
  dataDir?: string;
  /** Tables of the game by name. A test may provide only the rows and columns that it needs. */
  tables?: { readonly [name: string]: object | undefined };
  now?: () => number;
  random?: () => number;
  /** The address of the game server for clients. */
  address?: string;
  /** Minimum delay of replies in ms. The maximum is twice as long. */
  delay?: number;
  trouble?: Trouble;
  /** Simulates another server, which sends only what it must (`lean.ts`). Default: the environment variable LEAN. */
  lean?: boolean;
  /** All worlds are under maintenance. */
  maintenance?: boolean;
  /** Number of accounts that one address may create per minute. */
  newAccounts?: number;
}

type Step = (context: Context) => void;

const MOST_PLAYERS = 1000;
const LARGE_CORRECTION = 60_000;
const DIGITS = ' 一二三四五六七八九十';

/** The account server and the game server in one. It makes the decisions of the real servers with the simplest fair rules. */
export class Server {
  readonly stores: Stores;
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
  /** Simulated failures. Tests may change them at any time. */
  trouble: Trouble;
  readonly lean: boolean;
  private readonly clock: () => number;
  private readonly times: Store<{ latest: number }>;
  private latest: number;
  private ahead = 0;
  /** Time of the current step in ms. */
  private stepTime: number | undefined;
  /** Parts of features that have failed since their last success. */
  private readonly failing = new WeakSet<object>();
  /** World → the last second in which its seasons were up to date. */
  private readonly followed = new Map<number, number>();

  constructor(options: ServerOptions) {
    const { features, dataDir, tables = {}, now = Date.now, random = Math.random } = options;
    this.clock = now;
    this.random = random;
    this.tables = tables as Tables;
    this.address = options.address ?? '';
    this.delay = options.delay ?? 0;
    this.trouble = options.trouble ?? {};
    this.lean = options.lean ?? !!process.env.LEAN;
    this.stores = new Stores(dataDir);
    this.times = this.stores.of('times');
    this.latest = this.times.get('game')?.latest ?? 0;
    this.now();
    this.accounts = new Accounts(this.stores, () => this.now(), options.newAccounts);
    this.players = this.stores.of('players');
    this.worlds = this.stores.of('worlds');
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
    this.stores.keep();
  }

  // ---- time

  /**
   * Game time in ms. It never goes back, since rewards of a day or an event could then be claimed again. It stands still during a step, so
   * that no season ends between the check of the seasons and the step itself.
   */
  now(): number {
    if (this.stepTime !== undefined) return this.stepTime;
    const time = this.clock() + this.ahead;
    // If the system clock is set back slightly, game time pauses until it catches up. After a large change, it continues from its last
    // value.
    if (this.latest - time > LARGE_CORRECTION) this.ahead += this.latest - time;
    this.latest = Math.max(this.latest, time);
    return this.latest;
  }

  /** Stores game time, so that it does not go back between two runs of the server either. */
  keepTime(): void {
    this.attemptChange(() => void this.times.add('game', { latest: this.now() }));
  }

  /** Moves the clock forward, for tests and GM commands. */
  advance(ms: number): void {
    this.ahead += ms;
    this.game.tick();
    this.game.tellTime();
  }

  /** The number of days since the world opened. The opening day is 1. */
  today({ openedAt }: World): { serverRunDay: number; timeMS: number } {
    return { serverRunDay: dayOf(this.now()) - dayOf(openedAt) + 1, timeMS: this.now() };
  }

  // ---- worlds and players

  get newestWorld(): World {
    return this.worlds.values().reduce((newest, world) => (world.id > newest.id ? world : newest));
  }

  /** Stores what the players of all worlds share. */
  get oldestWorld(): World {
    return this.worlds.values().reduce((oldest, world) => (world.id < oldest.id ? world : oldest));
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

  /** All players of a world, read-only. Use `context.of` to change one. */
  playersOf({ id }: World): Player[] {
    return this.players.values().filter(({ world }) => world === id);
  }

  createPlayer(world: World, account: number): Player {
    const player = this.newRecord(world, randomBytes(12).toString('hex'), account);
    return this.players.add(player.id, player);
  }

  /** Creates a player record. Without an account it belongs to a bot and is not stored. */
  newRecord(world: World, id: string, account = 0): Player {
    const now = this.now();
    const player = { id, account, world: world.id, name: '', level: 1, createTime: now, day: dayOf(now) } as Player;
    this.prepare(player);
    return player;
  }

  removePlayer(player: Player): void {
    this.game.dismiss(player);
    this.attemptEach(player.id, 'removed');
    this.stores.change(() => this.players.remove(player.id));
  }

  private prepare(player: Player): void {
    for (const feature of this.features) feature.prepare?.(player, this);
  }

  // ---- steps of the game

  /** Runs a change as a transaction: all changes are stored and all messages sent, or none. */
  step(playerId: string, run: Step): void {
    const player = this.players.get(playerId)!;
    this.run(player.world, (outbox) => run(new Context(this, player, outbox)));
  }

  /** Like `step`, for a change to a whole world. */
  stepWorld({ id }: World, run: (context: WorldContext) => void): void {
    this.run(id, (outbox) => run(new WorldContext(this, id, outbox)));
  }

  /** Ends and begins the seasons that are due. Seasons change at full seconds, so one check per second is enough. */
  followSeasons(world: number): void {
    const second = Math.floor(this.now() / 1000);
    if (this.followed.get(world) === second) return;
    // Set before, since the check consists of steps, too. After an error, the next step tries again.
    this.followed.set(world, second);
    const parts = this.features.flatMap(({ seasons }) => seasons ?? []);
    if (!this.attemptAll((step) => this.stepWorld(this.worlds.get(world)!, step), parts)) this.followed.delete(world);
  }

  private run(world: number, step: (outbox: Outbox) => void): void {
    const before = this.stepTime;
    this.stepTime = this.now();
    try {
      this.followSeasons(world);
      this.store(step);
    } finally {
      this.stepTime = before;
    }
  }

  private store(step: (outbox: Outbox) => void): void {
    const outbox: Outbox = new Map();
    const packets = this.stores.change(() => {
      step(outbox);
      return [...outbox].map(([connection, messages]) => [connection, connection.packets(messages)] as const);
    });
    for (const [connection, bytes] of packets) for (const packet of bytes) connection.send(packet);
  }

  /** Like `step`, but logs errors instead of throwing them. */
  attempt(playerId: string, run: Step): void {
    this.attemptAll((step) => this.step(playerId, step), [run]);
  }

  /** Like `attempt`, for a change outside a player's step. */
  attemptChange(run: () => void): void {
    this.attemptAll<void>((step) => this.stores.change(step), [run]);
  }

  /**
   * Runs the code of several features as one step, since each step costs a transaction. If one fails, each runs again in its own step, so
   * that the others take effect. The failing one keeps its own step until it succeeds. Returns whether all have succeeded.
   */
  private attemptAll<Who>(
    step: (run: (context: Who) => void) => void,
    parts: readonly ((context: Who) => void)[],
  ): boolean {
    const steady = parts.filter((part) => !this.failing.has(part));
    let single = parts.filter((part) => this.failing.has(part));
    try {
      step((context) => {
        for (const part of steady) part(context);
      });
    } catch {
      single = [...parts];
    }
    for (const part of single)
      try {
        step(part);
        this.failing.delete(part);
      } catch (error) {
        console.error(error);
        this.failing.add(part);
      }
    return !single.some((part) => this.failing.has(part));
  }

  /** Calls a hook such as `tick` of every feature for a player. */
  attemptEach(playerId: string, moment: 'tick' | 'entered' | 'removed'): void {
    this.attemptAll(
      (step) => this.step(playerId, step),
      this.features.flatMap((feature) => feature[moment] ?? []),
    );
  }

  /** Called every second to update a world. */
  tickWorld(world: World): void {
    this.attemptAll(
      (step) => this.stepWorld(world, step),
      this.features.flatMap(({ tickWorld }) => tickWorld ?? []),
    );
  }

  /** Merges the objects that all features return for a player. */
  gather(playerId: string, ask: (feature: Feature, context: Context) => object | undefined): Record<string, unknown> {
    const answers = new Map<Feature, object | undefined>();
    const parts = this.features.map((feature) => (context: Context) => {
      answers.set(feature, undefined);
      answers.set(feature, ask(feature, context));
    });
    this.attemptAll((step) => this.step(playerId, step), parts);
    const all: Record<string, unknown> = {};
    for (const answer of answers.values())
      for (const [name, part] of Object.entries(answer ?? {}))
        all[name] = Object.hasOwn(all, name) ? Object.assign({}, all[name], part) : part;
    return all;
  }

  /** Closes the database, so that another server can open it. No requests are possible afterwards. */
  close(): void {
    this.stores.disk?.close();
  }
}
