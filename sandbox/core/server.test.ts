import { mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { deflate } from '../../src/launcher/zlib';
import { RequestId } from '../../src/net/protocol/messages';
import { pack, packAll } from '../../src/net/protocol/packet';
import { features } from '../features';
import { give, take } from '../items';
import { mortalDisk } from '../mortalDisk';
import { TestPlayer } from '../TestPlayer';
import type { Feature } from './Feature';
import { Refusal } from './Feature';
import { Server, type ServerOptions } from './Server';
import { nameIn } from './words';

const NOON = Date.parse('2025-03-05T12:00:00+08:00');
const HOUR = 3_600_000;
const GOLD = 2;

/** Boxes open three at a time. */
const tables = { BoxConfig: { 1: { equipQualityWeight: [1] } }, BoxTierConfig: { 1: { count: 3 } } };

const start = (options: Partial<ServerOptions> = {}) => new Server({ features, tables, now: () => NOON, ...options });

describe('a player on the line', () => {
  test('is known by the session alone', async () => {
    const server = start();
    const account = await server.accounts.create('wanderer', 'secret1');
    const token = server.accounts.startSession(account);
    const other = await server.accounts.create('stranger', 'secret1');
    const tries: [unknown, unknown][] = [
      [other.id, token],
      [account.id, 'guessed'],
      [account.id, undefined],
      [String(account.id), token],
    ];
    for (const [id, given] of tries)
      expect(new TestPlayer(server).checkAccount(id as number, given as string)).toEqual({ result: 1 });
    const stranger = new TestPlayer(server);
    expect(() => stranger.ask('openBox')).toThrow('请先登录');
    const renewed = server.accounts.startSession(account);
    expect(new TestPlayer(server).checkAccount(account.id, token).result).toBe(1);
    expect(new TestPlayer(server).checkAccount(account.id, renewed).result).toBe(0);
    server.advance(8 * 24 * HOUR);
    expect(new TestPlayer(server).checkAccount(account.id, renewed).result).toBe(1);
  });

  test('leaves when his account comes in elsewhere, and goes on there', async () => {
    const server = start();
    const first = await TestPlayer.enter(server);
    first.ask('openBox', { count: 1 });
    const second = await TestPlayer.enter(server);
    expect([first.pushed('accountReplaced').length, first.closed]).toEqual([1, true]);
    expect(() => first.ask('openBox', { count: 1 })).toThrow('请先登录');
    first.leave();
    expect(second.ask('boxReward').rewardInfo.equips).toHaveLength(1);
  });

  test('gets nothing twice for a request that comes twice', async () => {
    const player = await TestPlayer.enter(start());
    const keys = player.player.items[4];
    const packet = pack(RequestId.openBox, 50, { count: 2 });
    player.send(packet);
    player.send(packet);
    player.send(pack(RequestId.openBox, 49, { count: 2 }));
    expect(player.player.items[4]).toBe(keys - 2);
  });

  test.each([
    ['cut packets', () => pack(RequestId.openBox, 9, { count: 1 }).slice(0, 15)],
    ['damaged bytes', () => pack(RequestId.openBox, 9, { count: 1 }).fill(0xf3, 12)],
    ['a tag that is no number', () => pack(0, 0, [{ tag: { valueOf: 1, toString: 1 }, msgUid: 5 }])],
    ['a uid that is no number', () => pack(0, 0, [{ tag: 1, msgUid: { valueOf: 1, toString: 1 } }])],
    ['messages without either', () => pack(0, 0, [{}])],
    ['long packets', () => new Uint8Array(300 * 1024)],
    [
      'packets that unpack to too much',
      () => new Uint8Array([0, 0, 0, 9, 0, 0, 0, 9, 0, 0, 0, 1, ...deflate(new Uint8Array(50e6))]),
    ],
  ])('is sent away for %s', async (_what, bytes) => {
    const player = await TestPlayer.enter(start());
    player.send(bytes());
    expect(player.closed).toBe(true);
  });

  test('cannot hurt the server with odd fields or in a list, nor by haste', async () => {
    const player = await TestPlayer.enter(start());
    const before = structuredClone(player.player);
    for (const data of [{ count: -3 }, { count: 1e9 }, { count: Number.NaN }, { count: '1' }])
      expect(() => player.ask('openBox', data)).toThrow('参数错误');
    expect(() => player.ask('unlockSystem', { id: 'constructor' })).toThrow('参数错误');
    expect({ ...player.player, items: 0, box: 0 }).toEqual({ ...before, items: 0, box: 0 });
    player.send(pack(0, 0, [null, 7, { tag: 2201, msgUid: 51, data: 'x' }]));
    expect(player.closed).toBe(false);
    for (let uid = 100; uid < 2000; uid++) player.send(packAll([{ tag: RequestId.speedCheck, msgUid: uid, data: {} }]));
    expect(player.closed).toBe(true);
    const again = await TestPlayer.enter(player.server);
    again.ask('speedCheck');
    expect(again.closed, 'coming back brings no new allowance').toBe(true);
  });
});

test('a long list is worked off between what others ask', async () => {
  const done: string[] = [];
  const slow: Feature = {
    requests: {
      socialReward({ player }) {
        for (const end = performance.now() + 1; performance.now() < end; );
        done.push(player.id);
        return { rewardInfo: {} };
      },
    },
  };
  const server = start({ features: { items: features.items, slow } });
  const [hasty, patient] = [await TestPlayer.enter(server, 'hasty'), await TestPlayer.enter(server, 'patient')];
  const message = { tag: RequestId.socialReward, data: {} };
  hasty.send(
    pack(
      0,
      0,
      Array.from({ length: 60 }, (_, i) => ({ ...message, msgUid: 10 + i })),
    ),
  );
  patient.ask('socialReward');
  expect(done.indexOf(patient.player.id)).toBeLessThan(30);
  await vi.waitFor(() => expect(done).toHaveLength(61));
});

test.each([
  ['云中客', true],
  ['  云中客 ', true],
  ['云\u202E中', false],
  ['云\u0007中', false],
  ['外.挂', false],
  ['外\u200B挂', false],
  ['', false],
])('%j can be a name: %s', (name, isOne) => {
  expect(nameIn(name, 6)).toBe(isOne ? name.trim() : undefined);
});

test('a closed world lets in only those who run the game', async () => {
  const server = start();
  const [owner, guest] = [await TestPlayer.enter(server, 'owner'), await TestPlayer.enter(server, 'guest')];
  server.accounts.get(owner.player.account)!.isGM = true;
  owner.ask('gmLine', { cmd: 'maintenance on' });
  await Promise.resolve();
  expect([owner.closed, guest.closed]).toEqual([false, true]);
  const account = server.accounts.named('guest')!;
  const again = () => new TestPlayer(server).checkAccount(account.id, server.accounts.startSession(account)).result;
  expect(again()).toBe(2);
  owner.ask('gmLine', { cmd: 'maintenance off' });
  expect(again()).toBe(0);
});

describe('a step of the game', () => {
  const unsteady: Feature = {
    requests: {
      socialReward(context, { type: how }) {
        give(context, [{ id: GOLD, count: 5 }]);
        context.world.name = 'changed';
        if (how === 'refused') throw new Refusal('no');
        if (how === 'answered') throw new Refusal({ result: 3 });
        if (how === 'broken') throw new TypeError('a fault');
        if (how === 'no number') context.player.level = Number.NaN;
        return { rewardInfo: {} };
      },
    },
  };

  test('is done and told as a whole, or not at all', async () => {
    const report = vi.spyOn(console, 'error').mockImplementation(() => {});
    const server = start({ features: { items: features.items, unsteady } });
    const player = await TestPlayer.enter(server);
    const [gold, { name }] = [player.player.items[GOLD], server.newestWorld];
    expect(() => player.ask('socialReward', { type: 'refused' })).toThrow('no');
    expect(player.ask('socialReward', { type: 'answered' })).toEqual({ result: 3 });
    expect(report).not.toHaveBeenCalled();
    for (const how of ['broken', 'no number'])
      expect(() => player.ask('socialReward', { type: how })).toThrow('服务器繁忙');
    expect(report).toHaveBeenCalledTimes(2);
    expect([player.player.items[GOLD], player.player.level, server.newestWorld.name]).toEqual([gold, 1, name]);
    expect(player.pushed('itemChange')).toEqual([]);
    player.ask('socialReward');
    expect(player.pushed('itemChange')).toEqual([{ items: [{ id: GOLD, count: 5 }] }]);
    expect(player.player.items[GOLD]).toBe(gold + 5);
    report.mockRestore();
  });

  test('two features cannot answer the same request', () => {
    expect(() => start({ features: { unsteady, again: unsteady } })).toThrow('sandbox/again: "socialReward"');
  });
});

describe('records', () => {
  let dataDir: string;
  beforeEach(() => {
    dataDir = mkdtempSync(join(tmpdir(), 'players-'));
  });
  afterEach(() => rmSync(dataDir, { recursive: true }));

  test('outlive the server, with the session', async () => {
    const server = start({ dataDir });
    const before = await TestPlayer.enter(server);
    const account = server.accounts.named('Wanderer')!;
    const token = server.accounts.startSession(account);
    before.ask('openBox', { count: 3 });
    expect(readFileSync(join(dataDir, 'accounts', `${account.id}.json`), 'utf8')).not.toMatch(`secret1|${token}`);

    const after = new TestPlayer(start({ dataDir }));
    expect(after.checkAccount(account.id, token)).toMatchObject({ result: 0, newCreated: false });
    expect(after.ask('boxReward').rewardInfo.equips).toHaveLength(3);
  });

  test('a damaged one is reported and kept aside, and the others stay', async () => {
    const report = vi.spyOn(console, 'error').mockImplementation(() => {});
    const server = start({ dataDir });
    const [first, second] = [await TestPlayer.enter(server, 'first'), await TestPlayer.enter(server, 'second')];
    const file = `${first.player.id}.json`;
    writeFileSync(join(dataDir, 'players', file), '{"id": "cut');
    writeFileSync(join(dataDir, 'worlds', '1.json'), 'null');
    const again = start({ dataDir });
    expect(report).toHaveBeenCalledTimes(2);
    expect(again.players.get(first.player.id)).toBeUndefined();
    expect(again.players.get(second.player.id)).toEqual(second.player);
    const aside = readdirSync(join(dataDir, 'players')).find((name) => name.startsWith(`${file}.damaged`));
    expect(readFileSync(join(dataDir, 'players', aside!), 'utf8')).toBe('{"id": "cut');
    expect((await TestPlayer.enter(again, 'first')).player.world).toBe(1);
    report.mockRestore();
  });

  test('lose no more than the last seconds when the power goes while they are written', async () => {
    const report = vi.spyOn(console, 'error').mockImplementation(() => {});
    const server = start({ dataDir });
    const player = await TestPlayer.enter(server);
    player.ask('openBox');
    await server.secure();
    const before = structuredClone(player.player);
    player.ask('openBox');
    writeFileSync(join(dataDir, 'players', `${player.player.id}.json`), '');
    expect(start({ dataDir }).players.get(before.id)).toEqual(before);
    expect(report).toHaveBeenCalledOnce();
    report.mockRestore();
  });

  test('of one step are all kept or none, wherever the server is killed', async () => {
    const report = vi.spyOn(console, 'error').mockImplementation(() => {});
    const disk = mortalDisk();
    try {
      for (let changes = 0, isDone = false; !isDone; changes++) {
        disk.revive();
        const folder = join(dataDir, String(changes));
        const server = start({ dataDir: folder });
        const [one, two] = [await TestPlayer.enter(server, 'one'), await TestPlayer.enter(server, 'two')];
        const before = two.player.items[GOLD];
        disk.dieAfter(changes);
        server.attempt(one.player.id, (context) => {
          take(context, [{ id: GOLD, count: 50 }]);
          give(context.of(two.player), [{ id: GOLD, count: 50 }]);
          context.world.name = 'after';
        });
        isDone = !disk.isDead;
        disk.revive();
        const after = start({ dataDir: folder });
        const moved = [one, two].map(({ connection }) => after.players.get(connection.player!)!.items[GOLD] - before);
        expect([
          [0, 0, false],
          [-50, 50, true],
        ]).toContainEqual([...moved, after.newestWorld.name === 'after']);
        if (isDone) expect(moved).toEqual([-50, 50]);
      }
    } finally {
      disk.end();
      report.mockRestore();
    }
  });

  test('are not written over what another server has written', async () => {
    const [one, two] = [start({ dataDir }), start({ dataDir })];
    const first = await TestPlayer.enter(one);
    await expect(TestPlayer.enter(two, 'other')).rejects.toThrow('changed from outside');
    expect(two.accounts.named('other')).toBeUndefined();
    expect((await TestPlayer.enter(start({ dataDir }))).player.id).toBe(first.player.id);
  });

  test('when the disk takes nothing, nothing happened', async () => {
    const report = vi.spyOn(console, 'error').mockImplementation(() => {});
    const player = await TestPlayer.enter(start({ dataDir }));
    const keys = player.player.items[4];
    rmSync(join(dataDir, 'players'), { recursive: true });
    expect(() => player.ask('openBox')).toThrow('服务器繁忙');
    expect(player.player.items[4]).toBe(keys);
    report.mockRestore();
  });
});

test('a new day begins at midnight in UTC+8, once, and also for who was away', async () => {
  const tables = { AdvertisementConfig: { 5: { count: 1, rewards: [{ id: GOLD, count: 7 }] } } };
  const server = start({ tables });
  const [here, away] = [await TestPlayer.enter(server, 'here'), await TestPlayer.enter(server, 'away')];
  for (const player of [here, away]) {
    player.ask('advertReward', { id: 5 });
    expect(() => player.ask('advertReward', { id: 5 })).toThrow('今日次数已用完');
  }
  away.leave();
  server.advance(12 * HOUR - 1);
  expect(here.pushed('playerDay')).toEqual([]);
  server.advance(1);
  server.game.tick();
  expect(here.pushed('playerDay')).toMatchObject([{ adRecords: {}, serverRunDay: 2, timeMS: NOON + 12 * HOUR }]);
  expect(here.ask('advertReward', { id: 5 }).rewardInfo.items).toEqual([{ id: GOLD, count: 7 }]);
  const back = await TestPlayer.enter(server, 'away');
  expect(back.pushed('playerInfo')[0].rechargeInfo.adRecords).toEqual({});
});

test('whoever waits before a full server finds a new one after a while', async () => {
  const server = start();
  await TestPlayer.enter(server, 'inside');
  server.worlds.get(1)!.capacity = 1;
  expect((await TestPlayer.enter(server, 'inside')).pushed('playerInfo')).toHaveLength(1);
  const account = await server.accounts.create('outside', 'secret1');
  const token = server.accounts.startSession(account);
  expect(new TestPlayer(server).checkAccount(account.id, token, 1)).toEqual({ result: 6 });
  server.advance(29_000);
  expect(server.newestWorld.id).toBe(1);
  server.advance(1000);
  expect(new TestPlayer(server).checkAccount(account.id, token, 2).result).toBe(0);
});
