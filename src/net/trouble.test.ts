/*
 * Runs the real client against an in-process server and disturbs the connection between them:
 * closed by the server, silent, or ended because the player may not go on. The tests share one
 * client, so `beforeEach` closes it, starts a new server and logs in again. Most tests then call
 * `breakLine`, which leads the client into its reconnection timer, and `comeBack`, which lets that
 * timer elapse. The last test covers timeouts of HTTP requests instead.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { Server } from '../../sandbox/core/Server';
import { startInProcess } from '../../sandbox/testing/inProcess';
import * as core from '../core';
import { GameModules } from '../core/modules/GameModules';
import { registry } from '../core/modules/registry';
import { UserInfo } from '../core/session/UserInfo';
import { frame, Socket, Stage } from '../engine';
import { AppInfo } from '../launcher/app/AppInfo';
import { platform } from '../launcher/host/platform';
import { ShowAllRootView } from '../launcher/screen/ShowAllRootView';
import * as net from '.';
import { GameServer } from './clock/GameServer';
import { HttpBaseClient } from './http/HttpBaseClient';
import { HttpLogic } from './http/HttpLogic';
import { PushId, RequestId } from './protocol/messages';
import { pack, unpack } from './protocol/packet';
import { SocketClient, SocketState } from './socket/SocketClient';

/**
 * `onSocketClose` reads `readyEnterGame` through `MainEx.Instance`: with true the client
 * reconnects, with false it reports the loss.
 */
const game = { readyEnterGame: true, onGameServerLoginOK: vi.fn() };
registry.add({
  ...core,
  ...net,
  MainEx: class {
    static Instance = game;
  },
} as never);
new Stage().addChild(new ShowAllRootView());
GameModules.initModule();

let server: Server;
const client = SocketClient.ins();
const reaches = (state: SocketState) => vi.waitFor(() => expect(client.GetSocketState()).toBe(state));
const player = () => server.players.values().find(({ account }) => account)!;

/** Closes the player's connection on the server's side. */
async function breakLine(): Promise<void> {
  // Closing on this side sends the client through `onSocketClose`, which starts the reconnection
  // timer. `client.close()` would remove that timer instead.
  server.game.connectionOf(player())!.close();
  await reaches(SocketState.Closed);
}

async function comeBack(): Promise<void> {
  frame.advance(5000);
  await reaches(SocketState.Verified);
}

// `SpeedCheck` sends its request when its count of seconds equals this value, so with 1 it asks in
// the first second after the login.
AppInfo.params.speedUpCheckInterval = 1;
beforeEach(async () => {
  client.close();
  game.readyEnterGame = true;
  // `endSession` sets this flag. Left on, it would make `onSocketClose` return early, and the
  // following tests would never reconnect.
  GameServer.mOtherLogin = false;
  // The tests compare replies including their zeros.
  server = startInProcess({ lean: false });
  await HttpLogic.getInst().RegisterAccount('wanderer', 'secret1');
  await HttpLogic.getInst().AccountUserLogin('wanderer', 'secret1');
  client.connect(UserInfo.ServerInfo!.url);
  await reaches(SocketState.Verified);
});

// Without a verified connection, `Rpc` keeps the request as a closure in `unsent`. `sendUnsent`
// later calls `Rpc` again, which then sends it.
test('a request made while disconnected is sent once after the reconnection', async () => {
  await breakLine();
  const renamed = vi.fn();
  client.Rpc(RequestId.hostName, { name: '云中客' }, renamed);
  expect(renamed).not.toHaveBeenCalled();
  await comeBack();
  await vi.waitFor(() => expect(renamed).toHaveBeenCalledExactlyOnceWith({ result: 0, name: '云中客' }));
});

test('an answer that arrives on the next connection still reaches its caller, once', async () => {
  const answered = vi.fn();
  // Swallows just this one packet. `Rpc` registers the reply handler before it sends, so the
  // request waits although the server never sees it.
  const send = vi.spyOn(Socket.prototype, 'send').mockImplementationOnce(() => {});
  client.Rpc(RequestId.hostName, { name: '云中客' }, answered);
  // `Rpc` does not return the uid, so it is read from the packet: a big-endian 32-bit number at
  // offset 4.
  const uid = new DataView((send.mock.lastCall![0] as Uint8Array<ArrayBuffer>).buffer).getUint32(4);
  await breakLine();
  await comeBack();
  const late = pack(RequestId.hostName, uid, { result: 0 });
  for (let i = 0; i < 2; i++) server.game.connectionOf(player())!.send(late);
  await vi.waitFor(() => expect(answered).toHaveBeenCalledExactlyOnceWith({ result: 0 }));
});

test('an answer that was lost with the connection is repeated before the record, and the request runs once', async () => {
  const order: string[] = [];
  const answered = vi.fn(() => void order.push('answer'));
  client.AddHandler(PushId.playerInfo, () => void order.push('record'));
  const requests = vi.spyOn(server, 'step');
  // Replaces `send` on this connection object alone: the server still handles the request, but its
  // reply is lost.
  Object.assign(server.game.connectionOf(player())!, { send: () => {} });
  client.Rpc(RequestId.hostName, { name: '云中客' }, answered);
  await vi.waitFor(() => expect(requests).toHaveBeenCalled());
  const { length } = requests.mock.calls;
  await breakLine();
  expect([length, order]).toEqual([1, []]);
  await comeBack();
  await vi.waitFor(() => expect(order).toEqual(['answer', 'record']));
  expect(answered).toHaveBeenCalledExactlyOnceWith({ result: 0, name: '云中客' });
});

test('if the server sends no valid answer, the client waits and then opens a new connection', async () => {
  const overlay = { shown: false };
  vi.spyOn(GameModules.ViewManagerImpl, 'ShowLoading').mockImplementation(
    () => void Object.assign(overlay, { shown: true }),
  );
  vi.spyOn(GameModules.ViewManagerImpl, 'HideLoading').mockImplementation(
    () => void Object.assign(overlay, { shown: false }),
  );
  // `setTimeout` stays real, so the test can still wait for deliveries. `SilenceCheck` and
  // `SpeedCheck` call `setInterval` when a connection is set up, which is why the client
  // reconnects after this line.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  await breakLine();
  await comeBack();
  const unanswered = vi.fn();
  const talk = vi.spyOn(server.game, 'receive').mockImplementation(() => {});
  client.Rpc(RequestId.hostName, { name: '云中客' }, vi.fn(), null, undefined, unanswered);
  // `Rpc` has called `asked`, so each second counts: at 2 the client sends its test request, at 3
  // it shows the loading screen.
  vi.advanceTimersByTime(2000);
  expect(overlay.shown).toBe(false);
  vi.advanceTimersByTime(1000);
  expect(overlay.shown).toBe(true);
  vi.spyOn(console, 'error').mockImplementation(() => {});
  server.game.connectionOf(player())!.send(new Uint8Array(3));
  await vi.waitFor(() => expect(console.error).toHaveBeenCalled());
  // 3 + 12 = 15 seconds, which is `DEAD`. Had the damaged packet counted as a sign of life, the
  // count would have gone back to 0 and the connection would still be open.
  vi.advanceTimersByTime(12_000);
  // The caller is not notified yet, because the server could still repeat the reply after the next
  // login.
  expect([client.GetSocketState(), unanswered.mock.calls]).toEqual([SocketState.Closed, []]);
  talk.mockRestore();
  await comeBack();
  await vi.waitFor(() => expect(unanswered.mock.calls).toEqual([['lost']]));

  // The line dies after a push, while the request waits. Nothing else is sent that could reveal it.
  unanswered.mockClear();
  vi.spyOn(server.game, 'receive').mockImplementation(() => {});
  client.Rpc(RequestId.hostName, { name: '云中客' }, vi.fn(), null, undefined, unanswered);
  server.game.connectionOf(player())!.send(pack(65_000, 0, {}));
  // Real time for the push to arrive. `advanceTimersByTime` runs synchronously, so without this
  // pause all 30 seconds would pass first.
  await new Promise((next) => setTimeout(next, 10));
  // The push has cleared `waiting`, so nothing counts until the request becomes overdue. That tick
  // sets the count to 1 and raises it to 2, which sends the test request; 13 more silent seconds
  // reach 15.
  vi.advanceTimersByTime(30_000);
  expect([client.GetSocketState(), unanswered.mock.calls]).toEqual([SocketState.Closed, []]);
  vi.restoreAllMocks();
  await comeBack();
  await vi.waitFor(() => expect(unanswered.mock.calls).toEqual([['lost']]));
  vi.useRealTimers();
});

test('if only single requests stay unanswered, the connection is kept and their callers are notified', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  await breakLine();
  await comeBack();
  const { receive } = server.game;
  const mute = vi.spyOn(server.game, 'receive').mockImplementation((connection, bytes) => {
    const [{ tag }] = unpack(bytes);
    // Speed checks vanish too, but `Rpc` does not call `asked` for them. The client's test request
    // still reaches the original method.
    if (tag !== RequestId.hostName && tag !== RequestId.speedCheck) receive.call(server.game, connection, bytes);
  });
  const { connections } = client;
  const [answered, unanswered] = [vi.fn(), vi.fn()];
  client.Rpc(RequestId.hostName, { name: '云中客' }, answered, null, undefined, unanswered);
  // Yields to real timers after each second, so that the reply to a test request can reset the
  // silence count. In one jump of 90 seconds, the count would reach `DEAD`.
  for (let second = 0; second < 90; second++) {
    expect(unanswered).toHaveBeenCalledTimes(second > 14 ? 1 : 0);
    vi.advanceTimersByTime(1000);
    await new Promise((next) => setTimeout(next));
  }
  expect([client.connections, client.GetSocketState()]).toEqual([connections, SocketState.Verified]);
  expect([unanswered.mock.calls, answered.mock.calls]).toEqual([[['silent']], []]);

  client.Rpc(RequestId.hostName, { name: '云中客' }, answered, null, undefined, unanswered);
  await breakLine();
  mute.mockRestore();
  await comeBack();
  await vi.waitFor(() => expect(unanswered).toHaveBeenLastCalledWith('lost'));
  vi.useRealTimers();
});

test('a connection lost before the game has started shows a message and reloads the page', async () => {
  const told = vi.spyOn(platform, 'alert').mockResolvedValue(undefined);
  const reload = vi.spyOn(platform, 'reload').mockResolvedValue(undefined as never);
  game.readyEnterGame = false;
  await breakLine();
  await vi.waitFor(() => expect(reload).toHaveBeenCalledOnce());
  expect(told).toHaveBeenCalledOnce();
  // Four reconnection periods pass without an attempt, because `onSocketClose` returns before
  // starting the timer when the game is not ready.
  frame.advance(20_000);
  expect(client.GetSocketState()).toBe(SocketState.Closed);
});

test('a minor is disconnected and reads why before the page is reloaded, and he cannot log in again', async () => {
  // Receives the resolver of the promise below, so the notice stays open until the test calls
  // `close`.
  let close = (): void => {};
  const told = vi.spyOn(platform, 'alert').mockReturnValue(new Promise((closed) => (close = closed)));
  const reload = vi.spyOn(platform, 'reload').mockResolvedValue(undefined as never);
  reload.mockClear();
  // A Wednesday.
  vi.spyOn(server, 'now').mockReturnValue(Date.parse('2025-03-05T12:00:00+08:00'));
  server.accounts.get(player().account)!.born = '2015-01-01';
  told.mockClear();
  await vi.waitFor(() => expect(told).toHaveBeenCalledExactlyOnceWith('今日可玩时间已结束'));
  const shut = () => [client.GetSocketState(), server.game.connectionOf(player())];
  await vi.waitFor(() => expect(shut()).toEqual([SocketState.Closed, undefined]));
  // `endSession` closes through `close`, which leaves no reconnection timer, so this time changes
  // nothing. The reload waits for the open notice.
  frame.advance(20_000);
  expect([...shut(), reload.mock.calls]).toEqual([SocketState.Closed, undefined, []]);
  close();
  await vi.waitFor(() => expect(reload).toHaveBeenCalledOnce());
  client.connect(UserInfo.ServerInfo!.url);
  await vi.waitFor(() => expect(told).toHaveBeenLastCalledWith(expect.stringContaining('未成年玩家仅可在')));
  expect(client.GetSocketState()).toBe(SocketState.Closed);
});

test('HTTP requests without an answer time out and make room for others', async () => {
  const { HttpRequest } = await import('../engine');
  const working = HttpRequest.fetch;
  HttpRequest.fetch = (_url, init) =>
    new Promise((_, reject) => init!.signal!.addEventListener('abort', () => reject(new Error('aborted'))));
  vi.useFakeTimers();
  const lost = Array.from({ length: HttpBaseClient.MAX_DOWNLOADING }, () => HttpLogic.getInst().GetServerPages());
  const next = HttpLogic.getInst().GetServerPages();
  // Stops one millisecond before the timeout. The working `fetch` must be back before the slots
  // become free, since the waiting request can then start.
  await vi.advanceTimersByTimeAsync(HttpBaseClient.TIMEOUT_MS - 1);
  HttpRequest.fetch = working;
  await vi.advanceTimersByTimeAsync(1);
  vi.useRealTimers();
  expect(await Promise.all(lost)).toEqual(lost.map(() => null));
  expect((await next)!.pages).toHaveLength(1);
});
