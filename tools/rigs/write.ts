import { likeness } from '../../content/rigs';
import type { SkinData } from '../../src/engine';
import { prepare } from '../processes';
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

/** The maximum number of processes. Each one needs up to 350 MB of memory. */
const PROCESSES = 4;

/** Writes the figures with the given names and lists them. Identical figures share their files. */
export async function writeFigures(
  names: readonly string[],
  write: (url: string, content: string | Uint8Array) => void,
): Promise<Entry[]> {
  const wanted = [...new Set(names)].filter(Boolean);
  const looks = [...new Set(wanted.map(likeness))];
  await prepare(
    'tools/rigs/make.ts',
    looks.filter((name) => !isKept(name)),
    PROCESSES,
  );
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
