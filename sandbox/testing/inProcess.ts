import { HttpRequest, Socket, type Wire } from '../../src/engine';
import { Connection } from '../core/Connection';
import { LeanConnection } from '../core/lean';
import { Server, type ServerOptions } from '../core/Server';
import { lateLine } from '../core/trouble';
import { features } from '../features';

/** Runs a server in this program. The client's requests and connections reach it without a network. */
export function startInProcess(options: Partial<ServerOptions> = {}): Server {
  const server = new Server({ features, address: '127.0.0.1:1', ...options });
  HttpRequest.fetch = ((_url, init) =>
    new Promise((resolve, reject) => {
      init!.signal?.addEventListener('abort', () => reject(new Error('aborted')));
      const late = lateLine(() => server.delay);
      server.http.answer(new Uint8Array(init!.body as Uint8Array<ArrayBuffer>)).then(
        (reply) => late(() => resolve(new Response(reply))),
        () => late(() => resolve(new Response(null, { status: 400 }))),
      );
    })) as typeof fetch;
  Socket.dial = () => wireTo(server);
  return server;
}

/** A line without a network. Everything on it arrives later, in order. */
function wireTo(server: Server): Wire {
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
  return wire;
}
