/**
 * The ids of all messages, by name. A request and a push can have the same id, because they are sent in opposite directions.
 *
 * Ids from 64000 up are placeholders. The operator replaces them here with those of his server, for client and local server together.
 */

/** Requests to the game server. */
export const RequestId = {
  // session and player
  checkAccount: 1,
  speedCheck: 11,
  hostName: 22,
  gmLine: 100,
  socialReward: 301,
  reportPlayer: 303,
  blockPlayer: 1601,
  subscriptions: 11100,
  playerDetail: 64102,
  playerDetailCross: 64103,
  rename: 64150,
  changeBirth: 64151,
  silencePrivilege: 64152,
  subscribeSwitch: 64153,

  // unlocks
  unlockReward: 10000,
  unlockSystem: 10001,
  saveSetting: 10002,

  // items and gifts
  useItem: 1300,
  giftCode: 1750,
  itemReward: 64100,
  commentGift: 64101,
  saleItem: 64140,
  advertResult: 64170,
  advertReward: 64171,

  // shop
  buy: 1200,
  buySeveral: 1202,
  /** Supported only by local servers. */
  deliverTestOrder: 1210,
  buyWithTokens: 1230,
  chainPackReward: 1241,
  triggerPackage: 64160,
  monthCardRewards: 64161,

  // tasks and activities
  taskReward: 1000,
  activityOperate: 1700,
  makeMooncake: 1780,
  activityDailyReward: 1760,
  activityRebate: 1770,
  snowmanDraw: 64475,
  snowmanMake: 64476,
  snowmanStars: 64477,
  snowmanRecipe: 64478,
  snowmanOwn: 64479,
  snowmanGallery: 64480,
  snowmanShow: 64481,
  snowmanLike: 64482,
  returnStay: 64490,
  returnMove: 64491,
  returnWelcome: 64492,

  // maps
  enterMap: 1400,
  leaveMap: 1401,
  mapMove: 1402,
  mapRoadPath: 1403,
  mapFly: 1404,
  mapEmoji: 1410,

  // dungeon
  dungeonBossReward: 4821,
  dungeonStart: 4830,
  dungeonOpenBox: 4870,
  dungeonRobBox: 4871,
  dungeonUseItem: 4900,
  dungeonFinishFight: 64600,
  dungeonTransfer: 64601,
  dungeonDuel: 64602,
  dungeonAcceptDuel: 64603,
  dungeonBossRank: 64604,
  dungeonWanted: 64605,
  dungeonTaskRefresh: 64606,
  dungeonTaskReceive: 64607,
  dungeonStarDraw: 64608,
  dungeonRecover: 64609,
  dungeonCancelBox: 64613,
  dungeonReborn: 64614,
  dungeonStartHealing: 64615,
  dungeonStopHealing: 64616,
  dungeonEnterCatch: 64622,
  dungeonStartCatch: 64623,
  dungeonLeaveCatch: 64624,
  dungeonFloorRank: 64625,

  // arenas
  arenaOpponents: 64650,
  arenaRefresh: 64651,
  arenaRanking: 64652,
  crossArenaOpponents: 64653,
  crossArenaRefresh: 64654,
  crossArenaRanking: 64655,

  // towers
  swordRank: 64617,
  towerRank: 64618,
  towerPriority: 64619,
  towerAuto: 64620,
  towerSkill: 64621,

  // rankings
  topCombatChallenges: 4600,
  topCombatRefresh: 4601,
  topCombatRank: 4602,
  topCombatFirstReward: 4603,
  topCombatSweep: 4604,

  // treasure boxes and equipment
  openBox: 2000,
  boxReward: 2001,
  openBoxSpeedUp: 2002,
  summonBoss: 2003,
  boxUpgradeCheck: 2102,
  equipReplace: 2200,
  equipSale: 2201,
  changeMainPlan: 2210,
  changeBattlePlan: 64104,
  planRename: 64105,
  boxLevelUp: 64180,
  boxStageUp: 64181,
  boxSkip: 64182,
  boxStageCheck: 64183,
  boxAskHelp: 64186,

  // fights
  startFight: 2300,
  claimFightReward: 2301,
  shareFight: 2310,
  towerSweep: 64184,
  chapterReward: 64185,

  // growth
  formationEquip: 3000,
  formationUpgradeGrade: 3002,
  formationEnchant: 3003,
  stageUpgrade: 3103,
  spiritUpgrade: 3600,
  spiritSwitch: 3601,
  kungfuSkillSequence: 64120,
  resetKungfuSkill: 64121,
  kungfuSwitch: 64122,
  kungfuSkillUpgrade: 64123,
  formationUpgrade: 64130,
  petMove: 3301,
  petMerge: 3302,
  petWash: 3306,
  petFeed: 3311,
  petReplace: 3312,
  petHatch: 64240,
  petUpgrade: 64241,
  petReset: 64242,
  petLock: 64243,
  petSkillLock: 64244,
  petField: 64245,
  petBook: 64246,
  petWish: 64247,
  petAuto: 64248,
  petSoulSet: 6900,
  petSoulStarUp: 6901,
  petSoulWash: 6902,
  petSoulPill: 6904,
  petSoulPillReset: 6905,
  petSoulSummon: 6920,
  petSoulCatch: 6921,
  petSoulKeep: 64260,
  petSoulSend: 64261,
  petSoulWish: 64262,
  petSoulDaily: 64263,
  petSoulGathered: 64264,
  petSoulBook: 64265,
  petSoulWood: 64630,
  gemSet: 3901,
  gemCompose: 3902,
  gemAutoCompose: 3903,
  gemExchange: 3904,
  gemField: 3905,
  gemRecipe: 3906,
  fateChoose: 64380,
  fateReset: 64381,
  fateSwitch: 64382,
  bloodlineRefine: 4700,
  bloodlineBack: 4701,
  bloodlineLock: 4702,
  bloodlineCompose: 4704,
  bloodlineSwap: 4705,
  bloodlineSpecial: 4708,
  bloodlineWear: 64371,
  bloodlineWish: 64372,
  bloodlineBook: 64373,
  curioBoxes: 5203,
  curioSummon: 5205,
  mountUpgrade: 3204,
  mountSwallow: 3205,
  mountReset: 64320,
  mountRelease: 64321,
  mountPlace: 64322,
  mountLock: 64323,
  mountRide: 64324,
  mountSummon: 64325,
  mountRefresh: 64326,
  mountWish: 64327,
  mountSkin: 64328,
  curioLevelUp: 64340,
  curioStarUp: 64341,
  curioCompose: 64342,
  curioDecompose: 64343,
  curioEye: 64344,
  curioPass: 64345,
  curioBag: 64346,
  valhallaEquip: 4101,
  valhallaStarUp: 4103,
  valhallaDecompose: 4104,
  valhallaSummon: 4106,
  valhallaReset: 4110,
  valhallaEnhance: 4111,
  valhallaLevelUp: 64700,
  valhallaLock: 64701,
  valhallaTakeOff: 64702,
  valhallaPlan: 64703,
  valhallaSkills: 64704,
  valhallaWish: 64705,
  valhallaBook: 64706,
  boardSet: 6800,
  boardElement: 6801,
  boardOpen: 6802,
  knotWash: 6803,
  knotConfirm: 6804,
  knotLock: 64730,
  linkCompose: 64731,
  linkTransform: 64732,
  errandStart: 64733,
  errandClaim: 64734,
  errandRefresh: 64735,

  // temple square and its mini games
  templeRank: 5400,
  templeGameStart: 5420,
  templeGameReport: 5421,
  templeGameEnd: 5422,
  templeOperate: 5450,
  templeGames: 5460,

  // games of the hub
  rebornStart: 5500,
  rebornDelete: 5501,
  rebornEntry: 5502,
  rebornRefresh: 5503,
  rebornAttr: 5504,
  rebornTalent: 5505,
  rebornEvent: 5506,
  rebornEnd: 5507,
  rebornRevive: 5508,
  rebornChapterReward: 5509,
  hubGameInfo: 5600,
  hubGameStart: 5601,
  hubGameEnd: 5602,

  // mine
  mineStart: 2800,
  mineDig: 2801,
  mineEvent: 2802,
  mineFinish: 2803,
  mineBox: 2804,

  // horse race
  horseRaceCreate: 7200,
  horseRaceEnter: 7201,
  horseRaceLeave: 7202,
  horseRacePrepare: 7203,
  horseRaceSelect: 7204,
  horseRaceKick: 7205,
  horseRacePlay: 7206,
  horseRaceDouble: 7207,
  horseRaceProtect: 7208,
  horseRaceVipReward: 7210,
  horseRaceGradeReward: 7211,
  horseRaceRank: 7212,
  horseRaceEmoji: 7214,
  horseRaceStatus: 7215,
  horseRaceGroupChat: 7216,
  horseRaceMode: 7217,
  horseRaceSeat: 7220,
  horseRaceCheer: 7221,
  horseRaceWatch: 7222,

  // team fight
  teamFightEnd: 6103,
  teamFightSettle: 6104,
  teamFightBuy: 6110,
  teamFightStart: 64770,
  teamFightMatch: 64771,
  teamFightSeed: 64772,
  teamFightDeck: 64773,
  teamFightExp: 64774,
  teamFightRefresh: 64775,
  teamFightLock: 64776,
  teamFightSell: 64777,
  teamFightRankReward: 64778,
  teamFightLog: 64779,
  teamFightTop: 64780,
  teamFightPlayer: 64781,
  teamFightInfo: 64782,

  // double tower
  doubleTowerEnd: 4502,
  doubleTowerMatch: 4504,
  doubleTowerRankEnd: 4505,
  doubleTowerStart: 64800,
  doubleTowerReward: 64801,
  doubleTowerLineup: 64802,
  doubleTowerChoose: 64803,
  doubleTowerDefence: 64804,
  doubleTowerCopy: 64805,
  doubleTowerRankReward: 64806,
  doubleTowerRankFail: 64807,
  doubleTowerTop: 64808,
  doubleTowerPlayer: 64809,
  doubleTowerInfo: 64810,

  // elves and artifacts
  elfStarUp: 6002,
  elfWeaponUp: 6004,
  elfSummon: 6007,
  elfSet: 64361,
  elfPlan: 64362,
  elfBook: 64363,
  elfDecompose: 64364,
  artifactUpgrade: 3500,
  artifactForge: 3501,
  artifactWear: 3502,
  artifactDecompose: 3503,
  artifactQuench: 3505,
  artifactRefresh: 3506,
  artifactLock: 64390,
  artifactTakeElement: 64391,
  orbSwap: 6406,
  orbSet: 64392,
  orbLevelUp: 64393,
  orbStarUp: 64394,
  orbSummon: 64395,
  orbDecompose: 64396,
  orbAtlas: 64397,
  alchemyMake: 64350,
  alchemyAuto: 64351,

  // appearance
  fashionTimeUp: 1811,
  changeFashion: 64110,
  changeSuit: 64111,
  dressStarUp: 64112,
  suitColorUnlock: 64113,
  fashionChangeSet: 64114,
  fashionPlanRename: 64115,
  purchaseEmojiGroup: 64116,

  // guild
  guildHandleApply: 1504,
  guildMembers: 64400,
  guildApplicants: 64401,
  guildList: 64402,
  guildDetail: 64403,
  guildRank: 64404,
  guildApply: 64405,
  guildCreate: 64406,
  guildRename: 64407,
  guildNotice: 64408,
  guildFlag: 64409,
  guildAuto: 64410,
  guildNeedLevel: 64411,
  guildKick: 64412,
  guildSetIdentity: 64413,
  guildLeave: 64414,
  guildDonate: 64415,
  guildAssist: 1519,
  guildHuntingAssist: 1525,
  guildAssistAll: 64420,
  guildBless: 64421,
  guildBlessReward: 64422,
  guildHuntingReward: 64423,
  guildMilestones: 64424,
  guildExchange: 64425,
  guildExchangeCancel: 64426,

  // guild battle
  appearance: 501,
  guildBattleRecord: 64440,
  guildBattleRank: 64441,

  // auction
  auctionOnShelf: 5101,
  auctionRecycle: 5111,
  auctionInfo: 64450,
  auctionOffer: 64451,
  auctionWithdraw: 64452,
  auctionClaim: 64453,
  auctionClaimAll: 64454,

  // chat
  guildChat: 1518,
  chat: 1600,
  islandChat: 6315,
  rivalChat: 6562,
  playerSummaries: 64200,

  // invitations
  invited: 11000,
  firstInviteReward: 11001,
  dayShareReward: 11002,
  inviteReward: 11003,
  shared: 11005,
  shareReward: 11006,
  allShareRewards: 11007,
  inviteRebate: 11008,

  // the players' community of some hosts
  circleData: 101,
  circleDeeds: 64230,
  circleFirstReward: 64231,
  circleSignReward: 64232,

  shareThing: 600,
  watchFight: 64220,
  reportFight: 64221,
  shareCrossFight: 64222,

  // mail
  readMail: 64210,
  takeMail: 64211,
  deleteMail: 64212,

  // top arena
  topArenaFight: 2350,
  topArenaReplay: 2351,
  topArenaChallenges: 6200,
  topArenaRefresh: 6201,
  topArenaSweep: 6202,
  topArenaLog: 6203,
  topArenaMatch: 6210,
  topArenaRoom: 6211,
  topArenaRoomGuess: 6212,
  topArenaGuess: 6213,
  topArenaRank: 6214,
  topArenaChampions: 6215,
  topArenaWorship: 6216,
  topArenaDetail: 6217,
  topArenaLock: 6218,
  topArenaPass: 6220,
  topArenaGuessLog: 6221,

  // other players and servers
  rivalDefenderDetail: 6568,
  rivalWandersDetail: 6569,
  rivalPlayerDetail: 6575,
  gloryNotices: 6600,

  // farm
  landRob: 2402,
  landNeighborRefresh: 2403,
  landDetail: 2404,
  landDetailAuto: 2408,
  landBuildSpeedUp: 2413,
  landCook: 2416,
  landCookReward: 2417,
  landPlant: 65200,
  landHarvest: 65201,
  landSpeedUp: 65202,
  landCheck: 65203,
  landBuild: 65204,
  landBuildHelp: 65205,
  landFight: 65206,
  landFightHelp: 65207,
  landDriveAway: 65208,
  landRatSkin: 65209,
  landCheese: 65210,
  landOfflineReward: 65211,
  landNeighbors: 65212,
  landAutoRecord: 65213,
  landCacheReward: 65214,

  // homeland
  homeActivate: 6700,
  homeUpgrade: 6701,
  homeUpgrades: 6702,
  homeCollect: 6703,
  homeLevelUp: 6704,
  homeSpeedUp: 6705,
  homeAssist: 6706,
  homeTribute: 6707,
  homeDraw: 6708,
  homeBonds: 6709,
  homeSaveLayout: 6710,
  homeLike: 6711,
  homeLikes: 6712,
  homeBoard: 6713,
  homeMessage: 6714,
  homeMessageRevoke: 6715,
  homeMessageDelete: 6716,
  homeNote: 6717,
  homePray: 6718,
  homePrayKeep: 6719,
  homeProsperityRank: 6720,
  homeLikeRank: 6721,
  homeShareLayout: 6722,
  homeArea: 6723,
  homeUpgradeAll: 6724,
  homeOffer: 6725,
  homeGifts: 6726,
  homeWish: 6727,
  homeClue: 6728,
  homelandLayout: 6730,
  homeBoardOf: 6731,
  homeSharedLayout: 6732,
  homeEnter: 6740,
  homeLeave: 6741,
  homeMove: 6742,

  // fishing
  fishCast: 4000,
  fishScene: 4002,
  fishSet: 4004,
  shipLogUp: 4005,
  shipLogReward: 4006,
  fishBaits: 4007,
  fishDeal: 4008,
  fishLock: 4009,
  rodUp: 4010,
  rodSwitch: 4011,
  rodWash: 4012,
  rodWashKeep: 4013,
  raftUp: 4015,
  raftSwitch: 4016,
  fishOrderRefresh: 4020,
  fishOrderReward: 4021,
  fishPriceReward: 4022,
  fishMapEnter: 4050,
  fishMapLeave: 4051,
  fishMapEmoji: 4052,
} as const;

/** Pushes: messages that the game server sends without a request. */
export const PushId = {
  // session and player
  serverTime: 6,
  accountReplaced: 8,
  giftBagResult: 100,
  subscriptions: 11100,
  playerInfo: 64000,
  playerLevel: 64001,
  playerDay: 64002,

  // top arena
  topArena: 6200,
  topArenaRank: 6201,
  topArenaChallenges: 6202,
  topArenaLog: 6203,

  // items and shop
  items: 1201,
  itemChange: 1202,
  recharged: 1210,
  privilegeCards: 1211,
  privilegeItems: 1212,
  itemTimes: 1220,
  limitedPackage: 1230,
  chainPackage: 1231,
  buyCounts: 1232,
  otherAttributes: 1250,

  // tasks
  task: 1000,

  // activities
  activities: 1700,
  activity: 1701,
  activityDrop: 1702,
  activityRank: 1703,
  activityEnds: 1704,
  boardMove: 1750,
  boardFate: 1751,
  knifeInfo: 1755,
  knifeWin: 1756,
  treasureCounts: 1760,
  treasureRecord: 1761,
  treasureRank: 1762,
  treasureResult: 1763,
  multiGift: 1770,
  gourdDraw: 1775,
  vortexWinners: 1780,
  bottleSalvaged: 1781,
  bottleContent: 1782,
  mistDraw: 1785,
  eggsSummon: 1790,
  eggsRefresh: 1791,
  linkageDraw: 1795,
  newYearDraw: 1796,
  snowmanDraw: 1797,
  grassReward: 12000,
  boxDrawReward: 12010,
  fishKingRank: 120100,

  // maps
  mapEntered: 1400,
  mapPlayerEnters: 1401,
  mapPlayerLeaves: 1402,
  mapPlayerMoves: 1403,
  mapPlayerRoadPath: 1404,
  mapPlayerFlies: 1405,
  mapPlayerEmoji: 1410,
  mapPlayerUpdate: 1411,
  mapPlayerStatus: 1412,
  mapPlayerHangUp: 1413,
  mapPlayerHidden: 1414,
  mapPlayerKills: 1415,
  mapPlayerSpeed: 1416,

  // dungeon
  dungeonInfo: 4800,
  dungeonStatus: 4801,
  dungeonFloor: 4804,
  dungeonFloorChange: 4810,
  dungeonBoss: 4820,
  dungeonBossSettle: 4821,
  dungeonBosses: 4822,
  dungeonBossDead: 4823,
  dungeonBossHp: 4824,
  dungeonFight: 4830,
  dungeonFightEnd: 4831,
  dungeonReborn: 4832,
  dungeonDuel: 4833,
  dungeonTasks: 4850,
  dungeonBox: 4870,
  dungeonBoxReward: 4871,
  dungeonCatch: 4880,
  dungeonCatchEnd: 4881,
  dungeonSoulBoss: 4882,

  // arenas
  arenaInfo: 2600,
  arenaChange: 2601,
  arenaLog: 2602,
  arenaPlayer: 2603,
  crossArenaInfo: 5000,
  crossArenaChange: 5001,
  crossArenaLog: 5002,
  crossArenaPlayer: 5003,

  // towers
  climbingTower: 3700,
  climbingTowerChange: 3701,

  // ladders
  topCombat: 64660,
  topCombatLog: 64661,
  topCombatPlace: 64662,
  topCombatList: 64663,

  otherOpenBox: 2150,
  otherOpenSpeedUp: 2160,

  // talk
  chatHistory: 1600,
  chatLine: 1601,

  fightReplay: 2300,
  inviteInfo: 11001,

  // guild
  guild: 1500,
  guildApplicant: 1501,
  guildLeft: 1502,
  guildLeader: 1503,
  guildOwn: 1504,
  guildExp: 1505,
  guildRecords: 1506,
  guildRecord: 1507,
  guildPoints: 1508,
  guildAssistChange: 1509,
  guildIdentity: 1510,
  guildDonated: 1511,
  guildBlessing: 1512,
  guildBoss: 1513,
  guildBossChange: 1514,
  guildNoticeChange: 1515,
  guildSettings: 1516,
  guildLandFight: 1517,
  guildTempleBuff: 1518,
  guildExchanges: 1519,
  guildExchangeNew: 1520,
  guildExchangeGone: 1521,

  // guild battle
  guildBattle: 1550,
  guildBattleLog: 1551,

  // auction
  auctionInfo: 5100,
  auctionRecord: 5101,
  auctionOnShelf: 5102,
  auctionOffShelf: 5103,
  auctionChanges: 5104,
  auctionOwn: 5105,

  // letters
  mails: 1100,
  mailChange: 1101,
  mailNew: 1102,
  mailGone: 1103,

  // growth and appearance
  formation: 3000,
  kungfuSequence: 3100,
  spirit: 3600,
  pets: 64240,
  petSouls: 6900,
  petSoulChange: 6901,
  petSoulSent: 6902,
  petSoulWishes: 6903,
  gems: 3900,
  gem: 3901,
  fate: 64380,
  mountInfo: 3200,
  mounts: 3201,
  mountBonds: 3202,
  bloodlines: 4700,
  bloodlineInfo: 4701,
  curios: 5200,
  curioGained: 5201,
  valhalla: 4100,
  valhallaChange: 4101,
  templeTask: 5402,
  templeFirework: 5404,
  templeArena: 5410,
  templePart: 5450,
  templeParts: 5451,
  templeInfo: 5452,
  templeInfos: 5453,
  templeInGame: 65_100,
  rebornInfo: 5500,
  hubGames: 5600,

  // horse race
  horseRaceInfo: 7200,
  horseRaceEntered: 7201,
  horseRaceLeft: 7202,
  horseRaceReady: 7203,
  horseRaceStatus: 7204,
  horseRaceEvent: 7205,
  horseRaceEmoji: 7207,
  horseRaceMode: 7208,
  horseRaceClosed: 7209,
  horseRaceWatcher: 7210,
  horseRaceMoved: 7211,
  horseRaceWatcherLeft: 7212,
  horseRaceCheer: 7213,
  horseRaceWatched: 7214,
  horseRaceChosen: 7215,
  teamFight: 6100,
  doubleTower: 4500,
  doubleTowerLog: 4501,
  boards: 6800,
  links: 6801,
  errands: 6802,
  elves: 6000,
  elfChange: 6001,
  artifacts: 3500,
  orbs: 6400,
  orbChange: 6401,
  alchemyLevel: 2500,
  alchemyEvent: 120010,
  alchemyChests: 120020,
  fashions: 1800,
  fashionWorn: 1801,
  fashionEmojis: 1802,
  glory: 6600,
  gloryTotal: 6601,
  gloryAchievement: 6602,
  gloryRecord: 6603,

  // farm
  land: 2400,
  landBlock: 2401,
  landLevel: 2402,
  landLog: 2403,
  landEnemies: 2404,
  landFightLog: 2405,
  landRobResult: 2406,
  landBuildings: 2407,
  landCache: 2408,
  landMice: 65200,

  // homeland
  home: 6700,
  homeCollects: 6701,
  homeLiked: 6710,
  homeMessageNew: 6711,
  homeMessageGone: 6712,
  homeExchanged: 6713,
  homeVisitors: 6714,
  homeMap: 6720,
  homeMapCame: 6721,
  homeMapLeft: 6722,
  homeMapMove: 6723,

  // mine
  mine: 2800,

  // fishing
  rod: 4010,
  raft: 4011,
  fishOrders: 4020,
  fishMap: 4050,
  fishMapCame: 4051,
  fishMapLeft: 4052,
  fishMapEmoji: 4053,
  fishMapCast: 4060,
  fishMapRod: 4061,
  fishMapBait: 4062,
  fishMapRaft: 4063,
} as const;

/** Messages to the account server. */
export const HttpId = {
  chargeOrder: 2562,
  params: 2565,
  record: 2566,
  chargeError: 2570,
  randomAccount: 2817,
  register: 2818,
  deleteAccount: 2819,
  login: 2820,
  phoneCode: 2827,
  bindPhone: 2829,
  unbindPhone: 2831,
  realName: 2832,
  checkText: 2837,
  receipt: 2945,
  decodeData: 2949,
  consumeCoupon: 2960,
  giftPack: 2961,
  serverPages: 3073,
  serversOfPage: 3074,
  latestServer: 3075,
  servers: 3076,
  questionnaire: 3089,
} as const;

/**
 * Derived from the table, so a new entry in RequestId extends this union without further work, and
 * a misspelled name is an error at compile time. A name needs no declaration in Requests to be
 * valid here; the types below fall back to a loose type for it.
 */
export type RequestName = keyof typeof RequestId;
/**
 * Kept apart from RequestName because the two tables overlap in names as well as ids.
 * `topArenaRank`, for example, is 6214 as a request and 6201 as a push, so a name has a definite
 * id only together with its direction.
 */
export type PushName = keyof typeof PushId;
/**
 * HttpLogic uses these names to index Posts, so an entry added to HttpId also needs a declaration
 * there or the code does not compile. Unlike requests to the game server, these messages have no
 * loose fallback type.
 */
export type HttpName = keyof typeof HttpId;

/**
 * The fields and replies of all requests. Only those of the session are declared here; each feature declares its own in its `messages.ts`,
 * for client and local server together: `readMail(fields: { id: number }): { result: number }`. Undeclared requests have the type `any`.
 */
export interface Requests {
  /** Identifies the player with account and session, and sends information about server, device and host. */
  checkAccount(fields: {
    /**
     * The account's number, which the login answer calls `userId`. The lower-case spelling belongs
     * to this message: fields travel under their names, so client and server have to change it
     * together.
     */
    userid: number;
    /**
     * The token from the answer to the login. It ties the two servers together: the account server
     * issues it over HTTP, and the game server accepts or refuses the connection by it. With an
     * invalid token the connection ends in `SocketState.Closed`, as the play test checks.
     */
    userToken: string;
    /**
     * A number in lower-case spelling, like `userid`; messages to the account server call the same
     * kind of value `serverId`.
     */
    serverid: number;
    /** Whether the client supports packets with several messages. */
    batchMsgEnabled: boolean;
    /**
     * Lets the client add further facts without declaring them. The price is that the compiler
     * does not notice a misspelled extra name. The four fields above stay required and keep their
     * types, and a reader of any other field gets `unknown` and has to check it first.
     */
    [fact: string]: unknown;
  }): AcceptedPlayer | { result: Exclude<EntryResult, EntryResult.Accepted> };
  /** `clientInterval` is the time in ms that has passed on the device since the last answer. `kick`: the client must disconnect. */
  speedCheck(fields: { clientInterval: number }): { kick: boolean };
  /** A command from the game masters' console. */
  gmLine(fields: { cmd: string }): object;
}
/** The content of all pushes, by name. */
export interface Pushes {
  /** `serverRunDay` is 1 on the opening day. */
  serverTime: { serverRunDay: number; timeMS: number };
  /** The same account was logged in elsewhere. */
  accountReplaced: object;
}

/** The result of `checkAccount`. */
export enum EntryResult {
  /**
   * Must stay 0, since other answers also use `result` 0 for success, such as the one to a change
   * of name. It is the one falsy member, so a plain truth test on `result` separates refusals from
   * acceptance. The numbers of this enum travel between client and server, so renumbering a member
   * on one side would change the meaning of answers.
   */
  Accepted = 0,
  /** The session is invalid or has expired. */
  Unknown = 1,
  /**
   * A refusal, so the answer has `result` and none of the player's fields. Not to be confused with
   * `SocketState.Closed`, which is a state of the client's connection and not an answer of the
   * server.
   */
  Closed = 2,
  /** A minor outside the allowed hours. */
  NotNow = 3,
  /**
   * The number is written out because 4 and 5 have no member. Without it, the enum would continue
   * after `NotNow` and give this member the value 4, which would no longer match the number in the
   * protocol.
   */
  Full = 6,
}

/**
 * One half of the union that `checkAccount` returns; the other half holds nothing but a refusal
 * code. The compiler therefore allows access to the player's fields only after `result` has been
 * compared with `EntryResult.Accepted`.
 */
export interface AcceptedPlayer {
  /**
   * The type is this single member and not the whole enum. That makes `result` the mark by which
   * the compiler tells the two halves of the union apart; with the type `EntryResult` a comparison
   * would no longer exclude the refusals.
   */
  result: EntryResult.Accepted;
  /**
   * A text, whereas the account's `userid` in the request is a number. The two identify different
   * things, a player on the game server and an account, and cannot stand in for each other.
   */
  playerId: string;
  /**
   * A boolean from the game server. The login answer has a similar field, `newReg`, but that one
   * is a number from the account server, which keepLogin() turns into `UserInfo.isNewReg`.
   */
  newCreated: boolean;
  createTime: number;
  /**
   * The name at the time of entry. The request `hostName` can change it during the session, and
   * its answer then carries the new name, so a copy taken from here can become outdated.
   */
  name: string;
  level: number;
}

// biome-ignore-start lint/suspicious/noExplicitAny: undeclared messages may hold anything
type RequestOf<Id> = Id extends RequestName ? (Id extends keyof Requests ? Requests[Id] : (fields: any) => any) : never;
/**
 * Turns the table of names into one of ids by renaming each key: `checkAccount`, `speedCheck` and
 * `gmLine` become 1, 11 and 100. This works only because RequestId is declared `as const`;
 * otherwise each id would have the type `number` and the entries could not be told apart. Requests
 * that a feature adds to the interface appear here by themselves, but their names must exist in
 * RequestId. Two declared names with the same id would fall together into one entry.
 */
type RequestsById = { [Name in keyof Requests as (typeof RequestId)[Name]]: Requests[Name] };
/**
 * The same step for pushes: `serverTime` becomes 6 and `accountReplaced` becomes 8. It has to be a
 * separate table because ids are unique only within one direction. 100, for example, is the
 * request `gmLine` but the push `giftBagResult`, and a common table would mix their contents.
 */
type PushesById = { [Name in keyof Pushes as (typeof PushId)[Name]]: Pushes[Name] };
/**
 * Finds the signature for an id, the common basis of FieldsOf and ReplyOf. For 11 it is that of
 * `speedCheck`. For 22 there is no declaration here, so the result is a function from `any` to
 * `any`, and a call such as `Rpc(22, { name })` is accepted unchecked until a feature declares
 * `hostName`. An id known merely as `number` also ends in this loose case, because it is not one
 * of the literal keys.
 */
type Asked<Id> = Id extends keyof RequestsById ? RequestsById[Id] : (fields: any) => any;

/** The fields and the reply of a request, by its id. */
export type FieldsOf<Id> = Asked<Id> extends (fields: infer Fields) => unknown ? Fields : never;
/**
 * For 11 this gives `{ kick: boolean }`, for 1 the union of AcceptedPlayer and the refusals, and
 * for an undeclared id `any`. The parameter is written as `never` because parameters are compared
 * in the opposite direction: `never` fits every field type, so each signature with one parameter
 * matches and its reply can be inferred. With `unknown` in its place, a signature with specific
 * fields might not match under strict checking.
 */
export type ReplyOf<Id> = Asked<Id> extends (fields: never) => infer Reply ? Reply : never;
/** The content of a push, by its id. */
export type PushOf<Id> = Id extends keyof PushesById ? PushesById[Id] : any;

/** The fields of a request as the server receives them: the names are known, but the values are unchecked. */
export type UncheckedFields<Name extends RequestName> = Name extends keyof Requests
  ? { readonly [Field in keyof Parameters<RequestOf<Name>>[0]]?: unknown }
  : { readonly [field: string]: unknown };
/**
 * The reply by name instead of by id. For an undeclared request it is `object` and not `any` as in
 * ReplyOf: any set of fields can be given as an answer, but a number or a text cannot, and the
 * fields cannot be read without a further check. `Answer<'speedCheck'>` is `{ kick: boolean }`, so
 * there a missing `kick` is a compile error. The type of the same name in HttpLogic is unrelated;
 * it is a promise for an answer of the account server.
 */
export type Answer<Name extends RequestName> = Name extends keyof Requests ? ReturnType<RequestOf<Name>> : object;
/**
 * The content of a push by name, the counterpart of PushOf, which goes by id. `Told<'serverTime'>`
 * requires both `serverRunDay` and `timeMS`, while a push without a declaration may be any object.
 * Declaring a push in Pushes therefore tightens both types at once: this one from `object`, and
 * PushOf from `any`.
 */
export type Told<Name extends PushName> = Name extends keyof Pushes ? Pushes[Name] : object;
// biome-ignore-end lint/suspicious/noExplicitAny: see above
