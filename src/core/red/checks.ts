import { MessageDef } from '../bus/MessageDef';
import { featureWith } from '../modules/feature';
import { GameModules } from '../modules/GameModules';
import { type Known, registry, type StaticOf } from '../modules/registry';
import type { RedTreeNodeData } from './trees';
import type { RedNode } from './treeTexts';

// biome-ignore lint/suspicious/noExplicitAny: static functions of classes that other features bring
type Any = any;

/** A static check of a class, and the static list of events after which it can change. */
const by =
  <Name extends string>(
    className: Known<Name>,
    check: StaticOf<Name>,
    events: StaticOf<Name> = 'redPointEventList' as StaticOf<Name>,
  ) =>
  (): Partial<RedTreeNodeData> => {
    const owner = (): Any => registry.get(className);
    return {
      redCheckFun: () => !!owner()?.[check]?.(),
      redEventListFun: () => owner()?.[events]?.() ?? [],
    };
  };

/** A part of the game that is still locked asks for nothing. */
const whenOpen = (system: number, check: () => Partial<RedTreeNodeData>) => (): Partial<RedTreeNodeData> => {
  const { redCheckFun, redEventListFun } = check();
  return {
    redCheckFun: () => GameModules.UnlockSystem.isSystemUnlock(system) && !!redCheckFun?.(),
    redEventListFun: () => [...(redEventListFun?.() ?? []), `${MessageDef.SYSTEM_UNLOCK_UPDATE}${system}`],
  };
};

const icon = <Name extends string>(className: Known<Name>) =>
  by(className, 'checkShowRedPoint' as StaticOf<Name>, 'redEventListFun' as StaticOf<Name>);

const folded = (need: () => boolean, event: string) => (): Partial<RedTreeNodeData> => ({
  redNeedCheckFun: need,
  redEventListFun: () => [event],
});

const dungeonFolded = (): boolean => {
  const Panel = registry.get('DungeonMainPanel');
  return !!Panel && GameModules.UnlockSystem.isSystemUnlock(316) && Panel.openCheck(false) && !Panel.isLeftGroupOpen;
};

/** Node → who says whether it is red. A feature that is built says so in `feature.ts`; a class that is still to come shows no dot. */
const CHECKS: { readonly [node in RedNode]?: () => Partial<RedTreeNodeData> } = {
  CalendarIcon: icon('CalendarIconRule'),
  DungeonSecondWarmUp: icon('DungeonSecondWarmUpIconRule'),
  FuluActivity: icon('FuluActivityIconRule'),
  GrassTaste: icon('GrassTasteIconRule'),
  KingTreasury: icon('KingTreasuryIconRule'),
  KnifeReward: icon('KnifeRewardIconRule'),
  KnifeRewardShop: icon('KnifeRewardShopIconRule'),
  LimitValhallaIcon: icon('LimitValhallaIconRule'),
  LuckyTurntable: icon('LuckyTurntableIconRule'),
  MonthBlessIcon: icon('MonthBlessIconRule'),
  MultiGift: icon('MultiGiftIconRule'),
  PagodaIcon: icon('PagodaIconRule'),
  PuzzleIcon: icon('PuzzleIconRule'),
  SelectionPackage: icon('SelectionPackageIconRule'),
  TreasureHuntExchange: icon('TreasureHuntExchangeIconRule'),
  VortexFish: icon('VortexFishIconRule'),
  VortexFishShop: icon('VortexFishShopIconRule'),
  WarOrder: icon('WarOrderIconRule'),
  WeekFundIcon: icon('WeekFundIconRule'),
  CollectionReward: icon('CollectionRewardIconRule'),
  CommentGift: icon('CommentGiftIconRule'),
  InviteReward: icon('InviteRewardIconRule'),
  Questionnaire: icon('QuestionnaireIconRule'),
  OptionalGiftPack: icon('OptionalGiftPackIconRule'),
  BountyWelfare: icon('BountyWelfareIconRule'),
  GatheringTreasuresIconRule: icon('GatheringTreasuresIconRule'),
  MonopolyIconRule: icon('MonopolyIconRule'),
  TotalRecharge: icon('TotalRechargeIconRule'),
  TotalDay: icon('TotalDayIconRule'),
  WeekReward: icon('WeekRewardIconRule'),
  Auction: icon('AuctionIconRule'),
  Adventure: icon('AdventureIconRule'),
  FormationUpgrade: by('FormationMainView', 'checkFormationRedPoint'),
  FormationEnchant: by('FormationEnchantView', 'checkShowRedPoint'),
  FormationFashion: whenOpen(201, by('DisguiseMainView', 'CheckFormationRed', 'FashionActiveEvtList')),
  RealmBtn: by('RealmView', 'checkRealmRedPoint'),
  fishIcon: by('FishMainPanel', 'checkShowRedPoint'),
  fishTabGroup: folded(() => !!GameModules.FishingModel?.isfishTabClose, 'FISH_TAB_GROUP_UPDATE'),
  DungeonShowGroup: folded(dungeonFolded, 'DUNGEON_TAB_RED_UPDATE'),
  RAID_1: icon('SwordParadiseIconRule'),
  RAID_2: icon('BoxTowerIconRule'),
  RAID_3: icon('ArenaIconRule'),
  RAID_4: icon('ClimbingTowerIconRule'),
  RAID_5: icon('DoubleTowerIconRule'),
  RAID_8: icon('CrossArenaIconRule'),
  RAID_9: icon('TempleIconRule'),
  ActivityLoginPrivileges: icon('LoginPrivilegesIconRule'),
  ActivityMysteriousGift: icon('MysteriousGiftIconRule'),
  ActivityNewAlchemyDrawTab: icon('AlchemyActivityNewIconRule'),
  ActivityNewAlchemyGrassTaste: icon('GrassTasteIconRule'),
  BagView: icon('BagIconRule'),
  DailyTaskTab: icon('ActivationDailyTaskPanel'),
  BindPhone: icon('PhoneBindIconRule'),
  BoxCanStageUp: by('BoxStagePanel', 'checkCanStagetUp', 'canStagetUpEvtList'),
  BoxLevelCanSkip: by('BoxLevelPanel', 'checkCanSkip', 'skipRedEvent'),
  BoxLevelCanUpgrade: icon('BoxLevelPanel'),
  FashionDraw: icon('FashionDrawActivityIconRule'),
  FuluGift: by('FuluActivityIconRule', 'checkGiftRedPoint', 'redEventGift'),
  FuluItem: by('FuluActivityIconRule', 'checkItemRedPoint', 'redEventItem'),
  FuluShop: by('FuluActivityIconRule', 'checkShopRedPoint', 'redEventShop'),
  LinkageWeekReward: icon('LinkageWeekRewardActivityIconRule'),
  LuckyDog: icon('LuckyDogPanelIconRule'),
  MooncakeMakeReward: icon('MooncakeMakeIconRule'),
  MooncakeMakeReward_2: icon('MooncakeMakeIconRule'),
  OldPlayerRewardBtn: icon('OldPlayerRewardIconRule'),
  PlantRewardItem: by('PlantRewardIconRule', 'checkItemRedPoint', 'redEventItemTaskFun'),
  PlantRewardLandBlock: by('PlantRewardIconRule', 'checkLandBlockRedPoint', 'redEventListLandBlockFun'),
  PlantRewardTask: by('PlantRewardIconRule', 'checkTaskRedPoint', 'redEventListTaskFun'),
  SecretTreasure: icon('SecretTreasureRule'),
  SmashEggs: icon('SmashEggsActivityIconRule'),
  SnowmanMakeLikeBtn: by('SnowmanMakeIconRule', 'checkLikeShowRedPoint', 'redEventListLikeFun'),
  SnowmanMakeReward: icon('SnowmanMakeIconRule'),
  SnowmanMakeReward_2: icon('SnowmanMakeIconRule'),
  SnowmanMakeStar: by('SnowmanMakeIconRule', 'checkStarShowRedPoint', 'redEventListStarFun'),
  SpecialOfferShop: icon('SpecialOfferIconRule'),
  TreasureHunt: icon('TreasureHuntActivityIconRule'),
  WxMoment: icon('WXMomentsIconRule'),
  RebornSim: by('RebornSimModel', 'checkRedPoint'),
  DisguiseBgTab: by('DisguiseMainView', 'checkBgRed', 'FashionActiveEvtList'),
  DisguiseAvatar: by('DisguiseMainView', 'CheckAvatarRed', 'FashionActiveEvtList'),
  DisguiseFrame: by('DisguiseMainView', 'CheckFrameRed', 'FashionActiveEvtList'),
  DisguiseBubble: by('DisguiseMainView', 'CheckBubbleRed', 'FashionActiveEvtList'),
  DisguiseMount: by('DisguiseMainView', 'CheckFashionRed', 'FashionActiveEvtList'),
  DisguiseFormation: by('DisguiseMainView', 'CheckFormationRed', 'FashionActiveEvtList'),
  DisguiseTitleTab: by('DisguiseMainView', 'CheckTitleRed', 'FashionActiveEvtList'),
  ...Object.fromEntries(
    ['MonthCard', 'LifetimeCard', 'MineCard', 'FishingCard', 'LandCard'].map((page) => [
      page,
      by(page, 'checkShowRedPoint'),
    ]),
  ),
  DailySpecial: by('DailySpecialPanel', 'checkShowRedPoint'),
  SuperGiftFund: by('SuperGiftFundPanel', 'checkFundRed', 'fundRedEvents'),
  ShopLimitTab: by('ShopLimitPanel', 'checkShowRedPoint'),
  LevelChallengeBuff: by('LevelChallengeBuffPanel', 'checkShowRedPoint'),
  LevelChallengeBuffIconRule: by('LevelChallengeBuffPanel', 'checkShowRedPoint'),
  IdlePrivilegeCard: by('ActivityIdlePrivilegeCard', 'checkShowRedPoint3'),
  BoxPrivilegeCardIcon: by('ActivityBoxPrivilegeCard', 'checkShowRedPoint'),
  IdlePrivilegeCardIcon: by('ActivityIdlePrivilegeCard', 'checkShowRedPoint2'),
  Mail: by('MailModel', 'checkRedPoint'),
};

/** Features come in after the trees are made, so they are asked only when somebody wants to know. */
const byFeature = (node: string): Partial<RedTreeNodeData> => {
  const joins = () => featureWith('red', node);
  const check = () => joins()?.red?.[node as RedNode];
  const isOpen = (): boolean => {
    const system = joins()?.system;
    return system === undefined || GameModules.UnlockSystem.isSystemUnlock(system);
  };
  return {
    redCheckFun: () => isOpen() && !!check()?.when(),
    redNeedCheckFun: () => !!check()?.folded?.(),
    redEventListFun() {
      const system = joins()?.system;
      const events = check()?.after() ?? [];
      return system === undefined ? events : [...events, `${MessageDef.SYSTEM_UNLOCK_UPDATE}${system}`];
    },
  };
};

/** Who says whether a node is red, and when that can change. */
export const checkOf = (node: string): Partial<RedTreeNodeData> => CHECKS[node as RedNode]?.() ?? byFeature(node);
