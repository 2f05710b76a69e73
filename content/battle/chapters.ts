const NAMES = ['入山', '问路', '听泉', '观云', '试剑', '破阵', '寻药', '夜行', '渡江', '登顶'];
const CHAPTERS = ['青石原', '流云谷', '赤霄崖', '玄冰洞', '紫电峰'];
const PER_CHAPTER = 10;
const MONSTER = 2000;
const NAME = 30082000;

const figures = ['fox', 'rabbit', 'boar', 'sp_monster_3', 'sp_monster_7'];
const titles = ['赤尾妖狐', '月下玉兔', '铁牙山君', '碧眼蟾蜍', '雷纹苍鹰'];
const BOSS = '镇守妖王';

const levels = Array.from({ length: CHAPTERS.length * PER_CHAPTER }, (_, i) => {
  const id = i + 1;
  const boss = id % PER_CHAPTER === 0;
  const strength = 1.13 ** i * (boss ? 1.25 : 1);
  return { id, boss, strength, kind: i % figures.length, chapter: Math.floor(i / PER_CHAPTER) };
});

/** The fights of the story: ten levels a chapter, and a boss at the end of each. */
export const chapterTables = {
  LevelConfig: Object.fromEntries(
    levels.map(({ id, chapter, boss }) => [
      id,
      {
        id,
        name: `${chapter + 1}-${((id - 1) % PER_CHAPTER) + 1} ${NAMES[(id - 1) % PER_CHAPTER]}`,
        monsterId: MONSTER + id,
        reward: [{ id: 4, count: boss ? 30 : 10 }, { id: 2, count: 100 * id }, ...(boss ? [{ id: 1, count: 50 }] : [])],
      },
    ]),
  ),
  ChapterConfig: Object.fromEntries(
    CHAPTERS.map((_, i) => [
      i + 1,
      {
        id: i + 1,
        levelList: Array.from({ length: PER_CHAPTER }, (_, j) => i * PER_CHAPTER + j + 1),
        reward: [
          { id: 1, count: 100 },
          { id: 6, count: 3 },
          { id: 4, count: 50 },
        ],
      },
    ]),
  ),
  MonsterConfig: Object.fromEntries(
    levels.map(({ id, boss, strength, kind }) => [
      MONSTER + id,
      {
        id: MONSTER + id,
        monsterName: NAME + (boss ? 99 : kind),
        monsterShow: boss ? 'sp_monster_boss_1' : figures[kind],
        scale: boss ? 1.1 : 1.9,
        fightSkill: boss ? [2001, 2002] : [2001],
        monsterAttrs: {
          1: Math.round(140 * strength),
          2: Math.round(17 * strength),
          3: Math.round(5 * strength),
          4: Math.round(3 * strength),
        },
      },
    ]),
  ),
};

export const chapterTexts = {
  ...Object.fromEntries(titles.map((title, i) => [NAME + i, title])),
  [NAME + 99]: BOSS,
  30020143: '关卡 ',
  30020176: '已全部通关',
  30030402: '挑战',
  30030501: '章节奖励',
  30030502: '通过',
  30030504: '未通过',
};

export const chapterFigures = figures;
