import { createServer, type Server as HttpServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { Duplex } from 'node:stream';
import { type WebSocket, WebSocketServer } from 'ws';
import { peopleOf } from './bots/people';
import { Connection } from './core/Connection';
import type { Feature } from './core/Feature';
import { fieldsOf } from './core/fields';
import { MOST_BYTES } from './core/Game';
import { LeanConnection } from './core/lean';
import { Server, type ServerOptions } from './core/Server';
import { Turns } from './core/Turns';
import { lateLine } from './core/trouble';
import { features } from './features';

const HOST = '127.0.0.1';
const MOST_UNREAD = 8 * 1024 * 1024;
const MESSAGES = '/gameMsg.do';

export interface ListenOptions extends Omit<ServerOptions, 'address' | 'features'> {
  /** Further features, for example those of a test. They may replace the handlers of others. */
  added?: Record<string, Feature>;
  /** 0 picks a free port. */
  port: number;
  /** Handles all requests that are not messages: the page and its files. */
  files?: (request: IncomingMessage, response: ServerResponse) => void;
  /** Time in ms after which a connection without a player is closed. Connections without a request may stay six times as long. */
  loginTime?: number;
  /** Maximum number of connections without a player. The oldest one makes room, since players log in at once. */
  mostStrangers?: number;
}

export interface Listening {
  server: Server;
  http: HttpServer;
  url: string;
  close(): Promise<void>;
}

/** Starts the local server, reachable only from this machine. */
export async function listen(wanted: ListenOptions): Promise<Listening> {
  const { port, files, added, loginTime = 10_000, mostStrangers = 500, ...options } = wanted;
  const server = new Server({ ...options, features: { ...features, ...added } });
  const sockets = new WebSocketServer({ noServer: true, maxPayload: MOST_BYTES });
  const plain = Object.assign({}, ...server.features.map(({ plain }) => plain)) as Required<Feature>['plain'];
  // Longer than for players: when a busy machine pauses the server, Node refuses requests that have already arrived.
  const requestTime = 6 * loginTime;
  const timeouts = {
    headersTimeout: requestTime,
    requestTimeout: requestTime,
    connectionsCheckingInterval: loginTime / 4,
  };
  const http = createServer(timeouts, (request, response) => {
    const { url = '' } = request;
    if (url === MESSAGES) void answer(server, request, response);
    else if (Object.hasOwn(plain, url)) void answerPlain(server, plain[url], request, response);
    else if (files) files(request, response);
    else response.writeHead(404).end();
  });
  const strangers = new Set<Duplex>();
  http.on('connection', (socket) => {
    strangers.add(socket);
    socket.on('close', () => strangers.delete(socket));
    if (strangers.size > mostStrangers) [...strangers][0].destroy();
  });
  http.on('upgrade', (request, socket, head) => {
    // Other tools of the page use the same port.
    const isForTools =
      http.listenerCount('upgrade') > 1 && request.headers['sec-websocket-protocol']?.startsWith('vite');
    if (isForTools) return;
    if (isOwnPage(server, request))
      sockets.handleUpgrade(request, socket, head, (wire) => {
        const connection = connect(server, wire);
        wire.on('message', () => connection.player && strangers.delete(socket));
        // After a pause of the whole server, messages that have already arrived count first.
        const check = setTimeout(() => setImmediate(() => connection.player || wire.terminate()), loginTime);
        wire.on('close', () => clearTimeout(check));
      });
    else socket.on('error', () => socket.destroy()).end('HTTP/1.1 403 Forbidden\r\n\r\n');
  });
  await new Promise<void>((resolve, reject) => {
    http.once('error', reject);
    http.listen(port, HOST, resolve);
  });
  server.address = `${HOST}:${(http.address() as { port: number }).port}`;
  prepareBots(server);
  const clock = setInterval(() => {
    server.game.tickInTurns();
    void server.stores.disk?.secure();
  }, 1000);
  return {
    server,
    http,
    url: `http://${server.address}/`,
    close: async () => {
      clearInterval(clock);
      for (const wire of sockets.clients) wire.terminate();
      http.closeAllConnections();
      await new Promise((resolve) => http.close(resolve));
      await server.stores.disk?.secure();
      server.close();
    },
  };
}

/** Creates the records of all bots between the requests, because together they take about a second. */
function prepareBots(server: Server): void {
  const people = server.worlds.values().flatMap((world) => peopleOf(server, world));
  new Turns<object>().serve(people, () => !!people.pop()?.record);
}

/** Accepts connections from pages of this server only. Programs other than browsers send no origin. */
function isOwnPage({ address }: Server, { headers: { origin } }: IncomingMessage): boolean {
  return !origin || [`http://${address}`, `http://${address.replace(HOST, 'localhost')}`].includes(origin);
}

async function answer(server: Server, request: IncomingMessage, response: ServerResponse): Promise<void> {
  try {
    if (request.method !== 'POST' || !isOwnPage(server, request)) throw new Error('not from the game');
    const reply = await server.http.answer(await bodyOf(request), request.socket.remoteAddress);
    lateLine(() => server.delay)(() => {
      response.writeHead(200, { 'Content-Type': 'application/octet-stream' }).end(reply);
    });
  } catch {
    if (!response.headersSent) response.writeHead(400, { Connection: 'close' });
    response.end();
  }
}

async function answerPlain(
  server: Server,
  handler: Required<Feature>['plain'][string],
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  try {
    if (request.method !== 'POST' || !isOwnPage(server, request)) throw new Error('not from the game');
    const fields = fieldsOf(JSON.parse(new TextDecoder().decode(await bodyOf(request))));
    const reply = handler({ server, now: server.now(), from: request.socket.remoteAddress ?? '' }, fields);
    response.writeHead(200, { 'Content-Type': 'application/json' }).end(JSON.stringify(reply));
  } catch {
    response.writeHead(400, { Connection: 'close' }).end();
  }
}

async function bodyOf(request: IncomingMessage): Promise<Uint8Array<ArrayBuffer>> {
  const chunks: Buffer[] = [];
  let length = 0;
  for await (const chunk of request) {
    length += chunk.length;
    if (length > MOST_BYTES) throw new RangeError('too long');
    chunks.push(chunk);
  }
  return new Uint8Array(Buffer.concat(chunks));
}

function connect(server: Server, wire: WebSocket): Connection {
  const late = lateLine(() => server.delay);
  const connection = new (server.lean ? LeanConnection : Connection)(
    (bytes) =>
      late(() => {
        // Disconnect clients that do not read their messages.
        if (wire.bufferedAmount > MOST_UNREAD) wire.terminate();
        else wire.send(bytes);
      }),
    () => late(() => wire.close()),
  );
  wire.on('message', (data: Buffer) => server.game.receive(connection, new Uint8Array(data)));
  wire.on('close', () => server.game.disconnected(connection));
  wire.on('error', () => wire.terminate());
  return connection;
}
