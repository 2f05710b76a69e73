/*
 * Opens the view that lists the sources of an item, taps the button of one source and checks where
 * it leads. `cellOf` does the first part for all tests: it goes home, opens the view and finds the
 * row. The tests share one player and depend on their order: the first needs him at level 1, the
 * second raises him to 60 and gives him a basket, and the third takes that basket away.
 */
import { beforeAll, expect, test } from 'vitest';
import { take } from '../../sandbox/items/counts';
import { lookOf, windowsOn } from '../../sandbox/testing/robot/screen';
import { records } from '../core/config/rows';
import { GameModules } from '../core/modules/GameModules';
import { ResDataPath } from '../core/resources/ResDataPath';
import { text } from '../core/text/words';
import { type ItemWayItem, ItemWayView } from '../ui/trade/ItemWayView';
import { Pathfinder } from './Pathfinder';

/** Each source of items, and the place where they are found. */
const places: Record<number, string> = {
  201: 'LandMainPanel',
  202: 'AlchemyMainPanel',
  205: 'HomelandMapPanel',
  402: 'BoxTowerView',
  // The first visits begin with the rules.
  407: 'SysHelpContent',
  414: 'SysHelpContent',
  409: 'TempleMainPanel',
  411: 'TopArenaFundView',
  412: 'IslandMapPanel',
  501: 'ActivationMainWin / ActivationDailyTaskPanel',
  503: 'TempleMainPanel',
  504: 'PetMainView',
  508: 'FishMainPanel',
  1301: 'ShopMainWindow / ShopDiamondPanel',
  1302: 'ShopMainWindow / ShopGoodsPanel',
  1303: 'ShopMainWindow / ShopLimitPanel',
  1304: 'ShopMainWindow / ShopSpecialPanel',
  1305: 'ShopMainWindow / ShopExchangePanel',
  1411: 'CuriosMainWin / CuriosTaoBaoView',
  1421: 'ElfExchangeMainView / ElfExchangePanel',
  1422: 'ElfExchangeMainView / ElfDecomposePanel',
  1423: 'ElfMainView / ElfSummonView',
  1601: 'KingTreasuryPanel',
  1751: 'MooncakeMakePassRechargePanel',
  2015: 'LandShopPanel',
  2040: 'MineMainPanel',
  2054: 'HomelandShopView',
  2056: 'HomelandRaffleView',
  2064: 'PetSoulAssignPanel',
  2065: 'DungeonPetSoulMutlMainPanel',
  2101: 'MonopolyShopView',
  2201: 'LimitValhallaView',
  2301: 'PagodaMainPanel',
  2303: 'PagodaShopView',
  2601: 'KiteGiftMain / KiteGiftTask',
  3801: 'SmashEggsSummonView',
  4001: 'FashionDrawShop',
  4072: 'ExchangeShop',
  4125: 'IslandTaskMainView / IslandPackPanel',
  4301: 'NewYearPackagePanel',
  4302: 'NewYearDailyTaskPanel',
  4401: 'NewYearDriveAwayPanel',
  4601: 'SeasonalActivitiesMainWin',
  5002: 'PlantRewardActivityTaskPanel',
  5042: 'PetExchangeView',
  5091: 'FateGemComposeMainWin / FateGemComposePanel',
  5201: 'FuluMainPanel',
  5202: 'FuluTaskPanel',
  5203: 'FuluGiftPanel',
  5401: 'SnowmanMakingMainPanel',
  5402: 'SnowmanMakePassRechargePanel',
  20651: 'DungeonPetSoulComposeMainView',
  20652: 'DungeonPetSoulComposeMainView',
  32401: 'CrossRivalEntrancePanel',
  41212: 'IslandCampMainWin / IslandCampMinePanel',
  50571: 'ArtifactMainWin / ArtifactOrbMainPanel',
  50611: 'hand at BoxLayer.touchGroup1',
  50612: 'BagView / BagPage',
  50801: 'BagView / BagPage',
  51164: 'ValhallaFormationMakeView',
  902701: 'KnifeRewardMainPanel',
  903301: 'VortexFishActivityPopPanel',
  903701: 'AlchemyActivityNewMainWin / AlchemyActivityNewPanel',
  904101: 'TreasureHuntMainView',
  904901: 'BoxDrawMainWin / BoxDrawBoxView',
};
/** The goods of this shop change every day. */
const CHANGING = 2054;
/** Number of goods that are looked for in each shop. */
const SAMPLE = 5;
/** Baskets of herbs, one kind of herb in them, and the source of herbs that leads to the baskets in the bag. */
const [BASKET, HERB, FROM_BASKETS] = [5080, 5081, 50_801];
/** Sources of the gallery for developers. */
const SAMPLES = [990_001, 990_002];

let me: Pathfinder;
/** All pairs of an item and a source with a place. Others, such as waiting, only have a name. */
let sources: { way: number; item: number }[];
beforeAll(async () => {
  me = await Pathfinder.begin(1);
  // An item with the sources 201 and 508 gives two pairs, and an item without sources gives none.
  // A source is dropped if it has no row in the table or its row names no system.
  sources = records(GameModules.Config.AssetsConfig)
    .flatMap(({ id, itemWay = [] }) => itemWay.map((way) => ({ way, item: id })))
    .filter(({ way }) => !SAMPLES.includes(way) && !!GameModules.Config.ItemWayConfig![way]?.systemId);
});

/**
 * The item must really list this source. Otherwise `find` returns undefined, and the test stops
 * with an error as soon as it reads the button.
 */
async function cellOf(way: number, item: number): Promise<ItemWayItem> {
  // Also closes the view of the previous item, so each call starts with a newly opened list.
  await me.goHome();
  const { list } = GameModules.ViewManager.open(ItemWayView, item)!;
  // Gives the list a moment to create its rows before they are searched.
  await me.playing.pass(0.1);
  return (list.children as ItemWayItem[]).find(({ data }) => data.way === way)!;
}
/**
 * Keeps one pair per source. For the sources 201, 508, 201, `findIndex` gives 0, 1, 0, so the
 * third pair, at index 2, is dropped.
 */
const first = () => sources.filter(({ way }, i) => sources.findIndex((one) => one.way === way) === i);
/**
 * The number is added so that a report stays clear even if two sources have the same name.
 */
const nameOf = (way: number): string => `${text(GameModules.Config.ItemWayConfig![way]!.name)} (${way})`;

test('a new player can open boxes, and each source that is not open yet says why', async () => {
  const open: string[] = [];
  const silent: string[] = [];
  for (const { way, item } of first()) {
    const { goBtn, lockLabel } = await cellOf(way, item);
    // A source without a button must show a lock label with words in it. A visible but empty label
    // counts as silent.
    if (goBtn.visible) open.push(nameOf(way));
    else if (!(lockLabel.visible && lockLabel.text)) silent.push(nameOf(way));
  }
  // Opening boxes is the only source that a new player may use. If the tables open another one at
  // level 1, this list has to change with them.
  expect([open, silent]).toEqual([['开启宝箱 (50611)'], []]);
});

/** Shops open on the item, whatever page or group it is on. */
const isShop = (place: string): boolean => /Shop|Exchange/.test(place);
/**
 * Compares the picture of the item with each whole entry of the front window's look, since
 * `includes` works on an array here. A path that merely contains the other does not count. A
 * window must be open, so this is asked only after the place has been confirmed.
 */
const isShown = (item: number): boolean =>
  lookOf(windowsOn(me.playing.stage).at(-1)!).split('|').includes(ResDataPath.GetImgByID(item));

test('each source leads to the place where its items are, and each shop to the item itself', async () => {
  await me.rise(60);
  await me.playing.gm('guild Ash');
  // With a basket, source 50801 leads to the bag, as `places` says. The next test relies on the
  // same single basket.
  await me.playing.gm(`give ${BASKET} 1`);
  await me.celebrate();
  const faults: string[] = [];
  const followed: Record<number, number> = {};
  for (const { way, item } of sources) {
    const expected = places[way];
    // In a shop, the item itself must be visible, too. Where the goods change daily, reaching the
    // shop is enough.
    const hasItem = way !== CHANGING && isShop(expected ?? '');
    followed[way] = (followed[way] ?? 0) + 1;
    // The shop of source 1302 is visited for its first 5 items, and the sixth is skipped. Source
    // 201 is no shop and is visited once. Locked sources count as well, because the number goes up
    // before the lock is read.
    if (followed[way] > (hasItem ? SAMPLE : 1)) continue;
    const { goBtn, lockLabel } = await cellOf(way, item);
    if (lockLabel.visible) continue;
    await me.tap(goBtn);
    const place = await me.arrive(expected);
    // A source that is missing in `places` has undefined as its expected place, so it ends up here
    // and is reported. In a shop, the item then gets up to one more second to appear.
    if (place !== expected) faults.push(`${nameOf(way)} of ${ResDataPath.GetItemNameById(item)}: ${place}`);
    else if (hasItem && !(await me.waitFor(() => isShown(item), 1)))
      faults.push(`${nameOf(way)} without ${ResDataPath.GetItemNameById(item)}`);
  }
  expect(faults).toEqual([]);
});

test('a source in the bag leads to the sources of its box when the player has none', async () => {
  const { me: player } = me.playing;
  // The view opens while the player still has his basket. The tap comes after the loss, so it has
  // to go by what he owns at that moment.
  const { goBtn } = await cellOf(FROM_BASKETS, HERB);
  // Makes sure that the basket from the test before is there. Without it, the step below would
  // have nothing to take.
  expect(player.items[BASKET]).toBe(1);
  me.playing.server.step(player.id, (context) => take(context, [{ id: BASKET, count: 1 }]));
  await me.playing.pass(1);
  await me.tap(goBtn);
  // The view is open again, now for the basket (5080) and no longer for the herb (5081).
  expect(GameModules.ViewManager.getView(ItemWayView)?.itemIcon.data).toMatchObject({ id: BASKET });
});
