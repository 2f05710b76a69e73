import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { OpenBoxConst } from '../../src/launcher/app/OpenBoxConst';
import { filesBelow, root } from '../files';

const FIGURE = /'(sp_\w*[a-z\d])'/gi;
const SOUND = /'([a-z]\w*_mp3)'/gi;
/**
 * A call that plays a sound, perhaps through a helper function, or a member that names one: `play(isWon ? 'a_b' : 'c_d')`, `sound: 'a_b'`.
 */
const PLAYED = /\b(?:Play(?:Loop)?Effect|(?<!\.)play|sound)\(([^()]*)\)|\b(?:sound|\w*Sound): ('\w+')/g;
const PICTURE = /'([a-z]\w*_png)'/gi;
/** A member or constant that names pictures: `icon: 'a_b'`, `image.source = isWon ? 'a_b' : 'c_d'`. `(?<!mus)` skips `musicOn`. */
const SHOWN = /(?:\b\w*(?:(?<!mus)icon|banner|picture|image|img)s?(?::| =)|\bsource(?::| =))\s(\[[^\]]*|[^;,{}]*)/gi;
/** A name in such a place, but not an argument, a value that is compared, or the name of a figure, sound or file. */
const SHOWN_NAME = /(?<!\(|== )'(?!sp_)([a-z]\w*_\w*[a-z\d])(?<!_mp3|_json)'/gi;
const SAID = /\bsay\(\s*(?:'((?:[^'\\]|\\.)+)'|"((?:[^"\\]|\\.)+)")/g;

const allOf = (pattern: RegExp, code: string): string[] => [
  ...new Set(Array.from(code.matchAll(pattern), ([, name, other]) => name ?? other)),
];

/** Finds the sounds that code plays, and those that it loads for each scene. */
export const soundsIn = (code: string): string[] => [
  ...new Set([
    ...allOf(SOUND, code),
    ...Array.from(code.matchAll(PLAYED), (found) => found.slice(1).join('')).flatMap((names) =>
      allOf(/'([a-z]{3}\w*_\w+)'/gi, names),
    ),
  ]),
];

/** Finds the pictures that code shows, except names that it puts together or passes to a function. */
export const shownIn = (code: string): string[] => [
  ...allOf(PICTURE, code),
  ...Array.from(code.matchAll(SHOWN), ([, names]) => names).flatMap((names) => allOf(SHOWN_NAME, names)),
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
    sounds: [...new Set([...soundsIn(code), ...Object.values(OpenBoxConst.LoadSoundNew).flat()])],
    pictures: shownIn(code),
    texts: saidIn(code),
  };
}
