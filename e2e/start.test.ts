import type { Browser, Page } from 'playwright-core';
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import type { Listening } from '../sandbox/listen';
import { openBrowser } from '../tools/browser';
import { play } from '../tools/play';

let browser: Browser;

beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

interface Game {
  GameModules: { ViewManager: { isShow(type: unknown): boolean; getView(type: unknown): unknown } };
  registry: { find(name: string): unknown };
}

/** Waits until a window is open, and answers where the middle of one of its parts lies on the screen. */
async function place(page: Page, window: string, part: string): Promise<{ x: number; y: number }> {
  const shown = ([name]: string[]) => {
    const { GameModules, registry } = globalThis as unknown as Partial<Game>;
    return !!GameModules?.ViewManager?.isShow(registry!.find(name));
  };
  await page.waitForFunction(shown, [window], { timeout: 30_000 });
  await page.waitForTimeout(600);
  return page.evaluate(
    ([name, id]) => {
      const { GameModules, registry } = globalThis as unknown as Game;
      const view = GameModules.ViewManager.getView(registry.find(name)) as Record<string, never>;
      const button = view[id] as { width: number; height: number; localToGlobal(x: number, y: number): never };
      return button.localToGlobal(button.width / 2, button.height / 2) as { x: number; y: number };
    },
    [window, part],
  );
}

async function tap(page: Page, window: string, part: string): Promise<void> {
  const { x, y } = await place(page, window, part);
  await page.mouse.click(x, y);
}

describe.each([{ packed: false }, { packed: true }])('a new player, packed: $packed', ({ packed }) => {
  let game: Listening;
  let page: Page;
  const faults: string[] = [];

  beforeAll(async () => {
    game = await play({ packed });
    page = await browser.newPage({ viewport: { width: 720, height: 1280 } });
    page.on('pageerror', (error) => faults.push(error.stack ?? error.message));
    await page.goto(`${game.url}?debug=1`);
  });
  afterAll(async () => {
    await page.close();
    await game.close();
  });

  test('registers, logs in and enters the game', async () => {
    await tap(page, 'LoginToken', 'registBtn');
    await tap(page, 'AntiAddictionUI', 'confirmBtn');
    await tap(page, 'RegistUI', 'btn_login');
    await expect
      .poll(() => game.server.players.values().filter(({ account }) => account).length, { timeout: 30_000 })
      .toBe(1);
    expect(faults).toEqual([]);
  });

  test('creates a role and opens a treasure box', async () => {
    const player = () => game.server.players.values().find(({ account }) => account)!;
    await tap(page, 'RoleCreateView', 'start');
    await tap(page, 'MainPanel', 'boxLayer');
    await expect.poll(() => player().equip.worn, { timeout: 30_000 }).toHaveLength(1);
    expect(faults).toEqual([]);
  });

  test('finds the account again, without its password lying open', async () => {
    await page.reload();
    await place(page, 'LoginToken', 'loginBtn');
    const stored = await page.evaluate(() => localStorage.getItem('accountInfoList'));
    expect(JSON.parse(stored!)).toEqual([{ account: expect.any(String), enc: expect.any(String) }]);
    await tap(page, 'LoginToken', 'loginBtn');
    await place(page, 'LoginUI', 'startBtn');
    expect(faults).toEqual([]);
  });
});
