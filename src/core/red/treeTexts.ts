import type { RedDots } from '../modules/feature';

/**
 * Hierarchy of the red dots: "parent (child, child)". "*" marks a collapsible group of tabs; "(=)" copies the children of the node with
 * this name from an earlier tree.
 */
export const treeTexts = {
  YangchengTree: `Yangcheng (LeftBtn (Formation (FormationGradeView (FormationUpgrade, FormationFashion), FormationEnchantView
    (FormationEnchant)), SwordIcon (SwordMain (SwordCanUpgrade, SwordCanSwallow, SwordFashion), SwordSummon
    (SwordFreeSummon)), Fate (FateGemTab (FateGemShopBtn)), Pet (PetHandBook, PetUpgrade (PetSwitchPetSoul),
    PetEggs), Spirit, PetSoul (petSoulSummon, petSoulHandbook)), RightBtn (fishIcon (fishTabGroup* (fishHandBook
    (fishIllus, fishShipLog), fishDailyOrders), fishTool (fishRod (fishWash), fishRaft), fishPriceGet, fishLevel),
    FoldedGrowth (Artifact (ArtifactOrb (ArtifactOrbFoster (ArtifactOrbLevel, ArtifactOrbStar, ArtifactOrbIllus),
    ArtifactOrbSummon (ArtifactOrbSummonBag, ArtifactOrbSummonDecompose))), Valhalla (ValhallaPickTab
    (ValhallaAutoEquip, ValhallaHandBook, ValhallaExchange, ValhallaCanLevelUp, ValhallaCanStarUp, ValhallaUpStar),
    ValhallaSummon, ValhallaSkill, ValhallaFormation (ValhallaFormationDispatch, ValhallaFormationConnectSet)),
    Bloodline (BloodlineHandBook, ValhallaRefining), Curios (MiBaoGe (CuriosDecompose), TaoBao),
    Elf (ElfPick (ElfHandbook, ElfInfo (ElfUp, ElfExclusiveWeapon)), ElfSummon))))`,
  RaidRedTree: `Raid (RAID_1, RAID_2, RAID_3, RAID_4, RAID_5, RAID_7 (DungeonRead, DungeonShowGroup* (DungeonWantedPanel
    (DungeonStarReward), DungeonBossInfoPanel (DungeonBossReward))), RAID_8, RAID_9, RAID_10 (tiaozhan,
    TeamFightRankReward, TeamFightTask))`,
  AdventureRedTree: 'Adventure',
  BoxLevelTree: 'BoxLevel (BoxLevelUpTab (BoxLevelCanUpgrade, BoxLevelCanSkip), BoxStageUpTab (BoxCanStageUp))',
  GuildTree: `Guild (GuildShopIcon, GuildHuntingIcon (GuildHuntingTab (GuildHuntingAssist, GuildHuntingChallenge),
    GuildRewardTab), GuildTaskIcon, GuildAssistIcon, GuildBlessIcon, GuildInfo (GuildApplyList, GuildDonate), GuildBattle)`,
  MailRedTree: 'Mail',
  RealmRedTree: 'Realm (FateTalentTab, RealmBtn, RebornSim)',
  FarmRedTree: `Farm (FarmLandIcon (FarmLandCommon, FarmLandLog, FarmDumpling, FarmMouse (FarmMouseBuyBtn), FarmLandCard),
    DisguiseIcon (DisguiseTitleTab, DisguiseAvatarTab (DisguiseAvatar, DisguiseFrame, DisguiseBubble),
    DisguiseFashionTab (DisguiseMount, DisguiseFormation), DisguiseBgTab), FarmMineIcon, fishIcon (=), homeland
    (homelandLevel, homelandBuilding (homelandBuildingFunctionTab, homelandBuildingNormalTab,
    homelandBuildingResonance), homelandRaffle, homelandExchange (homelandExchangeLog), homelandClue
    (homelandClueWish, homelandClueUnlock), homelandVisitorReward), petSoulItem (petSoulSummon, petSoulHandbook), petSoulGift)`,
  ActivationRedTree: 'Activation (ActivationIcon (ActivationTab, DailyTaskTab))',
  SuperGiftRedTree: `SuperGift (SuperGiftOnLeft (SuperGiftFund, MonthCard, LifetimeCard, MineCard, FishingCard, DailySpecial,
    LandCard))`,
  OpeningCelebrationRedTree:
    'OpeningCelebration (OpeningCelebrationIcon (OpeningCelebrationTaskTab, OpeningCelebrationShopTab), ScoreReward)',
  BtnGroupShowRedTree: `BtnGroupShow (ActivationIcon (ActivationTab, DailyTaskTab), ShopIcon (ShopLimitTab), CalendarIcon, WeekReward,
    ActivityLoginPrivileges, ActivityMysteriousGift, BountyWelfare, OptionalGiftPack, KingTreasury, CommentGift,
    ChallengeRank (ChallengeRankTask, LevelChallengeBuff), LevelChallengeBuffIconRule, GatheringTreasuresIconRule,
    MonopolyIconRule, IdlePrivilegeCardIcon, BoxPrivilegeCardIcon, LimitValhallaIcon, WeekFundIcon, MonthBlessIcon,
    PuzzleIcon, PagodaIcon, KiteGift (KiteGiftTask (KiteGiftDailyTask), KiteGiftShop), OldPlayerRewardBtn,
    SpecialOfferShop, Auction (AuctionSurpassed, AuctionRecord), LuckyTurntable, CollectionReward, WxMoment,
    SecretTreasure, InviteReward, MultiGift, KnifeReward, WarOrder, Questionnaire, VortexFish, BindPhone,
    GrassTaste, ActivityNewAlchemy (ActivityNewAlchemyGoBtn (ActivityNewAlchemyDrawTab, ActivityNewAlchemyTab
    (ActivityNewAlchemyGenerateBtn), ActivityNewAlchemyGrassTaste)), SmashEggs (SmashEggsShop), LinkageWeekReward,
    FashionDraw (FashionDrawShop), TreasureHunt (TreasureHuntShop, TreasureHuntTask), SelectionPackage, NewYear
    (NewYearPack, NewYearDraw, NewYearMonster, NewYearTask, NewYearShop), TopArena (TopArenaGuess, TopArenaGift,
    TopArenaWorship, TopArenaFund, TopArenaShop, TopArenaTask), VortexFishShop, KnifeRewardShop,
    TreasureHuntExchange, Island (IslandOpenBtn (IslandScore, IslandShop), IslandCampBtn (IslandCampWelfare,
    IslandCampMine), IslandFollow (IslandFollowMyTeam)), SeasonalActivities (SeasonalDraw, SeasonalPack,
    SeasonalTask, SeasonalWeekReward), BoxDraw (BoxDrawBox (BoxDrawTask, BoxDrawPackage, BoxDrawStageRewards),
    BoxDrawShop, BoxDrawChance), CrossRival (CrossRivalShop (CrossRivalShopTab_1), CrossRivalTask
    (CrossRivalTaskTab_1, CrossRivalTaskTab_2)), PlantReward (PlantRewardLandBlock, PlantRewardTask,
    PlantRewardItem), MooncakeMake (MooncakeMakeReward, MooncakeMakeReward_2), FuluActivity (FuluGift, FuluItem,
    FuluShop, FuluTask), LuckyDog, DungeonSecondWarmUp, SnowmanMake (SnowmanMakeReward, SnowmanMakeReward_2,
    SnowmanMakeStar, SnowmanMakeBtn (SnowmanMakeLikeBtn)), HorseRace (HorseRacePrivilege, HorseRaceLevelReward,
    HorseRaceTask, HorseRacePack), RewardFindBack (RewardFindBackTab_1, RewardFindBackTab_2, RewardFindBackTab_3),
    BackNew, TotalRecharge, TotalDay, OrdinaryLoop (OrdinaryLoopIcon (TaskTab, ShopTab), RoundReward),
    OpeningCelebration (OpeningCelebrationIcon (OpeningCelebrationTaskTab, OpeningCelebrationShopTab), ScoreReward))`,
  BagRedTree: 'BagView',
  IdlePrivilegeCardRedTree: 'IdlePrivilegeCard',
  CommentGiftRedTree: 'CommentGiftRoot',
  SummonBossRedTree: 'SummonBoss',
  ShareRedTree: 'ShareRoot',
  MomentsRedTree: 'MomentsRoot',
  BirthdayRewardRedTree: 'BirthdayReward',
} as const;

type Split<Text extends string, By extends string, Parts = never> = Text extends `${infer Part}${By}${infer Rest}`
  ? Split<Rest, By, Parts | Part>
  : Parts | Text;
type Trimmed<Text extends string> = Text extends
  | ` ${infer Rest}`
  | `\n${infer Rest}`
  | `${infer Rest} `
  | `${infer Rest}\n`
  | `${infer Rest}*`
  ? Trimmed<Rest>
  : Text;

/** Names of all red dots: those in the trees and those added by features. */
export type RedNode =
  | Exclude<Trimmed<Split<Split<Split<(typeof treeTexts)[keyof typeof treeTexts], '('>, ')'>, ','>>, '' | '='>
  | keyof RedDots;
