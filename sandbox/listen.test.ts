/*
 * Tests the server through real connections on the local machine. Each test starts its own server
 * in `game`, which the helpers read for the address, so `listen` must have finished before they
 * are called. `post` and `dial` turn failures into values instead of rejecting, so that a refusal
 * can be checked like any other answer.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { request } from 'node:http';
import { connect } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, expect, test, vi } from 'vitest';
import { WebSocket } from 'ws';
import { json2bin } from '../src/launcher/json';
import { deflate } from '../src/launcher/zlib';
import { HttpId, type HttpName, RequestId } from '../src/net/protocol/messages';
import { type Message, pack, unpack } from '../src/net/protocol/packet';
import { type Listening, listen } from './listen';

const dataDir = mkdtempSync(join(tmpdir(), 'players-'));
let game: Listening;
afterEach(() => game.close());
// Runs after every test, although the directory is created once. `force` accepts that it is
// already gone, and the restart test therefore begins with a path that does not exist.
afterEach(() => rmSync(dataDir, { recursive: true, force: true }));

/** Sends a message like a browser. Resolves to the HTTP status or the error text. */
function post(body: Uint8Array, headers: Record<string, string> = {}): Promise<number | string> {
  return new Promise((resolve) => {
    const options = { method: 'POST', headers };
    // The body of the response is discarded with `resume`, as unread data would hold up the
    // connection.
    const sent = request(`${game.url}gameMsg.do`, options, (response) => resolve(response.resume().statusCode!));
    sent.on('error', ({ message }) => resolve(message)).end(body);
  });
}

/**
 * Builds the id and the length as two big-endian 32-bit numbers, followed by the compressed body.
 * The length is that of the uncompressed body, and `length` replaces it with a false one.
 */
function message(name: HttpName, fields: object, length?: number): Buffer {
  const body = json2bin(fields);
  const head = Buffer.alloc(8);
  head.writeInt32BE(HttpId[name]);
  head.writeInt32BE(length ?? body.length, 4);
  return Buffer.concat([head, deflate(body)]);
}

/** Opens a connection and sends `first`. Resolves to the first reply, or undefined if the connection is refused. */
function dial(first: Uint8Array, headers = {}): Promise<Message[] | undefined> {
  // Only the first event settles the promise, so a close after the reply changes nothing.
  return new Promise((resolve) => {
    const wire = new WebSocket(game.url.replace('http', 'ws'), { headers });
    wire.on('open', () => wire.send(first));
    wire.on('message', (data: Buffer) => resolve(unpack(new Uint8Array(data))));
    wire.on('error', () => resolve(undefined));
    wire.on('close', () => resolve(undefined));
  });
}

test("only complete messages from the game's own page are accepted, and others do not harm the server", async () => {
  game = await listen({ port: 0 });
  const good = message('params', { keyList: [] });
  expect(await post(good)).toBe(200);
  // The address ends with a slash, which an `Origin` header does not have.
  expect(await post(good, { Origin: game.url.slice(0, -1) })).toBe(200);
  // Origin and host agree with each other here, so that agreement alone must not be enough.
  expect(await post(good, { Origin: 'http://elsewhere.test', Host: 'elsewhere.test' })).toBe(400);
  // Keeps the 8 bytes of the header but cuts the compressed body short.
  expect(await post(good.subarray(0, 20))).toBe(400);
  // One declared length is smaller than the real body and the next, at 1 GiB, far larger. Both
  // must be refused.
  expect(await post(message('params', { keyList: [] }, 3))).toBe(400);
  expect(await post(message('params', { keyList: [] }, 2 ** 30))).toBe(400);
  expect(await post(new Uint8Array())).toBe(400);
  // The server may answer with an error status or break the connection during the upload, so any
  // result but 200 is accepted.
  expect(await post(new Uint8Array(2e6))).not.toBe(200);
  expect(await post(good)).toBe(200);
});

test('after a restart of the server, a player continues with the same session', async () => {
  game = await listen({ port: 0, dataDir });
  const account = await game.server.accounts.create('wanderer', 'secret1');
  const userToken = game.server.accounts.startSession(account);
  const check = pack(RequestId.checkAccount, 1, { userid: account.id, userToken, serverid: 1 });
  expect(await dial(check, { Origin: 'http://elsewhere.test' })).toBeUndefined();
  const [{ data: before }] = (await dial(check))!;
  // Both servers use the same directory, which is the only link between them. The token from the
  // first must still be valid in the second.
  await game.close();
  game = await listen({ port: 0, dataDir });
  const [{ data: after }] = (await dial(check))!;
  // Everything in the reply must be equal, except that the second login must not report a new
  // player.
  expect(after).toEqual({ ...(before as object), newCreated: false });
  expect(await dial(new Uint8Array(2e6))).toBeUndefined();
  expect(await dial(check)).toHaveLength(1);
});

test('connections without a login are closed and never keep a player out', async () => {
  game = await listen({ port: 0, loginTime: 400, mostStrangers: 6 });
  const { accounts } = game.server;
  const { id: userid } = await accounts.create('wanderer', 'secret1');
  const userToken = accounts.startSession(accounts.get(userid)!);
  const player = new WebSocket(game.url.replace('http', 'ws'));
  // The player must be logged in before the strangers arrive, so the test waits for the reply to
  // the login.
  await new Promise((resolve) => player.on('open', resolve));
  player.send(pack(RequestId.checkAccount, 1, { userid, userToken, serverid: 1 }));
  await new Promise((resolve) => player.once('message', resolve));

  const { port } = new URL(game.url);
  let open = 0;
  const silent = Array.from({ length: 10 }, (_, i) => {
    // Alternates plain TCP connections and WebSockets, neither of which ever sends a login.
    // Without `resume`, the plain socket would not read and so would not notice that the server
    // ended it.
    const socket = i % 2 ? connect(Number(port)).resume() : new WebSocket(game.url.replace('http', 'ws'));
    // An `error` event without a listener would be thrown and fail the test.
    socket.on('error', () => {});
    open++;
    return new Promise<void>((resolve) => socket.on('close', () => resolve(void open--)));
  });
  // At least four of the ten must be gone before an ordinary request is tried.
  await vi.waitFor(() => expect(open).toBeLessThanOrEqual(6));
  expect(await post(message('params', { keyList: [] }))).toBe(200);
  // Waits until the server has closed the remaining strangers too. If one stayed open, the test
  // would time out.
  await Promise.all(silent);
  expect(player.readyState).toBe(WebSocket.OPEN);
});

test('a request that waits while the machine is busy is answered', async () => {
  game = await listen({ port: 0, loginTime: 200, files: (_, response) => response.end('the page') });
  const socket = connect(Number(new URL(game.url).port));
  const accepted = new Promise((resolve) => game.http.once('connection', resolve));
  // The server must hold the connection before the process is blocked.
  await accepted;
  socket.write('GET / HTTP/1.1\r\nHost: here\r\nConnection: close\r\n\r\n');
  // Blocks the process, which also runs the server, for 500 ms on purpose. The login time of 200
  // ms is then over before the server can read the request; waiting with a timer would let it read
  // at once.
  for (const until = performance.now() + 500; performance.now() < until; );
  const answer = await new Promise((resolve) => socket.once('data', resolve));
  expect(String(answer)).toContain('200 OK');
});

test('a host reward requires a session; a player name is not enough', async () => {
  game = await listen({ port: 0 });
  const { accounts } = game.server;
  const { id } = await accounts.create('wanderer', 'secret1');
  const userToken = accounts.startSession(accounts.get(id)!);
  // Gives the `errcode` of a successful response, or else the HTTP status, so both kinds of
  // refusal fit in one list.
  const order = async (body: string) => {
    const reply = await fetch(`${game.url}wxRewardOrder.do`, { method: 'POST', body });
    return reply.ok ? ((await reply.json()) as { errcode: number }).errcode : reply.status;
  };
  const answers = [
    { userId: id, userToken },
    { userId: id, openId: 'wanderer' },
  ].map((who) => order(JSON.stringify({ rewardId: 3, ...who })));
  // `Promise.all` keeps the order: a valid token, a name without a token, broken JSON, and valid
  // JSON that names nobody.
  expect(await Promise.all([...answers, order('{'), order('[1]')])).toEqual([0, 40_001, 400, 40_001]);
});
