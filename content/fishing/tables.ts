/*
 * Builds the configuration tables of fishing: items, level costs, basic settings, help pages and
 * the entries of its systems. The last statement joins them with the tables for fish, gear and the
 * book into one exported object. Item ids tie the parts together, so ENERGY names both an item and
 * its refresh row, and DEW both an item and the price of washing a rod.
 */
import type { FishBaseRow, FishLevelRow } from '../../src/modes/fishing/tables';
import { byId, helpPages, Item, items, joined, System, stack, words } from '../kit';
import { fromDay, fromLevel, inCalendar } from '../systems';
import { bookTables, PAGE } from './book';
import { fishTables } from './fish';
import { gearAttributes, gearTables, RAFT, ROD, SCALE_COIN } from './gear';

/**
 * Shared by the opening condition and the calendar entry of fishing, so the two cannot drift
 * apart.
 */
export const OPENS = 16;
const [ENERGY, PEARL, TICKET, DEW] = [65, 69, 70, 135];
const LEVELS = 50;

/** Source shown in the tooltips of items from fishing. */
const FROM_WATER = 508;

/** Items used for fishing. */
const things = items(
  [
    {
      id: ENERGY,
      called: '雅兴',
      says: '有了兴致，才好抛竿。每根鱼线消耗1点，会慢慢恢复',
      icon: 'item_fish_zest',
      quality: 4,
      ifShow: System.Fishing,
    },
    { id: SCALE_COIN, called: '鳞币', says: '鱼贩付的钱，用来养护鱼竿', icon: 'item_fish_scale', quality: 3 },
    { id: PEARL, called: '水灵珠', says: '嵌在筏上，水便听话', icon: 'item_fish_pearl', quality: 5 },
    { id: TICKET, called: '换榜签', says: '凭此签换一张委托', icon: 'item_fish_ticket', quality: 4 },
    { id: DEW, called: '润竿露', says: '擦洗鱼竿，唤出竿中灵性', icon: 'item_fish_dew', quality: 5 },
    {
      id: PAGE,
      called: '水经残页',
      says: '被水泡过的旧书页，拼进航行日志，就能看清当年的奇景',
      icon: 'item_fish_page',
      quality: 5,
    },
  ],
  { itemWay: [FROM_WATER] },
);

const levels: FishLevelRow[] = Array.from({ length: LEVELS }, (_, i) => {
  // The index starts at 0 but level ids start at 1, so the rows run from 1 to 50.
  const id = i + 1;
  // Rises by one at levels 15, 30 and 45, which gives 1 for level 14 and 4 for level 50.
  const least = 1 + Math.floor(id / 15);
  // Level 10 costs 5 + 30 + 20 = 55 exp. Level 4 has two wash counts, 1 and 2; level 5 is the
  // first with three, 1, 2 and 3; level 50 has 4, 5 and 6.
  return {
    id,
    exp: Math.round(5 + 3 * id + 0.2 * id * id),
    washCount: Array.from({ length: id < 5 ? 2 : 3 }, (_each, more) => ({ count: least + more })),
  };
});

const base: FishBaseRow = {
  privilegeAttr: 2000,
  qualityCompare: { 2: 1, 3: 2, 4: 3, 6: 5, 7: 7, 9: 10 },
  initFishRodId: ROD,
  initFishRaftId: RAFT,
  autoFish: 6,
  priceAttr: [5903, 1000],
  actUp: 2500,
  fishTideCd: 600,
  fishTideTime: 300,
  washCost: stack(DEW, 1),
  fishAttrName: gearAttributes,
  fishBaitTypeName: { 1: words('常用鱼饵'), 2: words('珍奇鱼饵') },
};

/**
 * The page on washing says that the number of lines grows with the level, which has to stay true
 * of `washCount` in the level rows.
 */
const help = helpPages({
  17: [
    '垂钓',
    '点击水面抛竿，每根鱼线消耗1点雅兴。雅兴会慢慢恢复。',
    '每类鱼可以留下一条，它的属性会一直为你所用。其余的鱼可以卖掉，或交给求购的人。',
    '第一次钓到的鱼和更重的鱼都会记入图鉴。',
  ],
  18: ['鱼潮', '渔场每隔一段时间会有鱼潮经过，所有人同时看到。', '鱼潮期间，一条鱼上钩时常会带上另一条。'],
  21: [
    '鱼竿',
    '所有鱼竿共用一个阶位，换竿不会失去培养成果。',
    '每次培养增加一点进度，进度满后升一级；本阶最后一级满后可以升阶。',
    '阶位越高，好鱼越常上钩。',
  ],
  68: [
    '洗竿',
    '每次擦洗都会得到一组新的灵性，满意时再替换现有的。',
    '灵性条数随垂钓等级增加，品质共有七档。',
    '自动洗竿会在遇到想要的灵性时停下。',
  ],
  103: [
    '钓筏',
    '所有钓筏共用一个阶位。',
    '阶位越高，鱼篓中所有鱼的属性越高。',
    '特别的钓筏各有所长，用上之后才会出现在水面上。',
  ],
  106: [
    '航行日志',
    '垂钓时会捞到水经残页，用它补全日志。',
    '每补全一段，画面就清晰一分，并可领取奖励。',
    '补全的日志可以分享给道友。',
  ],
  165: [
    '自动洗竿',
    '勾选的条件中，任何一项满足就会停下。',
    '同一行的两种灵性要同时出现；选了两个相同的，就要出现两条。',
  ],
});

/**
 * FROM_WATER is the key of the item source and also its scene id.
 */
export const tables = joined(things, fishTables, gearTables, bookTables, help, {
  ItemWayConfig: { [FROM_WATER]: { name: words('垂钓'), systemId: System.Fishing, sceneId: FROM_WATER } },
  FishLevelConfig: byId(levels),
  FishBaseConfig: base,
  AssetsRefreshConfig: { [ENERGY]: { id: ENERGY, countMax: 60, time: 240 } },
  SystemConfig: {
    [System.Fishing]: {
      id: System.Fishing,
      name: words('垂钓'),
      does: words('去湖上抛竿，钓到的鱼也能让你变强。'),
      icon: 'entry_fish_png',
      conditions: fromDay(2, OPENS),
      ...inCalendar(OPENS, 'lake', Item.Jade, 50),
    },
    [System.Raft]: { id: System.Raft, name: words('钓筏'), conditions: fromDay(2, 19) },
    [System.FishingRodRerolls]: { id: System.FishingRodRerolls, name: words('洗竿'), conditions: fromLevel(24) },
    [System.ShipLog]: { id: System.ShipLog, name: words('航行日志'), conditions: fromLevel(25) },
  },
});
