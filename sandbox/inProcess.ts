/*
 * Replaces the client's two ways to the network, the fetch function and the socket dialler, with
 * direct calls into a server in the same program. Socket traffic is still delivered
 * asynchronously, in order.
 */
import { HttpRequest, Socket, type Wire } from '../src/engine';
import { Connection, Server, type ServerOptions } from './core/Server';
import { features } from './features';

/** Puts a server into this very program: requests and connections of the client reach it without a network. */
export function startInProcess(options: Partial<ServerOptions> = {}): Server {
  const server = new Server({ features, address: '127.0.0.1:1', ...options });
  HttpRequest.fetch = (async (_url, init) => {
    const body = new Uint8Array(init!.body as Uint8Array<ArrayBuffer>);
    return new Response(await server.http(body));
  }) as typeof fetch;
  Socket.dial = () => {
    const later = (run: () => void) => void Promise.resolve().then(run);
    let open = true;
    const wire: Wire = {
      binaryType: 'arraybuffer',
      onopen: null,
      onclose: null,
      onerror: null,
      onmessage: null,
      send: (bytes) => later(() => open && server.receive(connection, new Uint8Array(bytes))),
      // Serves both ends: the client calls it on the wire, the server through its connection. The
      // flag lets only the first call report the disconnection.
      close: () => {
        if (!open) return;
        open = false;
        server.disconnected(connection);
        later(() => wire.onclose?.());
      },
    };
    const connection = new Connection(
      (bytes) => later(() => open && wire.onmessage?.({ data: bytes.slice().buffer })),
      wire.close,
    );
    // Delayed, because the caller can attach its handlers only after `dial` has returned the wire.
    later(() => wire.onopen?.());
    return wire;
  };
  return server;
}
