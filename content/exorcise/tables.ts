/*
 * Builds the configuration rows of the exorcise mode from a few compact lists. The chapters list
 * drives both the chapter rows and the level rows, so a new entry there adds one of each, numbered
 * by its position. Rewards grow with that position: the first chapter gives 60 Item.Jade and 5
 * Item.SkillPage, the sixth 210 and 20.
 */
import { byId, Item, numbered, stacks } from '../kit';

const ZEST = 137;

const enemy = (res: string, HP: number, scale = 0.3, isBoss = 0) => ({ HP, res, scale, isBoss });
/**
 * These ids key both the boss counts in chapters and the enemy rows below. The numbers 2 to 5 are
 * taken by the other enemies.
 */
const [IMP, TOAD, GHOST] = [1, 8, 9];

/**
 * Bosses that lead the monsters, and how strong the others are. What decides is how quickly the player finds free weapons: one a
 * second is enough up to chapter 3, the last chapter needs one every 0.7 s.
 */
const chapters: readonly (readonly [bosses: Record<number, number>, strength: number])[] = [
  [{ [IMP]: 1 }, 1],
  [{ [IMP]: 2 }, 1.7],
  [{ [TOAD]: 1 }, 2.1],
  [{ [TOAD]: 2 }, 2.6],
  [{ [TOAD]: 1, [GHOST]: 1 }, 3.1],
  [{ [GHOST]: 2 }, 3.6],
];

/**
 * Fourteen rows of eight cells. A '1' becomes 1 and anything else 0, so just the top left and
 * bottom right corners are 0.
 */
const board = [
  '.1111111',
  '11111111',
  '11111111',
  '11111111',
  '11111111',
  '11111111',
  '11111111',
  '11111111',
  '11111111',
  '11111111',
  '11111111',
  '11111111',
  '11111111',
  '1111111.',
];

export const tables = {
  ExorciseChapterConfig: byId(
    chapters.map((_, i) => ({
      id: i + 1,
      mapId: i + 1,
      rewards: stacks({ [Item.Jade]: 60 + 30 * i, [Item.SkillPage]: 5 + 3 * i }),
      rebornCost: stacks({ [ZEST]: 1 }),
    })),
  ),
  ExorciseBaseConfig: { waitGuide: 5, dailyRewards: stacks({ [Item.Gold]: 3000, [Item.BoxKey]: 10 }) },
  ExorciseLevelConfig: numbered(
    chapters.map(([rewards, strength]) => ({ mapRes: 'exorcise_street', rewards, strength })),
  ),
  ExorciseMapConfig: { 1: numbered(board.map((row) => ({ grids: [...row].map((cell) => Number(cell === '1')) }))) },
  ExorciseWeaponConfig: numbered([
    { atk: 2, res: 'exorcise_weapon_1', tail: [255, 214, 110] },
    { atk: 3, res: 'exorcise_weapon_2', tail: [130, 220, 255] },
    { atk: 4, res: 'exorcise_weapon_3', tail: [170, 240, 150] },
    { atk: 6, res: 'exorcise_weapon_4', tail: [255, 140, 120] },
  ]),
  ExorciseEnemyConfig: {
    [IMP]: enemy('sp_monster_exorcise_9', 480, 0.32, 1),
    2: enemy('sp_monster_exorcise_1', 5),
    3: enemy('sp_monster_exorcise_2', 10),
    4: enemy('sp_monster_exorcise_3', 17),
    5: enemy('sp_monster_exorcise_4', 27),
    [TOAD]: enemy('sp_monster_exorcise_boss_2', 480, 0.3, 1),
    [GHOST]: enemy('sp_monster_exorcise_boss_3', 550, 0.36, 1),
  },
};
