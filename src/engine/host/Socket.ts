import { Event, EventDispatcher } from '../events';

/** The part of `WebSocket` that a connection needs. The connection to a local server in the same process implements it too. */
export interface Wire {
  binaryType: string;
  onopen: (() => void) | null;
  onclose: (() => void) | null;
  onerror: (() => void) | null;
  onmessage: ((event: { data: unknown }) => void) | null;
  send(data: Uint8Array): void;
  close(): void;
}

/** A connection to a server, with one packet per message. An error event is always followed by a close event. */
export class Socket extends EventDispatcher {
  static readonly OPEN = 'open';
  static readonly CLOSE = 'close';
  /** `data` is the packet as a `Uint8Array`. */
  static readonly DATA = 'socketData';
  static readonly IO_ERROR = 'ioError';

  private wire: Wire | undefined;
  connected = false;

  connectByUrl(url: string): void {
    this.close();
    const wire = this.dial(url);
    if (!wire) return;
    this.wire = wire;
    wire.binaryType = 'arraybuffer';
    const mine = () => this.wire === wire;
    wire.onopen = () => {
      if (!mine()) return;
      this.connected = true;
      this.dispatchEventWith(Socket.OPEN);
    };
    wire.onmessage = ({ data }) => {
      // Packets are always binary. Text messages do not come from the game server and are ignored.
      if (mine() && typeof data !== 'string')
        this.dispatchEvent(new Event(Socket.DATA, false, false, new Uint8Array(data as ArrayBuffer)));
    };
    wire.onerror = () => {
      if (mine()) this.dispatchEventWith(Socket.IO_ERROR);
    };
    wire.onclose = () => {
      if (!mine()) return;
      this.wire = undefined;
      this.connected = false;
      this.dispatchEventWith(Socket.CLOSE);
    };
  }

  /** Returns undefined for an invalid address. It is then handled like a server that does not answer. */
  private dial(url: string): Wire | undefined {
    try {
      return Socket.dial(url);
    } catch (error) {
      console.warn(`No connection to ${url}:`, error);
      queueMicrotask(() => {
        if (this.wire) return;
        this.dispatchEventWith(Socket.IO_ERROR);
        this.dispatchEventWith(Socket.CLOSE);
      });
      return undefined;
    }
  }

  send(packet: Uint8Array): void {
    if (this.connected) this.wire!.send(packet);
  }

  /** Closes the connection without sending an event. */
  close(): void {
    const { wire } = this;
    this.wire = undefined;
    this.connected = false;
    wire?.close();
  }

  /** Opens the connections. Tests can replace it with their own server. */
  static dial: (url: string) => Wire = (url) => new WebSocket(url) as unknown as Wire;
}
