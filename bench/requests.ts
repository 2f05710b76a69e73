// Sends every request of the game many times for players with rich and long lives, and prints those that write or calculate most:
// node --import @oxc-node/core/register bench/requests.ts [ROUNDS]
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Change } from '../sandbox/core/Disk';
import { gather } from '../tools/build/gather';
import { reference } from './reference';
import { liveLong } from './server/longLife';

const ROUNDS = Number(process.argv[2] ?? 30);
/** Limits for a request: bytes written, and processor time as a multiple of the reference work. */
const [MOST_BYTES, MOST_TIMES] = [100_000, 25];

const { tables } = await gather();
const dataDir = mkdtempSync(join(tmpdir(), 'requests-'));
/** Reports of refused fights are not the subject here. */
const { log } = console;
console.log = () => {};
const { server, round } = await liveLong(dataDir, tables);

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

function measure(name: string, send: () => boolean): void {
  written = 0;
  const { user, system } = process.cpuUsage();
  const isDone = send();
  const after = process.cpuUsage();
  const cost = costs.get(name) ?? { name, count: 0, bytes: 0, member: '', times: [] };
  costs.set(name, cost);
  cost.times.push((after.user + after.system - user - system) / 1000);
  if (isDone) cost.count++;
  if (written > cost.bytes) Object.assign(cost, { bytes: written, member: largest });
}
for (let i = 0; i < ROUNDS; i++) {
  reference(20);
  round(measure);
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
const bad = rows.filter((cost) => cost.bytes > MOST_BYTES || middle(cost) > MOST_TIMES * reference());
for (const { name } of bad) console.log(`TOO MUCH: ${name}`);
if (bad.length) process.exitCode = 1;
server.close();
rmSync(dataDir, { recursive: true });
process.exit();
