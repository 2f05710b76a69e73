/*
 * Plays the scenes one after another in a single browser page and collects the points with wrong
 * colours by scene. An error in a scene becomes its entry, so the remaining scenes still run.
 */
import type { Browser, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { openBrowser } from '../tools/browser';
import { browserModule } from '../tools/browserModule';

let browser: Browser;
let page: Page;

beforeAll(async () => {
  browser = await openBrowser();
  page = await browserModule(browser, 'e2e/drawing/scenes.ts');
});
afterAll(() => browser.close());

test('all test scenes are drawn in the expected colours', async () => {
  const faults: Record<string, unknown> = {};
  for (const name of (await page.evaluate('names')) as string[]) {
    const found = await page.evaluate(`play(${JSON.stringify(name)}).catch((error) => [error.stack])`);
    if ((found as string[]).length) faults[name] = found;
  }
  expect(faults).toEqual({});
});
