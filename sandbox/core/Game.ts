import { inflateAtMost } from '../../src/launcher/zlib';
import { EntryResult, PushId, type ReplyOf, RequestId, type RequestName } from '../../src/net/protocol/messages';
import { type Message, unpack } from '../../src/net/protocol/packet';
import type { PlayerInfo } from '../../src/role/player/PlayerInfoModel';
import type { Connection } from './Connection';
import { dayOf } from './days';
import { type Feature, type Fields, Refusal, type RequestHandler } from './Feature';
import { fieldsOf, whole } from './fields';
import { mayPlay } from './minors';
import { Paces } from './Pace';
import { Replies } from './Replies';
import type { Player, World } from './records';
import type { Server } from './Server';
import { Turns } from './Turns';
import { faultOf } from './trouble';

/** Maximum size of a message, packed and unpacked. Parsing this much takes some ms. */
export const MOST_BYTES = 64 * 1024;
const MOST_WORLDS = 1e6;
const QUEUE = 30_000;
export const BUSY = '服务器繁忙';
const NAMES = Object.fromEntries(Object.entries(RequestId).map(([name, id]) => [id, name])) as Record<
  number,
  RequestName
>;

/** Manages online players: login, requests and periodic updates. */
export class Game {
  private readonly handlers = new Map<number, RequestHandler>();
  private readonly online = new Map<string, Connection>();
  /** Names of the requests that were not reported as missing yet. */
  private readonly unanswered = new Map(Object.entries(NAMES).map(([id, name]) => [Number(id), name]));
  /** Player id → time since which he waits in the queue of a full world. */
  private readonly queues = new Map<number, number>();
  /** Request limits by account. Allows a burst for the login; reconnecting does not reset them. */
  private readonly paces = new Paces<number>(1000, 50);
  private readonly turns = new Turns<Connection | Game>();
  private readonly replies = new Replies();

  constructor(
    private readonly server: Server,
    features: Record<string, Feature>,
  ) {
    for (const [feature, { requests = {} }] of Object.entries(features))
      for (const [name, handler] of Object.entries(requests)) {
        const id = RequestId[name as RequestName];
        if (this.handlers.has(id)) throw new Error(`sandbox/${feature}: "${name}" has an answer already`);
        this.handlers.set(id, handler);
      }
  }

  connectionOf({ id }: Player): Connection | undefined {
    return this.online.get(id);
  }

  /** Online players of a world, or of all worlds, in order of login. */
  playersIn(world?: number): Player[] {
    const players = [...this.online.keys()].map((id) => this.server.players.get(id)!);
    return world === undefined ? players : players.filter((one) => one.world === world);
  }

  // ---- requests

  receive(connection: Connection, bytes: Uint8Array<ArrayBuffer>): void {
    if (bytes.length > MOST_BYTES || !connection.pace.allow(this.server.now())) {
      this.sendAway(connection);
      return;
    }
    connection.unread.push(bytes);
    this.turns.serve(connection, () => this.answerNext(connection));
  }

  /** Processes the next request of a connection. Returns whether there are more. */
  private answerNext(connection: Connection): boolean {
    const { unread } = connection;
    if (!connection.waiting.length && unread.length) connection.waiting = this.read(connection, unread.shift()!);
    const message = connection.waiting.shift();
    try {
      if (message && connection.isNew(message.msgUid)) this.answer(connection, message);
    } catch (error) {
      console.error(error);
      this.sendAway(connection);
    }
    return connection.waiting.length + connection.unread.length > 0;
  }

  /** Parses the requests in a packet. Disconnects clients that send invalid or too many ones. */
  private read(connection: Connection, bytes: Uint8Array<ArrayBuffer>): Message[] {
    const now = this.server.now();
    try {
      const messages = unpack(bytes, (packed) => inflateAtMost(packed, MOST_BYTES));
      const isRequest = ({ tag, msgUid }: Message) => Number.isInteger(tag) && Number.isInteger(msgUid);
      if (messages.every((message, i) => isRequest(message) && (!i || connection.pace.allow(now)))) return messages;
    } catch {
      // Invalid packet.
    }
    this.sendAway(connection);
    return [];
  }

  private sendAway(connection: Connection): void {
    connection.drop();
    connection.close();
  }

  private answer(connection: Connection, { tag, msgUid, data }: Message): void {
    const fields = fieldsOf(data);
    const reply = { tag, msgUid };
    let answer: Message | undefined;
    let sent: readonly Message[] = [];
    const fault = faultOf(this.server.trouble, NAMES[tag]);
    if (fault === 'silent') return;
    try {
      if (fault !== undefined) throw new Refusal(fault === 'refused' ? BUSY : { result: fault });
      if (tag === RequestId.checkAccount) this.enter(connection, reply, fields);
      else if (!connection.player) throw new Refusal('请先登录');
      else {
        // A request after midnight must not count for the day before. The other players' day begins with the next tick.
        if (this.isDayOver(connection.player)) this.tickFor(connection.player);
        this.server.step(connection.player, (context) => {
          const data = this.handlerOf(tag)(context, fields) ?? {};
          answer = { ...reply, data };
          context.say(answer);
          for (const { answered } of this.server.features) answered?.(context, NAMES[tag], fields, data);
          sent = context.sent;
        });
      }
    } catch (error) {
      sent = [];
      const refusal = error instanceof Refusal ? error.answer : undefined;
      if (refusal === undefined) console.error(error);
      answer =
        typeof refusal === 'object'
          ? { ...reply, data: refusal }
          : { ...reply, err: { code: 1, msg: refusal ?? BUSY } };
      connection.tell(answer);
    }
    if (answer && connection.player) this.replies.keep(connection.player, answer, sent);
  }

  private handlerOf(id: number): RequestHandler {
    const handler = this.handlers.get(id);
    if (handler) return handler;
    const name = this.unanswered.get(id);
    if (name) console.warn(`No feature of the local server answers "${name}" yet`);
    this.unanswered.delete(id);
    throw new Refusal('暂未开放');
  }

  // ---- coming and going

  /** Login: checks the account and selects the player. */
  private enter(connection: Connection, reply: Message, fields: Fields): void {
    const { server } = this;
    const account = server.accounts.of(fields.userid, fields.userToken);
    if (!account || connection.player) throw new Refusal({ result: EntryResult.Unknown });
    connection.pace = this.paces.of(account.id, server.now());
    const world = server.worlds.get(whole(fields.serverid, 0, MOST_WORLDS));
    if (!world || (world.closed && !account.isGM)) throw new Refusal({ result: EntryResult.Closed });
    if (!mayPlay(account, server.now())) throw new Refusal({ result: EntryResult.NotNow });
    // Before the player counts as online, so that no news reach his client before his record.
    server.followSeasons(world.id);
    const known = server.playersOf(world).find((player) => player.account === account.id);
    // The limit is for new players only. Others always return to their character.
    if (!known && this.playersIn(world.id).length >= world.capacity) {
      if (!this.queues.has(world.id)) this.queues.set(world.id, server.now());
      throw new Refusal({ result: EntryResult.Full });
    }
    if (known) this.dismiss(known);
    const player = known ?? server.stores.change(() => server.createPlayer(world, account.id));
    connection.player = player.id;
    connection.batches = fields.batchMsgEnabled === true;
    this.online.set(player.id, connection);
    const { id: playerId, createTime, name, level } = player;
    const data: ReplyOf<typeof RequestId.checkAccount> = {
      result: EntryResult.Accepted,
      playerId,
      newCreated: !known,
      createTime,
      name,
      level,
    };
    connection.tell({ ...reply, data }, this.timeFor(player));
    // Before the record, which already includes the effects of these requests.
    for (const lost of this.replies.resume(playerId, fields.page, fields.unanswered)) connection.tell(lost);
    this.welcome(player);
  }

  /** Sends the player's complete record after login. */
  private welcome(player: Player): void {
    const { server } = this;
    if (player.day < dayOf(server.now())) this.newDay(player);
    const record = server.gather(player.id, (feature, context) => feature.record?.(context));
    server.attempt(player.id, (context) => context.push('playerInfo', record as unknown as PlayerInfo));
    server.attemptEach(player.id, 'entered');
  }

  /** Disconnects a player. His client does not reconnect automatically. */
  dismiss(player: Player): void {
    const connection = this.online.get(player.id);
    if (!connection) return;
    connection.tell({ tag: PushId.accountReplaced, msgUid: 0, data: {} });
    this.disconnected(connection);
    connection.player = undefined;
    connection.close();
  }

  /** Disconnects all players of a world under maintenance, except administrators. */
  empty(world: World): void {
    const { players, accounts } = this.server;
    for (const [id, connection] of this.online) {
      const player = players.get(id)!;
      if (player.world === world.id && !accounts.get(player.account)?.isGM) connection.close();
    }
  }

  disconnected(connection: Connection): void {
    const { player } = connection;
    connection.drop();
    if (player && this.online.get(player) === connection) this.online.delete(player);
  }

  // ---- time

  private timeFor(player: Player): Message {
    return { tag: PushId.serverTime, msgUid: 0, data: this.server.today(this.server.worldOf(player)) };
  }

  tellTime(): void {
    for (const [id, connection] of this.online) connection.tell(this.timeFor(this.server.players.get(id)!));
  }

  /** Runs the periodic updates and starts a new day if necessary. Called every second. */
  tick(): void {
    for (const ticks = this.ticks(); !ticks.next().done; );
  }

  /** Like `tick`, in small portions between requests, so that no player has to wait. */
  tickInTurns(): void {
    const ticks = this.ticks();
    this.turns.serve(this, () => !ticks.next().done);
  }

  private *ticks(): Generator<void> {
    this.server.keepTime();
    this.serveQueue();
    for (const world of this.server.worlds.values()) yield this.server.tickWorld(world);
    for (const id of this.online.keys()) yield this.tickFor(id);
  }

  private tickFor(id: string): void {
    const { server } = this;
    const player = server.players.get(id)!;
    server.accounts.prolong(player.account);
    if (this.isDayOver(id)) {
      const time = this.timeFor(player);
      const data = { ...this.newDay(player), ...(time.data as object) };
      this.online.get(id)!.tell({ tag: PushId.playerDay, msgUid: 0, data }, time);
    }
    server.attemptEach(id, 'tick');
  }

  private isDayOver(player: string): boolean {
    return this.server.players.get(player)!.day < dayOf(this.server.now());
  }

  private newDay({ id }: Player): object {
    return this.server.gather(id, (feature, context) => {
      context.player.day = dayOf(context.now);
      return feature.newDay?.(context);
    });
  }

  /** Assigns players who wait for the full newest world to another one. */
  private serveQueue(): void {
    const { server } = this;
    const since = this.queues.get(server.newestWorld.id);
    if (since === undefined || server.now() < since + QUEUE) return;
    server.attemptChange(() => void server.openWorld());
  }
}
