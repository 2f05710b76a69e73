// An honest month: a simulated new player touches the screen 20 minutes a day and pays nothing. Prints how he gets on, and
// fails if something stops him. While it runs, the diary grows in month-SEED.log; STEPS=FILE adds all taps to a file.
// node --import @oxc-node/core/register bench/month.ts [DAYS] [SEED]
import { spawnSync } from 'node:child_process';
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { root } from '../tools/files';

const [DAYS = '35', SEED = '1'] = process.argv.slice(2);
const DIARY = join(root, `month-${SEED}.log`);

writeFileSync(DIARY, '');
const { status } = spawnSync(join(root, 'node_modules/.bin/vitest'), ['run', '--project', 'bench'], {
  cwd: root,
  stdio: ['ignore', 'ignore', 'inherit'],
  env: { ...process.env, VITE_CONFIG_NATIVE_IGNORE_WARNING: 'true', DAYS, SEED, DIARY },
});
console.log(readFileSync(DIARY, 'utf8'));
process.exit(status ?? 1);
