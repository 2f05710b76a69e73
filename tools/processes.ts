import { execFile } from 'node:child_process';
import { availableParallelism } from 'node:os';
import { promisify } from 'node:util';
import { root } from './files';

/** Minimum number of names for each process. With fewer, starting the process takes longer than it saves. */
const FEW = 10;

/**
 * Runs a program in up to `most` processes, each with a share of the names. The program leaves its results in the cache. Errors are ignored
 * here and appear again when a result is requested.
 */
export async function prepare(program: string, names: readonly string[], most: number): Promise<void> {
  const count = Math.min(most, availableParallelism(), Math.floor(names.length / FEW));
  const shares = Array.from({ length: count }, (_, i) => names.filter((_, at) => at % count === i));
  const args = ['--expose-gc', '--import', '@oxc-node/core/register', program];
  await Promise.allSettled(
    shares.map((share) => promisify(execFile)(process.execPath, [...args, ...share], { cwd: root })),
  );
}
