import type { Browser, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { openBrowser } from '../tools/browser';
import { type Account, enterGame, place, tap } from '../tools/hand';
import { ServerProcess } from './trouble/ServerProcess';

const KEY = 4;

let browser: Browser;
let server: ServerProcess;
let page: Page;
let account: Account;
const faults: string[] = [];
let pagesLoaded = 0;
let foreignRequests = 0;

async function open(): Promise<Page> {
  const context = await browser.newContext({ viewport: { width: 360, height: 640 } });
  // The page also has a script that is not part of the game. Its first request fails.
  await context.route('https://portal.test/**', (route) => {
    if (!foreignRequests++) return route.abort();
    return route.fulfill({ contentType: 'text/javascript', headers: { 'Access-Control-Allow-Origin': '*' }, body: '' });
  });
  const opened = await context.newPage();
  opened.on('request', (request) => {
    if (request.isNavigationRequest()) pagesLoaded++;
  });
  // Files are missing while the server is down, so only errors count.
  opened.on('pageerror', (error) => faults.push(error.stack ?? error.message));
  // Do not wait for the page's load event. The following steps wait for the game.
  await opened.goto(server.url, { waitUntil: 'commit' });
  return opened;
}

/** Waits until all file requests are finished, since the same server sends the files. */
async function allThere(): Promise<void> {
  let last = Date.now();
  page.on('request', () => {
    last = Date.now();
  });
  while (Date.now() < last + 1500) await page.waitForTimeout(100);
}

/** Whether the loading indicator is visible. */
const waits = () => page.evaluate('!!GameModules.ViewManagerImpl.GetLoading().stage');
const keysShown = () => page.evaluate(`GameModules.ItemModel.GetItemCount(${KEY})`);
const keysKept = () => server.player()!.items[KEY];

beforeAll(async () => {
  [browser, server] = [await openBrowser(), await ServerProcess.start()];
  page = await open();
  account = await enterGame(page);
  await allThere();
});
afterAll(async () => {
  await browser.close();
  await server.close();
});

test('after a pause of the server a waiting request is executed once', async () => {
  const keys = keysKept();
  server.freeze();
  await tap(page, 'MainPanel', 'boxLayer');
  await expect.poll(waits).toBe(true);
  server.thaw();
  await expect.poll(waits).toBe(false);
  await expect.poll(keysShown).toBe(keys - 1);
  expect(keysKept()).toBe(keys - 1);
});

test("after a restart of the server the game reconnects automatically and keeps the player's items", async () => {
  await server.kill();
  await expect.poll(waits).toBe(true);
  const { id, level } = server.player()!;
  await server.start();
  await expect.poll(waits).toBe(false);
  await place(page, 'MainPanel', 'boxLayer');
  expect(await keysShown()).toBe(keysKept());
  expect(server.player()).toMatchObject({ id, level });
});

test('a login on another device ends this session with a message', async () => {
  const elsewhere = await open();
  await tap(elsewhere, 'AgreementBox', 'confirmBtn');
  await place(elsewhere, 'LoginToken', 'loginBtn');
  const fill = `GameModules.ViewManager.getView(registry.get('LoginToken')).fill(...${JSON.stringify(account)})`;
  await elsewhere.evaluate(fill);
  await tap(elsewhere, 'LoginToken', 'loginBtn');
  await place(elsewhere, 'MainPanel', 'boxLayer');
  await elsewhere.close();
  await tap(page, 'SessionNotice', 'sureBtn');
  await place(page, 'LoginToken', 'loginBtn');
  await allThere();
});

test('a login without a server shows a message, and works when the server is back', async () => {
  await server.kill();
  await tap(page, 'LoginToken', 'loginBtn');
  await tap(page, 'StartMsgBox', 'confirmBtn');
  await server.start();
  await tap(page, 'LoginToken', 'loginBtn');
  await place(page, 'MainPanel', 'boxLayer');
  expect(faults).toEqual([]);
});

// `init` is part of the first screen, `net` of the login, and `features` is loaded while the player reads and types. Browsers that repeat a
// failed request for a module get `features` only at its second address, like all others.
test.each([
  ['init', (_url: string, requests: number) => requests > 2],
  ['net', (_url: string, requests: number) => requests > 2],
  ['features', (url: string) => url.includes('?')],
])('a player gets in although requests for the script "%s" fail', async (name, arrives) => {
  let requests = 0;
  const script = new RegExp(`/assets/${name}-`);
  await page.route(script, (route) => (arrives(route.request().url(), ++requests) ? route.continue() : route.abort()));
  // The page loads itself again only once a minute, and opening the same address keeps the time.
  await page.evaluate("history.replaceState(null, '')");
  await page.goto(server.url, { waitUntil: 'commit' });
  await tap(page, 'LoginToken', 'loginBtn');
  await place(page, 'MainPanel', 'boxLayer');
  expect(requests).toBeGreaterThan(1);
  expect(faults).toEqual([]);
  await page.unroute(script);
});

test('a script that is not part of the game is requested once for each loading of the page, also if it was lost', () => {
  expect(foreignRequests).toBe(pagesLoaded);
});
