import type { Browser, BrowserContext, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { Listening } from '../sandbox/listen';
import { openBrowser } from '../tools/browser';
import { enterGame, hearFaults, place, tap } from '../tools/hand';
import { play } from '../tools/play';

// What a host can do with the released game, using only the global variables of docs/operator.md.

let browser: Browser;
let context: BrowserContext;
let game: Listening;
const faults: string[] = [];

beforeAll(async () => {
  browser = await openBrowser();
  game = await play({ packed: true, openToTools: true });
  context = await browser.newContext({ viewport: { width: 720, height: 1280 } });
});
afterAll(async () => {
  await browser.close();
  await game.close();
});

/** Opens the game on a host, which is a script that runs before the game's scripts. `told` receives what the game tells the host. */
async function open(host: string, query = ''): Promise<Page> {
  const page = await context.newPage();
  hearFaults(page, faults);
  await page.addInitScript(`const told = globalThis.told = []; ${host}`);
  await page.goto(game.url + query);
  return page;
}

const told = (page: Page): Promise<unknown[]> => page.evaluate('told');

const DOUYIN = `
  globalThis.HOST_KIND = 'douyin';
  globalThis.platform = {
    launchOptions: { query: { channel: '77', clue_token: 'clue', exGameAds: '5' } },
    getDevice: async () => {
      // Usually a parameter of the account server.
      AppInfo.params.nativeInfoTrigger = 1;
      return {};
    },
    getNativeUserInfo: async () => ({ name: '云中客人从远方来' }),
  };
  globalThis.tt = { reportScene: (scene) => told.push(scene) };
  globalThis.adSdkAdapter = { report: (event, time, { event_name }) => told.push(event_name) };`;

test("a host's kind, launch options and events reach the game", async () => {
  const page = await open(DOUYIN);
  await place(page, 'AgreementBox', 'confirmBtn');
  expect(await page.evaluate('[AppInfo.ChannelID, AppInfo.ClueToken, AppInfo.AdsID]')).toEqual([77, 'clue', 5]);
  await enterGame(page);
  expect(await told(page)).toEqual(expect.arrayContaining(['launch_app', 'login', 'create_gamerole']));
  await page.waitForFunction("GameModules.PlayerInfoModel.playerInfo.name === '云中客人从远'");
  await page.evaluate("Platform2GameUtil.platformSendEventToGame('P2G_OPEN_SHOP')");
  await place(page, 'ShopMainWindow', 'commonWin');
  await page.close();
  expect(faults).toEqual([]);
});

test('a player from a feed card plays its demo after the login', async () => {
  const page = await open(`${DOUYIN}
    globalThis.AppInfo = { launchView: 'ttfeed_new' };
    globalThis.GAME_SETTINGS = { feedContents: { ascension: 'card' } };
    platform.launchOptions.query.feed_game_content_id = 'card';`);
  await tap(page, 'LoginToken', 'loginBtn');
  await place(page, 'TTFeedNewFakeView', 'mainImg');
  await expect.poll(() => told(page), { timeout: 60_000 }).toContainEqual({ sceneId: 7001 });
  await page.close();
  expect(faults).toEqual([]);
});

test('the native app receives commands, and its answers and messages reach the game', async () => {
  const page = await open(`
    globalThis.HOST_KIND = 'native';
    const answers = { getAppInfo: { nativeVersion: 7, model: 'phone' } };
    globalThis.nativeApp = {
      call(name, text) {
        if (name !== '__callNative__') return told.push(name);
        const { id, cmd } = JSON.parse(text);
        told.push(cmd);
        setTimeout(() => externalInterface.receive('__nativeCallback__', JSON.stringify({ id, params: answers[cmd] })));
      },
    };`);
  await place(page, 'LoginToken', 'loginBtn');
  expect(await page.evaluate('[AppInfo.nativeVersion, AppInfo.Model]')).toEqual([7, 'phone']);
  expect((await told(page)).slice(0, 2)).toEqual(['check_permission', 'getAppInfo']);
  expect(await told(page)).toContain('closeSplash');
  await Promise.all([
    page.waitForEvent('load'),
    page.evaluate("externalInterface.receive('onLoginChangedFromSDK', '')"),
  ]);
  await page.close();
  expect(faults).toEqual([]);
});
