import { Event, EventDispatcher } from '../events';

/** What a connection needs of its carrier; a WebSocket has it, and so has the line to a server in the same process. */
export interface Wire {
  binaryType: string;
  onopen: (() => void) | null;
  onclose: (() => void) | null;
  onerror: (() => void) | null;
  onmessage: ((event: { data: unknown }) => void) | null;
  send(data: Uint8Array): void;
  close(): void;
}

/** A connection that carries one packet a message. After an error the close event follows. */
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
      // A packet is bytes; whatever else comes is not from the game's server.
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

  /** An address that nobody can connect to fails like one that does not answer. */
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

  /** Closes without an event: whoever closes knows it. */
  close(): void {
    const { wire } = this;
    this.wire = undefined;
    this.connected = false;
    wire?.close();
  }

  /** How connections are made; a test puts its own server here. */
  static dial: (url: string) => Wire = (url) => new WebSocket(url) as unknown as Wire;
}
