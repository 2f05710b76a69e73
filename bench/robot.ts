// Plays all features by touches for many days, and prints the requests and windows that no tap has caused. `robot/untapped.ts` contains those
// with a known reason, such as a host or another player. The others are features to which the robot has no way, or nobody has.
// After an interruption, the same command continues with the groups of features that have not been played to their end.
// node --import @oxc-node/core/register bench/robot.ts [DAYS] [TAPS A DAY]
import { spawnSync } from 'node:child_process';
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import '../src/engine/headless';
import { CACHE } from '../tools/cache';
import { root } from '../tools/files';

const [DAYS, TAPS] = [Number(process.argv[2] ?? 7), Number(process.argv[3] ?? 300)];
const ROBOT = `${DAYS}x${TAPS}`;
/** A file for each group that has been played, with what it has caused. */
const CAUSED = join(CACHE, 'robot', ROBOT);

const { features } = await import('../sandbox/testing/robot/features');
const groups = Object.keys(features).filter((group) => !existsSync(join(CAUSED, group)));
mkdirSync(CAUSED, { recursive: true });
const { status } = spawnSync(
  join(root, 'node_modules/.bin/vitest'),
  ['run', '--project', 'unit', ...groups.map((group) => `src/robot/${group}.test.ts`)],
  { cwd: root, stdio: 'inherit', env: { ...process.env, ROBOT, CAUSED } },
);

const caused = new Set(readdirSync(CAUSED).flatMap((group) => readFileSync(join(CAUSED, group), 'utf8').split('\n')));
const { RequestId } = await import('../src/net/protocol/messages');
const { allWindows, DEVELOPERS } = await import('../sandbox/testing/windows');
const { untapped } = await import('../sandbox/testing/robot/untapped');
const windows = allWindows().filter((name) => !DEVELOPERS.test(name));
for (const [what, names] of Object.entries({ requests: Object.keys(RequestId), windows })) {
  const missing = names.filter((name) => !caused.has(name) && !untapped.includes(name));
  console.log(`\n${missing.length} of ${names.length} ${what} without a tap: ${missing.sort().join(', ')}`);
}
const tapped = untapped.filter((name) => caused.has(name));
if (tapped.length) console.log(`\nCaused although untapped.ts contains them: ${tapped.join(', ')}`);
// The next call begins anew.
if (readdirSync(CAUSED).length === Object.keys(features).length) rmSync(CAUSED, { recursive: true });
process.exit(status ?? 1);
