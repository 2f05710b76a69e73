import { type Message, packAll } from '../../src/net/protocol/packet';
import { Pace } from './Pace';

type Bytes = Uint8Array<ArrayBuffer>;

/** One client on the line. `send` and `close` are its wire. */
export class Connection {
  /** The id of the player who is accepted on it. */
  player: string | undefined;
  /** The client reads packets with several messages. */
  batches = false;
  /** A client that enters asks for many things. */
  readonly pace = new Pace(5000, 200);
  private lastUid = 0;

  constructor(
    readonly send: (bytes: Bytes) => void,
    readonly close: () => void,
  ) {}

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
