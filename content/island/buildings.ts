/*
 * Defines the buildings of the island and derives three tables from them. Mines and altars have
 * short lists of their own, which feed both the common designs and their special rows, so an id
 * means the same building in each table. The function row fills in defaults and turns a design
 * into a table row.
 */
import { AltarEffectType, BuildingAreaType, BuildingType } from '../../src/modes/island/constants';
import type { AltarRow, IslandBuildingRow } from '../../src/modes/island/tables';
import { byId, words } from '../kit';

/**
 * These numbers become the ids and keys of the rows, so changing one moves the building to another
 * key.
 */
export enum Building {
  Fort = 1,
  Mine1 = 11,
  Mine2 = 12,
  Mine3 = 13,
  Mine4 = 14,
  Altar1 = 21,
  Altar2 = 22,
  Altar3 = 23,
  Altar4 = 24,
  Abyss = 31,
  Rock = 41,
  Trees = 42,
  /**
   * The two tutorial buildings have ids of their own but borrow the pictures of the fort and the
   * second mine.
   */
  GuideFort = 51,
  GuideMine = 52,
}

const { OneGrid, FourGird, SevenGrid } = BuildingAreaType;

const ROUNDS = [1, 2, 3];
/** Pictures of the three rounds: island_fort_1_ (followed by the level of the ship), island_mine1_1 … */
const pictures = (name: string, ending = ''): string[] => ROUNDS.map((round) => `island_${name}_${round}${ending}`);

/**
 * What is left out gets a default in row: the area FourGird, score 0 and no monsters. The
 * obstacles rely on this for score and monsters.
 */
interface Design {
  id: Building;
  type: BuildingType;
  area?: BuildingAreaType;
  picture: string;
  called: string;
  says: string;
  score?: number;
  /** Number of monsters, and the strength of each. */
  monsters?: readonly [count: number, strength: number];
  /** Exists only in the tutorial. */
  isGuide?: boolean;
}

/** Order of the building types in the list of suggested targets. */
const places = [BuildingType.Mine, BuildingType.Altar, BuildingType.Camp, BuildingType.Abyss, BuildingType.Obstacle];

/**
 * The second mine, for example, gets score 3, monsterCount 14, monsterHp 140 and linePara 0, as
 * mines come first in places. A type that is not in places, such as GuideCamp, gets -1. Obstacles
 * and tutorial buildings get ifLegend 0.
 */
const row = ({ id, type, area = FourGird, picture, called, says, score = 0, monsters = [0, 0], isGuide }: Design) => ({
  id,
  type,
  selectFrame: area,
  name: words(called),
  desc: words(says),
  longDesc: words(says),
  score,
  monsterCount: monsters[0],
  monsterHp: monsters[1],
  imgRes: pictures(picture, [BuildingType.Camp, BuildingType.GuideCamp].includes(type) ? '_' : ''),
  // Only the map editor lists obstacles, and no window shows them.
  icon: type === BuildingType.Obstacle ? `island_${picture}_1` : `island_icon_${picture}`,
  uiShowRes: type === BuildingType.Obstacle ? '' : `island_show_${picture}`,
  linePara: places.indexOf(type),
  ifLegend: type === BuildingType.Obstacle || isGuide ? (0 as const) : (1 as const),
});

// ---- mines, from the coast to the middle

const mines = [
  { id: Building.Mine1, called: '浅矿', produce: 60, score: 2, monsters: [2, 300] as const },
  { id: Building.Mine2, called: '灵矿', produce: 100, score: 3, monsters: [14, 140] as const },
  { id: Building.Mine3, called: '玄矿', produce: 160, score: 5, monsters: [24, 170] as const },
  { id: Building.Mine4, called: '龙脉', produce: 240, score: 8, monsters: [28, 230] as const },
];

// ---- altars

const altars = [
  { id: Building.Altar1, called: '聚军坛', effect: AltarEffectType.AddMaxTroops, value: 10, says: '兵力上限提高10%' },
  {
    id: Building.Altar2,
    called: '守灵坛',
    effect: AltarEffectType.AddMonsterMaxTroops,
    value: 30,
    says: '我方建筑的守卫提高30%',
  },
  {
    id: Building.Altar3,
    called: '养兵坛',
    effect: AltarEffectType.AddTrainingSpeed,
    value: 25,
    says: '兵力恢复提高25%',
  },
  { id: Building.Altar4, called: '疾行坛', effect: AltarEffectType.ReduceMoveTime, value: 0, says: '行军随时可以加速' },
];

/**
 * Picture names of mines and altars come from their place in the list, not from the id, so
 * reordering a list swaps the pictures. The yield of a mine and the effect of an altar are left
 * out here and go into the tables below.
 */
const designs: Design[] = [
  {
    id: Building.Fort,
    type: BuildingType.Camp,
    area: SevenGrid,
    picture: 'fort',
    called: '营地',
    says: '在这里补充兵力，失去所有营地的阵营会出局',
    score: 10,
    monsters: [30, 640],
  },
  ...mines.map(({ id, called, score, monsters }, i) => ({
    id,
    type: BuildingType.Mine,
    picture: `mine${i + 1}`,
    called,
    says: '每小时为全营产出{0}灵矿',
    score,
    monsters,
  })),
  ...altars.map(({ id, called, says }, i) => ({
    id,
    type: BuildingType.Altar,
    picture: `altar${i + 1}`,
    called,
    says,
    score: 4,
    monsters: [24, 170] as const,
  })),
  {
    id: Building.Abyss,
    type: BuildingType.Abyss,
    area: SevenGrid,
    picture: 'abyss',
    called: '深渊',
    says: '岛心的深渊，守卫最强，积分最多',
    score: 25,
    monsters: [30, 720],
  },
  { id: Building.Rock, type: BuildingType.Obstacle, area: OneGrid, picture: 'rock', called: '山岩', says: '无法通行' },
  {
    id: Building.Trees,
    type: BuildingType.Obstacle,
    area: OneGrid,
    picture: 'trees',
    called: '密林',
    says: '无法通行',
  },
  {
    id: Building.GuideFort,
    type: BuildingType.GuideCamp,
    area: SevenGrid,
    picture: 'fort',
    called: '营地',
    says: '每个阵营的大本营，从这里出发占领四周的建筑',
    score: 10,
    isGuide: true,
  },
  {
    id: Building.GuideMine,
    type: BuildingType.Mine,
    picture: 'mine2',
    called: '灵矿',
    says: '击败三名守卫就能占领，为全营产出灵矿',
    score: 3,
    isGuide: true,
  },
];

export const buildings: Record<number, IslandBuildingRow> = byId(designs.map(row));

/**
 * The tier also follows the order of the list: the third mine gets tier 3 with produce 160.
 */
export const mineRows = byId(mines.map(({ id, produce }, i) => ({ id, tier: i + 1, produce })));

/**
 * The percentages in the descriptions are written by hand, so a changed value needs a changed
 * text: 25 for the third altar stands beside 25% in its words. The fourth has value 0, and its
 * text names no amount.
 */
export const altarRows: Record<number, AltarRow> = byId(
  altars.map(({ id, called, says, effect, value }, i) => ({
    id,
    icon: `island_buff_${i + 1}`,
    effectName: words(called),
    effectDesc: words(says),
    effectType: effect,
    effectValue: value,
  })),
);
