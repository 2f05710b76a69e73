/*
 * Defines a suite of three tests that share one browser, server and page and depend on their
 * order: registration leaves the account for which the role is created, and the reload then finds
 * the stored login. For a packed release, a second server for the resources is set up before the
 * first navigation, so that the page never starts with other settings. Faults gather in one array
 * for the whole suite, which each test expects to be empty.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import type { Browser, Page } from 'playwright-core';
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import type { Listening } from '../../sandbox/listen';
import { openBrowser } from '../../tools/browser';
import { createRole, hearFaults, place, register, tap } from '../../tools/hand';
import { play } from '../../tools/play';
import { staticFiles } from '../../tools/staticFiles';

/** Lets the page load the release's resources from a server with another address. */
async function loadFromElsewhere(page: Page, game: Listening, faults: string[]): Promise<() => void> {
  const files = staticFiles(join(process.env.OPEN_RELEASE!, 'resource'), '/update/resource');
  const server = createServer((asked, response) => {
    // The page has another origin, so without this header the browser would refuse it the fetched
    // files.
    response.setHeader('Access-Control-Allow-Origin', '*');
    void files(asked, response);
  });
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  const mainland = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  // An init script runs before the page's own scripts in every new document, so the setting is
  // also there after the reload in the last test.
  await page.addInitScript((updateEndpoints) => Object.assign(globalThis, { GAME_SETTINGS: { updateEndpoints } }), {
    mainland,
  });
  // If the page fell back to its own server, the game would still work, so such a request has to
  // be recorded as a fault to be noticed.
  page.on('request', (asked) => {
    if (asked.url().startsWith(`${game.url}resource/`)) faults.push(`loaded from the page's address: ${asked.url()}`);
  });
  return () => server.close();
}

/**
 * Tests that a new player can start: with separate files as during development, or with a release whose resources are on another server.
 */
export function testNewPlayer(title: string, { packed, lean }: { packed: boolean; lean?: boolean }): void {
  describe(`a new player, ${title}`, () => {
    let browser: Browser;
    let stopFiles: (() => void) | undefined;
    let game: Listening;
    let page: Page;
    const faults: string[] = [];

    beforeAll(async () => {
      browser = await openBrowser();
      game = await play({ packed, lean, openToTools: true });
      page = await browser.newPage({ viewport: { width: 720, height: 1280 } });
      hearFaults(page, faults);
      if (packed) stopFiles = await loadFromElsewhere(page, game, faults);
      // Phones from 2015 must be able to run the game.
      await page.addInitScript(() => {
        for (const name of ['toSorted', 'toReversed', 'toSpliced', 'with'])
          Reflect.deleteProperty(Array.prototype, name);
        for (const type of [CanvasRenderingContext2D, Path2D]) Reflect.deleteProperty(type.prototype, 'roundRect');
      });
      await page.goto(game.url);
    });
    afterAll(async () => {
      await browser.close();
      await game.close();
      stopFiles?.();
    });

    test('registers, logs in and enters the game', async () => {
      await register(page);
      // The server may handle the registration after `register` returns, hence the polling.
      // Players without an account are not counted.
      await expect.poll(() => game.server.players.values().filter(({ account }) => account).length).toBe(1);
      expect(faults).toEqual([]);
    });

    test('creates a role and opens a treasure box', async () => {
      const player = () => game.server.players.values().find(({ account }) => account)!;
      await createRole(page);
      await tap(page, 'MainPanel', 'boxLayer');
      // While the plan is missing, it counts as an empty list, so the poll goes on instead of
      // failing on undefined.
      await expect.poll(() => player().equip.plans[0] ?? []).toHaveLength(1);
      expect(faults).toEqual([]);
    });

    test('returns to the game after a reload with one tap, and the password is stored encrypted', async () => {
      await page.reload();
      await place(page, 'LoginToken', 'loginBtn');
      const stored = await page.evaluate(() => localStorage.getItem('accountInfoList'));
      // An entry with a further field, such as a readable password, would not be equal to this
      // one.
      expect(JSON.parse(stored!)).toEqual([{ account: expect.any(String), enc: expect.any(String) }]);
      await tap(page, 'LoginToken', 'loginBtn');
      await place(page, 'MainPanel', 'boxLayer');
      expect(faults).toEqual([]);
    });
  });
}
