// An honest month: a simulated new player touches the screen and pays nothing. He comes twice a day, or as another PLAYER of
// `month/players.ts`. Prints how he gets on, and fails if something stops him. While it runs, the diary grows in
// month-PLAYER-SEED.log; STEPS=FILE adds all taps to a file.
// node --import @oxc-node/core/register bench/month.ts [DAYS] [SEED] [PLAYER]
import { spawnSync } from 'node:child_process';
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { root } from '../tools/files';
import { players } from './month/players';

const [DAYS = '35', SEED = '1', PLAYER = 'daily'] = process.argv.slice(2);
if (!players[PLAYER]) throw new Error(`Players: ${Object.keys(players).join(', ')}`);
const DIARY = join(root, `month-${PLAYER}-${SEED}.log`);

writeFileSync(DIARY, '');
const { status } = spawnSync(join(root, 'node_modules/.bin/vitest'), ['run', '--project', 'bench'], {
  cwd: root,
  stdio: ['ignore', 'ignore', 'inherit'],
  env: { ...process.env, VITE_CONFIG_NATIVE_IGNORE_WARNING: 'true', DAYS, SEED, PLAYER, DIARY },
});
console.log(readFileSync(DIARY, 'utf8'));
process.exit(status ?? 1);
