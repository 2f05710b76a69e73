import { HAMMER, IRON } from '../artifacts/things';
import { tables as attributes } from '../attributes/tables';
import { words } from '../kit';
import { soulId } from '../petSouls/kinds';

/** Stages have a name instead of a text id, so these are the same in simplified and traditional characters. */
const NAMES = ['入山', '山雨', '石泉', '望月', '伏虎', '破石', '取火', '夜行', '渡江', '登峰'];
const CHAPTERS = ['青石原', '流云谷', '赤霄崖', '玄冰洞', '紫电峰'];
const PER_CHAPTER = 10;
const MONSTER = 2000;

/** The opponents: name, figure, size, and their skill besides an ordinary bite. */
const creatures: [title: string, figure: string, scale: number, skill: number][] = [
  ['赤尾妖狐', 'fox', 0.85, 2002],
  ['月下玉兔', 'rabbit', 0.8, 2003],
  ['铁牙山君', 'boar', 0.9, 2003],
  ['碧眼灵龟', 'turtle', 0.9, 2005],
  ['雷纹苍鹰', 'phoenix', 0.85, 2004],
];
const figures = creatures.map(([, figure]) => figure);
/** Position → companion of a boss: pet, treasure, ancestor or spirit. */
const [PET, TREASURE, ANCESTOR, SPIRIT] = [10100, 10301, 10700, 10901];
/** The lord of each chapter. */
const lords: [title: string, figure: string, scale: number, skills: number[], parts: Record<number, number>][] = [
  ['青石虎王', 'tiger', 1.15, [2003, 2002], { [PET]: MONSTER + 1 }],
  ['流云狼君', 'wolf', 1.15, [2003, 2005], { [PET]: MONSTER + 2, [TREASURE]: 990004 }],
  ['赤霄年兽', 'nian', 0.62, [2002, 2003], { [PET]: MONSTER + 3, [ANCESTOR]: MONSTER + 10 }],
  ['玄冰麒麟', 'qilin', 1.15, [2005, 2004], { [PET]: MONSTER + 4, [TREASURE]: 990009 }],
  ['紫电天君', 'phoenix', 1.2, [2004, 2002], { [PET]: MONSTER + 5, [TREASURE]: 990007, [SPIRIT]: 990010 }],
];

/** Additional fighters: the opponent in the wardrobe's preview, and the loser in a sample record. */
const extras: [id: number, title: string, figure: string][] = [
  [900_001, '试剑石龟', 'turtle'],
  [100_309, '赤尾妖狐', 'fox'],
];

/** The last stage of the story. */
export const LAST_LEVEL = CHAPTERS.length * PER_CHAPTER;

/**
 * Combat power of the first opponent in each chapter, and of one after the last. Players with as much power win about half of the fights, and
 * more in chapter 1.
 */
const POWERS = [400, 4000, 13_000, 24_000, 46_000, 130_000];
/** Share of that power which the lord of each chapter has. The fourth one has strong companions; the last one should be a challenge. */
const LORDS = [1, 1, 1, 0.95, 1.15];
/** Basic attribute → its share of the power. */
const SHARES: Record<number, number> = { 1: 0.64, 2: 0.3, 3: 0.03, 4: 0.03 };
/** Chances and resistances in 1/10000 grow with each chapter, as those of players do. */
const [CHANCES, MORE_CHANCE] = [[5, 6, 102, 103, 104, 105, 151, 152, 153, 154, 155, 156], 500];

/** Opponents of the first two chapters use their skill rarely. */
const skillsOf = (skill: number, id: number): number[] =>
  id <= 3 ? [] : id <= 2 * PER_CHAPTER ? [2001, skill] : [skill];

const worthOf = (attribute: number): number => attributes.AttrConfig[attribute].power ?? 0;

function attributesFor(power: number, chapter: number): Record<number, number> {
  const chances = chapter ? CHANCES.map((id) => [id, MORE_CHANCE * chapter]) : [];
  const rest = power - chances.reduce((sum, [id, chance]) => sum + chance * worthOf(id), 0);
  const basic = Object.entries(SHARES).map(([id, share]) => [id, Math.round((rest * share) / worthOf(Number(id)))]);
  return Object.fromEntries([...basic, ...chances]);
}

const levels = Array.from({ length: LAST_LEVEL }, (_, i) => {
  const [chapter, step] = [Math.floor(i / PER_CHAPTER), i % PER_CHAPTER];
  const boss = step === PER_CHAPTER - 1;
  const power = POWERS[chapter] * (POWERS[chapter + 1] / POWERS[chapter]) ** (step / PER_CHAPTER);
  return { id: i + 1, boss, power: boss ? power * LORDS[chapter] : power, kind: i % creatures.length, chapter };
});

/** How players know a stage of the story: 15 is 2-5. */
export const stageNumber = (id: number): string => `${Math.ceil(id / PER_CHAPTER)}-${((id - 1) % PER_CHAPTER) + 1}`;

/** Chapter → background of the player's card, or pet soul. */
const gifts: Record<number, number> = { 1: 20_002, 2: 20_001, 3: 20_003, 4: soulId(3, 5), 5: soulId(4, 3) };
/** How players get the gift of a chapter. */
export const waysToGifts: Record<number, string> = Object.fromEntries(
  Object.entries(gifts).map(([chapter, gift]) => [
    gift,
    `通过${stageNumber(PER_CHAPTER * Number(chapter))}，领取章节奖励`,
  ]),
);

/** The fights of the story: ten stages per chapter, with a boss at the end. */
export const chapterTables = {
  LevelConfig: Object.fromEntries(
    levels.map(({ id, boss }) => [
      id,
      {
        id,
        name: `${stageNumber(id)} ${NAMES[(id - 1) % PER_CHAPTER]}`,
        monsterId: MONSTER + id,
        reward: [
          { id: 4, count: boss ? 20 : 5 },
          { id: 2, count: 100 * id },
          // Fruit for pets.
          { id: 36, count: boss ? 20 + 2 * id : 10 + id },
          ...(id > 20 ? [{ id: IRON, count: boss ? 100 : 10 + id }] : []),
          // Star sand, for buying gems.
          ...(id > 30 ? [{ id: 62, count: boss ? 40 : 10 }] : []),
          // Blood essence, for players who will soon be able to refine bloodlines.
          ...(id > 40 ? [{ id: 92, count: boss ? 40 : 8 }] : []),
          ...(boss ? [{ id: 1, count: 50 }, { id: 25, count: 1 }, ...(id > 20 ? [{ id: HAMMER, count: 3 }] : [])] : []),
        ],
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
          { id: gifts[i + 1], count: 1 },
        ],
      },
    ]),
  ),
  MonsterConfig: Object.fromEntries([
    ...extras.map(([id, title, monsterShow]) => [
      id,
      { id, monsterName: words(title), monsterShow, fightSkill: [2001], monsterAttrs: { 1: 170, 2: 17, 3: 5, 4: 3 } },
    ]),
    ...levels.map(({ id, boss, power, kind, chapter }) => [
      MONSTER + id,
      {
        id: MONSTER + id,
        monsterName: words(boss ? lords[chapter][0] : creatures[kind][0]),
        monsterShow: boss ? `lord_${chapter + 1}` : figures[kind],
        fightSkill: [2001, ...(boss ? lords[chapter][3] : skillsOf(creatures[kind][3], id))],
        ...(boss && { parts: lords[chapter][4] }),
        // Lords have companions instead of half of the chances.
        monsterAttrs: attributesFor(power, boss ? chapter / 2 : chapter),
      },
    ]),
  ]),
  AppearanceConfig: Object.fromEntries([
    ...creatures.map(([, appearance, scale]) => [appearance, { picture: '', appearance, scale }]),
    ...lords.map(([, appearance, scale], i) => [`lord_${i + 1}`, { picture: '', appearance, scale }]),
  ]),
};

export const chapterTexts = {
  30020143: '关卡 ',
  30020176: '已全部通关',
  30030402: '挑战',
  30030501: '章节奖励',
  30030502: '通过',
  30030504: '未通过',
};

export const chapterFigures = [...new Set([...figures, ...lords.map(([, figure]) => figure)])];
