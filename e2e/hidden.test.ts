/*
 * Hides a running page behind a second tab and checks that its clock goes on while nothing is
 * drawn, then brings it back to the front. The page counts its own ticks and frames, and the test
 * reads them through `look`.
 */
import { setTimeout as wait } from 'node:timers/promises';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { servedModule } from '../tools/browserModule';
import { type Tab, TabbedBrowser } from './hidden/TabbedBrowser';

let page: Awaited<ReturnType<typeof servedModule>>;
let browser: TabbedBrowser;
let tab: Tab;

beforeAll(async () => {
  page = await servedModule('e2e/hidden/clock.ts');
  browser = await TabbedBrowser.start();
  tab = await browser.open(page.url);
});
afterAll(async () => {
  await browser.close();
  page.close();
});

interface Seen {
  ticks: number;
  late: number;
  drawn: number;
  now: number;
  paused: boolean;
  state: string;
}
const look = () => tab.evaluate<Seen>('look()');

test('in a background tab the game continues in short steps without drawing', async () => {
  await expect.poll(() => tab.evaluate('globalThis.moduleHasRun')).toBe(true);
  await browser.open('about:blank');
  await expect.poll(async () => (await look()).state).toBe('hidden');
  // Reading also sets the page's counters to zero, so the next reading covers just the wait below.
  const before = await look();
  await wait(2500);
  const after = await look();
  expect(after).toMatchObject({ state: 'hidden', paused: true, drawn: 0 });
  expect(after.now - before.now).toBeGreaterThan(2000);
  // Browsers may slow the timers of hidden pages to about one call per second, which would give
  // only two or three ticks here.
  expect(after.ticks).toBeGreaterThan(60);
  // A busy machine delays single steps.
  expect(after.late).toBeLessThan(after.ticks / 10);

  await tab.toFront();
  await expect.poll(async () => (await look()).drawn).toBeGreaterThan(0);
  expect(await look()).toMatchObject({ state: 'visible', paused: false });
});
