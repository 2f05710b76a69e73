/*
 * Checks the texts for skills and attributes against small tables that replace the game's
 * configuration for the whole file. Expected strings include the markup where colours matter;
 * elsewhere a helper strips it.
 */
import { expect, test } from 'vitest';
import { GameModules } from '../../../core/modules/GameModules';
import { GetElfBattleAttrVal, GetElfBattleSkillDesc, GetHandBookSkillDesc } from './texts';

const [SKILL, WORDS, ELF, HEALTH, CRITICAL] = [1, 900_001, 5, 2, 11];
GameModules.Config = {
  LanguageConfig: { [WORDS]: { cn: '造成{0}伤害，持续{1}回合' } },
  TeamFightDataShowConfig: {
    [SKILL]: {
      id: SKILL,
      text: WORDS,
      PlHolder: [
        { params: [7.5, 20, 30], type: 0, rate: 1 },
        { params: [1, 2], type: 1, rate: 0 },
      ],
    },
  },
  TeamFightAttributionConfig: { [HEALTH]: { effectType: 1, type: 1 }, [CRITICAL]: { effectType: 0, type: 2 } },
  TeamFightHeroConfig: { [ELF]: { 1: { hp: 100, crit: 1500 }, 2: { hp: 201, crit: 2000 } } },
} as unknown as typeof GameModules.Config;

const font = (color: string, words: string): string => `<font color="${color}">${words}</font>`;

test('a skill text lists the values of all levels and highlights the current one', () => {
  expect(GetHandBookSkillDesc(SKILL, 1)).toBe('造成7.5%/20%/30%伤害，持续1/2回合');
  const [now, other] = ['#93FF72', '#ABCDEF'];
  // The slash belongs to the value after it, so it takes that value's colour: level 2 highlights
  // "/20%" and not just "20%".
  expect(GetElfBattleSkillDesc(SKILL, 2, 1, 'ABCDEF')).toBe(
    `造成${font(other, '7.5%')}${font(now, '/20%')}${font(other, '/30%')}伤害，持续${font(other, '1')}${font(now, '/2')}回合`,
  );
  // No row exists for skill 77, which gives an empty text instead of an error.
  expect(GetElfBattleSkillDesc(77, 1, 1)).toBe('');
});

test('stars multiply only attributes that grow with them, and values in 1/10000 are shown as percentages', () => {
  const plain = (words: string) => words.replace(/<[^>]*>/g, '');
  expect(plain(GetElfBattleAttrVal(ELF, HEALTH, 0, 1))).toBe('100/201');
  // Star 11 multiplies health by 1.5, and 201 becomes 301.5, rounded down to 301.
  expect(plain(GetElfBattleAttrVal(ELF, HEALTH, 0, 11))).toBe('150/301');
  // This attribute has effectType 0, so star 11 leaves it alone: 1500 of 10000 is 15%.
  expect(plain(GetElfBattleAttrVal(ELF, CRITICAL, 0, 11))).toBe('15%/20%');
  // Levels start at 1, so level 0 highlights none of them.
  expect(GetElfBattleAttrVal(ELF, CRITICAL, 0, 1)).not.toContain('#93FF72');
});
