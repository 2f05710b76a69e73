import type { XY } from '../../src/core/random/MathUtils';
import type { CatchTables } from '../../src/modes/dungeon/petSouls/rules';
import { Item, words } from '../kit';
import { QUALITIES } from '../petSouls/kinds';
import { help } from './help';
import { maps } from './maps';
import { gourdRecipes, incenseRecipes } from './offers';
import { GOURDS, INCENSES, things } from './things';

const TEXT = 30_121_000;
export const [ITEM, PLACE, KIND, HELP, WAY] = [0, 100, 110, 120, 140].map((part) => TEXT + part);
const [MAP, SOULS] = [200_021, 231];
/** Sources of missing items: the forest and crafting. */
const [WOOD_WAY, INCENSE_WAY, GOURD_WAY] = [2065, 20_651, 20_652];
const [TO_WOOD, TO_MAKING] = [2065, 20_652];
const HOUR = 3600;

const byQuality = <Row>(rows: readonly Row[]): Record<number, Row> =>
  Object.fromEntries(QUALITIES.map((quality, i) => [quality, rows[i]]));

/** The chance in percent of catching a soul, by its quality and the quality of the gourd. */
const rates = [
  [50, 70, 90, 100],
  [35, 55, 75, 95],
  [20, 35, 55, 80],
  [10, 20, 35, 60],
  [4, 10, 20, 40],
];

/** The chance in percent that a soul escapes after a failure, by the state that the player sees. */
const risks: Record<number, number> = { 1: 10, 2: 4, 3: 22, 4: 38 };
/** The state in each round. Rare souls escape earlier. */
const shyness = [
  [2, 2, 2, 1, 1, 3],
  [2, 2, 1, 1, 3],
  [2, 1, 1, 3, 4],
  [1, 1, 3, 3, 4],
  [1, 3, 3, 4],
];

/** For each incense: the price in jade without it, the number of souls, and the probabilities of their qualities. */
const calls: [jade: number, count: number, weights: number[]][] = [
  [60, 5, [620, 300, 70, 9, 1]],
  [180, 6, [300, 420, 220, 52, 8]],
  [480, 6, [0, 450, 390, 135, 25]],
];

const catchTables: CatchTables = {
  PetSoulCatchRateConfig: byQuality(
    rates.map((row) =>
      Object.fromEntries(row.map((percent, i) => [i + 1, { catchQuality: i + 3, showRate: 100 * percent }])),
    ),
  ),
  PetSoulEscapeRateConfig: byQuality(
    shyness.map((row) =>
      Object.fromEntries(row.map((escapeStatus, round) => [round, { escapeStatus, rate: 100 * risks[escapeStatus] }])),
    ),
  ),
  PetSoulCallRateConfig: Object.fromEntries(
    calls.map(([jade, count, weights], i) => [
      INCENSES[i],
      { consume: { id: Item.Jade, count: jade }, count, seconds: 2 * HOUR, weights: byQuality(weights) },
    ]),
  ),
  PetSoulItemSynthesisTypeConfig: Object.fromEntries(
    [incenseRecipes, gourdRecipes].map((recipes, i) => [
      i + 1,
      { name: words(['引魄香', '葫芦'][i]), type: i + 1, goodsId: recipes.map(({ id }) => id) },
    ]),
  ),
};

/** The positions in the clearing where souls appear. */
const places: XY[] = [
  [780, 580],
  [600, 700],
  [960, 700],
  [560, 880],
  [800, 880],
  [1080, 840],
].map(([x, y]) => ({ x, y }));

const wayTo = (id: number): number =>
  INCENSES.includes(id) ? INCENSE_WAY : GOURDS.includes(id) ? GOURD_WAY : WOOD_WAY;

export const tables = {
  ...catchTables,
  AssetsConfig: Object.fromEntries(
    things.map(({ id, name, says, quality, icon }) => [
      id,
      { id, name: words(name), desc: words(says), icon, quality, type: 1, ifShow: 1, itemWay: [wayTo(id)] },
    ]),
  ),
  MapConfig: { [MAP]: { id: MAP, type: 5, sceneId: MAP, chatShow: 1, bornPoints: places } },
  SceneConfig: { [MAP]: { id: MAP, mapfilename: maps[0].file, mapName: words('拾魂林'), mapBgm: 'mapBgm001_mp3' } },
  ItemWayConfig: {
    [WOOD_WAY]: { name: words('拾魂林·逃走的宠魂'), systemId: SOULS, sceneId: TO_WOOD },
    [INCENSE_WAY]: { name: words('合成'), systemId: SOULS, sceneId: TO_MAKING, value: 1 },
    [GOURD_WAY]: { name: words('合成'), systemId: SOULS, sceneId: TO_MAKING, value: 2 },
  },
  ...help,
};
