// Plays all features by touches for many days, and prints the requests and windows that no tap has caused. `robot/untapped.ts` contains those
// with a known reason, such as a host or another player. The others are features to which the robot has no way, or nobody has.
// node --import @oxc-node/core/register bench/robot.ts [DAYS] [TAPS A DAY]
import { spawnSync } from 'node:child_process';
import { mkdtempSync, readFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import '../src/engine/headless';
import { root } from '../tools/files';

const [DAYS, TAPS] = [Number(process.argv[2] ?? 7), Number(process.argv[3] ?? 300)];
const CAUSED = join(mkdtempSync(join(tmpdir(), 'robot-')), 'caused');

const { status } = spawnSync(join(root, 'node_modules/.bin/vitest'), ['run', '--project', 'unit', 'src/robot'], {
  cwd: root,
  stdio: 'inherit',
  env: { ...process.env, ROBOT: `${DAYS}x${TAPS}`, CAUSED },
});

const caused = new Set(readFileSync(CAUSED, 'utf8').split('\n'));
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
process.exit(status ?? 1);
