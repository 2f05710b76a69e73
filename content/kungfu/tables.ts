import { lookOfSkill } from '../battle/skills';

/** The four ways of fighting: their colours, and the two words that describe them. */
const ways = [
  { color: '3e8e7e', lineColor: '7fd6c2', tags: [1, 2] },
  { color: '4c7fa8', lineColor: '9fd0f2', tags: [3, 4] },
  { color: 'a8643c', lineColor: 'f2c08a', tags: [5, 6] },
  { color: '8a6ab0', lineColor: 'd9c0ff', tags: [7, 8] },
];

const SKILLS = 4;
const TEXT = 30_088_000;
const skillId = (way: number, skill: number): number => 5000 + way * 10 + skill;

const skills = ways.flatMap((_, i) =>
  Array.from({ length: SKILLS + 1 }, (_, skill) => {
    const id = skillId(i + 1, skill);
    const text = TEXT + (i + 1) * 100 + skill * 2;
    return [id, { id, skillName: text, desc: text + 1, icon: `skill_${id}`, tagIcons: [], ...lookOfSkill(id) }];
  }),
);

export const tables = {
  RoleKungFuConfig: Object.fromEntries(
    ways.map(({ tags, ...colors }, i) => {
      const id = i + 1;
      const row = {
        id,
        inJob: id,
        ifShow: 1,
        icon: `kungfu_${id}`,
        nameIcon: `kungfu_name_${id}`,
        atkId: skillId(id, 0),
        skillId: Array.from({ length: SKILLS }, (_, skill) => skillId(id, skill + 1)),
        skillUnlockLv: [1, 10, 30, 60],
        tags: tags.map((tag) => TEXT + tag),
        ...colors,
      };
      return [id, row];
    }),
  ),
  RoleKungFuLvConfig: Object.fromEntries(
    Array.from({ length: 30 }, (_, i) => [i + 1, { cost: { id: 2, count: 200 * (i + 1) ** 2 } }]),
  ),
  SkillConfig: Object.fromEntries(skills),
  ConstConfig: {
    kungFuSkillMaxNum: 30,
    /** To take up another way of fighting: a scroll, or jade. */
    kungfuResetCost: { id: 11, count: 1 },
    kungfuResetCostDiamond: { id: 1, count: 500 },
  },
};
