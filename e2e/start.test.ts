import type { Browser, Page } from 'playwright-core';
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import type { Listening } from '../sandbox/listen';
import { openBrowser } from '../tools/browser';
import { createRole, hearFaults, place, register, tap } from '../tools/hand';
import { play } from '../tools/play';

let browser: Browser;

beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

describe.each([{ packed: false }, { packed: true }])('a new player, packed: $packed', ({ packed }) => {
  let game: Listening;
  let page: Page;
  const faults: string[] = [];

  beforeAll(async () => {
    game = await play({ packed, openToTools: true });
    page = await browser.newPage({ viewport: { width: 720, height: 1280 } });
    hearFaults(page, faults);
    // Phones from 2015 must be able to run the game.
    await page.addInitScript(() => {
      for (const name of ['toSorted', 'toReversed', 'toSpliced', 'with']) Reflect.deleteProperty(Array.prototype, name);
      for (const type of [CanvasRenderingContext2D, Path2D]) Reflect.deleteProperty(type.prototype, 'roundRect');
    });
    await page.goto(game.url);
  });
  afterAll(async () => {
    await page.close();
    await game.close();
  });

  test('registers, logs in and enters the game', async () => {
    await register(page);
    await expect
      .poll(() => game.server.players.values().filter(({ account }) => account).length, { timeout: 90_000 })
      .toBe(1);
    expect(faults).toEqual([]);
  });

  test('creates a role and opens a treasure box', async () => {
    const player = () => game.server.players.values().find(({ account }) => account)!;
    await createRole(page);
    await tap(page, 'MainPanel', 'boxLayer');
    await expect.poll(() => player().equip.plans[0] ?? [], { timeout: 90_000 }).toHaveLength(1);
    expect(faults).toEqual([]);
  });

  test('returns to the game after a reload with one tap, and the password is stored encrypted', async () => {
    await page.reload();
    await place(page, 'LoginToken', 'loginBtn');
    const stored = await page.evaluate(() => localStorage.getItem('accountInfoList'));
    expect(JSON.parse(stored!)).toEqual([{ account: expect.any(String), enc: expect.any(String) }]);
    await tap(page, 'LoginToken', 'loginBtn');
    await place(page, 'MainPanel', 'boxLayer');
    expect(faults).toEqual([]);
  });
});
