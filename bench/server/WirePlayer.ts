/*
 * Speaks the game's protocol over a WebSocket and measures how long each answer takes. A request
 * gets a new uid and is stored with its start time; the packet that brings the same uid back ends
 * the wait and resolves the promise. `enter` must come first, since it opens the connection that
 * the other calls use. If the connection closes or sending fails, all pending requests resolve as
 * undefined, so no caller waits forever.
 */
import { WebSocket } from 'ws';
import { RequestId, type RequestName } from '../../src/net/protocol/messages';
import { type Message, pack, unpack } from '../../src/net/protocol/packet';

const HEADER = 12;

export interface Session {
  userid: number;
  userToken: string;
}

type Answer = { [name: string]: unknown } & { err?: unknown };

/** A player on a real connection, who records the response time of each request. */
export class WirePlayer {
  readonly waits: number[] = [];
  private readonly asked = new Map<number, [at: number, answered: (answer: Answer | undefined) => void]>();
  /**
   * Increased before each use, so the first request has 1 and no request has 0.
   */
  private uid = 0;
  private wire: WebSocket | undefined;

  constructor(
    private readonly url: string,
    readonly session: Session,
  ) {}

  /** Logs in. Returns the player's id. */
  async enter(): Promise<string> {
    const wire = new WebSocket(this.url.replace('http', 'ws'));
    this.wire = wire;
    // Copies the data, so the bytes have an `ArrayBuffer` of their own.
    wire.on('message', (data: Buffer) => this.hear(new Uint8Array(data)));
    wire.on('close', () => this.forget());
    await new Promise((resolve, reject) => wire.once('open', resolve).once('error', reject));
    const reply = await this.ask('checkAccount', { ...this.session, serverid: 1, batchMsgEnabled: true });
    if (reply?.result !== 0) throw new Error(`The server refuses to log in: ${JSON.stringify(reply)}`);
    return reply.playerId as string;
  }

  private hear(bytes: Uint8Array<ArrayBuffer>): void {
    const view = new DataView(bytes.buffer, bytes.byteOffset, HEADER);
    // A packet with a value at byte 2 but zero at byte 4 answers no request and is skipped without
    // unpacking. One with zero in both places is still unpacked, and may hold several messages.
    const isPush = view.getUint16(2) && !view.getUint32(4);
    for (const { msgUid, data, err } of isPush ? [] : (unpack(bytes) as Message[])) {
      const [at, answered] = this.asked.get(msgUid) ?? [];
      // Answers to a storm end here, as their uids were never stored.
      if (at === undefined) continue;
      this.asked.delete(msgUid);
      this.waits.push(performance.now() - at);
      answered!(err ? { err } : (data as Answer));
    }
  }

  /** Returns undefined if the connection ends first, and `{ err }` for an error packet. */
  ask(name: RequestName, fields: object = {}): Promise<Answer | undefined> {
    const uid = ++this.uid;
    return new Promise((resolve) => {
      this.asked.set(uid, [performance.now(), resolve]);
      // A failure to send gives up all pending requests, not just this one.
      this.wire!.send(pack(RequestId[name], uid, fields), (error) => error && this.forget());
    });
  }

  /** Sends the same request many times in one packet. */
  storm(name: RequestName, fields: object, count: number): void {
    // The uids are used up but not stored in `asked`, so these answers neither resolve anything
    // nor add to `waits`.
    const requests = Array.from({ length: count }, () => ({ tag: RequestId[name], msgUid: ++this.uid, data: fields }));
    this.wire!.send(pack(0, 0, requests));
  }

  /** Resolves all pending requests as unanswered. */
  private forget(): void {
    for (const [, answered] of this.asked.values()) answered(undefined);
    this.asked.clear();
  }

  leave(): void {
    // Ends the connection at once. The close event then releases whatever is still pending.
    this.wire?.terminate();
  }
}
