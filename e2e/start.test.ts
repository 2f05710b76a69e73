/*
 * Runs the new-player journey on separate files, then checks that a request sent during startup
 * receives the real page.
 */
import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout as wait } from 'node:timers/promises';
import { expect, test } from 'vitest';
import { play } from '../tools/play';
import { testNewPlayer } from './start/newPlayer';

testNewPlayer('separate files', { packed: false });

test('a request that arrives while the server starts is answered when the page is ready', async () => {
  const probe = createServer().listen(0, '127.0.0.1');
  await once(probe, 'listening');
  const { port } = probe.address() as AddressInfo;
  // The port must be free again before `play` gets the same number.
  await once(probe.close(), 'close');

  const starting = play({ port, live: false });
  let early: Response | undefined;
  // A refused connection gives undefined and is tried again after 20 ms, so the first response is
  // the one tested.
  while (!early) {
    await wait(20);
    early = await fetch(`http://127.0.0.1:${port}/`).catch(() => undefined);
  }
  expect(await early.text()).toContain('<canvas');
  await (await starting).close();
});
