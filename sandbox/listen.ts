import { createServer, type Server as HttpServer, type IncomingMessage, type ServerResponse } from 'node:http';
import { type WebSocket, WebSocketServer } from 'ws';
import { Connection, Server, type ServerOptions } from './core/Server';

const MOST_BYTES = 256 * 1024;
const HOST = '127.0.0.1';

export interface ListenOptions extends Omit<ServerOptions, 'address'> {
  port: number;
  /** Answers everything that is no message: the page and its files. */
  files?: (request: IncomingMessage, response: ServerResponse) => void;
}

export interface Listening {
  server: Server;
  http: HttpServer;
  url: string;
  close(): Promise<void>;
}

async function bodyOf(request: IncomingMessage): Promise<Uint8Array<ArrayBuffer> | null> {
  const chunks: Buffer[] = [];
  let length = 0;
  for await (const chunk of request) {
    length += chunk.length;
    if (length > MOST_BYTES) return null;
    chunks.push(chunk);
  }
  return new Uint8Array(Buffer.concat(chunks));
}

async function answer(server: Server, request: IncomingMessage, response: ServerResponse): Promise<void> {
  const bytes = await bodyOf(request);
  if (!bytes) {
    response.writeHead(413).end();
    return;
  }
  try {
    response.writeHead(200, { 'Content-Type': 'application/octet-stream' }).end(await server.http(bytes));
  } catch {
    response.writeHead(400).end();
  }
}

/** Only a page that this server has given out may talk to the game. */
const ownPage = (request: IncomingMessage): boolean => {
  const { origin, host } = request.headers;
  return !origin || [`http://${host}`, `http://localhost:${host?.split(':')[1]}`].includes(origin);
};

/** Starts the local server on the loopback address. Port 0 takes a free one. */
export async function listen({ port, files, ...options }: ListenOptions): Promise<Listening> {
  const server = new Server(options);
  const http = createServer((request, response) => {
    if (request.url === '/gameMsg.do' && request.method === 'POST') void answer(server, request, response);
    else if (files) files(request, response);
    else response.writeHead(404).end();
  });
  const sockets = new WebSocketServer({ noServer: true, maxPayload: MOST_BYTES });
  http.on('upgrade', (request, socket, head) => {
    if (request.headers['sec-websocket-protocol']?.startsWith('vite')) return;
    if (!ownPage(request)) {
      socket.destroy();
      return;
    }
    sockets.handleUpgrade(request, socket, head, (wire) => connect(server, wire));
  });
  await new Promise<void>((resolve, reject) => {
    http.once('error', reject);
    http.listen(port, HOST, resolve);
  });
  const { port: actual } = http.address() as { port: number };
  server.address = `${HOST}:${actual}`;
  const clock = setInterval(() => server.tick(), 1000);
  return {
    server,
    http,
    url: `http://${server.address}/`,
    close: async () => {
      clearInterval(clock);
      for (const wire of sockets.clients) wire.terminate();
      http.closeAllConnections();
      await new Promise((resolve) => http.close(resolve));
    },
  };
}

function connect(server: Server, wire: WebSocket): void {
  const connection = new Connection(
    (bytes) => wire.send(bytes),
    () => wire.close(),
  );
  wire.on('message', (data: Buffer) => server.receive(connection, new Uint8Array(data)));
  wire.on('close', () => server.disconnected(connection));
  wire.on('error', () => wire.terminate());
}
