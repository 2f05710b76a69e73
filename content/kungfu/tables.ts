/*
 * Turns the kung-fu skills into config rows and adds the four types, the cost of the levels, the
 * two items and the ways to find pages. Types and skills meet only through skillId, so the order
 * of ways here must match the order in the list of skills.
 */
import { lookOfSkill } from '../battle/skills';
import { Item, items, joined, System, stack, words } from '../kit';
import { kungfuSkills, skillId } from './skills';

/** The four kung-fu types with their colours and short descriptions. */
const ways = [
  { color: '3e8e7e', lineColor: '7fd6c2', tags: [1, 2] },
  { color: '4c7fa8', lineColor: '9fd0f2', tags: [3, 4] },
  { color: 'a8643c', lineColor: 'f2c08a', tags: [5, 6] },
  { color: '8a6ab0', lineColor: 'd9c0ff', tags: [7, 8] },
];

/**
 * Leaves out the basic attack, which goes into atkId. The unlock levels in skillUnlockLv are a
 * list of the same length and have to grow with it.
 */
const SKILLS = 4;
const TOP_LEVEL = 30;
const [FROM_TASKS, FROM_DUNGEON, FROM_TEMPLE] = [501, 4072, 503];

/**
 * The tags of a type count from 1, so tag 3 is the third name, at index 2.
 */
const tagNames = ['均衡', '剑术', '灵动', '控制', '远程', '连击', '坚韧', '护体'];

/**
 * Pairs of id and row, ready for Object.fromEntries. The look is spread last and would replace a
 * field of the same name.
 */
const skills = kungfuSkills.map(({ id, name, says }) => [
  id,
  { id, skillName: words(name), desc: words(says), icon: `skill_${id}`, tagIcons: [], ...lookOfSkill(id) },
]);

/**
 * The level table has rows for 1 to 29 and none for 30, the top level, from which nothing can be
 * bought. A step costs twice the level in pages: 2 at level 1, 58 at level 29, 870 for the whole
 * way.
 */
export const tables = joined(
  items([
    {
      id: Item.SkillPage,
      called: '悟道残页',
      says: '参悟武学所需，在境界或名片中点击“武学”使用',
      icon: 'item_scroll',
      quality: 4,
      ifShow: 1,
      itemWay: [FROM_TASKS, FROM_DUNGEON, FROM_TEMPLE],
    },
    {
      id: Item.SkillBook,
      called: '改修书',
      says: '改修另一门武学时使用，在境界或名片中点击“武学”使用',
      icon: 'item_book',
      quality: 5,
      ifShow: 1,
    },
  ]),
  {
    RoleKungFuConfig: Object.fromEntries(
      ways.map(({ tags, ...colors }, i) => {
        const id = i + 1;
        // For the second type this gives the attack 5020 and the skills 5021 to 5024. The tags
        // were taken out of the colours above because they have to become words first.
        const row = {
          id,
          inJob: id,
          ifShow: 1,
          icon: `kungfu_${id}`,
          nameIcon: `kungfu_name_${id}`,
          atkId: skillId(id, 0),
          skillId: Array.from({ length: SKILLS }, (_, skill) => skillId(id, skill + 1)),
          skillUnlockLv: [1, 10, 30, 60],
          tags: tags.map((tag) => words(tagNames[tag - 1])),
          ...colors,
        };
        return [id, row];
      }),
    ),
    RoleKungFuLvConfig: Object.fromEntries(
      Array.from({ length: TOP_LEVEL - 1 }, (_, i) => [i + 1, { cost: stack(Item.SkillPage, 2 * (i + 1)) }]),
    ),
    SkillConfig: Object.fromEntries(skills),
    /** Where players find the pages of skill books. */
    ItemWayConfig: {
      [FROM_TASKS]: { name: words('每日任务'), systemId: System.DailyTasks, sceneId: 151 },
      [FROM_TEMPLE]: { name: words('云上灯市'), systemId: System.Temple, sceneId: 409 },
    },
    ConstConfig: {
      kungFuSkillMaxNum: TOP_LEVEL,
      /** The price for changing the kung-fu type: a scroll or jade. */
      kungfuResetCost: { id: 11, count: 1 },
      kungfuResetCostDiamond: { id: 1, count: 500 },
    },
  },
);
