// Sends every request of the game many times for players with rich and long lives, and prints those that write or calculate most:
// node --import @oxc-node/core/register bench/requests.ts [ROUNDS]
import '../src/engine/headless';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chanceFrom } from '../sandbox/chance';
import type { Change } from '../sandbox/core/Disk';
import { Refusal, type Reply } from '../sandbox/core/Feature';
import { Server } from '../sandbox/core/Server';
import { features } from '../sandbox/features';
import { TestPlayer } from '../sandbox/TestPlayer';
import { systemsOpenTo } from '../sandbox/unlock';
import type { RequestName } from '../src/net/protocol/messages';
import { gather } from '../tools/build/gather';

const ROUNDS = Number(process.argv[2] ?? 30);
/** Limits for a request: bytes written, and ms of processor time. */
const [MOST_BYTES, MOST_MS] = [100_000, 20];
const [PLAYERS, LEVEL, LIVES, RICH] = [4, 100, 4, 1e8];
const MINUTE = 60_000;
const START = Date.parse('2027-03-10T19:00:00+08:00');

const { tables } = await gather();
const random = chanceFrom(5);
const oneOf = <T>(list: readonly T[]): T => list[Math.floor(random() * list.length)];
let now = START - 60 * 24 * 60 * MINUTE;
const dataDir = mkdtempSync(join(tmpdir(), 'requests-'));
const server = new Server({ features, tables, dataDir, now: () => now, random });
/** Reports of refused fights and of failed ticks are not the subject here. */
const { log } = console;
console.error = console.log = () => {};

const players: TestPlayer[] = [];
for (let i = 0; i < PLAYERS; i++) players.push(await TestPlayer.enter(server, `rich${i}`));
now = START;
for (const { player } of players)
  server.step(player.id, (context) => {
    const { player: record } = context;
    Object.assign(record, { level: LEVEL, name: `富${player.id.slice(0, 4)}` });
    record.role.kungfuId = 1;
    record.unlock.unlocked = systemsOpenTo(context);
    for (let life = 0; life < LIVES; life++) for (const { settle } of server.features) settle?.(context, random);
    for (const id of Object.keys(tables.AssetsConfig!).map(Number))
      if (record.items[id] || id < 1000) record.items[id] = RICH;
  });
players[0].ask('guildCreate', { name: '云游' });
players[0].ask('guildAuto', { auto: 1 });
for (const one of players.slice(1)) one.ask('guildApply', { id: server.newestWorld.guilds.newest });

// ---- half-right fields: values that the player's records and earlier replies have under the same name

const seen = new Map<string, unknown[]>();
function learn(value: unknown, depth = 0): void {
  if (typeof value !== 'object' || !value || depth > 6) return;
  for (const [name, part] of Object.entries(value).slice(0, 200)) {
    const known = seen.get(name) ?? [];
    if (Number.isNaN(Number(name))) seen.set(name, [...known, part].slice(-60));
    learn(part, depth + 1);
  }
}
const anything = (): unknown =>
  random() < 0.7 ? Math.floor(random() * 4) : oneOf([oneOf(players).player.id, 10, 100, true, '你好', [1]]);
function valueFor(name: string): unknown {
  const key = name.replace(/s$|List$/, '');
  const known =
    seen.get(name) ?? seen.get(key) ?? (/id$/i.test(name) ? seen.get(oneOf(['id', 'uid', 'dbid'])) : undefined);
  const value = known && random() < 0.8 ? oneOf(known) : anything();
  return /s$|list/i.test(name) && !Array.isArray(value) && random() < 0.8 ? [value] : value;
}
const fields = () => {
  const chosen: Record<string, unknown> = {};
  return new Proxy(chosen, {
    get(_, name: string) {
      chosen[name] ??= valueFor(name);
      return chosen[name];
    },
  });
};

// ---- the measurement

let written = 0;
let largest = '';
/** Largest size of each member of a record, which a step writes as a whole. */
const sizes = new Map<string, number>();
const disk = server.stores.disk!;
const write = disk.write.bind(disk);
disk.write = (changes: readonly Change[]) => {
  const size = ({ id, member, text = '' }: Change) => id.length + member.length + Buffer.byteLength(text);
  for (const change of changes) {
    const name = `${change.kind}.${change.member.slice(0, 24)}`;
    sizes.set(name, Math.max(size(change), sizes.get(name) ?? 0));
  }
  written = changes.reduce((sum, change) => sum + size(change), 0);
  const most = changes.reduce<Change | undefined>(
    (one, other) => (one && size(one) > size(other) ? one : other),
    undefined,
  );
  largest = most ? `${most.kind}.${most.member.slice(0, 24)}` : '';
  write(changes);
};

interface Cost {
  name: string;
  count: number;
  bytes: number;
  member: string;
  times: number[];
}
const costs = new Map<string, Cost>();
const handlers = server.features.flatMap(({ requests = {} }) => Object.entries(requests));

function measure(name: string, handler: (context: never, fields: never) => Reply, { player }: TestPlayer): void {
  written = 0;
  const { user, system } = process.cpuUsage();
  let isDone = false;
  try {
    server.step(player.id, (context) => {
      const sent = fields();
      const reply = handler(context as never, sent as never) ?? {};
      for (const { answered } of server.features) answered?.(context, name as RequestName, sent, reply);
      learn(reply);
    });
    isDone = true;
  } catch (error) {
    if (!(error instanceof Refusal)) isDone = false;
  }
  const after = process.cpuUsage();
  const cost = costs.get(name) ?? { name, count: 0, bytes: 0, member: '', times: [] };
  costs.set(name, cost);
  cost.times.push((after.user + after.system - user - system) / 1000);
  if (isDone) cost.count++;
  if (written > cost.bytes) Object.assign(cost, { bytes: written, member: largest });
}

server.game.tick();
for (let round = 0; round < ROUNDS; round++) {
  for (const { player } of players) learn(player);
  for (const [name, handler] of [...handlers].sort(() => random() - 0.5))
    measure(name, handler as never, oneOf(players));
  now += 17 * MINUTE;
  server.game.tick();
}

console.log = log;
const middle = ({ times }: Cost): number => times.toSorted((a, b) => a - b)[Math.floor(times.length / 2)];
const rows = [...costs.values()];
const shown = (cost: Cost) => ({
  request: cost.name,
  done: cost.count,
  'KB written': (cost.bytes / 1000).toFixed(1),
  mostly: cost.member,
  'usual ms': middle(cost).toFixed(1),
  'first ms': cost.times[0].toFixed(0),
});
console.table(
  rows
    .toSorted((a, b) => b.bytes - a.bytes)
    .slice(0, 25)
    .map(shown),
);
console.table(
  rows
    .toSorted((a, b) => middle(b) - middle(a))
    .slice(0, 25)
    .map(shown),
);
console.table(
  rows
    .toSorted((a, b) => b.times[0] - a.times[0])
    .slice(0, 15)
    .map(shown),
);
console.table(
  [...sizes]
    .sort(([, a], [, b]) => b - a)
    .slice(0, 25)
    .map(([member, bytes]) => ({ member, KB: (bytes / 1000).toFixed(1) })),
);
console.log(`${rows.filter(({ count }) => count).length} of ${rows.length} requests have succeeded`);
const bad = rows.filter((cost) => cost.bytes > MOST_BYTES || middle(cost) > MOST_MS);
if (bad.length) process.exitCode = 1;
server.close();
rmSync(dataDir, { recursive: true });
process.exit();
