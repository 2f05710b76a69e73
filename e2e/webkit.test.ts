/*
 * Draws the test scenes and lets a new player enter the game, both in one WebKit page that is
 * started once for the group. Each test brings up its own local server, points the page at it and
 * closes it again. Without WebKit the whole group is skipped.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import { servedModule } from '../tools/browserModule';
import { enterGame, press } from '../tools/hand';
import { play } from '../tools/play';
import { hasWebKit } from '../tools/system';
import { WebKitPage } from './webkit/WebKitPage';

describe.skipIf(!hasWebKit())('in WebKit', () => {
  let page: WebKitPage;

  beforeAll(async () => {
    page = await WebKitPage.start();
  });
  afterAll(() => page?.close());

  test('all test scenes are drawn in the expected colours', async () => {
    const scenes = await servedModule('e2e/drawing/scenes.ts');
    await page.goto(`${scenes.url}?textures=2`);
    await page.waitForFunction('globalThis.moduleHasRun');
    const faults: Record<string, unknown> = {};
    for (const name of await page.evaluate<string[]>('names')) {
      // A scene that throws yields its stack as its only fault, so the remaining scenes are still
      // played.
      const found = await page.evaluate<string[]>(`play(${JSON.stringify(name)}).catch((error) => [error.stack])`);
      if (found.length) faults[name] = found;
    }
    scenes.close();
    expect(faults).toEqual({});
  });

  test('a new player reaches the home map', async () => {
    const game = await play({ bundled: true });
    await page.goto(`${game.url}?textures=2`);
    await enterGame(page as unknown as Page, press);
    const roles = [...game.server.players.values()].filter(({ account }) => account);
    // Leaves the game before its server closes, so that the page no longer uses it.
    await page.goto('about:blank');
    await game.close();
    expect(roles).toHaveLength(1);
  });
});
