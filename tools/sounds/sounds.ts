import { digest, isKept, kept, versionOf, withImports } from '../cache';
import { effects } from './effects';
import { leveled } from './loudness';
import { Quality, toMp3 } from './mp3';
import { pieces } from './pieces';
import { played } from './score';
import { strum } from './voices';
import type { Wave } from './wave';

/** The highest peak of an effect. Music and several effects at full volume must fit together. */
const LOUDEST = 0.42;

const designs = new Map(
  effects.flatMap(([names, level, make]) =>
    names.split(' ').map((name, i): [string, () => Wave] => [name, () => leveled(make(i), level, undefined, LOUDEST)]),
  ),
);
/** Fallback for effects without a design. */
const plain = (): Wave => leveled(strum('5', { voice: 'lute', ring: 0.3 }), -26);

export const hasOwnSound = (file: string): boolean => file in pieces || designs.has(file);

/** The file of a sound. Tables and code use some names with and without the ending. */
export const fileOf = (name: string): string => name.replace(/_mp3$/, '');

export const soundFor = (file: string): Wave =>
  file in pieces ? played(pieces[file]) : (designs.get(file) ?? plain)();

const version = (file: string): string =>
  versionOf(...withImports(`tools/sounds/${file}`), 'tools/sounds/mp3.ts', 'tools/sounds/sounds.ts');
const [forMusic, forEffects] = [version('score.ts'), version('effects/index.ts')];
const keyOf = (file: string): string =>
  file in pieces
    ? digest(forMusic, JSON.stringify(pieces[file]))
    : digest(forEffects, hasOwnSound(file) ? '' : 'plain');

export const isMade = (file: string): boolean => isKept(`sounds/${file}`, keyOf(file));

/** Returns the MP3 file of a sound. It is made only once. */
export const mp3Of = (file: string): Promise<Buffer> =>
  kept(`sounds/${file}`, keyOf(file), () => toMp3(soundFor(file), file in pieces ? Quality.Music : Quality.Effect));
