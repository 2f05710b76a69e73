/*
 * Registers the chapters with the rest of the game: the entry button that opens the challenge
 * panel, its red dot while a reward waits, the course of the fight, and the targets for 301.
 */
import { FightType } from '../../battle/fight/fightKinds';
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { system } from '../../ui/entries';
import { chapterFight } from './fight';

export const AdventureIconRule = system({
  system: System.Chapters,
  window: 'LevelChallengePanel',
});

export const chapters = feature({
  system: System.Chapters,
  entries: { arenaBtn: { rule: 'AdventureIconRule', dot: 'Adventure' } },
  red: { Adventure: AdventureIconRule.checkShowRedPoint },
  fights: { [FightType.Chapter]: { course: chapterFight } },
  jumps: { 301: ['LevelChallengePanel'] },
  guides: { 301: ['LevelChallengePanel'] },
});
