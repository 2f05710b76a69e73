import { lookOfSkill } from '../battle/skills';
import { Item, items, joined, System, stack, words } from '../kit';

/** The four kung-fu types with their colours and short descriptions. */
const ways = [
  { color: '3e8e7e', lineColor: '7fd6c2', tags: [1, 2] },
  { color: '4c7fa8', lineColor: '9fd0f2', tags: [3, 4] },
  { color: 'a8643c', lineColor: 'f2c08a', tags: [5, 6] },
  { color: '8a6ab0', lineColor: 'd9c0ff', tags: [7, 8] },
];

const SKILLS = 4;
const TOP_LEVEL = 30;
const [FROM_TASKS, FROM_DUNGEON, FROM_TEMPLE] = [501, 4072, 503];
const skillId = (way: number, skill: number): number => 5000 + way * 10 + skill;

const tagNames = ['均衡', '剑术', '灵动', '群攻', '远程', '连击', '坚韧', '护体'];

/** For each kung-fu type: the basic attack and four skills, with their descriptions. */
const skillWords: [name: string, says: string][][] = [
  [
    ['青锋', '挥剑斩向一名对手'],
    ['流云剑', '剑气如云，对一名对手造成150%伤害'],
    ['断水', '斩断对手的气息，有几率使其晕眩'],
    ['万剑归宗', '召来漫天飞剑，攻击所有对手'],
    ['人剑合一', '三回合内攻击提高30%'],
  ],
  [
    ['折扇', '以扇风击向一名对手'],
    ['清风拂面', '对两名对手造成110%伤害'],
    ['墨龙', '画出一条墨龙，使对手灼烧'],
    ['山河图', '以画卷困住所有对手一回合'],
    ['妙笔生花', '为自己恢复20%生命'],
  ],
  [
    ['穿杨', '射出一箭'],
    ['连珠箭', '连射三箭，每箭造成60%伤害'],
    ['逐日', '必定暴击的一箭'],
    ['箭雨', '对所有对手造成90%伤害'],
    ['鹰眼', '三回合内暴击提高25%'],
  ],
  [
    ['伏魔', '以法杖击打一名对手'],
    ['金钟', '获得相当于25%生命的护盾'],
    ['降龙', '震退对手，使其速度降低'],
    ['狮吼', '对所有对手造成80%伤害，有几率晕眩'],
    ['浴火', '倒下时以30%生命重生一次'],
  ],
];

const skills = ways.flatMap((_, i) =>
  Array.from({ length: SKILLS + 1 }, (_, skill) => {
    const id = skillId(i + 1, skill);
    const [name, says] = skillWords[i][skill].map(words);
    return [id, { id, skillName: name, desc: says, icon: `skill_${id}`, tagIcons: [], ...lookOfSkill(id) }];
  }),
);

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
