import { packMessage, unpackReply } from '../../src/net/protocol/envelope';
import {
  HttpId,
  type HttpName,
  PushId,
  type PushName,
  RequestId,
  type RequestName,
} from '../../src/net/protocol/messages';
import { type Message, pack, unpack } from '../../src/net/protocol/packet';
import { Connection } from '../core/Connection';
import type { Reply } from '../core/Feature';
import type { Player } from '../core/records';
import type { Server } from '../core/Server';

/** A player without a client, for tests of the server's answers. */
export class TestPlayer {
  readonly connection: Connection;
  /** Whether the server has ended the connection. */
  closed = false;
  /** Address from which the test player contacts the account server. */
  address = 'here';
  private session = {};
  private heard: Message[] = [];
  private uid = 0;

  constructor(readonly server: Server) {
    this.connection = new Connection(
      (bytes) => this.heard.push(...unpack(bytes)),
      () => {
        this.closed = true;
      },
    );
  }

  /** Makes an account and enters the newest world with it. */
  static async enter(server: Server, name = 'wanderer'): Promise<TestPlayer> {
    const player = new TestPlayer(server);
    const account = server.accounts.named(name) ?? (await server.accounts.create(name, 'secret1'));
    player.checkAccount(account.id, server.accounts.startSession(account));
    return player;
  }

  checkAccount(userid: number, userToken: string, serverid = this.server.newestWorld.id): Reply {
    this.session = { userId: userid, userToken };
    return this.ask('checkAccount', { userid, userToken, serverid, batchMsgEnabled: true });
  }

  /** The player's record. Tests may change it. */
  get player(): Player {
    this.server.players.lend(this.connection.player!);
    return this.server.players.get(this.connection.player!)!;
  }

  /** Sends a request and returns its reply. Throws if the server sends an error packet. */
  ask(name: RequestName, data: object = {}): Reply {
    const uid = ++this.uid;
    this.send(pack(RequestId[name], uid, data));
    const reply = this.heard.find(({ msgUid }) => msgUid === uid);
    this.heard = this.heard.filter((message) => message !== reply);
    if (reply?.err) throw new Error((reply.err as { msg: string }).msg);
    return reply?.data;
  }

  send(bytes: Uint8Array<ArrayBuffer>): void {
    this.server.game.receive(this.connection, bytes);
  }

  /** Sends a message to the account server. */
  async post(name: HttpName, fields: object = {}): Promise<Reply> {
    return unpackReply(
      await this.server.http.answer(packMessage(HttpId[name], { ...fields, ...this.session }), this.address),
    );
  }

  /** Returns and removes the pushes of this name received since the last call. */
  pushed(name: PushName): Reply[] {
    const isIt = ({ msgUid, tag }: Message) => !msgUid && tag === PushId[name];
    const found = this.heard.filter(isIt);
    this.heard = this.heard.filter((message) => !isIt(message));
    return found.map(({ data }) => data);
  }

  /** Removes all pushes received so far, so that long simulations stay fast. */
  forget(): void {
    this.heard = [];
  }

  leave(): void {
    this.server.game.disconnected(this.connection);
  }
}
