import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout as wait } from 'node:timers/promises';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { bundled } from '../tools/browserModule';
import { type Tab, TabbedBrowser } from './hidden/TabbedBrowser';

let server: Server;
let browser: TabbedBrowser;
let tab: Tab;

beforeAll(async () => {
  const code = await bundled('e2e/hidden/clock.ts');
  server = createServer((request, response) => {
    const page = '<!doctype html><canvas></canvas><script type="module" src="clock.js"></script>';
    response.setHeader('Content-Type', request.url === '/clock.js' ? 'text/javascript' : 'text/html');
    response.end(request.url === '/clock.js' ? code : page);
  }).listen(0, '127.0.0.1');
  browser = await TabbedBrowser.start();
  tab = await browser.open(`http://127.0.0.1:${(server.address() as AddressInfo).port}/`);
});
afterAll(async () => {
  await browser.close();
  server.close();
});

interface Seen {
  ticks: number;
  longest: number;
  drawn: number;
  now: number;
  paused: boolean;
  state: string;
}
const look = () => tab.evaluate<Seen>('look()');

test('behind another tab the game goes on in short steps, and draws nothing', async () => {
  await expect.poll(() => tab.evaluate('globalThis.moduleHasRun'), { timeout: 20_000 }).toBe(true);
  await browser.open('about:blank');
  await expect.poll(async () => (await look()).state).toBe('hidden');
  const before = await look();
  await wait(2500);
  const after = await look();
  expect(after).toMatchObject({ state: 'hidden', paused: true, drawn: 0 });
  expect(after.now - before.now).toBeGreaterThan(2000);
  expect(after.ticks).toBeGreaterThan(60);
  expect(after.longest).toBeLessThan(40);

  await tab.toFront();
  await expect.poll(async () => (await look()).drawn, { timeout: 5000 }).toBeGreaterThan(0);
  expect(await look()).toMatchObject({ state: 'visible', paused: false });
});
