import { type Message, packAll } from '../../src/net/protocol/packet';

type Bytes = Uint8Array<ArrayBuffer>;

/** A client that enters asks for many things at once; after that it may go on at this pace. */
const BURST = 5000;
const A_SECOND = 200;

/** One client on the line. `send` and `close` are its wire. */
export class Connection {
  /** The id of the player who is accepted on it. */
  player: string | undefined;
  /** The client reads packets with several messages. */
  batches = false;
  private lastUid = 0;
  private credit = BURST;
  private since = 0;

  constructor(
    readonly send: (bytes: Bytes) => void,
    readonly close: () => void,
  ) {}

  /** False when the client talks too fast. */
  allow(now: number): boolean {
    this.credit = Math.min(BURST, this.credit + (Math.max(0, now - this.since) / 1000) * A_SECOND);
    this.since = now;
    return --this.credit >= 0;
  }

  /** Requests are counted up, so one that was here before is a repetition and must have no second effect. */
  isNew(uid: number): boolean {
    if (!(uid > this.lastUid)) return false;
    this.lastUid = uid;
    return true;
  }

  packets(messages: readonly Message[]): Bytes[] {
    return this.batches ? [packAll(messages)] : messages.map((message) => packAll([message]));
  }

  tell(...messages: Message[]): void {
    for (const packet of this.packets(messages)) this.send(packet);
  }
}
