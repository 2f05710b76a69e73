import { MessageDef } from '../bus/MessageDef';
import { GameModules } from '../modules/GameModules';
import { registry } from '../modules/registry';
import type { RedTreeNodeData } from './trees';

// biome-ignore lint/suspicious/noExplicitAny: static functions of classes that other features bring
type Any = any;

/** A static check of a class, and the static list of events after which it can change. */
const by =
  (className: string, check: string, events = 'redPointEventList') =>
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

const icon = (className: string) => by(className, 'checkShowRedPoint', 'redEventListFun');

const folded = (need: () => boolean, event: string) => (): Partial<RedTreeNodeData> => ({
  redNeedCheckFun: need,
  redEventListFun: () => [event],
});

const dungeonFolded = (): boolean => {
  const Panel = registry.get('DungeonMainPanel');
  return !!Panel && GameModules.UnlockSystem.isSystemUnlock(316) && Panel.openCheck(false) && !Panel.isLeftGroupOpen;
};

/** Nodes that are named after their icon: "KingTreasury", "PuzzleIcon" and "MonopolyIconRule". */
const ICONS = `CalendarIcon DungeonSecondWarmUp FuluActivity GrassTaste KingTreasury KnifeReward KnifeRewardShop LimitValhallaIcon LuckyTurntable
  MonthBlessIcon MultiGift PagodaIcon PuzzleIcon SelectionPackage TreasureHuntExchange VortexFish VortexFishShop WarOrder WeekFundIcon
  CollectionReward CommentGift InviteReward Questionnaire OptionalGiftPack BountyWelfare GatheringTreasuresIconRule
  MonopolyIconRule TotalRecharge TotalDay WeekReward Auction Adventure`;

const named = ICONS.split(/\s+/).map((node) => [node, icon(`${node.replace(/Icon(Rule)?$/, '')}IconRule`)]);

/** Node → who says whether it is red. A feature adds its nodes here by name; a class that is not built yet shows no dot. */
export const redChecks: Record<string, () => Partial<RedTreeNodeData>> = {
  ...Object.fromEntries(named),
  FormationUpgrade: by('FormationMainView', 'checkFormationRedPoint'),
  FormationEnchant: by('FormationEnchantView', 'checkShowRedPoint'),
  FormationFashion: whenOpen(201, by('DisguiseMainView', 'CheckFormationRed', 'FashionActiveEvtList')),
  RealmBtn: by('RealmView', 'checkRealmRedPoint'),
  Spirit: by('SpiritMainView', 'checkSpiritRed'),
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
