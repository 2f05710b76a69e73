import type { AppearanceRow } from '../../src/ui/rows';
import { portraits } from '../kit';

const FIRST = 201;

/** Figures of the bosses attracted by the treasure box. */
const bosses = ['sp_monster_boss_1', 'qilin', 'tiger'];

export const byAppearance: Record<number, AppearanceRow> = Object.fromEntries(
  bosses.map((appearance, i) => [FIRST + i, { appearance, picture: portraits[appearance] }]),
);
