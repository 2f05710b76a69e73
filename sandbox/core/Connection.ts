import { type Message, packAll } from '../../src/net/protocol/packet';
import { Pace } from './Pace';

type Bytes = Uint8Array<ArrayBuffer>;

/** What many hear at once is packed once. */
const packed = new WeakMap<Message, Bytes>();

function packOne(message: Message): Bytes {
  const bytes = packed.get(message) ?? packAll([message]);
  packed.set(message, bytes);
  return bytes;
}

/** One client on the line. `send` and `close` are its wire. */
export class Connection {
  /** The id of the player who is accepted on it. */
  player: string | undefined;
  /** The client reads packets with several messages. */
  batches = false;
  /** Whoever has not logged in has little to ask; after that the pace is his account's. */
  pace = new Pace(20, 1);
  /** What he has sent and nobody has read yet, and what he has asked in it that waits for its answer. */
  unread: Bytes[] = [];
  waiting: Message[] = [];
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

  /** Forgets what is still to be done for him. */
  drop(): void {
    this.unread = [];
    this.waiting = [];
  }

  packets(messages: readonly Message[]): Bytes[] {
    return this.batches && messages.length > 1 ? [packAll(messages)] : messages.map(packOne);
  }

  tell(...messages: Message[]): void {
    for (const packet of this.packets(messages)) this.send(packet);
  }
}
