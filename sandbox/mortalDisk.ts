import fs from 'node:fs';
import { syncBuiltinESMExports } from 'node:module';

const CHANGING = ['writeFileSync', 'renameSync', 'rmSync'] as const;

/**
 * A disk under a server that can be killed: after `dieAfter(3)` the fourth change of a file is cut, and nothing is changed any more until
 * `revive`. What then lies there is what the next server finds.
 */
export function mortalDisk() {
  const real = Object.fromEntries(CHANGING.map((name) => [name, fs[name]])) as Pick<
    typeof fs,
    (typeof CHANGING)[number]
  >;
  let left = Number.POSITIVE_INFINITY;
  const change =
    (name: (typeof CHANGING)[number]) =>
    (...args: unknown[]): void => {
      if (left === 0 && name === 'writeFileSync') {
        const [path, text] = args as [string, string];
        real.writeFileSync(path, text.slice(0, text.length / 2));
      }
      if (--left < 0) throw new Error('killed');
      (real[name] as (...args: unknown[]) => void)(...args);
    };
  for (const name of CHANGING) Object.assign(fs, { [name]: change(name) });
  syncBuiltinESMExports();
  return {
    dieAfter(changes: number): void {
      left = changes;
    },
    get isDead(): boolean {
      return left < 0;
    },
    revive(): void {
      left = Number.POSITIVE_INFINITY;
    },
    /** Gives the program its own disk back. */
    end(): void {
      Object.assign(fs, real);
      syncBuiltinESMExports();
    },
  };
}
