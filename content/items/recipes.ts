/*
 * Expands a compact list of recipes into full shop rows for the recipe tab, one material and one
 * product per row. The position in the list gives both the row id and the priority.
 */
import { RECIPES } from '../../src/shop/items/rows';
import { Item, stacks } from '../kit';
import { fromLevel } from '../systems';
import { EXPERIENCE_PILL, GOLDEN_CHEST, JADE_DUST, LIFE_PILL, PIECE_OF_KEY } from './things';

/** Items that can be combined in the bag: the needed number of a material for each product. */
const recipes: [material: number, count: number, product: number, level?: number][] = [
  [PIECE_OF_KEY, 5, Item.BoxKey],
  [Item.Cinnabar, 10, EXPERIENCE_PILL],
  [JADE_DUST, 20, GOLDEN_CHEST],
  [Item.Cinnabar, 60, LIFE_PILL, 10],
];
export const recipeRows = Object.fromEntries(
  recipes.map(([material, count, product, level = 1], i) => {
    // Inserting or moving a recipe changes the ids of those after it, so append new ones. The life
    // pill, at index 3, has id 8_000_004 and priority 3.
    const id = 8_000_001 + i;
    const showConds = fromLevel(level);
    return [
      id,
      {
        id,
        tab: RECIPES,
        priority: i,
        limit: 0,
        payId: 0,
        conditions: [],
        showConds,
        cost: stacks({ [material]: count }),
        rewards: stacks({ [product]: 1 }),
      },
    ];
  }),
);
