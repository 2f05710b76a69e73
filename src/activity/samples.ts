/*
 * Builds the table of samples for activity windows. Windows that need only a running event are
 * listed in `later` with the number of that event, and `during` turns each pair into a sample. The
 * others also pass a function that prepares the data of the event or returns values for the
 * window. These functions read `GameModules` only when they are called, not while the table is
 * being built.
 */
import { GameModules } from '../core/modules/GameModules';
import type { ClassName } from '../core/modules/registry';
import { during, type Samples } from '../core/view/samples';

const [TALISMANS, LETTERS, GARDEN] = [1501, 4501, 5001];
/** Samples for windows of activities that start later than the first day. */
const later = {
  PlantRewardActivityPanel: 5001,
  PlantRewardActivityTaskPanel: 5001,
  FuluGiftPanel: 5201,
  FuluMainPanel: 5201,
  FuluPropPanel: 5201,
  FuluShopPanel: 5201,
  FuluTaskPanel: 5201,
  LinkageWeekRewardView: 3901,
  ArtifactForgeUpMain: 5701,
  ArtifactForgeUpProbability: 5701,
  BountyWelfarePanel: 1201,
  KnifeRewardMainPanel: 2701,
  KnifeRewardPreviewPanel: 2701,
  KnifeRewardShopPanel: 2701,
  KnifeShowSpRewardPanel: 2701,
  ChallengeRankMainView: 1401,
  GatheringTreasuresView: 2001,
  GrassTasteMainView: 3501,
  GrassTasteRewardView: 3501,
  KiteGiftDailyTask: 2601,
  KiteGiftMain: 2601,
  LimitValhallaChanceView: 2201,
  LimitValhallaScoreView: 2201,
  LimitValhallaSelectView: 2201,
  LimitValhallaView: 2201,
  LoginPrivilegesBuyWin: 901,
  LoginPrivilegesMainWin: 901,
  LuckyTurntableTipsView: 2801,
  LuckyTurntableView: 2801,
  MultiGiftMainView: 3101,
  MysteriousGiftPanel: 1001,
  OptionalGiftPackPanel: 1101,
  SeasonalActivitiesMainWin: 4801,
  SeasonalDailyTaskPanel: 4601,
  SeasonalDrawChanceView: 4601,
  SeasonalExchangeShopPanel: 4801,
  SeasonalLuckDrawPanel: 4601,
  SeasonalPackagePanel: 4601,
  PagodaHelpPanel: 2301,
  PagodaMainPanel: 2301,
  PagodaShopView: 2301,
  PuzzlePanel: 2501,
  SelectionPackageView: 4201,
  SpecialOfferPackagePanel: 1801,
  SmashEggsShopView: 3801,
  SmashEggsSummonView: 3801,
  TotalDayPanel: 301,
  TotalRechargePanel: 201,
  TreasureHuntDescView: 4101,
  TreasureHuntExchangeView: 4101,
  TreasureHuntMainView: 4101,
  TreasureHuntRewardShow: 4101,
  TreasureHuntShopView: 4101,
  TreasureHuntTaskView: 4101,
  WeekFundMainView: 1301,
} satisfies Partial<Record<ClassName, number>>;

/** A piece of the puzzle: its task, the event and its number. */
const piece = () => [GameModules.Config.TaskConfig?.[63_901], 2501, 1];

/** There is one message per day, but three windows to test. */
function forgetLetter(): [] {
  // Emptying the list undoes what an earlier sample has recorded, so each of the three windows
  // finds its message unread.
  GameModules.ActivityModel.getActivityDataById(LETTERS).recordList = [];
  return [];
}

/** A field of the third level, with the reward of the first level claimed. */
function growField(): [] {
  // The whole object is replaced, so no fields or claims from earlier samples remain.
  GameModules.ActivityModel.getActivityDataById(GARDEN).records = { 1: 3, [-1]: 1 };
  return [];
}

/** An active talisman in the first group. */
function activateTalisman(): [] {
  const hour = 3600;
  // The server time is in milliseconds, but the purchase record holds seconds. At 1,000,500 ms,
  // `now` is 1000 and the talisman gets the time 4600, one hour later.
  const now = Math.floor(GameModules.GameServer.serverTimeMilli / 1000);
  // The time must lie in the future for the talisman to be active, so it is calculated at each
  // call and not once on loading.
  GameModules.ActivityModel.getActivityDataById(TALISMANS).buyRecords = { 1: now + hour };
  return [];
}

/**
 * The entries from `later` are spread first, so an entry written out below would replace one with
 * the same name.
 */
export const samples: Samples = {
  ...Object.fromEntries(Object.entries(later).map(([window, event]) => [window, during(event)])),
  RedPacketLinkagePanel: during(LETTERS, forgetLetter),
  RedPacketPanel: during(LETTERS, forgetLetter),
  RedPacketPanel1: during(LETTERS, forgetLetter),
  PuzzleDetailPanel: during(2501, piece),
  PagodaLayerRewardInfoPanel: during(2301, () => [3]),
  PlantRewardActivityLandBlockPreviewPanel: during(GARDEN, growField),
  LevelChallengeBuffPanel: during(TALISMANS, activateTalisman),
  LevelChallengeSelectBuffPanel: during(TALISMANS, () => [1, 11]),
};
