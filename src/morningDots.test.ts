import { expect, test } from 'vitest';
import { litLeaves } from '../sandbox/testing/dots';
import { startPlaying } from '../sandbox/testing/playing';
import { GameModules } from './core/modules/GameModules';
import * as features from './features';
import { AppInfo } from './launcher/app/AppInfo';

/**
 * Red dots that a player of level 45 may see in the morning, with the reason. A dot means that something is free and can be taken now. Offers,
 * modes that nobody has to visit, and attempts that are always possible are no reasons.
 */
const reasons: Record<string, string> = {
  // Free goods of this day or week
  ElfSummon: 'one free summon',
  TaoBao: 'boxes have appeared in the street',
  homelandRaffle: 'free draws',
  homelandBuildingFunctionTab: 'a blessing of the tree and free tributes at the statue',
  DailySpecial: 'a free pack for an advert',
  SwordFreeSummon: 'other mounts for an advert',
  ShopLimitTab: 'free packs',
  WeekReward: 'the reward for signing in',
  ActivityMysteriousGift: 'the first gift of a series is free',
  MonthBlessIcon: 'the reward for signing in',
  TopArenaFund: 'the free reward of the day',
  IslandPack: 'a free pack',
  ShopTab: 'a free pack of the event',
  // Tickets and energy that come back by themselves, until they are used
  RAID_1: 'challenges of the day',
  RAID_2: 'the next opponent can be reached; off after a defeat',
  RAID_3: 'arena tickets',
  RAID_5: 'tickets for ranked fights',
  RAID_8: 'tickets of the cross-server arena',
  tiaozhan: 'tickets for the team fight',
  fishIcon: 'energy for fishing; off after a visit',
  FarmMineIcon: 'energy is full, so more would be lost',
  FarmLandCommon: 'empty plots, and seeds in the bag; off after a visit',
  BagView: 'gift boxes can be opened; off after a visit',
  // News since the last login, until the player has looked
  RAID_9: 'the tasks of the temple square',
  DungeonRead: 'the dungeon is open now',
  ValhallaFormationDispatch: 'heroes can be sent to tasks',
  ValhallaFormationConnectSet: 'links can be placed',
  AuctionSurpassed: 'an auction is running',
  LevelChallengeBuffIconRule: 'bonuses can be activated',
};
// Other servers do not send which rewards of the hand-books were claimed.
if (process.env.LEAN)
  for (const dot of ['PetHandBook', 'ValhallaHandBook', 'ElfHandbook']) reasons[dot] = 'rewards look unclaimed';
/** Members of the camp donate wood for its ship at random times. */
const BY_CHANCE = 'IslandCampWelfare';

test('every red dot of a normal morning has a reason', async () => {
  AppInfo.supportAd = true;
  const { pass } = await startPlaying({ level: 45, isSettled: true });
  const { ViewManager: views } = GameModules;
  // New offers have a dot until their page has been opened once.
  const cards = [features.MonthCard, features.LifetimeCard, features.MineCard, features.FishingCard, features.LandCard];
  for (const page of cards) {
    views.open(features.SuperGiftMainView, page);
    await pass(0.5);
    views.close(features.SuperGiftMainView);
  }
  views.open(features.ActivityIdlePrivilegeCard);
  await pass(0.5);
  views.closeAll();
  await pass(2);
  const found = litLeaves().filter((dot) => dot !== BY_CHANCE);
  expect(
    found.filter((dot) => !reasons[dot]),
    'red dots without a reason in the list above',
  ).toEqual([]);
  expect(
    Object.keys(reasons).filter((dot) => !found.includes(dot)),
    'reasons without a red dot',
  ).toEqual([]);
});
