import { type Message, packAll } from '../../src/net/protocol/packet';
import { Pace } from './Pace';

type Bytes = Uint8Array<ArrayBuffer>;

/** Packed form of messages that are sent to many clients, so that each is packed once. */
const packed = new WeakMap<Message, Bytes>();

function packOne(message: Message): Bytes {
  const bytes = packed.get(message) ?? packAll([message]);
  packed.set(message, bytes);
  return bytes;
}

/** A client connection. `send` and `close` access the socket. */
export class Connection {
  /** Id of the player who is logged in on this connection. */
  player: string | undefined;
  /** The client reads packets with several messages. */
  batches = false;
  /** Request limit before login. Afterwards the limit of the account applies. */
  pace = new Pace(20, 1);
  /** Received packets that are not parsed yet, and parsed requests that wait for processing. */
  unread: Bytes[] = [];
  waiting: Message[] = [];
  private lastUid = 0;

  constructor(
    readonly send: (bytes: Bytes) => void,
    readonly close: () => void,
  ) {}

  /** Whether a request is new. Ids increase, so a lower one is a repetition that must be ignored. */
  isNew(uid: number): boolean {
    if (!(uid > this.lastUid)) return false;
    this.lastUid = uid;
    return true;
  }

  /** Discards all pending requests. */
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
