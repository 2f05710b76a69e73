import { beforeAll, expect, test } from 'vitest';
import { buyEverything, startRich } from '../../sandbox/testing/prices';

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

test.each(windows)(
  '%s takes what it shows',
  async (window, ...args) => {
    const { sold, faults } = await buyEverything(window, args.length ? args : undefined);
    expect([...faults]).toEqual([]);
    expect(sold.size, 'nothing was bought here').toBeGreaterThan(0);
  },
  120_000,
);
