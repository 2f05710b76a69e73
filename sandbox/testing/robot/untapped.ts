/** Requests and windows that the robot's taps do not cause, by reason. */
const reasons = {
  'the game sends them itself, some only after a failure': `boxStageCheck fashionTimeUp hubGameInfo mapFly
    dungeonStartHealing dungeonStopHealing dungeonReborn doubleTowerInfo doubleTowerRankFail`,
  'only some hosts or ways to pay offer them': `hostName socialReward subscriptions subscribeSwitch advertResult templeGames
    circleData circleDeeds circleFirstReward circleSignReward firstInviteReward dayShareReward inviteReward inviteRebate
    shared shareReward allShareRewards horseRaceGroupChat
    AdBirdRewardView CollectionRewardMainPanel DownloadGiftPanel FbShareMainWin GuideDesktopWin GuideTTSideWin
    GuideTTSignInPanel GuideZFBSignInPanel HuaweiShopPanel InfullSelView InviteDailyDetailPanel InviteMainPanel
    LuckyDogPanel NoticePushView PCLoginMainPanel PhoneBindPanel RechargeWaySelectWin ShopMultiPayPanel
    SurviveSettlementPanel TTFeedNewFakeView TTFeedTip WXAgreementBox WXMomentsWin`,
  'the operator enables them, or opens another server': `activityRebate petAuto reportFight returnMove returnWelcome
    BackNewConfireTipPanel BackNewRewardPanel OldPlayerRewardPanel SuperVipPanel`,
  'they come before the main screen': `AgeTipsUI AgreementBox AntiAddictionUI ChildrenPrivacyPolicy GameMsgBox LineUpWarn
    LoadingUI LoginAnimUI LoginAnimUINew LoginToken LoginTokenNew LoginUI LoginUINew RealNameUI RegistUI ScanLoginView
    ServerAreaSwitchListView ServerUI SessionNotice StartMsgBox`,
  'they open by themselves after the login, on some days': `AuctionSlapPicView CrossRivalSlapPicView GooseSlapPicView
    HorseRaceSlapPicView SlapPicView TempleSlapPicView TopArenaRaceAttrLockView ValhallaSlapPicView`,
  'only other months have them': 'FishAutumnMainPanel FishSummerMainPanel',
  'they need another player': `dungeonAcceptDuel homeSharedLayout islandOrderAttack islandOrderMove islandTeams
    horseRaceEnter horseRaceKick horseRaceCheer horseRaceWatch HomelandLayoutMissingPanel SecretTreasureForecastListView`,
  'somebody has to show something in the chat': `ChatArtifactDetailPanel ChatBloodDetailPanel ChatDoubleTowerDetail
    ChatFishShipLogDetail ChatGloryDetailPanel ChatMountDetailPanel ChatPetDetailPanel`,
  'a rare success or defeat, or the end of a game that he never gives up': `DungeonPetSoulCatchFailedView
    DungeonPetSoulConversionPanel EquipObtainView GloryRewardPop HomelandDrawLuckyView IslandBattleFailPanel
    IslandCampailPanel KnifeGetSpRewardPanel SynthTowerSettlementPanel DoubleTowerLogPanel horseRaceProtect`,
  'he would have to touch a figure or skill in the middle of a fight, or to hold it': `BattleSkillDetail
    DoubleTowerBattleHeroTipPanel SynthTowerDefenderDetailPanel TeamFightBattleHeroInfoPanel`,
  'the current content of the game does not use them': `petSoulPill petSoulPillReset PetSoulInfoUpgradePanel
    CommonExchangeShopPanel CommonSettlementView DungeonSettlementView SkillDetailSub SysHelpImageContent`,
  'only the sources of items, and advice after a defeat, lead there': 'AlchemyMainPanel FateMainWin',
  'parts of a tutorial that he ends before, and of a festival in the temple': `IslandGuideBarracksPanel
    IslandGuideBattleMainWin TempleFireworkFestivalCelebratePanel`,
  'players find them, but he seldom makes the choices before them in the right order': `bloodlineSwap doubleTowerDefence
    doubleTowerLineup dressStarUp dungeonLeaveCatch gemRecipe homeBoardOf homeMessage homeMessageRevoke homePrayKeep
    horseRaceDouble horseRaceSeat linkTransform petReplace rivalDefenderDetail rivalFlagCancel rivalMapLeave snowmanLike
    snowmanShow snowmanStars teamFightDeck valhallaPlan valhallaReset CuriosInfoMainWin CuriosShowConvertPanel
    EquipDataPanel IslandReplenishTroopsPanel MinePrivilegeRewardPanel PetSoulDetailPanel QiXiTalkTextSelectView
    ValhallaFormationSkillInfoShowPanel`,
  'for developers': 'deliverTestOrder DisguiseFashionToolView DoubleTowerGMPanel',
};

/**
 * The keys of the groups are dropped here, so they only explain the names to readers, and requests
 * and windows end up mixed in one flat list in the order of the groups. Splitting at any run of
 * whitespace lets a group wrap over several indented lines: 'FishAutumnMainPanel
 * FishSummerMainPanel' gives two entries, and a line break with its indentation counts as one
 * separator. A group must start and end directly with a name, because a space or line break next
 * to its quotes would add an empty string to the list. A name written in two groups would appear
 * twice, since nothing removes duplicates.
 */
export const untapped: readonly string[] = Object.values(reasons).flatMap((names) => names.split(/\s+/));
