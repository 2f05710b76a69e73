import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { filesBelow, root } from '../files';

const FIGURE = /'(sp_\w*[a-z\d])'/gi;
const SOUND = /'([a-z]\w*_mp3)'|\bPlayEffect\('(\w+)'/gi;
const PICTURE = /'([a-z]\w*_png)'/gi;
const SAID = /\bsay\(\s*(?:'((?:[^'\\]|\\.)+)'|"((?:[^"\\]|\\.)+)")/g;

const allOf = (pattern: RegExp, code: string): string[] => [
  ...new Set(Array.from(code.matchAll(pattern), ([, name, other]) => name ?? other)),
];

/** Finds the texts that code shows with say('…'). */
export const saidIn = (code: string): string[] =>
  allOf(SAID, code).map((text) => text.replace(/\\(.)/g, (_, sign) => (sign === 'n' ? '\n' : sign)));

/** Finds the figures, sounds, pictures and texts used in code. The sample content lists only those used in its tables. */
export function namedInCode(): Record<'figures' | 'sounds' | 'pictures' | 'texts', string[]> {
  const files = filesBelow('src', (file) => /(?<!\.test)\.ts$/.test(file) && !file.startsWith('src/generated/'));
  const code = files.map((file) => readFileSync(join(root, file), 'utf8')).join('\n');
  return {
    figures: allOf(FIGURE, code),
    sounds: allOf(SOUND, code),
    pictures: allOf(PICTURE, code),
    texts: saidIn(code),
  };
}
