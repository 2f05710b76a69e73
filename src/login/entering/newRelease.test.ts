/*
 * Checks how an open page learns of a new release and tells the player once. A fake server, page
 * and run-time parameters stand behind the real check: a test changes what is sent, fires the
 * socket event, and reads the texts that reached the alert. The variables for the page and the
 * reply are shared by all tests and set afresh before each one. Opening a page again stands for a
 * reload, after which only the storage still knows earlier notices.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { frame, storage, TextInput } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { HttpLogic } from '../../net/http/HttpLogic';
import { SOCKET_CONNECTED } from '../../net/socket/SocketClient';
import { MainEx } from '../MainEx';
import { watchForNewRelease } from './newRelease';

/** The page of an operator who has added a script of his own above the game's. */
const page = (tables: string, script = 'index-1'): string =>
  `<script type="module" src="https://portal.test/assets/index-0.js"></script>
  <script>hashed_default_json = {"main":"${tables}"};</script>
  <script type="module" crossorigin src="./assets/${script}.js"></script>`;

/** What the server sends now. */
let sent: string;
let reply: { ret: number; param?: Record<string, string> };
const notices: string[] = [];
const isLasting = vi.spyOn(storage, 'isLasting', 'get');
const reload = vi.spyOn(platform, 'reload').mockImplementation(() => {});

/** Opens the page again, as the server or a proxy sends it. */
function open(html: string): void {
  // The function itself is the owner of its listener. Without this removal, the listeners of pages
  // opened before would answer the next connection too.
  MessageCenter.ins().removeAll(watchForNewRelease);
  vi.stubGlobal('document', { documentElement: { outerHTML: html } });
  watchForNewRelease();
}

/** Connects, and returns the notices that the player gets. */
async function connect(): Promise<string[]> {
  // The check runs through several promises and perhaps timers, so clock steps alternate with
  // turns of the event loop.
  MessageCenter.ins().dispatch(SOCKET_CONNECTED);
  for (let i = 0; i < 5; i++) {
    frame.advance(500);
    await new Promise((done) => setTimeout(done));
  }
  // Emptying the list makes each call return only the texts that are new since the last one.
  return notices.splice(0);
}

const UPDATED = ['游戏已更新，请重新进入'];

beforeEach(() => {
  storage.clear();
  reply = { ret: 0, param: {} };
  sent = page('main_1.bin');
  AppInfo.LOCAL_DEBUG = false;
  vi.stubGlobal('location', { origin: 'https://game.test', pathname: '/play/' });
  vi.stubGlobal('fetch', async () => new Response(sent));
  vi.spyOn(HttpLogic.getInst(), 'ReqParams').mockImplementation(async () => reply as never);
  vi.spyOn(platform, 'alert').mockImplementation(async (text) => void notices.push(text));
  isLasting.mockReturnValue(true);
  reload.mockClear();
  // Comes last because the watch looks at the location, the debug flag and the storage only once,
  // when it starts.
  open(sent);
});
afterEach(() => {
  vi.unstubAllGlobals();
});

test.each<[what: string, change: () => void]>([
  ['tables', () => (sent = page('main_2.bin'))],
  ['code', () => (sent = page('main_1.bin', 'index-2'))],
  ['run-time parameters that name other tables', () => (reply.param = { resJson: '{"main":"main_2.bin"}' })],
])('new %s are announced once, even if the old page comes again', async (_, change) => {
  expect(await connect()).toEqual([]);
  const old = sent;
  change();
  expect(await connect()).toEqual(UPDATED);
  expect(reload).toHaveBeenCalledOnce();
  // The server still sends the new page here, but its release is already in the storage, so the
  // page is not reloaded in a loop.
  open(old);
  expect(await connect()).toEqual([]);
  sent = page('main_3.bin');
  expect(await connect()).toEqual(UPDATED);
});

test('a browser that cannot remember the notice shows none, since it might never end', async () => {
  isLasting.mockReturnValue(false);
  // The page opened before each test is already watching. Opening it again drops that listener and
  // registers none.
  open(sent);
  sent = page('main_2.bin');
  expect(await connect()).toEqual([]);
});

test('an operator can return to an older release', async () => {
  const old = sent;
  for (const next of [page('main_2.bin'), old, page('main_2.bin')]) {
    sent = next;
    expect(await connect()).toEqual(UPDATED);
    open(sent);
    // This connection finds the running release and clears the stored list. Otherwise the second
    // main_2.bin would count as already announced.
    expect(await connect()).toEqual([]);
  }
});

test('the error page of a proxy, a refusal and a missing answer are no release', async () => {
  AppInfo.params.resJson = { main: 'main_1.bin' };
  // The empty list differs from main_1.bin, so only the refusal keeps it from counting as new.
  reply = { ret: 1 };
  expect(await connect()).toEqual([]);
  AppInfo.params.resJson = { main: '' };
  sent = '<h1>502 Bad Gateway</h1>';
  expect(await connect()).toEqual([]);
  vi.stubGlobal('fetch', () => Promise.reject(new Error('refused')));
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  expect(await connect()).toEqual([]);
});

test('a script that an extension of the browser has added to the running page is no release', async () => {
  open(`<script type="module" src="chrome-extension://reader/page.js"></script>${sent}`);
  expect(await connect()).toEqual([]);
});

test('the notice waits until the player has finished a text, and for the end of the login', async () => {
  const isWriting = vi.spyOn(TextInput, 'isInUse', 'get').mockReturnValue(true);
  const main = vi.spyOn(MainEx, 'Instance', 'get').mockReturnValue({ m_UIGroup: {} } as MainEx);
  sent = page('main_2.bin');
  expect(await connect()).toEqual([]);
  isWriting.mockReturnValue(false);
  // Two checks of 500 ms pass. The text is finished, but the login group still counts as busy.
  frame.advance(1000);
  expect(notices).toEqual([]);
  main.mockRestore();
  frame.advance(1000);
  expect(notices.splice(0)).toEqual(UPDATED);
});
