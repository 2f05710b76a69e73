/*
 * Runs the real HTTP and socket clients against a server in the same process. The clients and
 * UserInfo are singletons that live through the whole file, so `beforeEach` closes the socket,
 * clears the token and starts a fresh server before each test. A test on the game server first
 * calls logIn(), which fills UserInfo with the token and the server address, then connects and
 * waits for the state `Verified`.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { Server } from '../../sandbox/core/Server';
import { startInProcess } from '../../sandbox/testing/inProcess';
import * as core from '../core';
import { GameModules } from '../core/modules/GameModules';
import { registry } from '../core/modules/registry';
import { UserInfo } from '../core/session/UserInfo';
import { frame, Stage } from '../engine';
import { AppInfo } from '../launcher/app/AppInfo';
import { ShowAllRootView } from '../launcher/screen/ShowAllRootView';
import * as net from '.';
import { GameServer } from './clock/GameServer';
import { HttpLogic } from './http/HttpLogic';
import { PushId } from './protocol/messages';
import { SocketClient, SocketState } from './socket/SocketClient';

registry.add({ ...core, ...net });
new Stage().addChild(new ShowAllRootView());
GameModules.initModule();

/**
 * Replaced before each test. players() reads this variable when it is called and so sees the
 * current server.
 */
let server: Server;
const client = SocketClient.ins();
/**
 * Counts only players that have an account; others on the server are filtered out.
 */
const players = () => server.players.values().filter(({ account }) => account);
/**
 * The state changes asynchronously, so the expectation is repeated until it holds or the time of
 * `waitFor` runs out.
 */
const reaches = (state: SocketState) => vi.waitFor(() => expect(client.GetSocketState()).toBe(state));

/**
 * Registration comes first because a fresh server does not know the name yet. Neither answer is
 * checked here; a failed login shows up later, when `ServerInfo` is missing or the connection is
 * not verified.
 */
async function logIn(name = 'wanderer'): Promise<void> {
  await HttpLogic.getInst().RegisterAccount(name, 'secret1');
  await HttpLogic.getInst().AccountUserLogin(name, 'secret1');
}

beforeEach(() => {
  // The old connection is closed before the new server starts, so that no test begins with a
  // connected client.
  client.close();
  GameServer.mOtherLogin = false;
  UserInfo.Token = '';
  // The tests compare replies including their zeros.
  server = startInProcess({ lean: false });
});

test('an account name can be registered once, and the login requires its password', async () => {
  const http = HttpLogic.getInst();
  expect((await http.RegisterAccount('wanderer', 'secret1'))!.iResult).toBe(0);
  expect((await http.RegisterAccount('wanderer', 'other12'))!.strMsgTxt).toBe('账号已存在');
  expect((await http.AccountUserLogin('wanderer', 'wrong'))!.iResult).not.toBe(0);
  // The token is still the empty text from `beforeEach`, because SDKAuth() stores login data only
  // if `iResult` is 0.
  expect(UserInfo.Token).toBe('');
  expect((await http.AccountUserLogin('wanderer', 'secret1'))!.iResult).toBe(0);
  expect([UserInfo.UserID, UserInfo.ServerName]).toEqual([10001, '云起一区']);
});

test('the game server accepts a logged-in player and refuses an invalid token', async () => {
  await logIn();
  client.connect(UserInfo.ServerInfo!.url);
  await reaches(SocketState.Verified);
  expect(players()).toHaveLength(1);
  client.close();
  // Changed after close(), so that the next connection is the first to present the invalid token.
  UserInfo.Token = 'guessed';
  client.connect(UserInfo.ServerInfo!.url);
  await reaches(SocketState.Closed);
});

test('the message log for error reports contains no secrets', async () => {
  await logIn();
  AppInfo.query = { token: 'of-the-launch' };
  client.connect(UserInfo.ServerInfo!.url);
  await reaches(SocketState.Verified);
  const text = JSON.stringify(client.lastMessages());
  // Shows that the log does contain the entry message with its fields. Without this line, an empty
  // log would pass the checks for secrets below.
  expect(text).toContain('batchMsgEnabled');
  for (const secret of [UserInfo.Token, 'of-the-launch']) expect(text).not.toContain(secret);
});

test('each request gets its own answer, and refusals call the error callback', async () => {
  await logIn();
  client.connect(UserInfo.ServerInfo!.url);
  await reaches(SocketState.Verified);
  const [renamed, refused] = [vi.fn(), vi.fn()];
  // Both requests have the same id and are sent without waiting, so the id alone cannot tell which
  // answer belongs to which callback. The second name has 13 characters and is refused with
  // `result` 1.
  client.Rpc(22, { name: '云中客' }, renamed);
  client.Rpc(22, { name: '一二三四五六七八九十一二三' }, refused);
  await vi.waitFor(() => expect(refused).toHaveBeenCalledWith({ result: 1 }));
  expect(renamed).toHaveBeenCalledWith({ result: 0, name: '云中客' });
  // The accepted name is still in place, so the refused request has not changed the player.
  expect(players()[0].name).toBe('云中客');
});

test('a large number of messages arrives completely and in order, and leaves time for drawing', async () => {
  await logIn();
  client.connect(UserInfo.ServerInfo!.url);
  await reaches(SocketState.Verified);
  const [{ id }] = players();
  const COUNT = 5000;
  const seen: number[] = [];
  // Measured in CPU time, because other programs can delay this one.
  const worked = () => process.cpuUsage().user / 1000;
  let longest = 0;
  let last = worked();
  const beat = setInterval(() => {
    // Keeps the largest amount of CPU time between two beats. A long uninterrupted piece of work
    // delays the timer and appears here as one large difference.
    longest = Math.max(longest, worked() - last);
    last = worked();
  }, 1);
  client.AddHandler(PushId.mapPlayerMoves, ({ x }: { x: number }) => seen.push(x));
  for (let x = 0; x < COUNT; x++) {
    server.attempt(id, ({ push }) => push('mapPlayerMoves', { mapId: 1, id: 'a', x, y: 0, type: 0 }));
    // Pauses after 99, 199 and so on, 50 times for 5000 messages. The pause lets the timer and the
    // client run between the batches.
    if (x % 100 === 99) await new Promise((next) => setTimeout(next));
  }
  await vi.waitFor(() => expect(seen).toHaveLength(COUNT));
  clearInterval(beat);
  // The length alone would not reveal a swapped or doubled message; comparing with 0 to 4999
  // proves the order as well.
  expect(seen).toEqual(Array.from({ length: COUNT }, (_, i) => i));
  expect(longest).toBeLessThan(250);
});

test('a failed HTTP request returns nothing, and the next one is sent', async () => {
  const { HttpRequest } = await import('../engine');
  await logIn();
  // `fetch` is a static member shared by the whole file, so the working one is kept and put back
  // before the second request.
  const working = HttpRequest.fetch;
  HttpRequest.fetch = () => Promise.reject(new Error('offline'));
  expect(await HttpLogic.getInst().GetServerPages()).toBeNull();
  HttpRequest.fetch = working;
  expect((await HttpLogic.getInst().GetServerPages())!.pages).toHaveLength(1);
});

test("the clock follows the server's time", async () => {
  // One hour ahead of the device, far more than the test can take, so a clock that ignored the
  // server would fail clearly.
  const later = Date.now() + 3_600_000;
  startInProcess({ now: () => later });
  // The request serves only to bring an answer: requestJson() passes its `serverTime` to the
  // clock.
  await HttpLogic.getInst().GetServerPages();
  frame.advance(5000);
  // Advancing by 5000 ms must move the clock 5 seconds past the server's time. Rounding to whole
  // seconds absorbs the few milliseconds that the request takes.
  expect(Math.round((GameServer.serverTimeMilli - later) / 1000)).toBe(5);
});
