import { beforeAll, expect, test, vi } from 'vitest';
import type { Playing } from '../../sandbox/testing/playing';
import { startRich, useUp } from '../../sandbox/testing/prices';
import { BaseSystem } from '../core/modules/BaseSystem';
import { GameModules } from '../core/modules/GameModules';
import { MODELS } from '../core/modules/order';
import { SocketClient } from '../net/socket/SocketClient';

// Client and server both count daily actions. The client knows when they are used up, so the server never has to refuse one, and the next
// login changes nothing. A new window with daily actions gets a line here.

const windows = [
  'AllianceBlessPanel',
  'AllianceDonateView',
  'AllianceHuntingMainWin',
  'AllianceShopPanel',
  'ArenaChallengeView',
  'CrossArenaChallengeView',
  'DungeonTaskMainWin',
  'ElfExchangeMainView',
  'FateGemShopPanel',
  'HomelandRaffleView',
  'HomelandShopView',
  'HomelandStatueView',
  'HomelandTreeBlessPanel',
  'LandMousePanel',
  'LandShopPanel',
  'MineShopPanel',
  'MountMainWin',
  'PetExchangeView',
  'ShopMainWindow',
  'SummonMapBossPanel',
  'SwordParadiseMainView',
  'TempleShopPanel',
  'TopArenaShopView',
];

/** Game time is 8 hours ahead. */
const [DAY, ZONE] = [86_400_000, 28_800_000];
/** Data that changes by itself or is requested when its window opens, and copies of the record that the client reads only once. */
const OTHERS =
  /^(PlayerInfoModel\.playerInfo|ChatModel|Island|CrossRival|LandModel\.(lands|neighbors))|\._rechargeInfo|CuriosModel\.info|lastStealCheck|chatId|matchStatus|time|power|^UnlockSystem\.info\.settings/i;

let playing: Playing;
beforeAll(async () => {
  playing = await startRich();
  for (const line of ['homeland 10', 'guild 云上']) await playing.gm(line);
  await playing.pass(2);
});

/** All numbers in the data of the models, by their path. Records in lists are identified by their id, because their order may change. */
function counters(): Map<string, number> {
  const found = new Map<string, number>();
  const seen = new Set<unknown>();
  const read = (value: unknown, path: string, depth: number): void => {
    if (OTHERS.test(path) || seen.has(value)) return;
    if (typeof value === 'number') found.set(path, value);
    if (!(value instanceof Object)) return;
    seen.add(value);
    const isData = [Object.prototype, Array.prototype, Map.prototype].includes(Object.getPrototypeOf(value));
    if (depth && (!isData || depth > 7)) return;
    for (const [key, inner] of value instanceof Map ? value : Object.entries(value)) {
      const id = Array.isArray(value) ? inner?.id : undefined;
      read(inner, `${path}.${id ?? key}`, depth + 1);
    }
  };
  for (const name of MODELS) {
    const model = (GameModules as unknown as Record<string, unknown>)[name];
    if (model instanceof BaseSystem) read(model, name, 0);
  }
  return found;
}

/** Numbers that the client has and the next login changes. */
async function corrections(): Promise<string[]> {
  const { game } = playing.server;
  await playing.pass(2);
  const before = counters();
  expect(before.size).toBeGreaterThan(1000);
  // Stop the bots, because their actions would change the compared numbers.
  const tick = vi.spyOn(game, 'tick').mockImplementation(() => {});
  game.connectionOf(playing.me)!.close();
  await playing.pass(1);
  SocketClient.ins().connect('127.0.0.1:1');
  await playing.pass(3);
  tick.mockRestore();
  const after = counters();
  const changed = [...before].filter(([path, value]) => after.has(path) && after.get(path) !== value);
  return changed.map(([path, value]) => `${path}: ${value}, but ${after.get(path)} on the server`);
}

test.each(windows)('%s stops before the server refuses', async (window) => {
  const { used, refused } = await useUp(window);
  expect([...refused]).toEqual([]);
  expect(used.size, 'nothing was done here').toBeGreaterThan(0);
});

test('after all this, the client has the same numbers as the server', async () => {
  expect(await corrections()).toEqual([]);
});

test('at midnight, client and server reset the same numbers', async () => {
  const midnight = Math.ceil((Date.now() + ZONE) / DAY) * DAY - ZONE;
  vi.setSystemTime(midnight - 3000);
  await playing.pass(6);
  expect(await corrections()).toEqual([]);
});
