import type { Tables } from '../../src/core/config/rows';
import { PushId, type PushName, type Told } from '../../src/net/protocol/messages';
import type { Message } from '../../src/net/protocol/packet';
import type { Connection } from './Connection';
import type { Player, World } from './records';
import type { Server } from './Server';

/** Messages that a step sends, by connection. They are sent when the step has succeeded. */
export type Outbox = Map<Connection, Message[]>;

/** Everything that code acting on a whole world can use. */
export class WorldContext {
  readonly now: number;
  readonly random: () => number;
  readonly tables: Tables;

  constructor(
    readonly server: Server,
    readonly worldId: number,
    protected readonly outbox: Outbox,
  ) {
    this.now = server.now();
    this.random = server.random;
    this.tables = server.tables;
  }

  /** The world's record, for changes. Use `server.worldOf(player)` for reading, which is cheaper. */
  get world(): World {
    this.server.worlds.lend(this.worldId);
    return this.server.worlds.get(this.worldId)!;
  }

  /** Online players of the world, read-only. Use `of` to change one. */
  get playing(): Player[] {
    return this.server.game.playersIn(this.worldId);
  }

  /** Online players of all worlds, read-only. */
  get everybody(): Player[] {
    return this.server.game.playersIn();
  }

  /** Context of another player, to change him or send him something in the same step. */
  readonly of = (player: Player): Context => new Context(this.server, player, this.outbox);

  /** Context of another world in the same step. */
  in(world: number): WorldContext {
    return new WorldContext(this.server, world, this.outbox);
  }

  /** Sends a push to several players. */
  readonly tell = <Name extends PushName>(players: readonly Player[], name: Name, data: Told<Name>): void => {
    const message = { tag: PushId[name], msgUid: 0, data };
    for (const player of players) this.post(player, message);
  };

  protected post(player: Player, message: Message): void {
    const connection = this.server.game.connectionOf(player);
    if (!connection) return;
    const messages = this.outbox.get(connection);
    if (messages) messages.push(message);
    else this.outbox.set(connection, [message]);
  }

  /** Returns a row of a table, or undefined if the id does not exist. */
  readonly row = <Name extends keyof Tables, Id extends keyof NonNullable<Tables[Name]>>(table: Name, id: Id) => {
    const rows = this.tables[table];
    return rows && Object.hasOwn(rows, id) ? rows[id] : undefined;
  };
}

/** Everything that a request handler can use. The player is always the one of the connection, whatever a message claims. */
export class Context extends WorldContext {
  constructor(
    server: Server,
    private readonly record: Player,
    outbox: Outbox,
  ) {
    super(server, record.world, outbox);
  }

  /** The player's record, for changes. */
  get player(): Player {
    this.server.players.lend(this.record.id);
    return this.record;
  }

  /** Sends a push to the player. Does nothing if he is offline; he gets the data at his next login. */
  readonly push = <Name extends PushName>(name: Name, data: Told<Name>): void => this.tell([this.record], name, data);

  readonly say = (message: Message): void => this.post(this.record, message);

  /** What the step sends to the player. */
  get sent(): readonly Message[] {
    const connection = this.server.game.connectionOf(this.record);
    return (connection && this.outbox.get(connection)) ?? [];
  }
}
