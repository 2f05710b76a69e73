import { chanceFrom } from '../../sandbox/chance';
import { Context } from '../../sandbox/core/Context';
import type { Reply } from '../../sandbox/core/Feature';
import { BUSY } from '../../sandbox/core/Game';
import type { Player } from '../../sandbox/core/records';
import { Server } from '../../sandbox/core/Server';
import { features } from '../../sandbox/features';
import { countOf } from '../../sandbox/items/counts';
import { TestPlayer } from '../../sandbox/testing/TestPlayer';
import type { System } from '../../src/core/ids';
import type { FieldsOf, ReplyOf, RequestId, RequestName } from '../../src/net/protocol/messages';
import type { World } from '../../tools/build/gather';

export const [MINUTE, HOUR, DAY] = [60_000, 3_600_000, 86_400_000];
/** Midnight before the first visit. */
const START = Date.parse('2027-03-10T00:00:00+08:00');
const FIRST_HOUR = 10;
/** Time in ms between two ticks of the server, while the player is online and while he is away. */
const [ONLINE, AWAY] = [10_000, HOUR];
/** Longest time in ms before a refused request is repeated. */
const MOST_PATIENCE = HOUR / 2;

type Ids = typeof RequestId;
/** The form of a reply that is not a refusal. */
type Accepted<Answer> = Answer extends { result: infer Result } ? (0 extends Result ? Answer : never) : Answer;

/** Days on which a request succeeded, and the reason of its last refusal. */
export interface Deeds {
  days: Set<number>;
  refusal?: string;
}

/** A player of the local server who does everything with the game's own requests. The simulated time advances with his actions. */
export class Gamer {
  now = START + FIRST_HOUR * HOUR;
  readonly server: Server;
  readonly texts: World['texts'];
  /** Requests and their results, by label. */
  readonly deeds = new Map<string, Deeds>();
  /** Errors of the server, with the day. */
  readonly errors = new Map<string, number>();
  /** Called after each successful request. */
  watch = (): void => {};
  /** Time in ms that he has spent playing. */
  played = 0;
  private ticked = this.now;
  private client!: TestPlayer;
  private id = '';
  private readonly pauses = new Map<string, { times: number; until: number }>();

  constructor(world: World, seed: number) {
    this.server = new Server({ features, tables: world.tables, now: () => this.now, random: chanceFrom(seed) });
    this.texts = world.texts;
  }

  async enter(): Promise<void> {
    this.client = await TestPlayer.enter(this.server);
    this.id = this.client.player.id;
    this.pauses.clear();
    this.server.game.tick();
  }

  /** Logs out until an hour of a day. Days are counted from 1. */
  sleepUntil(day: number, hour: number): void {
    const end = START + (day - 1) * DAY + hour * HOUR;
    this.client.leave();
    while (this.now < end) {
      this.now = Math.min(end, this.now + AWAY);
      this.server.game.tick();
    }
    this.ticked = this.now;
  }

  get day(): number {
    return this.dayOf(this.now);
  }

  dayOf(time: number): number {
    return Math.floor((time - START) / DAY) + 1;
  }

  /** The player's record. For reading only. */
  get player(): Player {
    return this.server.players.get(this.id)!;
  }

  get tables() {
    return this.server.tables;
  }

  get context(): Context {
    return new Context(this.server, this.player, new Map());
  }

  has(system: System): boolean {
    return this.player.unlock.unlocked.includes(system);
  }

  count(item: number): number {
    return countOf(this.context, item);
  }

  nameOf(item: number): string {
    return this.texts[this.tables.AssetsConfig?.[item]?.name ?? 0] ?? String(item);
  }

  /** Spends time, for example watching a fight. The server continues meanwhile. */
  wait(seconds: number): void {
    this.now += seconds * 1000;
    this.played += seconds * 1000;
    for (; this.ticked + ONLINE <= this.now; this.ticked += ONLINE) this.server.game.tick();
  }

  /**
   * Sends a request that takes a person some seconds. Returns undefined if it is refused; the same request then pauses for a growing time.
   * The label distinguishes requests of the same name in the report.
   */
  ask<Name extends RequestName>(
    name: Name,
    fields = {} as FieldsOf<Ids[Name]>,
    seconds = 1,
    label: string = name,
  ): Accepted<ReplyOf<Ids[Name]>> | undefined {
    const key = name + JSON.stringify(fields);
    const { times = 0, until = 0 } = this.pauses.get(key) ?? {};
    if (until > this.now) return undefined;
    const { reply, refusal } = this.send(name, fields as object);
    if (refusal) {
      this.failed(label, refusal);
      this.pauses.set(key, { times: times + 1, until: this.now + Math.min(MOST_PATIENCE, MINUTE * 2 ** times) });
      return undefined;
    }
    this.pauses.delete(key);
    this.succeeded(label);
    this.wait(seconds);
    this.watch();
    return reply ?? {};
  }

  private deedsOf(label: string): Deeds {
    const deeds = this.deeds.get(label) ?? { days: new Set() };
    this.deeds.set(label, deeds);
    return deeds;
  }

  /** Notes a success of today. */
  succeeded(label: string): void {
    this.deedsOf(label).days.add(this.day);
  }

  failed(label: string, reason: string): void {
    this.deedsOf(label).refusal = reason;
  }

  private send(name: RequestName, fields: object): { reply?: Reply; refusal?: string } {
    this.client.forget();
    try {
      const reply = this.client.ask(name, fields);
      // In some replies, `result` is an object and does not mean a refusal.
      return typeof reply?.result === 'number' && reply.result ? { refusal: `result ${reply.result}` } : { reply };
    } catch (error) {
      const { message } = error as Error;
      if (message === BUSY) this.errors.set(`${name} ${JSON.stringify(fields)}`, this.day);
      return { refusal: message };
    }
  }

  /** Repeats a step until it fails, at most `most` times. */
  repeat(most: number, step: () => unknown): void {
    for (let i = 0; i < most && step(); i++);
  }
}
