/*
 * Maps text numbers to the names and descriptions of pets, items and skills, adding each id to a
 * base from tables.ts.
 */
import { kinds } from './kinds';
import { blowSkills, ELEMENTS, giftSkills } from './skills';
import { NAME, SKILL_NAME, SKILL_TEXT, SYSTEM_NAMES, TEXT, TYPE_TEXT, things } from './tables';

const listed = [...kinds.map(({ id, name, says }) => ({ id, name, says })), ...things];

/**
 * Attack 61_101 has its name at 93_671_101 and its description at 93_771_101. Later entries
 * replace earlier ones with the same number, so ids must be unique within pets and items together.
 */
export const texts: Record<number, string> = {
  ...Object.fromEntries(
    listed.flatMap(({ id, name, says }) => [
      [NAME + id, name],
      [TEXT + id, says],
    ]),
  ),
  ...Object.fromEntries(
    [...blowSkills, ...giftSkills].flatMap(({ id, name, says }) => [
      [SKILL_NAME + id, name],
      [SKILL_TEXT + id, says],
    ]),
  ),
  ...Object.fromEntries(
    [
      '灵果制成的团子，没有五行，专门用来喂养灵宠',
      ...ELEMENTS.map((element) => `${element}系灵宠：被动技能须与五行相合才会生效`),
    ].map((says, i) => [TYPE_TEXT + i, says]),
  ),
  [SYSTEM_NAMES]: '灵宠',
  [SYSTEM_NAMES + 1]: '副宠之位',
  [SYSTEM_NAMES + 2]: '三宠之位',
  [SYSTEM_NAMES + 23]: '一键合成',
};
