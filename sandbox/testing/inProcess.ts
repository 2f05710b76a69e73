import { HttpRequest, Socket, type Wire } from '../../src/engine';
import { Connection } from '../core/Connection';
import { LeanConnection } from '../core/lean';
import { Server, type ServerOptions } from '../core/Server';
import { lateLine } from '../core/trouble';
import { features } from '../features';

/** Runs a server in this program. The client's requests and connections reach it without a network. */
export function startInProcess(options: Partial<ServerOptions> = {}): Server {
  const server = new Server({ features, address: '127.0.0.1:1', ...options });
  joinServer(server);
  return server;
}

/** Connects the client with a server in this program. The returned function cuts the connection (true) or allows a new one (false). */
export function joinServer(server: Server): (isBroken: boolean) => void {
  let broken = false;
  let breakWire = (): void => {};
  HttpRequest.fetch = ((_url, init) =>
    new Promise((resolve, reject) => {
      if (broken) return reject(new Error('offline'));
      init!.signal?.addEventListener('abort', () => reject(new Error('aborted')));
      const late = lateLine(() => server.delay);
      server.http.answer(new Uint8Array(init!.body as Uint8Array<ArrayBuffer>)).then(
        (reply) => late(() => resolve(new Response(reply))),
        () => late(() => resolve(new Response(null, { status: 400 }))),
      );
    })) as typeof fetch;
  Socket.dial = () => {
    if (broken) throw new Error('offline');
    const { wire, end } = wireTo(server);
    breakWire = end;
    return wire;
  };
  return (isBroken) => {
    broken = isBroken;
    if (broken) breakWire();
  };
}

/** A line without a network. Everything on it arrives later, in order. */
function wireTo(server: Server): { wire: Wire; end(): void } {
  const later = (run: () => void) => queueMicrotask(run);
  const late = lateLine(() => server.delay);
  let open = true;
  const end = (): void => {
    if (!open) return;
    open = false;
    server.game.disconnected(connection);
    wire.onclose?.();
  };
  const wire: Wire = {
    binaryType: 'arraybuffer',
    onopen: null,
    onclose: null,
    onerror: null,
    onmessage: null,
    send: (bytes) => later(() => open && server.game.receive(connection, new Uint8Array(bytes))),
    close: () => later(end),
  };
  const connection = new (server.lean ? LeanConnection : Connection)(
    (bytes) => late(() => later(() => open && wire.onmessage?.({ data: bytes.slice().buffer }))),
    () => late(() => later(end)),
  );
  later(() => wire.onopen?.());
  return { wire, end };
}
