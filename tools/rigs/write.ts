import { execFile } from 'node:child_process';
import { availableParallelism } from 'node:os';
import { promisify } from 'node:util';
import { likeness } from '../../content/rigs';
import type { SkinData } from '../../src/engine';
import { root } from '../files';
import { buildRig, isKept } from '.';

interface Entry {
  [more: string]: unknown;
  name: string;
  type: string;
  url: string;
}

/** Returns the figures used in skins. */
export function figuresIn(skins: Readonly<Record<string, SkinData>>): string[] {
  const found: string[] = [];
  JSON.stringify(skins, (key, value) => {
    if (key === 'res' && typeof value === 'string') found.push(value);
    return value;
  });
  return found;
}

/** For fewer figures, starting another process takes longer than it saves. */
const FEW = 10;
/** The maximum number of processes. Each one needs up to 350 MB of memory. */
const PROCESSES = 4;

/** Builds figures in several processes. Errors are ignored here and appear again when the figure is requested. */
async function prepare(names: readonly string[]): Promise<void> {
  const count = Math.min(PROCESSES, availableParallelism(), Math.floor(names.length / FEW));
  const shares = Array.from({ length: count }, (_, i) => names.filter((_, at) => at % count === i));
  const program = ['--expose-gc', '--import', '@oxc-node/core/register', 'tools/rigs/make.ts'];
  await Promise.allSettled(
    shares.map((share) => promisify(execFile)(process.execPath, [...program, ...share], { cwd: root })),
  );
}

/** Writes the figures with the given names and lists them. Identical figures share their files. */
export async function writeFigures(
  names: readonly string[],
  write: (url: string, content: string | Uint8Array) => void,
): Promise<Entry[]> {
  const wanted = [...new Set(names)].filter(Boolean);
  const looks = [...new Set(wanted.map(likeness))];
  await prepare(looks.filter((name) => !isKept(name)));
  for (const name of looks) {
    const { skel, atlas, pages } = await buildRig(name);
    write(`figures/${name}.skel`, skel);
    write(`figures/${name}.atlas`, atlas);
    for (const page of pages) write(`figures/${page.name}`, page.png);
  }
  return wanted.flatMap((name) => {
    const url = `figures/${likeness(name)}`;
    return [
      { name: `${name}_skel`, type: 'bin', url: `${url}.skel` },
      { name: `${name}_atlas`, type: 'atlas', url: `${url}.atlas` },
      { name: `${name}_png`, type: 'image', url: `${url}.png` },
    ];
  });
}
