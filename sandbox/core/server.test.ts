/*
 * Runs complete servers and checks them from outside, through test players that send requests and
 * through steps called directly. Most of the servers come from `start`, whose clock stands at
 * `NOON` until a test calls `advance` or passes a clock of its own; daily and per-second work is
 * triggered with `server.game.tick()`. The tests of stored records share `dataDir` and `server`,
 * which are renewed around each of them, and use `restart` to see what really reached the disk.
 * Others copy the files, damage or shorten the copy and start a second server on it, because
 * records in use are locked.
 */
import { execFileSync } from 'node:child_process';
import { existsSync, mkdtempSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { Item } from '../../src/core/ids';
import { deflate } from '../../src/launcher/zlib';
import { RequestId } from '../../src/net/protocol/messages';
import { pack, packAll } from '../../src/net/protocol/packet';
import { features } from '../features';
import { give, take } from '../items/counts';
import { mortalDisk } from '../testing/mortalDisk';
import { TestPlayer } from '../testing/TestPlayer';
import type { Feature } from './Feature';
import { Refusal } from './Feature';
import { Server, type ServerOptions } from './Server';
import { nameIn } from './words';

/**
 * Exactly 12 hours before midnight in UTC+8, so `NOON + 12 * HOUR` is the first millisecond of the
 * next day.
 */
const NOON = Date.parse('2025-03-05T12:00:00+08:00');
const HOUR = 3_600_000;

/** Each box key opens up to three boxes at once. */
const tables = { BoxConfig: { 1: { equipQualityWeight: [1] } }, BoxTierConfig: { 1: { count: 3 } } };

/** `lean: false`, because the tests read the answers without the client, which adds missing zeros. */
const start = (options: Partial<ServerOptions> = {}) =>
  new Server({ features, tables, now: () => NOON, lean: false, ...options });

/** Changes a file that no server uses, or deletes it. */
function changeFile(file: string, change: (bytes: Buffer) => Buffer | undefined): void {
  const changed = change(readFileSync(file));
  // An empty buffer is truthy as well, so it leaves a file of zero bytes; the file is deleted only
  // when `change` returns undefined.
  if (changed) writeFileSync(file, changed);
  else rmSync(file);
}

describe('a connected player', () => {
  test('is identified only by the session', async () => {
    const server = start();
    const account = await server.accounts.create('wanderer', 'secret1');
    const token = server.accounts.startSession(account);
    const other = await server.accounts.create('stranger', 'secret1');
    // Another player's id with a valid token, a wrong token, no token, and finally the right pair
    // with the id as a string. The last one shows that the id is not converted before it is
    // compared.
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
    // A new session replaces the earlier one of the account, so the old token is refused from here
    // on although it has not expired.
    const renewed = server.accounts.startSession(account);
    expect(new TestPlayer(server).checkAccount(account.id, token).result).toBe(1);
    // The session lasts as long as the player is online.
    expect(new TestPlayer(server).checkAccount(account.id, renewed).result).toBe(0);
    server.advance(8 * 24 * HOUR);
    const player = new TestPlayer(server);
    expect(player.checkAccount(account.id, renewed).result).toBe(0);
    // From here on nobody is online with this account, so the same 8 days that the session
    // outlasted above now end it.
    player.leave();
    server.advance(8 * 24 * HOUR);
    expect(new TestPlayer(server).checkAccount(account.id, renewed).result).toBe(1);
  });

  test('is disconnected when his account logs in elsewhere, and continues there', async () => {
    const server = start();
    const first = await TestPlayer.enter(server);
    first.ask('openBox', { count: 1 });
    const second = await TestPlayer.enter(server);
    expect([first.pushed('accountReplaced').length, first.closed]).toEqual([1, true]);
    expect(() => first.ask('openBox', { count: 1 })).toThrow('请先登录');
    // The replaced connection leaves late. This must not take the player away from the second
    // connection, which still finds the one box opened through the first.
    first.leave();
    expect(second.ask('boxReward').rewardInfo.equips).toHaveLength(1);
  });

  test('receives the reward of a repeated request only once', async () => {
    const player = await TestPlayer.enter(start());
    const keys = player.player.items[4];
    const packet = pack(RequestId.openBox, 50, { count: 2 });
    player.send(packet);
    player.send(packet);
    // A uid below the last one handled counts as a repetition too. Of three requests for 2 boxes
    // just the first is carried out, hence `keys - 2`.
    player.send(pack(RequestId.openBox, 49, { count: 2 }));
    expect(player.player.items[4]).toBe(keys - 2);
  });

  // The cases break a packet at different depths. An object whose `valueOf` and `toString` are
  // numbers throws a TypeError as soon as it is converted to a number or string. The 50 million
  // zeros of the last case shrink to a small packet, so a limit on the received bytes alone would
  // not stop them.
  test.each([
    ['incomplete packets', () => pack(RequestId.openBox, 9, { count: 1 }).slice(0, 15)],
    ['damaged bytes', () => pack(RequestId.openBox, 9, { count: 1 }).fill(0xf3, 12)],
    ['an invalid tag', () => pack(0, 0, [{ tag: { valueOf: 1, toString: 1 }, msgUid: 5 }])],
    ['an invalid uid', () => pack(0, 0, [{ tag: 1, msgUid: { valueOf: 1, toString: 1 } }])],
    ['messages without tag and uid', () => pack(0, 0, [{}])],
    ['long packets', () => new Uint8Array(300 * 1024)],
    [
      'packets that are too large when decompressed',
      () => new Uint8Array([0, 0, 0, 9, 0, 0, 0, 9, 0, 0, 0, 1, ...deflate(new Uint8Array(50e6))]),
    ],
  ])('is disconnected for %s', async (_what, bytes) => {
    const player = await TestPlayer.enter(start());
    player.send(bytes());
    expect(player.closed).toBe(true);
  });

  test('cannot harm the server with invalid fields, message lists or a flood of messages', async () => {
    const player = await TestPlayer.enter(start());
    // A deep copy, because `player.player` is the live record and would otherwise be compared with
    // itself.
    const before = structuredClone(player.player);
    for (const data of [{ count: -3 }, { count: 1e9 }, { count: Number.NaN }, { count: '1' }])
      expect(() => player.ask('openBox', data)).toThrow('参数错误');
    // Plain objects inherit `constructor`, so looking this id up in a table finds a value although
    // the table has no such row.
    expect(() => player.ask('unlockSystem', { id: 'constructor' })).toThrow('参数错误');
    expect({ ...player.player, items: 0, box: 0 }).toEqual({ ...before, items: 0, box: 0 });
    // Unusable entries in a list that can itself be read are tolerated, unlike the packets in the
    // test above, which end the connection.
    player.send(pack(0, 0, [null, 7, { tag: 2201, msgUid: 51, data: 'x' }]));
    expect(player.closed).toBe(false);
    // 1900 messages while the clock stands still, so no time passes in which a limit per period
    // could recover.
    for (let uid = 100; uid < 2000; uid++) player.send(packAll([{ tag: RequestId.speedCheck, msgUid: uid, data: {} }]));
    expect(player.closed).toBe(true);
    const again = await TestPlayer.enter(player.server);
    again.ask('speedCheck');
    expect(again.closed, 'the limit also applies after reconnecting').toBe(true);
  });
});

test('a long list of messages does not block the requests of other players', async () => {
  const done: string[] = [];
  const slow: Feature = {
    requests: {
      socialReward({ player }) {
        // Keeps the thread busy for a millisecond instead of waiting asynchronously. Sixty such
        // requests in one go would hold up the whole process for about 60 ms.
        for (const end = performance.now() + 1; performance.now() < end; );
        done.push(player.id);
        return { rewardInfo: {} };
      },
    },
  };
  const server = start({ features: { items: features.items, slow } });
  const [hasty, patient] = [await TestPlayer.enter(server, 'hasty'), await TestPlayer.enter(server, 'patient')];
  const message = { tag: RequestId.socialReward, data: {} };
  // The uids rise from 10 to 69, because a repeated uid would be ignored and the list would be
  // shorter than it looks.
  hasty.send(
    pack(
      0,
      0,
      Array.from({ length: 60 }, (_, i) => ({ ...message, msgUid: 10 + i })),
    ),
  );
  patient.ask('socialReward');
  // `ask` returns with its answer, so the position in `done` tells how much of the long list ran
  // before it: less than half is allowed.
  expect(done.indexOf(patient.player.id)).toBeLessThan(30);
  // The rest of the list must still be worked off later, which makes 60 requests of the one player
  // and 1 of the other.
  await vi.waitFor(() => expect(done).toHaveLength(61));
});

// The limit of 6 counts UTF-16 units, of which the emoji takes two: four characters and an emoji
// make 6 and pass, five and an emoji make 7 and fail. The escapes are a character that reverses
// the writing direction, a control character and a space of zero width, none of which can be seen
// in a name.
test.each([
  ['云中客', true],
  ['  云中客 ', true],
  ['一二三四😀', true],
  ['一二三四五😀', false],
  ['一二三四五六七', false],
  ['云\u202E中', false],
  ['云\u0007中', false],
  ['外.挂', false],
  ['外\u200B挂', false],
  ['', false],
])('%j as a player name is valid: %s', (name, isOne) => {
  expect(nameIn(name, 6)).toBe(isOne ? name.trim() : undefined);
});

test('one address can create only a limited number of accounts per minute', async () => {
  const server = start({ newAccounts: 2 });
  const [here, there] = [new TestPlayer(server), new TestPlayer(server)];
  there.address = 'elsewhere';
  const register = async (from: TestPlayer, account: string) =>
    (await from.post('register', { account, password: 'secret1' })).ret;
  // The second attempt fails because the name is taken. It does not use up the allowance of 2,
  // otherwise `second` would be refused as the third attempt.
  expect([await register(here, 'first'), await register(here, 'first'), await register(here, 'second')]).toEqual([
    0, 1, 0,
  ]);
  // The refused attempt must not reserve the name either: the other address, which has its own
  // allowance, gets `third` right afterwards.
  expect([await register(here, 'third'), await register(there, 'third')]).toEqual([1, 0]);
  server.advance(60_000);
  expect(await register(here, 'fourth')).toBe(0);
});

test('a closed world admits only administrators', async () => {
  const server = start();
  const [owner, guest] = [await TestPlayer.enter(server, 'owner'), await TestPlayer.enter(server, 'guest')];
  server.accounts.get(owner.player.account)!.isGM = true;
  owner.ask('gmLine', { cmd: 'maintenance on' });
  // Lets microtasks queued by the command run before the connections are looked at.
  await Promise.resolve();
  expect([owner.closed, guest.closed]).toEqual([false, true]);
  const account = server.accounts.named('guest')!;
  // Starts a new session for each attempt, so that a refusal comes from the closed world (2) and
  // not from an outdated token (1).
  const again = () => new TestPlayer(server).checkAccount(account.id, server.accounts.startSession(account)).result;
  expect(again()).toBe(2);
  owner.ask('gmLine', { cmd: 'maintenance off' });
  expect(again()).toBe(0);
});

describe('a server step', () => {
  // Changes the player and the world first and fails only afterwards, in the way named by the
  // request, so that there is something to undo in two different records.
  const unsteady: Feature = {
    requests: {
      socialReward(context, { type: how }) {
        give(context, [{ id: Item.Gold, count: 5 }]);
        context.world.name = 'changed';
        if (how === 'refused') throw new Refusal('no');
        if (how === 'answered') throw new Refusal({ result: 3 });
        if (how === 'broken') throw new TypeError('a fault');
        // The handler itself ends normally here, yet the step has to fail: JSON has no NaN and
        // would turn the level into null.
        if (how === 'no number') context.player.level = Number.NaN;
        return { rewardInfo: {} };
      },
    },
  };

  test('is stored and sent completely or not at all', async () => {
    const report = vi.spyOn(console, 'error').mockImplementation(() => {});
    const server = start({ features: { items: features.items, unsteady } });
    const player = await TestPlayer.enter(server);
    // Gold and name are copied before the first attempt, since the records themselves live on
    // through all of the attempts.
    const [gold, { name }] = [player.player.items[Item.Gold], server.newestWorld];
    expect(() => player.ask('socialReward', { type: 'refused' })).toThrow('no');
    // A refusal that carries an object is sent as the answer instead of an error, but the changes
    // are undone all the same.
    expect(player.ask('socialReward', { type: 'answered' })).toEqual({ result: 3 });
    expect(report).not.toHaveBeenCalled();
    // Unexpected faults reach the player only as a general message that the server is busy, while
    // the details go to `console.error`. Refusals are part of normal play and are not reported.
    for (const how of ['broken', 'no number'])
      expect(() => player.ask('socialReward', { type: how })).toThrow('服务器繁忙');
    expect(report).toHaveBeenCalledTimes(2);
    expect([player.player.items[Item.Gold], player.player.level, server.newestWorld.name]).toEqual([gold, 1, name]);
    // The changes in gold must not be announced for the failed steps, or the client would show
    // gold that the player does not have.
    expect(player.pushed('itemChange')).toEqual([]);
    player.ask('socialReward');
    expect(player.pushed('itemChange')).toEqual([{ items: [{ id: Item.Gold, count: 5 }] }]);
    expect(player.player.items[Item.Gold]).toBe(gold + 5);
    report.mockRestore();
  });

  test('two features that answer the same request are reported at the start', () => {
    // The same feature under two names is enough for a conflict. The message names the later
    // feature and the request, so the start fails before a request could reach the wrong handler.
    expect(() => start({ features: { unsteady, again: unsteady } })).toThrow('sandbox/again: "socialReward"');
  });
});

describe('stored records', () => {
  let dataDir: string;
  let server: Server | undefined;
  beforeEach(() => {
    dataDir = mkdtempSync(join(tmpdir(), 'players-'));
    // Without this, the next `restart` would begin by closing the server of the previous test once
    // more.
    server = undefined;
  });
  afterEach(() => {
    // The server goes first, because it holds the database in this directory open.
    server?.close();
    rmSync(dataDir, { recursive: true });
  });
  /** Stops the server and starts a new one with the same records. */
  function restart(): Server {
    server?.close();
    server = start({ dataDir });
    return server;
  }
  /** A step that changes three records. */
  const pay = (from: TestPlayer, to: TestPlayer, count: number) => () =>
    from.server.step(from.player.id, (context) => {
      take(context, [{ id: Item.Gold, count }]);
      give(context.of(to.player), [{ id: Item.Gold, count }]);
      // The name becomes the payer's gold after the payment, so the world's record alone tells
      // whether this step was stored.
      context.world.name = `${context.player.items[Item.Gold]}`;
    });
  // Looks the player up by id in the given server, so that it also works for servers started after
  // the player had entered.
  const goldOf = (server: Server, { connection }: TestPlayer) =>
    server.players.get(connection.player!)!.items[Item.Gold];

  test('of rankings keep the order in which equal scores were reached', () => {
    const scores = () => server!.stores.of<Record<string, number>>('scores');
    restart().stores.change(() => void scores().add('race', { ann: 5, ben: 7 }));
    server!.stores.change(() => {
      scores().lend('race');
      const race = scores().get('race')!;
      // An object keeps the order in which its keys were added. Assigning 7 alone would leave ann
      // in front; deleting her first puts her behind ben, who reached 7 earlier.
      delete race.ann;
      race.ann = 7;
    });
    restart();
    expect(Object.entries(scores().get('race')!)).toEqual([
      ['ben', 7],
      ['ann', 7],
    ]);
  });

  test('survive a restart of the server, and so does the session', async () => {
    const before = await TestPlayer.enter(restart());
    // The name is found regardless of upper and lower case; the record itself holds it in lower
    // case, as the check of the stored text shows.
    const account = before.server.accounts.named('Wanderer')!;
    const token = before.server.accounts.startSession(account);
    before.ask('openBox', { count: 3 });
    const stored = JSON.stringify(before.server.stores.disk!.read('accounts'));
    expect(stored).toMatch('wanderer');
    // Neither the password nor the token may appear in the records in readable form.
    expect(stored).not.toMatch(new RegExp(`secret1|${token}`));

    const after = new TestPlayer(restart());
    expect(after.checkAccount(account.id, token)).toMatchObject({ result: 0, newCreated: false });
    expect(after.ask('boxReward').rewardInfo.equips).toHaveLength(3);
  });

  test('of one step are stored completely or not at all, whenever the server is killed', async () => {
    const disk = mortalDisk();
    try {
      // Each round lets the disk die one command later than the round before, until the step gets
      // through without a failure. So every point between two commands is tried once.
      for (let commands = 0, isDone = false; !isDone; commands++) {
        const folder = join(dataDir, String(commands));
        const server = start({ dataDir: folder });
        const [one, two] = [await TestPlayer.enter(server, 'one'), await TestPlayer.enter(server, 'two')];
        // Both players start with the same gold, so this number also serves for the payer below.
        const before = goldOf(server, two);
        // Set after both players have entered, so that only commands from the payment onwards are
        // counted.
        disk.dieAfter(commands);
        const deed = pay(one, two, 50);
        if (commands < 5) expect(deed).toThrow('killed');
        else deed();
        isDone = !disk.hasFailed;
        disk.revive();
        const after = start({ dataDir: folder });
        const moved = isDone ? 50 : 0;
        expect([goldOf(after, one), goldOf(after, two)]).toEqual([before - moved, before + moved]);
        // The world is the third record of the step and must agree with the two players: its new
        // name may be there only if the gold has moved.
        expect(after.newestWorld.name === `${before - 50}`).toBe(isDone);
        disk.revive();
      }
    } finally {
      disk.end();
    }
  });

  test('stay unchanged when a step cannot be stored, and the server continues', async () => {
    const server = restart();
    const [one, two] = [await TestPlayer.enter(server, 'one'), await TestPlayer.enter(server, 'two')];
    const before = goldOf(server, one);
    const disk = mortalDisk();
    try {
      for (let commands = 0; commands < 5; commands++) {
        disk.failAfter(commands);
        expect(pay(one, two, 50)).toThrow('disk I/O error');
        // Up to this round one gold has moved per completed round, and nothing of the failed 50.
        // In the round with `commands` = 3 the players have `before - 3` and `before + 3`.
        expect([goldOf(server, one), goldOf(server, two)]).toEqual([before - commands, before + commands]);
        // The same server must store this payment without being restarted, right after the error.
        pay(one, two, 1)();
      }
    } finally {
      disk.end();
    }
    const after = restart();
    expect([goldOf(after, one), goldOf(after, two)]).toEqual([before - 5, before + 5]);
  });

  test('a full disk refuses all steps until there is space again', async () => {
    const report = vi.spyOn(console, 'error').mockImplementation(() => {});
    const player = await TestPlayer.enter(restart());
    const { db } = player.server.stores.disk!;
    const fill = (name: string) =>
      player.server.step(player.player.id, (context) => {
        context.player.name = name.repeat(1e5);
      });
    const [pages] = db.pragma('page_count') as { page_count: number }[];
    // Forbids SQLite to grow the database beyond its present size, which has the same effect as a
    // full disk. The name of 400,000 characters does not fit into the pages there are.
    db.pragma(`max_page_count = ${pages.page_count}`);
    expect(() => fill('long')).toThrow('full');
    // The name in memory must be back to its old value too, not only the one on the disk.
    expect(player.player.name).toBe('');
    db.pragma('max_page_count = 100000');
    fill('long');
    expect(restart().players.get(player.player.id)!.name).toHaveLength(4e5);
    report.mockRestore();
  });

  test('contain only complete steps after a power failure, wherever the log ends', async () => {
    const server = restart();
    const [one, two] = [await TestPlayer.enter(server, 'one'), await TestPlayer.enter(server, 'two')];
    const sum = goldOf(server, one) + goldOf(server, two);
    // The amounts 1 to 19 all differ and are positive, so the second player's gold is different
    // after each payment and identifies the step.
    for (let i = 1; i < 20; i++) pay(one, two, i)();
    const log = readFileSync(join(dataDir, 'game.db-wal'));
    const found = new Set<number>();
    for (let part = 0.05; part <= 1; part += 0.05) {
      const folder = mkdtempSync(join(dataDir, 'cut-'));
      // Another process copies the database: reading it here would release the server's locks.
      execFileSync('cp', [join(dataDir, 'game.db'), folder]);
      // The cut can fall in the middle of a write. SQLite then uses the log up to the last
      // complete transaction in it, and the steps after that are lost as a whole.
      writeFileSync(join(folder, 'game.db-wal'), log.subarray(0, log.length * part));
      const after = start({ dataDir: folder });
      const people = [one, two].map(({ connection }) => after.players.get(connection.player!));
      // An early cut may lie before the second player was stored. If he is there, the first one is
      // too, because he entered earlier.
      if (people[1]) {
        // A payment stored by half would change the sum, whatever the amount was.
        expect(people[0]!.items[Item.Gold] + people[1].items[Item.Gold]).toBe(sum);
        found.add(people[1].items[Item.Gold]);
      }
      after.close();
    }
    // Guards the test itself: if all cuts led to the same state, the sums would agree without
    // proving anything.
    expect(found.size, 'the server was stopped after different steps').toBeGreaterThan(5);
  });

  test.each<[damage: string, file: string, hurt: (bytes: Buffer) => Buffer | undefined]>([
    ['a changed byte in the log', 'game.db-wal', (log) => log.fill(7, log.length >> 1, (log.length >> 1) + 1)],
    ['a log that was cut', 'game.db-wal', (log) => log.subarray(0, log.length >> 1)],
    ['a missing log', 'game.db-wal', () => undefined],
    ['an empty database', 'game.db', () => Buffer.alloc(0)],
    ['a missing database', 'game.db', () => undefined],
  ])('are refused with advice after %s', async (_damage, file, hurt) => {
    const server = restart();
    for (const name of ['one', 'two']) {
      await TestPlayer.enter(server, name);
      await server.stores.disk!.secure();
    }
    const folder = mkdtempSync(join(dataDir, 'hurt-'));
    // The damage is done to a copy in a folder of its own, so the running server and its locks are
    // not touched. `game.check` is copied as well, unlike in the test of the power failure, where
    // a shortened log is accepted.
    execFileSync('cp', [...['game.db', 'game.db-wal', 'game.check'].map((name) => join(dataDir, name)), folder]);
    changeFile(join(folder, file), hurt);
    expect(() => start({ dataDir: folder })).toThrow(/is damaged: .*ways to continue/s);
  });

  test('are written back into the tables when the server closes; damage there is reported', async () => {
    const server = restart();
    await TestPlayer.enter(server, 'one');
    server.close();
    const [file, log] = ['game.db', 'game.db-wal'].map((name) => join(dataDir, name));
    // True for a log that was removed as well as for an empty one: both `false` and a size of 0
    // are falsy.
    expect(existsSync(log) && statSync(log).size).toBeFalsy();
    const whole = readFileSync(file);
    // The first 100 bytes are the header by which SQLite recognizes its files.
    changeFile(file, (bytes) => bytes.fill(7, 0, 100));
    expect(restart).toThrow('is damaged: file is not a database');
    // Latin-1 maps each byte to one character and back, so the binary file survives the detour
    // through a string. The replacement has the same length, which keeps the structure of the
    // database intact and breaks only the JSON inside a record.
    writeFileSync(file, Buffer.from(whole.toString('latin1').replaceAll('{"newest"', '\xff"newest"'), 'latin1'));
    expect(restart).toThrow(/is damaged: .*is not valid JSON.*ways to continue/s);
  });

  test('can be used by only one server at a time', async () => {
    const first = await TestPlayer.enter(restart());
    expect(() => start({ dataDir })).toThrow('Another server uses the records');
    first.ask('openBox');
    // Here the same records can be opened again, because `restart` closes the first server
    // beforehand.
    expect(restart().players.get(first.connection.player!)!.id).toBe(first.connection.player);
  });
});

test('a new day begins once at midnight in UTC+8, also for offline players', async () => {
  const tables = { AdvertisementConfig: { 5: { count: 1, rewards: [{ id: Item.Gold, count: 7 }] } } };
  const server = start({ tables });
  const [here, away] = [await TestPlayer.enter(server, 'here'), await TestPlayer.enter(server, 'away')];
  for (const player of [here, away]) {
    player.ask('advertReward', { id: 5 });
    expect(() => player.ask('advertReward', { id: 5 })).toThrow('今日次数已用完');
  }
  away.leave();
  // One millisecond before midnight nothing may have begun yet.
  server.advance(12 * HOUR - 1);
  expect(here.pushed('playerDay')).toEqual([]);
  server.advance(1);
  server.game.tick();
  expect(here.pushed('playerDay')).toMatchObject([{ adRecords: {}, serverRunDay: 2, timeMS: NOON + 12 * HOUR }]);
  expect(here.ask('advertReward', { id: 5 }).rewardInfo.items).toEqual([{ id: Item.Gold, count: 7 }]);
  // The offline player's records are already empty in the first message after his return, so he
  // does not have to wait for a later `playerDay`.
  const back = await TestPlayer.enter(server, 'away');
  expect(back.pushed('playerInfo')[0].rechargeInfo.adRecords).toEqual({});
});

test('the first request after midnight begins the day of its player, without waiting for those of all others', async () => {
  const tables = { AdvertisementConfig: { 5: { count: 1, rewards: [{ id: Item.Gold, count: 7 }] } } };
  let now = NOON;
  const server = start({ tables, now: () => now });
  const [early, other] = [await TestPlayer.enter(server, 'early'), await TestPlayer.enter(server, 'other')];
  const days = () => [early, other].map((player) => player.pushed('playerDay').length);
  early.ask('advertReward', { id: 5 });
  // Moves the clock without a tick, so that the request itself is the first thing to happen on the
  // new day.
  now += 12 * HOUR;
  early.ask('advertReward', { id: 5 });
  expect(days()).toEqual([1, 0]);
  server.game.tick();
  // `pushed` hands out a message once, so the two results do not add up: the tick begins the day
  // of the other player and not that of `early` a second time.
  expect(days()).toEqual([0, 1]);
});

test('daily rewards are not paid again after the clock is set back or the server restarts', async () => {
  const tables = { AdvertisementConfig: { 5: { count: 1, rewards: [{ id: Item.Gold, count: 7 }] } } };
  const dataDir = mkdtempSync(join(tmpdir(), 'players-'));
  let now = NOON + 12 * HOUR;
  let server = start({ tables, dataDir, now: () => now });
  // Starting at midnight, the clock goes back a second into the previous day, forward again to
  // midnight, and then back by one and by two more days. The reward is taken only in the round
  // without a change and must stay used up in all of them, with a restart after each.
  for (const change of [0, -1000, 1000, -24 * HOUR, -48 * HOUR]) {
    now += change;
    const player = await TestPlayer.enter(server);
    server.game.tick();
    if (!change) player.ask('advertReward', { id: 5 });
    expect(() => player.ask('advertReward', { id: 5 })).toThrow('今日次数已用完');
    server.close();
    server = start({ tables, dataDir, now: () => now });
  }
  // The changes add up to -72 hours, so this is still 48 hours before the reward was taken. A day
  // forward from the clock that was set back has to count as a new day nevertheless.
  now += 24 * HOUR;
  expect(
    (await TestPlayer.enter(server)).ask('advertReward', { id: 5 }),
    'the reward is available again on the next day',
  ).toBeTruthy();
  server.close();
  rmSync(dataDir, { recursive: true });
});

test('no season ends between the check of the seasons and a step, however slow the server is', async () => {
  let [time, checked] = [NOON, 0];
  // Each look at the clock costs 300 ms. A step that read the time again after the check of the
  // seasons would soon fall into the next second.
  const now = () => {
    time += 300;
    return time;
  };
  const seasons: Feature['seasons'] = (context) => {
    checked = Math.floor(context.now / 1000);
  };
  const server = new Server({ features: { ...features, cup: { seasons } }, now });
  const { player } = await TestPlayer.enter(server);
  for (let i = 0; i < 10; i++)
    server.step(player.id, (context) => expect(Math.floor(context.of(player).now / 1000)).toBe(checked));
});

test('a feature that fails every second does not stop the others', async () => {
  const report = vi.spyOn(console, 'error').mockImplementation(() => {});
  let isBroken = true;
  const broken: Feature = {
    tick({ player }) {
      // Done before the fault, so that the test notices if a failed tick leaves its changes
      // behind.
      player.name = 'half done';
      if (isBroken) throw new TypeError('a fault');
    },
  };
  const steady: Feature = {
    tick({ player }) {
      player.level++;
    },
  };
  const server = start({ features: { broken, steady } });
  const { player } = await TestPlayer.enter(server);
  for (let i = 0; i < 3; i++) server.game.tick();
  // Level 1 plus three ticks of `steady` makes 4, although `broken` comes first and fails each
  // time with one report.
  expect([player.level, player.name, report.mock.calls.length]).toEqual([4, '', 3]);
  isBroken = false;
  server.game.tick();
  // A feature that has failed is not switched off: as soon as it works again, its change is kept.
  expect([player.level, player.name]).toEqual([5, 'half done']);
  report.mockRestore();
});

test('a new world opens a while after the last one is full', async () => {
  const server = start();
  (await TestPlayer.enter(server, 'inside')).leave();
  await TestPlayer.enter(server, 'other');
  // Two players already belong to this world, so it is now over its limit, and `inside` returns as
  // one of them.
  server.worlds.get(1)!.capacity = 1;
  const back = await TestPlayer.enter(server, 'inside');
  expect(back.pushed('playerInfo'), 'the limit is for new players only').toHaveLength(1);
  const account = await server.accounts.create('outside', 'secret1');
  const token = server.accounts.startSession(account);
  expect(new TestPlayer(server).checkAccount(account.id, token, 1)).toEqual({ result: 6 });
  server.advance(29_000);
  expect(server.newestWorld.id).toBe(1);
  // Now 30 seconds have passed since the world was found full, and the second world accepts the
  // account that the first one refused.
  server.advance(1000);
  expect(new TestPlayer(server).checkAccount(account.id, token, 2).result).toBe(0);
});
