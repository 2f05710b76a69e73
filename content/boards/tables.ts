/*
 * Assembles the config tables of the boards from the modules beside it, and adds the rules for
 * washing, the general settings and the help texts. The tables refer to each other by id: a
 * board's skillGroup leads to skillRows, an entry row to buffRows, and an item to the source of
 * the errands. Ids therefore come from shared constants and functions such as linkId and groupsOf.
 * All of it is computed once, when the module is loaded.
 */
import type { BoardBaseRow, WashRow } from '../../src/modes/valhalla/boards/rules';
import { helpPages, Item, numbered, words } from '../kit';
import { fromLevel, inCalendar } from '../systems';
import { buffRows, echoes, entries, entryRow } from './entries';
import { errandRows } from './errands';
import { BOARD_COUNT, layoutOf } from './layouts';
import { LEVELS, levelRow, linkId, linkRows, MORE_AT, qualityOf, SHAPES } from './links';
import { effectRows, elements, groupsOf, skillRows, towerRows } from './skills';
import { CASKET, DEW, GATHER, PULSE, SAND, SEAL, SERVANT, things } from './things';

/**
 * The level that opens the system. The shop offers of the boards use it too.
 */
export const OPENS = 42;
const [SYSTEM, LINK, BOARD_HELP, KNOT_HELP] = [228, 38, 138, 139];
/** The source that leads to the errands. It has the same name as their window. */
const [TO_ERRANDS, ERRANDS_NAME] = [51_164, 30_036_107];

/**
 * Counts upwards: numbers(3) is [1, 2, 3] and numbers(3, 0) is [0, 1, 2].
 */
const numbers = (count: number, from = 1): number[] => Array.from({ length: count }, (_, i) => i + from);
/**
 * Builds a table keyed by id. The row maker also gets the place in the list, which differs from
 * the id for qualities: the first call there is washRow(2, 0).
 */
const rows = <Row>(ids: readonly number[], make: (id: number, at: number) => Row): Record<number, Row> =>
  Object.fromEntries(ids.map((id, at) => [id, make(id, at)]));

/**
 * Everything that a successful errand can give. Items in this set show the errands as a source.
 */
const fromErrands = new Set(errandRows.flatMap(({ successRewards }) => successRewards.map(({ id }) => id)));

/**
 * One for each layout, in the same order.
 */
const boardNames = ['初阳阵', '双溪阵', '听松阵', '归云阵', '周天阵'];
/** Descriptions of the boards by element. */
const moods = [
  '锋芒毕露，偏重攻击',
  '生生不息，偏重生命',
  '灵动多变，偏重速度',
  '烈烈如焚，偏重进攻',
  '沉稳厚重，偏重防御',
];
/** By number of sides. */
const links: [name: string, says: string][] = [
  ['单脉阵纹', '通向一方的阵纹，适合放在法阵边缘'],
  ['双脉阵纹', '通向两方的阵纹，能把前后的节点连起来'],
  ['三脉阵纹', '通向三方的阵纹，适合放在岔路上'],
];

// ---- washing

export const QUALITIES = [2, 3, 4, 5, 6, 7];
/** The chance in 1/10000 that a knot improves when it is washed, and the price, by quality. */
const RISES = [3000, 2000, 1200, 600, 300, 0];
const COSTS = [1, 1, 2, 3, 4, 5];
/**
 * The chance in 1/10000 that a wash lowers the quality by one.
 */
const FALLS = 150;
/** The probabilities of the possible shares of a quality, from the lowest to the highest. */
const SHARE_WEIGHTS = [2, 3, 4, 5, 6, 5, 4, 3, 2, 1, 1];
/** By quality: the probabilities of 0, 1, 2 … entries. */
const ENTRY_COUNTS = [
  [70, 30],
  [40, 50, 10],
  [0, 70, 25, 5],
  [0, 55, 33, 12],
  [0, 40, 40, 20],
  [0, 25, 45, 30],
];

/**
 * The rules for washing a knot of the given quality; its place in QUALITIES selects from the lists
 * above. For quality 4, at is 2: the shares run from 6000 to 8000, and the quality falls with
 * weight 150, stays with 8650 and rises with 1200, together 10000.
 */
function washRow(quality: number, at: number): WashRow {
  const least = 4000 + 1000 * at;
  // One share for each weight, in steps of 200. Neighbouring qualities overlap: quality 2 reaches
  // 6000, while quality 3 begins at 5000.
  const shares = numbers(SHARE_WEIGHTS.length, 0).map((step) => least + 200 * step);
  // The lowest quality cannot fall, and RISES ends with 0 for the highest. Both zero cases are
  // left out of qualityWeight below, so no row names a quality outside 2 to 7.
  const falls = at ? FALLS : 0;
  // The stop values are picked from the shares by place, so each is a value that can be drawn:
  // 4400, 5000, 5600 and 6000 for quality 2.
  return {
    quality,
    extraRate: 1000 + 500 * at,
    extraP: at < 2 ? 0 : 500 + 200 * at,
    hitWeight: shares.map((share, step) => [share, SHARE_WEIGHTS[step]]),
    attachP: ENTRY_COUNTS[at].map((weight, id) => ({ id, weight })),
    washCosts: [{ id: SAND, count: COSTS[at] }],
    stopPercent: [2, 5, 8, 10].map((step) => shares[step]),
    qualityWeight: [
      ...(falls ? [[quality - 1, falls] as [number, number]] : []),
      [quality, 10_000 - falls - RISES[at]],
      ...(RISES[at] ? [[quality + 1, RISES[at]] as [number, number]] : []),
    ],
  };
}

/**
 * Settings for all boards. The first board has no entry in formationUnlock. The filter groups the
 * shapes by number of sides: 1 to 6, 7 to 12, and 13 with 14. A new shape has to be added to the
 * literal ranges here and in the casket's rewards.
 */
const base: BoardBaseRow = {
  entryShow: [1, 2],
  initialKnot: [QUALITIES[0], 5000],
  formationUnlock: { 2: 20, 3: 60, 4: 130, 5: 260 },
  formationName: numbered(boardNames.map(words)),
  autoSpeed: 600,
  openAutoNum: { id: SERVANT, count: 1 },
  autoQuality: [3, 4, 5, 6, 7],
  taskRefreshCosts: [{ id: Item.Jade, count: 20 }],
  minTaskSuccess: 5000,
  dailyTaskNum: 5,
  taskQuality: { 3: 600, 4: 1000, 5: 1400, 6: 1900, 7: 2500, 9: 3500 },
  taskLevel: 30,
  filterType: rows([1, 2, 3], (sides) => numbers(14).filter((shape) => SHAPES[shape].length === sides)),
  filterTypeName: numbered(links.map(([name]) => words(name))),
  filterLevel: numbers(LEVELS),
  filterLevelInitial: 3,
  deformLevel: numbers(LEVELS),
  extraAttrLevel: MORE_AT,
  extraQuality: 4,
  extraLevelItem: DEW,
  quickUpgradeLevel: [2, LEVELS],
  // Enough to fill the first board.
  initialLinks: [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14].map((shape) => ({ id: linkId(shape, 1), count: 1 })),
};

/**
 * In AssetsUseConfig, rewards and weights are parallel lists over the same shapes, so their order
 * must agree. The casket's weights add up to 90, of which the two links with three sides have 18.
 */
export const tables = {
  AssetsConfig: Object.fromEntries([
    ...things.map((thing) => {
      // The name and description are taken out because they are stored through words. The
      // remaining fields are spread last, so a thing can override the defaults for type and
      // ifShow.
      const { name, says, ...row } = thing;
      // Other items get no itemWay key at all, rather than an empty one.
      const itemWay = fromErrands.has(thing.id) ? { itemWay: [TO_ERRANDS] } : {};
      return [thing.id, { name: words(name), desc: words(says), type: 1, ifShow: 1, ...itemWay, ...row }];
    }),
    ...linkRows.map(({ id, shape, level }) => {
      // The texts depend on the number of sides alone: shape 7 has two and takes the second pair.
      const [name, desc] = links[SHAPES[shape].length - 1].map(words);
      // The icon follows the shape and must match the picture name from the art module, while the
      // quality follows the level. Link 38307 has shape 7 and level 3, thus icon link_7 and
      // quality 4.
      return [id, { id, name, desc, icon: `link_${shape}`, quality: qualityOf(level), type: LINK, ifShow: 0 }];
    }),
  ]),
  AssetsUseConfig: {
    [CASKET]: {
      type: things.find(({ id }) => id === CASKET)!.useType,
      rewards: numbers(14).map((shape) => ({ id: linkId(shape, 1), count: 1 })),
      weights: numbers(14).map((shape) => [6, 6, 9][SHAPES[shape].length - 1]),
    },
  },
  ValhallaFormationBaseConfig: base,
  ValhallaFormationKnotConfig: rows(numbers(BOARD_COUNT), (board) =>
    Object.fromEntries(layoutOf(board).map((node) => [node.id, node])),
  ),
  ValhallaFormationConnectShapeConfig: Object.fromEntries(
    Object.entries(SHAPES).map(([id, connect]) => [id, { id: Number(id), connect, dir: connect.length }]),
  ),
  ValhallaFormationConnectItemConfig: Object.fromEntries(linkRows.map((row) => [row.id, row])),
  ValhallaFormationConnectConfig: rows(numbers(LEVELS), (level) => rows([1, 2, 3], (sides) => levelRow(level, sides))),
  ValhallaFormationKnotWashConfig: rows(QUALITIES, washRow),
  ValhallaFormationKnotWashPrivilegeConfig: {
    [SEAL]: { id: SEAL, useQuality: [3, 7], showType: 1, priority: 1, keeps: 1 },
    [PULSE]: { id: PULSE, useQuality: [4, 7], showType: 1, priority: 2, extra: 1 },
    [GATHER]: { id: GATHER, useQuality: [4, 7], showType: 1, priority: 3, entries: 2 },
  },
  ValhallaFormationKnotEntryConfig: Object.fromEntries(entries.map((entry) => [entry.id, entryRow(entry)])),
  ValhallaFormationEntryBuffConfig: buffRows,
  ValhallaFormationEntryEchoConfig: Object.fromEntries(
    echoes.map(({ id, name, says, trigger, maxTrigger }) => [
      id,
      { id, name: words(name), desc: words(says), trigger, maxTrigger },
    ]),
  ),
  ValhallaFormationConfig: rows(numbers(BOARD_COUNT), (board) =>
    rows(numbers(elements.length), (type) => ({
      id: type,
      type,
      skillGroup: groupsOf(board, type),
      introduce: words(`${elements[type - 1]}：${moods[type - 1]}`),
    })),
  ),
  ValhallaFormationSkillConfig: skillRows,
  ValhallaFormationTBBuffConfig: effectRows,
  ValhallaFormationDTBuffConfig: towerRows,
  ValhallaFormationTaskConfig: Object.fromEntries(errandRows.map((row) => [row.id, row])),
  ItemWayConfig: { [TO_ERRANDS]: { name: ERRANDS_NAME, systemId: SYSTEM, sceneId: TO_ERRANDS } },
  ...helpPages({
    [BOARD_HELP]: [
      '灵阵说明',
      '把阵纹拖到法阵的节点上，与起点连通的节点就会激活，并把阵纹的属性借给你。',
      '阵纹只在自己的走向上与旁边的节点相连。',
      '连到煞点时，整座法阵的阵纹等级都会降低，选好走向可以避开它。',
      '连到技能节点后，法阵总等级越高，技能越强。切换五行会换一组技能。',
      '前面各阵的总等级足够时，会开启新的法阵。',
    ],
    [KNOT_HELP]: [
      '阵眼说明',
      '每个节点都有自己的阵眼，洗练阵眼可以让阵纹发挥得更好。',
      '洗练消耗澄心砂，越好的阵眼用得越多。',
      '洗练会立刻换掉原来的阵眼。只有新阵眼的品质更低时，才由你决定采用还是放弃。',
      '锁定的阵眼不能洗练。',
    ],
  }),
  SystemConfig: {
    [SYSTEM]: {
      id: SYSTEM,
      name: words('灵阵'),
      does: words('为英灵布下灵阵，让他们更强。'),
      icon: 'entry_formation_png',
      conditions: fromLevel(OPENS),
      ...inCalendar(42, 'valhalla', CASKET, 5),
    },
  },
};
