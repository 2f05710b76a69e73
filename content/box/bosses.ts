import type { AppearanceRow } from '../../src/ui/rows';

const FIRST = 201;

/** The bosses attracted by the treasure box, with their portraits. */
const bosses: [figure: string, head: string][] = [
  ['sp_monster_boss_1', 'head_boss_png'],
  ['qilin', 'head_boss_png'],
  ['tiger', 'head_boss_png'],
];

export const byAppearance: Record<number, AppearanceRow> = Object.fromEntries(
  bosses.map(([appearance, picture], i) => [FIRST + i, { appearance, picture }]),
);
