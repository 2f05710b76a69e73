import { beforeAll, expect, test } from 'vitest';
import { recipeRows } from '../../content/items/recipes';
import { buyEverything, startRich, useMost } from '../../sandbox/testing/prices';

// What a window announces is what the server takes. A new window with prices gets a line here.

/** Decorations: one that the player makes, and one that he owns and gives a star. */
const [MADE, OWNED] = [171_006, 171_001];

/** Windows with prices, and arguments if those of the samples are not meant. */
const windows: [window: string, ...args: unknown[]][] = [
  ['ArtifactMainWin'],
  ['BloodlineMainWin'],
  ['BoxLevelUpView'],
  ['CommonBuyItemPanel'],
  ['CrossRivalExchangeShopPanel'],
  ['CuriosShopPanel'],
  ['CuriosShowConvertPanel'],
  ['ElfExchangeMainView'],
  ['ElfInfoMainView'],
  ['FateGemComposeMainWin'],
  ['FateGemShopPanel'],
  ['FishHandBookMainView'],
  ['FishRodMainWin'],
  ['FishRodWashPanel'],
  ['HomelandBuildingDetailView'],
  ['HomelandBuildingDetailView', MADE],
  ['HomelandBuildingDetailView', OWNED],
  ['HomelandRaffleView'],
  ['HomelandShopView'],
  ['InvestGameEntranceView'],
  ['IslandShopView'],
  ['LandBuildLvupPanel'],
  ['LandMousePanel'],
  ['LandShopPanel'],
  ['MineShopPanel'],
  ['MountMainWin'],
  ['PetDetailView'],
  ['PetExchangeView'],
  ['QiXiTalkItemUseView'],
  ['RebornEntranceView'],
  ['ShopMainWindow'],
  ['SpiritMainView'],
  ['SummonMapBossPanel'],
  ['TempleShopPanel'],
  ['TopArenaShopView'],
  ['TopCombatMainView'],
  ['ValhallaDetailView'],
  ['ValhallaFormationComposeAutoView'],
  ['WarOrderBuyLvView'],
];

beforeAll(async () => {
  await startRich();
});

test.each(windows)('%s takes what it shows', async (window, ...args) => {
  const { sold, faults } = await buyEverything(window, args.length ? args : undefined);
  expect([...faults]).toEqual([]);
  expect(sold.size, 'nothing was bought here').toBeGreaterThan(0);
});

/** Windows in which the player chooses a number, also of things that he has a million of. */
const [LUCKY_BAG, GOLDEN_CHEST] = [5011, 5012];
const numbers: [window: string, ...args: unknown[]][] = [
  ['BagComposeView', Object.values(recipeRows)[0]],
  ['CommonBuyItemPanel'],
  ['CommonSellItemPanel', GOLDEN_CHEST],
  ['FormationMainWin'],
  ['ItemUseView', { id: LUCKY_BAG, count: 3, isOwner: true }],
  ['LandSpeedUpPanel'],
];

test.each(numbers)('%s offers no number that the server refuses', async (window, ...args) => {
  const { used, refused } = await useMost(window, args.length ? args : undefined);
  expect([...refused].filter((reason) => reason.includes('参数错误'))).toEqual([]);
  expect(used.size, 'nothing was sent here').toBeGreaterThan(0);
});
