/*
 * Checks that the arrow follows the result alone, the number ignores the sign, and a change of 0
 * shows no arrow.
 */
import { expect, test } from 'vitest';
import { ladderFight } from './FightLogItem';

const fight = { dbid: '7', atk: 0, rank: 8, enemyRank: 5, logtime: 0 };

test.each([
  [1, -3, '第8名 ↑3'],
  [1, 3, '第8名 ↑3'],
  [0, 3, '第8名 ↓3'],
  [0, -3, '第8名 ↓3'],
  [0, 0, '第8名'],
])('the winner rises and the loser falls, whatever the sign of the change (%i, %i)', (win, rankChange, words) => {
  expect(ladderFight({ ...fight, win, rankChange }).change).toBe(words);
});
