import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { filesBelow, root } from '../files';
import type { Rows, World } from './gather';
import { idsIn } from './texts';

/**
 * Whether the game needs this file before the player has logged in. Code, skins, texts and pictures of these folders are loaded first.
 * `src/start.ts` exports their classes.
 */
export const isStart = (file: string): boolean => /^src\/(engine|launcher|core|net|login)\//.test(file);

/** Code and skins of all files that fit, as one text. */
export const sourceOf = (fits: (file: string) => boolean): string =>
  filesBelow('src', (file) => /(?<!\.test)\.(ts|xml)$/.test(file) && fits(file))
    .map((file) => readFileSync(join(root, file), 'utf8'))
    .join('\n');

export const startSource = (): string => sourceOf(isStart);

/** The texts and settings that are needed before the login. */
export const startTables = ({ tables, languages }: World): Record<string, Rows> => ({
  LanguageConfig: Object.fromEntries(
    idsIn(startSource()).flatMap((id) => (languages[id] ? [[id, languages[id]]] : [])),
  ),
  ActivityBaseConfig: { linkage: tables.ActivityBaseConfig?.linkage },
});
