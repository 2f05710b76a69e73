import type { Browser, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import type { Player } from '../sandbox/core/records';
import { countOf, take } from '../sandbox/items/counts';
import { type Listening, type ListenOptions, listen } from '../sandbox/listen';
import { TestPlayer } from '../sandbox/testing/TestPlayer';
import { Item } from '../src/core/ids';
import { TaskStatus } from '../src/ui/tasks/rules';
import { openBrowser } from '../tools/browser';
import { builtTables } from '../tools/build/tables';
import { createRole, hearFaults, opened, place, tap } from '../tools/hand';
import { staticFiles } from '../tools/staticFiles';
import { type Launch, serveMiniGame, startMiniGame } from './hosts/miniGame';
import { startNativeApp } from './hosts/nativeApp';
import { confirmPayment, partner, partnerAccount } from './hosts/partner';
import { becomeStrict, type Strictness } from './hosts/strict';
import { startWebPage } from './hosts/webPage';

const CODE = 'YUNYOU666';
/** Jade of a new player, from the gift code, and from the first offer, which is doubled. */
const [START, GIFT, BOUGHT] = [500, 100, 120];
/** The number of days on which the player has come from the desktop. */
const DAYS_FROM_DESKTOP = -14;
const MAIN_TASKS = 1;
const SOON = { timeout: 300_000, interval: 100 };

let browser: Browser;
let game: Listening;

beforeAll(async () => {
  const released = staticFiles(process.env.OPEN_RELEASE!);
  const files: ListenOptions['files'] = (request, response) => {
    // Subpackages load their files from the address for updates.
    request.url = request.url?.replace(/^\/update\//, '/');
    void (request.url === '/mini.html' ? serveMiniGame(response) : released(request, response));
  };
  [browser, game] = [await openBrowser(), await listen({ port: 0, tables: builtTables(), files, added: { partner } })];
});
afterAll(async () => {
  await browser?.close();
  await game?.close();
});

const playerOf = (name: string): Player =>
  game.server.players.values().find(({ account }) => account === game.server.accounts.named(name)?.id)!;

/** Creates a player who needs no tutorial. */
async function newPlayer(name: string): Promise<Player> {
  await partnerAccount(game.server, name);
  const { player } = await TestPlayer.enter(game.server, name);
  game.server.step(player.id, (context) => {
    for (const task of context.player.tasks[MAIN_TASKS]) task.status = TaskStatus.Done;
  });
  return player;
}

/** What the game has called: names, and arguments as JSON. Checks that the host had all this. */
async function callsOf(page: Page): Promise<string[]> {
  const seen = await page.evaluate(() => {
    const { faults, calls } = (globalThis as unknown as { strict: Strictness }).strict;
    return { faults, calls: calls.map(([name, ...values]) => `${name} ${JSON.stringify(values)}`) };
  });
  expect(seen.faults).toEqual([]);
  return seen.calls;
}

/** Opens the game in a strict host. `check` runs before the login, then `play` acts as the player. */
async function visit(
  path: string,
  start: (page: Page) => unknown,
  play: (page: Page) => Promise<void>,
  check?: (page: Page) => Promise<void>,
) {
  const page = await browser.newPage({ viewport: { width: 360, height: 640 } });
  const faults: string[] = [];
  hearFaults(page, faults);
  await page.addInitScript(becomeStrict);
  await start(page);
  await page.goto(game.url + path);
  await place(page, 'AgreementBox', 'confirmBtn');
  await check?.(page);
  await tap(page, 'AgreementBox', 'confirmBtn');
  await play(page);
  const calls = await callsOf(page);
  await page.close();
  expect(faults).toEqual([]);
  return calls;
}

/** Waits for a condition. The function of Playwright needs `eval`, which mini-game hosts forbid. */
const until = (page: Page, condition: string): Promise<unknown> =>
  vi.waitFor(async () => expect(await page.evaluate(condition), condition).toBe(true), SOON);

/**
 * Buys the first offer. The payment is confirmed while the game is hidden, because the player pays elsewhere.
 * `call` is the host's function that opens the payment, if it has one.
 */
async function pay(
  page: Page,
  player: Player,
  show: (isShown: boolean) => Promise<unknown>,
  call?: string,
): Promise<void> {
  await page.evaluate("Platform2GameUtil.platformSendEventToGame('P2G_PAY_FIRST_RECHARGE')");
  await vi.waitFor(() => expect(Object.keys(player.orders)).toHaveLength(1), SOON);
  if (call) await until(page, `strict.calls.some(([name]) => name === '${call}')`);
  await show(false);
  confirmPayment(game.server, player);
  await show(true);
  await closeReward(page);
}

/** Hides or shows the page like a browser. */
const showPage = (page: Page) => (isShown: boolean) =>
  page.evaluate((hidden) => {
    Object.defineProperty(document, 'hidden', { value: hidden, configurable: true });
    document.dispatchEvent(new Event('visibilitychange'));
  }, !isShown);

/** Waits for a reward. Its window closes by itself after 5 seconds, so a tap could come too late. */
async function closeReward(page: Page): Promise<void> {
  await opened(page, 'GetRewardView');
  await page.evaluate("GameModules.ViewManager.close(registry.get('GetRewardView'))");
}

/** Enters a gift code in the profile. */
async function redeem(page: Page): Promise<void> {
  await tap(page, 'MainPanel', 'headGroup');
  await tap(page, 'PlayerInfoPanel', 'serviceList.children.1');
  await tap(page, 'ActivityGiftCodeView', 'codeInput');
  await page.keyboard.type(CODE);
  await tap(page, 'ActivityGiftCodeView', 'sureBtn');
  await opened(page, 'GetRewardView');
}

/** Whether the game has called these functions, in this order. */
function expectCalls(calls: string[], ...wanted: string[]): void {
  const found = wanted.map((call) => calls.findIndex((made) => made.startsWith(call)));
  expect(found.every((at, i) => at > (found[i - 1] ?? -1)) || calls).toBe(true);
}

test.concurrent('a native app logs the player in, takes his payment and can change the account', async () => {
  const player = await newPlayer('app_u1');
  let calls: string[] = [];
  await visit('', startNativeApp, async (page) => {
    await createRole(page);
    await pay(page, player, showPage(page), 'sdkPay');
    await redeem(page);
    expect(await page.evaluate('[AppInfo.nativeVersion, AppInfo.Model]')).toEqual([3, 'phone']);
    calls = await callsOf(page);
    await Promise.all([
      page.waitForEvent('framenavigated'),
      page.evaluate("externalInterface.receive('onLoginChangedFromSDK', '')"),
    ]);
  });
  expectCalls(calls, 'check_permission', 'getAppInfo', 'closeSplash', 'sdkLogin', 'sdkPay', 'finishOrder');
  expect(player.items[Item.Jade]).toBe(START + BOUGHT + GIFT);
});

test.concurrent('a portal that has logged the player in itself needs no functions for him to play and pay', async () => {
  const player = await newPlayer('portal1');
  const account = game.server.accounts.get(player.account)!;
  const path = `?uid=${account.id}&token=${game.server.accounts.startSession(account)}&fn=web_`;
  await visit(path, startWebPage, async (page) => {
    await createRole(page);
    await pay(page, player, showPage(page));
    await redeem(page);
  });
  expect(player.items[Item.Jade]).toBe(START + BOUGHT + GIFT);
});

test.concurrent('a mini game with only what docs/hosts.md names gives the gift of its link, takes a payment and shows an advert', async () => {
  const query = { game_cdkey: CODE, channel: '77', clue_token: 'clue', exGameAds: '5' };
  const start = (page: Page) => startMiniGame(page, { kind: 'douyin', user: 'u2', query });
  // The login replaces these with the values of the account.
  const check = async (page: Page) =>
    expect(await page.evaluate('[AppInfo.ChannelID, AppInfo.ClueToken, AppInfo.AdsID]')).toEqual([77, 'clue', 5]);
  const play = async (page: Page) => {
    await createRole(page);
    const player = playerOf('tt_u2');
    // A beginner gets the gift when he has no keys left.
    game.server.step(player.id, (context) =>
      take(context, [{ id: Item.BoxKey, count: countOf(context, Item.BoxKey) }]),
    );
    // The host's calendar opens by itself. A tap beside it closes it.
    await place(page, 'GuideTTSignInPanel', 'cellList');
    await page.mouse.click(180, 600);
    await until(page, "!GameModules.ViewManager.isShow(registry.get('GuideTTSignInPanel'))");
    // The chest answers as soon as the player's figure stands on the map.
    await until(page, 'GameModules.RaidMgr.mMapRaid.getMainRole()?.isLoaded');
    await tap(page, 'MainPanel', 'boxLayer');
    await closeReward(page);
    await pay(page, player, (isShown) => page.evaluate(`show(${isShown})`), 'platform.pay');
    await vi.waitFor(() => expect(player.items[DAYS_FROM_DESKTOP]).toBe(1), SOON);
    expect([player.name, player.items[Item.Jade]]).toEqual(['云中客人从远', START + GIFT + BOUGHT]);
    // A bird on the map offers a reward for an advert.
    await page.evaluate("void GameModules.ViewManager.open(registry.get('AdBirdRewardView'), () => {})");
    await tap(page, 'AdBirdRewardView', 'btnRecive');
    await opened(page, 'GetRewardView');
  };
  const calls = await visit('mini.html', start, play, check);
  const steps = ['getDevice', 'login', 'pay', 'finishOrder', 'showRewardAd'].map((name) => `platform.${name}`);
  expectCalls(calls, ...steps);
  const actions = calls.flatMap((call) => /^adSdkAdapter.report .*"event_name":"(\w+)"/.exec(call)?.[1] ?? []);
  expect(actions).toEqual(['active_register', 'launch_app', 'login', 'create_gamerole']);
});

test.concurrent('a player from a feed card plays its demo after the login', async () => {
  const launch: Launch = {
    kind: 'douyin',
    user: 'u3',
    query: { feed_game_content_id: 'card' },
    globals: { AppInfo: { launchView: 'ttfeed_new' } },
    settings: { feedContents: { ascension: 'card' } },
  };
  const calls = await visit(
    'mini.html',
    (page) => startMiniGame(page, launch),
    async (page) => {
      await opened(page, 'TTFeedNewFakeView');
      await until(page, "strict.calls.some(([name]) => name === 'tt.reportScene')");
    },
  );
  expect(calls).toContain('tt.reportScene [{"sceneId":7001}]');
});

test.concurrent('a mini game on a PC receives the mouse wheel from its host', async () => {
  await visit(
    'mini.html',
    (page) => startMiniGame(page, { kind: 'wechat', user: 'u4' }),
    async (page) => {
      const turned = await page.evaluate(`(() => {
      const distances = [];
      Main.Instance.stage.addEventListener('mouseWheel', ({ deltaY }) => distances.push(deltaY));
      turnWheel({ x: 50, y: 50, deltaX: 0, deltaY: 30 });
      return distances;
    })()`);
      expect(turned).toEqual([30]);
    },
  );
});
