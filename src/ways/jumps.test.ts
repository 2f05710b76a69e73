/*
 * Calls the jumps of the feature table one by one and compares the place where the player ends up
 * with the list below. Both tests share one player and must run in this order: the first needs him
 * at level 1, and the second raises him to level 60 and does not take him back. Each visit starts
 * from the main screen, jumps by id, and lets the `Pathfinder` name the front window with its
 * page, or else what the main screen shows. Wrong ids are collected in a list, so that one run
 * reports them together.
 */
import { beforeAll, expect, test } from 'vitest';
import { featureEntries } from '../core/modules/feature';
import { GameModules } from '../core/modules/GameModules';
import { NOWHERE, Pathfinder } from './Pathfinder';

/** The place that each jump of the tables opens. */
const places: Record<number, string> = {
  5: 'BagView / BagPage',
  11: 'RealmRouteView',
  12: 'RealmView',
  13: 'ShopMainWindow / ShopDiamondPanel',
  14: 'SuperGiftMainView / MonthCard',
  15: 'ActivationPassBuyWin',
  16: 'SummonMapBossPanel',
  17: 'PresetMainView / PresetSwitchPanel',
  18: 'PresetMainView / PresetSwitchPanel',
  19: 'PresetMainView / PresetBattlePanel',
  20: 'WelfarePackagePanel',
  101: 'AllianceHuntingMainWin / AllianceHuntingPanel',
  151: 'ActivationMainWin / ActivationDailyTaskPanel',
  201: 'LandMainPanel',
  202: 'AlchemyMainPanel',
  204: 'MineMainPanel',
  205: 'HomelandMapPanel',
  301: 'LevelChallengePanel',
  401: 'ArenaRankView',
  402: 'BoxTowerView',
  403: 'SwordParadiseMainView',
  404: 'ClimbingTowerMain',
  405: 'DoubleTowerMainPanel',
  406: 'TopCombatMainView',
  407: 'SysHelpContent',
  408: 'CrossArenaRankView',
  409: 'TempleMainPanel',
  410: 'TeamFightEntranceMainPanel',
  411: 'TopArenaFundView',
  412: 'IslandMapPanel',
  413: 'CrossRivalEntrancePanel',
  414: 'SysHelpContent',
  501: 'FormationMainWin / FormationMainView',
  502: 'MountMainWin / MountMainPanel',
  504: 'PetMainView',
  505: 'ArtifactMainWin / ArtifactUpgradePanel',
  506: 'FateMainWin',
  507: 'SpiritMainView',
  508: 'FishMainPanel',
  509: 'FateGemPanel',
  510: 'FateNewTalentPanel',
  511: 'ValhallaIMainWin / ValhallaPickPanel',
  512: 'BloodlineMainWin / BloodlineDetailPanel',
  513: 'CuriosMainWin / CuriosPavilionView',
  514: 'ElfMainView / ElfPickPanel',
  601: 'AuctionMainWin / AuctionSystemBiddingPanel',
  1010: 'AllianceEntrancePanel',
  1011: 'AllianceDonateView',
  1012: 'AllianceBlessPanel',
  1013: 'AllianceAssistPanel',
  1014: 'AllianceShopPanel',
  1015: 'AllianceTaskPanel',
  1016: 'ChatPanel',
  1301: 'ShopMainWindow / ShopDiamondPanel',
  1302: 'ShopMainWindow / ShopGoodsPanel',
  1751: 'MooncakeMakePassPanel',
  1752: 'MooncakeMakingPanel',
  2014: 'LandStealPanel',
  2015: 'LandShopPanel',
  2021: 'AlchemyMainWin / AlchemyFormulaSelectPanel',
  2041: 'MineShopPanel',
  2054: 'HomelandShopView',
  2056: 'HomelandRaffleView',
  2061: 'PetSoulInfoMainWin / PetSoulInfoWashPanel',
  2062: 'PetSoulInfoMainWin / PetSoulInfoStarUpPanel',
  2064: 'PetSoulAssignPanel',
  2065: 'DungeonPetSoulMutlMainPanel',
  2066: 'PetSoulSwitchView',
  2101: 'MonopolyShopView',
  2201: 'LimitValhallaView',
  2301: 'PagodaMainPanel',
  2303: 'PagodaShopView',
  2601: 'KiteGiftMain / KiteGiftTask',
  3001: 'SecretTreasureMainView',
  3801: 'SmashEggsSummonView',
  4001: 'FashionDrawShop',
  4051: 'DoubleTowerStartBattlePanel',
  4052: 'DoubleTowerStartRankBattlePanel',
  4053: 'DoubleTowerBagPanel',
  4072: 'ExchangeShop',
  4125: 'IslandTaskMainView / IslandPackPanel',
  4126: 'IslandGuideMapPanel',
  4301: 'NewYearPackagePanel',
  4302: 'NewYearDailyTaskPanel',
  4401: 'NewYearDriveAwayPanel',
  4601: 'SeasonalActivitiesMainWin',
  4801: 'SeasonalExchangeShopPanel',
  5001: 'PlantRewardActivityPanel',
  5002: 'PlantRewardActivityTaskPanel',
  5021: 'MountMainWin / MountMainPanel',
  5023: 'MountMainWin / MountSummonPanel',
  5042: 'PetExchangeView',
  5053: 'ArtifactMainWin / ArtifactForgePanel',
  5057: 'ArtifactMainWin / ArtifactOrbMainPanel',
  5082: 'FishRodMainWin / FishRodPanel',
  5091: 'FateGemComposeMainWin / FateGemComposePanel',
  5092: 'FateGemAutoComposePanel',
  5093: 'FateGemShopPanel',
  5113: 'ValhallaIMainWin / ValhallaSummonPanel',
  5116: 'ValhallaIMainWin / ValhallaFormationMainView',
  5121: 'BloodlineMainWin / BloodlineDetailPanel',
  5122: 'BloodlineMainWin / BloodlineRefiningPanel',
  5123: 'BloodlineMainWin / BloodlineComposeAndSwapPanel',
  5131: 'CuriosMainWin / CuriosPavilionView',
  5133: 'CuriosMainWin / CuriosTaoBaoView',
  5144: 'ElfMainView / ElfSummonView',
  5145: 'ElfExchangeMainView / ElfExchangePanel',
  5201: 'FuluMainPanel',
  5202: 'FuluTaskPanel',
  5203: 'FuluGiftPanel',
  5401: 'SnowmanMakingMainPanel',
  5402: 'SnowmanMakePassPanel',
  5501: 'BackOldRewardFindBackPanel',
  5601: 'BackOldEntrancePanel',
  20652: 'DungeonPetSoulComposeMainView',
  41212: 'IslandCampMainWin / IslandCampMinePanel',
  50571: 'ArtifactMainWin / ArtifactOrbMainPanel',
  51162: 'ValhallaFormationComposeMainView / ValhallaFormationComposePanel',
  51163: 'ValhallaFormationComposeAutoView',
  51164: 'ValhallaFormationMakeView',
  51165: 'ValhallaFormationDispatchView',
  51166: 'ValhallaFormationElementChangeView',
  64001: 'RoleMainWin / RoleInfoPanel',
  901601: 'KingTreasuryPanel',
  902701: 'KnifeRewardMainPanel',
  903301: 'VortexFishActivityPopPanel',
  903701: 'AlchemyActivityNewMainWin / AlchemyActivityNewPanel',
  904101: 'TreasureHuntMainView',
  904901: 'BoxDrawMainWin / BoxDrawBoxView',
};
/** They open only with a fish, a mount or a pack. No table uses them. */
const UNUSED = [5081, 5024, 901901];

/**
 * Set once and shared by the tests, so the level, story, guild and events that one test changes
 * are still changed in the next.
 */
let me: Pathfinder;
beforeAll(async () => {
  me = await Pathfinder.begin(1);
});

/**
 * The keys of the entries are strings and become numbers here, as `UNUSED` is compared strictly.
 * An id that has no entry in `places` is not left out: the second test compares its place with
 * undefined and reports it, so a new jump needs a new entry above.
 */
const jumps = (): number[] =>
  featureEntries('jumps')
    .map(([id]) => Number(id))
    .filter((id) => !UNUSED.includes(id));

/**
 * Returns where the player really is, even if that is the wrong place, so that the caller can
 * report it. `arrive` looks again every 0.2 seconds and gives up after about 6, which makes a
 * wrong jump much slower than a right one.
 */
async function jump(id: number): Promise<string> {
  // Closes the last window and forgets the old messages. Without this, a jump that does nothing
  // could pass on the result of the one before: 17 and 18 both expect `PresetMainView /
  // PresetSwitchPanel`.
  await me.goHome();
  GameModules.JumpSystem.jumpToView(id);
  return me.arrive(places[id]);
}

// Jumps that already work at level 1 pass as well, since an open window is an answer, too. Only
// the lack of any reaction is a fault here, whatever the words of a message are.
test('a jump to a place that is not open yet says why', async () => {
  const silent: number[] = [];
  for (const id of jumps()) {
    await me.goHome();
    GameModules.JumpSystem.jumpToView(id);
    // Without an expected place, `arrive` stops at the first window, pointing hand or message.
    // `NOWHERE` comes back only if none of them has appeared by the end of its patience.
    if ((await me.arrive()) === NOWHERE) silent.push(id);
  }
  expect(silent).toEqual([]);
});

test('each jump opens its place', async () => {
  // What the places depend on is set up before the loop: level, story, guild and events. Nothing
  // undoes it, which is why this test comes after the one for a new player.
  await me.rise(60);
  for (const line of ['story 88', 'guild Ash']) await me.playing.gm(line);
  await me.celebrate();
  const faults: string[] = [];
  for (const id of jumps()) {
    const place = await jump(id);
    // The page must match as well as the window. For 502, `MountMainWin / MountSummonPanel` would
    // be reported, because `MountMainWin / MountMainPanel` is expected.
    if (place !== places[id]) faults.push(`${id}: ${place}`);
  }
  expect(faults).toEqual([]);
});
