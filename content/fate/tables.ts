import { Item } from '../kit';
import { fromLevel, inCalendar } from '../systems';
import { talentSkillList } from './skills';
import { stars } from './tree';

/** Names and texts of stars, with a hundred thousand for each way of fighting, and those of skills. */
export const [TITLE, SAYS, SKILL_NAME, SKILL_SAYS] = [93_461_000, 93_463_000, 93_465_000, 93_467_000];
export const HELP = 95_084_100;
export const WAY = 10_000;
export const SYSTEM_NAME = 30_084_211;
const [DEW, POINT, PLAN] = [63, 99, 1201];
const FIRST_LEVEL = 18;
const LAST_LEVEL = 90;

/** Three points at first, and then one with every second level. */
const levels = Array.from({ length: (LAST_LEVEL - FIRST_LEVEL) / 2 + 1 }, (_, i) => ({
  level: i + 1,
  playerLevel: FIRST_LEVEL + 2 * i,
  showCount: i ? 1 : 3,
}));

const sideRow = (id: number, side: { icon?: string; skillAttrs?: object; skillId?: number }) => ({
  title: TITLE + id,
  desc: SAYS + id,
  icon: side.icon ?? '',
  skillAttrs: side.skillAttrs ?? {},
  skillId: side.skillId ?? 0,
});

export const tables = {
  FateSkillConfig: Object.fromEntries(
    stars.map((star) => [
      star.id,
      {
        id: star.id,
        round: 1,
        row: star.row,
        position: star.position,
        pre: star.pre,
        fatePointCost: star.cost,
        skillType: star.kind,
        quality: star.quality,
        kungfuId: star.ways ? 1 : 0,
        ...sideRow(star.id, star),
      },
    ]),
  ),
  FateKungfuSkillConfig: Object.fromEntries(
    stars.flatMap(({ id, ways }) =>
      ways ? [[id, Object.fromEntries(ways.map((side, i) => [i + 1, sideRow(id + (i + 1) * WAY, side)]))]] : [],
    ),
  ),
  FateLevelConfig: Object.fromEntries(levels.map((row) => [row.level, row])),
  // The rest of this table belongs to the ways of fighting.
  FateBaseConfig: { resetCost: { id: DEW, count: 1 }, pointMax: [36] },
  SkillConfig: Object.fromEntries(
    talentSkillList.map(({ id, effectId }) => [
      id,
      {
        id,
        skillName: SKILL_NAME + id,
        desc: SKILL_SAYS + id,
        icon: `skill_${id}`,
        effectId,
        actions: [id * 10],
        tagIcons: [],
        wordPic: `battle_skill_${id}`,
      },
    ]),
  ),
  AssetsConfig: {
    [POINT]: {
      id: POINT,
      name: 91_000_000 + POINT,
      desc: 92_000_000 + POINT,
      icon: 'item_star',
      quality: 5,
      type: 1,
      ifShow: 0,
    },
    [DEW]: {
      id: DEW,
      name: 91_000_000 + DEW,
      desc: 92_000_000 + DEW,
      icon: 'item_star_dew',
      quality: 5,
      type: 1,
      ifShow: 1,
    },
    [PLAN]: {
      id: PLAN,
      name: 91_000_000 + PLAN,
      desc: 92_000_000 + PLAN,
      icon: 'item_scroll',
      quality: 6,
      type: 1,
      ifShow: 0,
    },
  },
  RuleConfig: { 58: { id: 58, name: HELP, text: HELP + 1 } },
  SystemConfig: {
    211: {
      id: 211,
      name: SYSTEM_NAME,
      icon: 'entry_fate_png',
      conditions: fromLevel(FIRST_LEVEL),
      ...inCalendar(18, 'clouds', Item.BoxKey, 30),
    },
    214: { id: 214, name: SYSTEM_NAME + 3, icon: 'entry_fate_png', conditions: fromLevel(32) },
  },
};
