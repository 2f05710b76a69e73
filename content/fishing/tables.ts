import type { FishBaseRow, FishLevelRow } from '../../src/modes/fishing/tables';
import { byId, Item, items, joined, System, stack, words } from '../kit';
import { fromLevel, inCalendar } from '../systems';
import { bookTables } from './book';
import { fishTables } from './fish';
import { gearTables, RAFT, ROD, SCALE_COIN } from './gear';

export const OPENS = 16;
const [ENERGY, PEARL, TICKET, DEW] = [65, 69, 70, 135];
const LEVELS = 50;

/** What fishing itself needs. */
const things = items([
  {
    id: ENERGY,
    called: '雅兴',
    says: '有了兴致，才好抛竿。每次抛竿消耗1点，会慢慢恢复',
    icon: 'item_fish_zest',
    quality: 4,
  },
  { id: SCALE_COIN, called: '鳞币', says: '鱼贩付的钱，用来养护鱼竿', icon: 'item_fish_scale', quality: 3 },
  { id: PEARL, called: '水灵珠', says: '嵌在筏上，水便听话', icon: 'item_fish_pearl', quality: 5 },
  { id: TICKET, called: '换榜签', says: '凭此签换一张委托', icon: 'item_fish_ticket', quality: 4 },
  { id: DEW, called: '润竿露', says: '擦洗鱼竿，唤出竿中灵性', icon: 'item_fish_dew', quality: 5 },
]);

const levels: FishLevelRow[] = Array.from({ length: LEVELS }, (_, i) => {
  const id = i + 1;
  const least = 1 + Math.floor(id / 15);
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
  fishAttrName: { 101: { name: words('海神之佑'), type: 2 } },
  fishBaitTypeName: { 1: words('常用鱼饵'), 2: words('珍奇鱼饵') },
};

export const tables = joined(things, fishTables, gearTables, bookTables, {
  FishLevelConfig: byId(levels),
  FishBaseConfig: base,
  AssetsRefreshConfig: { [ENERGY]: { id: ENERGY, countMax: 60, time: 240 } },
  SystemConfig: {
    [System.Fishing]: {
      id: System.Fishing,
      name: words('垂钓'),
      icon: 'main_icon_dy_png',
      conditions: fromLevel(OPENS),
      ...inCalendar(OPENS, 'lake', Item.Jade, 50),
    },
    [System.Raft]: { id: System.Raft, name: words('钓筏'), conditions: fromLevel(19) },
    [System.FishingRodRerolls]: { id: System.FishingRodRerolls, name: words('洗竿'), conditions: fromLevel(24) },
    [System.ShipLog]: { id: System.ShipLog, name: words('航行日志'), conditions: fromLevel(25) },
  },
});
