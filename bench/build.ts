// Time and memory of the first build on a fresh machine (Linux only): node --import @oxc-node/core/register bench/build.ts
import { spawn } from 'node:child_process';
import { cpSync, mkdtempSync, readdirSync, readFileSync, rmSync, symlinkSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { root } from '../tools/files';

/** Maximum memory in GB of all processes together. */
const MOST = 3;
const EVERY = 200;

/** Memory of one process in GB, with its part of shared memory. */
const memoryOf = (id: string): number =>
  Number(/^Pss:\s+(\d+)/m.exec(readFileSync(`/proc/${id}/smaps_rollup`, 'utf8'))?.[1]) / 2 ** 20;

/** Memory in GB of all processes in a session. */
function memory(session: number): number {
  let sum = 0;
  for (const id of readdirSync('/proc').filter((name) => /^\d+$/.test(name)))
    try {
      const [, fields] = /.*\) (.*)/.exec(readFileSync(`/proc/${id}/stat`, 'utf8'))!;
      if (Number(fields.split(' ')[3]) === session) sum += memoryOf(id);
    } catch {} // The process has just ended.
  return sum;
}

const copy = mkdtempSync(join(tmpdir(), 'build-'));
try {
  for (const path of ['src', 'content', 'sandbox', 'tools', 'package.json', 'tsconfig.json'])
    cpSync(join(root, path), join(copy, path), { recursive: true, filter: (from) => !from.includes('sandbox/data') });
  symlinkSync(join(root, 'node_modules'), join(copy, 'node_modules'));
  const started = Date.now();
  const program = ['--import', '@oxc-node/core/register', 'tools/build.ts'];
  const build = spawn(process.execPath, program, { cwd: copy, stdio: ['ignore', 'ignore', 'inherit'], detached: true });
  let most = 0;
  const watching = setInterval(() => {
    most = Math.max(most, memory(build.pid!));
  }, EVERY);
  const failed = await new Promise((resolve) => build.once('exit', resolve));
  clearInterval(watching);
  console.log(`First build: ${((Date.now() - started) / 1000).toFixed(1)} s, ${most.toFixed(2)} GB of at most ${MOST}`);
  if (failed || most > MOST) process.exitCode = 1;
} finally {
  rmSync(copy, { recursive: true, force: true });
}
