/*
 * Turns the generated roads into the config tables of the mode: levels, maps, walkable grids and
 * equipment. Level, map and grid belong together only by their position in `roads`, so all of them
 * must be built from that list in the same order.
 */
import { compressGridRow } from '../../src/modes/heroRoad/grid';
import { byId, Item, numbered, stacks } from '../kit';
import { gridOf, roads } from './roads';

/**
 * Item id of the price for a rebirth, one piece on each level.
 */
const ZEST = 137;

/**
 * Rewards grow with the index: level 1 gives 60 Jade and 4 Haste, level 8 gives 60 + 25 * 7 = 235
 * Jade and 18 Haste.
 */
export const tables = {
  HeroRoadLevelConfig: byId(
    roads.map((_, i) => ({
      id: i + 1,
      mapId: i + 1,
      rewards: stacks({ [Item.Jade]: 60 + 25 * i, [Item.Haste]: 4 + 2 * i }),
      rebornCost: stacks({ [ZEST]: 1 }),
    })),
  ),
  HeroRoadBaseConfig: { dailyRewards: stacks({ [Item.Gold]: 3000, [Item.BoxKey]: 10 }) },
  HeroRoadMapConfig: numbered(
    roads.map(({ width, height, hp, things, islands: [start] }, i) => ({
      mapResId: `heropath_map_${i + 1}`,
      mapGridId: i + 1,
      width,
      height,
      start: { x: start.x, y: start.y },
      hp,
      things,
    })),
  ),
  HeroRoadGridConfig: numbered(roads.map((road) => ({ rows: gridOf(road).map(compressGridRow) }))),
  /** Sword, helmet, robe and boots. */
  HeroRoadEquipConfig: numbered([
    { res: 'heropath_equip_1', equipID: 1, spineID: 1 },
    { res: 'heropath_equip_2', equipID: 2, spineID: 2 },
    { res: 'heropath_equip_3', equipID: 3, spineID: 3 },
    { res: 'heropath_equip_4', equipID: 4, spineID: 4 },
  ]),
  HeroRoadSpineConfig: numbered([
    { equipID: 1, spineID: 30601 },
    { equipID: 2, spineID: 30602 },
    { equipID: 3, spineID: 30603 },
    { equipID: 4, spineID: 30609 },
  ]),
};
