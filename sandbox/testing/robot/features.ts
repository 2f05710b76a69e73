import type { Feature } from './Feature';

// Everything that players do for a while. The features of a group are played one after the other, by level, with the same player.

type Features = Record<string, Feature>;

/** Console line for equipment that wins every fight, so that the robot reaches the top ranks. */
const INVINCIBLE = 'dress 600 7';

/** Jade, and other goods by their ids. */
const goods = (...list: readonly (readonly [id: number, count: number])[]): string[] => [
  'give 1 10000',
  ...list.map(([id, count]) => `give ${id} ${count}`),
];

/** The character, his boxes and equipment. */
const role: Features = {
  story: { level: 1, path: [], likes: /^MainTaskLayer|touchGroup1/, spares: /InvestGame/ },
  boxes: {
    level: 3,
    path: [],
    likes: /touchGroup1|autoBtn|startButton/,
    spares: /^(?!BoxLayer|AutoOpen|Equip|WarnWin)/,
  },
  boxLevel: { level: 4, path: ['宝箱'], daily: ['tasks box', ...goods([2, 90_000_000], [6, 2000])] },
  wings: {
    level: 6,
    path: ['羽翼'],
    daily: goods([7, 20_000], [8, 500], [89, 50]),
    spares: /btnFashion/,
    idle: /formationList|已满级/,
  },
  profile: { level: 7, path: ['headGroup'], daily: goods(), spares: /InvestGame|换区|设置/, idle: /formationList/ },
  companions: {
    level: 9,
    path: ['灵伴'],
    daily: goods([60, 20_000], [61, 500]),
    spares: /btnFashion/,
    idle: /spiritList|已满级/,
  },
  wardrobe: {
    level: 12,
    path: ['headGroup', '形象'],
    supplies: ['give 28301 1'],
    daily: goods([800, 5], [118, 50], [801, 50]),
    // The robot does not see which colour is chosen.
    idle: /SuitColorItem/,
  },
  enchantments: {
    level: 13,
    path: ['羽翼', '铭刻'],
    daily: goods([89, 200], [2, 90_000]),
    idle: /formationList/,
    isRare: true,
  },
  talents: {
    level: 18,
    path: ['headGroup', '天赋'],
    daily: goods([99, 5], [64, 2], [106, 1]),
    spares: /InvestGame/,
    idle: /chosen/,
  },
  bosses: {
    level: 20,
    path: ['summonBossBtn'],
    supplies: ['story 12'],
    daily: goods([6, 300]),
    likes: /SummonMapBoss|touchGroup1|autoBtn|startButton/,
    isRare: true,
  },
  realm: {
    level: 95,
    path: ['境界'],
    supplies: ['stage 12'],
    logsIn: true,
    daily: ['tasks realm', ...goods([3, 50_000_000], [8001, 20], [8002, 20])],
    spares: /kungfuBtn|talentBtn/,
  },
};

/** Shops, mail, tasks and settings. */
const daily: Features = {
  mail: {
    level: 3,
    path: ['邮件'],
    supplies: ['letter gift 1 5', 'letter gift 2 5', 'letter news'],
    likes: /deleceReadBtn/,
  },
  bag: {
    level: 10,
    path: ['行囊'],
    daily: [227, 5041, 5042, 5043, 5044, 5061, 5062, 5063].map((id) => `give ${id} 20`),
  },
  selling: {
    level: 10,
    path: ['行囊'],
    daily: ['give 5012 5'],
    likes: /BagViewItem|ItemTipsView.sellBtn|^CommonSell/,
    isRare: true,
  },
  tasks: { level: 10, path: ['活动', '每日任务'] },
  shop: { level: 11, path: ['活动', '商城'] },
  settings: { level: 12, path: ['headGroup', '设置'], spares: /开阔|powerSaving/, idle: /mode2Box/ },
  /** With the privileges of a paying player. */
  paidSettings: {
    level: 12,
    path: ['headGroup', '设置'],
    supplies: ['rechargeself 2000001'],
    logsIn: true,
    likes: /autoChatInfoBox/,
    spares: /^(?!SettingView.autoChat)/,
    isRare: true,
  },
  giftCodes: { level: 15, path: ['headGroup', '兑换码'], isRare: true },
  birthday: { level: 15, path: ['headGroup', '生日'], isRare: true },
  calendar: { level: 15, path: ['活动', '日历'], isRare: true },
  review: { level: 15, path: ['活动', '好评有礼'], ends: true, isRare: true },
  presets: { level: 15, path: ['方案'], spares: /RoleButtonGroup|talentBtn/ },
  chat: { level: 16, path: ['chatGroup'], likes: /^Chat/, idle: /playerName/ },
  gifts: { level: 17, path: ['首充'], supplies: ['rechargeself 11000006'] },
  cards: { level: 18, path: ['特惠'], supplies: ['rechargeself 11000001', 'rechargeself 11000002'] },
  auction: {
    level: 24,
    path: ['活动', '拍卖行'],
    supplies: ['later 3', 'give 16411 9', 'give 16611 3'],
    daily: ['artifact 16511 20', 'artifact 16611 20 2', ...goods([1001, 2000], [113, 3])],
    spares: /record(Group|Lab)|descLab|nameLab|cardBtn/,
  },
  /** In the afternoon, when bids are possible. */
  bids: {
    level: 25,
    path: ['活动', '拍卖行'],
    daily: ['later 4', ...goods([1001, 9000])],
    likes: /(bid|fixed|claim|all)Btn/,
    spares: /descLab|nameLab/,
    isRare: true,
  },
};

/** Mostly with the first goods of better quality, so that the highest levels can be reached. */
const growth: Features = {
  kungfu: {
    level: 10,
    path: ['境界', '武学'],
    daily: goods([5, 20_000], [11, 3]),
    spares: /wingsBtn|lookBtn/,
    drags: [/^KungfuSkillCell/, /^KungfuSkillCell/],
  },
  artifacts: {
    level: 11,
    path: ['法宝'],
    supplies: ['give 16411 3', 'give 16611 2', 'give 16711 2'],
    daily: goods([52, 50_000], [53, 20], [54, 50], [192, 50], [193, 20]),
    likes: /forgeBtn|quenchBtn/,
    spares: /mineBtn|WindowTabBarItem 宝珠/,
    idle: /slot\d/,
  },
  /** With an artifact of many stars, at a level at which it can be quenched. */
  quenching: {
    level: 35,
    path: ['法宝'],
    supplies: ['artifact 16711 40 5'],
    daily: goods([52, 50_000], [53, 20], [54, 50], [192, 50], [193, 20]),
    likes: /quench|refresh|element/i,
    spares: /mineBtn|WindowTabBarItem 宝珠/,
    idle: /slot\d/,
    isRare: true,
  },
  pets: {
    level: 12,
    path: ['灵宠'],
    supplies: ['give 25071 2', 'give 25073 1'],
    daily: goods([24, 50], [25, 50], [36, 50_000], [37, 100], [162, 40]),
    drags: [/PetMainComposeItem/, /PetMain(Compose|Equip)Item|equipItem/],
    spares: /btnPetSoul/,
    // Only equal pets merge.
    idle: /PetMainComposeItem on/,
  },
  mounts: { level: 13, path: ['坐骑'], daily: goods([20, 20_000], [21, 100]), spares: /btn(Fashion|Card|Lock)/ },
  elves: {
    level: 19,
    path: ['妖灵'],
    // More pieces than one elf can use.
    supplies: ['give 157103 9000'],
    daily: goods([173, 100], [174, 2000], [175, 300]),
    likes: /upBtn|starBtn/,
  },
  curios: {
    level: 21,
    path: ['秘宝', '淘宝街'],
    supplies: ['give 135301 9000'],
    daily: goods([128, 300], [129, 30]),
    likes: /house1|CuriosShopPanel.buyBtn/,
  },
  bloodlines: {
    level: 22,
    path: ['血脉'],
    supplies: [28_052, 28_063, 28_071, 28_094].map((id) => `give ${id} 2`),
    daily: goods([28_042, 12], [28_053, 12], [92, 5000], [213, 3]),
    likes: /refineBtn|specialBtn|SpecialRefining|RefiningPanel.backBtn|fillBtn/,
  },
  fusion: {
    level: 22,
    path: ['血脉', '融合'],
    daily: goods([28_042, 12], [28_053, 12], [28_094, 9]),
    likes: /^BloodlineItemIcon|fillBtn|composeBtn|swapBtn/,
    isRare: true,
  },
  alchemy: {
    level: 23,
    path: ['洞府', 'alchemyItem'],
    supplies: ['stage 14'],
    logsIn: true,
    daily: goods([5081, 300], [5082, 200], [5083, 100], [5084, 50], [5062, 300], [41, 5000]),
  },
  /** The last level of alchemy, and what is made there. */
  lastAlchemy: {
    level: 24,
    path: ['洞府', 'alchemyItem'],
    supplies: ['stage 14', 'alchemy 14'],
    logsIn: true,
    daily: goods([5081, 300], [5082, 200], [5083, 100], [5084, 50]),
    likes: /actionBtn|alchemyBtn/,
  },
  petSouls: {
    level: 26,
    path: ['灵宠', '宠魂'],
    supplies: ['give 64042 1', 'rechargeself 11000021'],
    daily: goods([64_042, 3], [64_053, 3], [261, 500], ...[1, 2, 3, 4, 5].map((kind) => [27_000 + kind, 30] as const)),
    likes: /WashPanel.washBtn|starUpBtn|oneKeyBtn/,
  },
  gems: {
    level: 28,
    path: ['宝石'],
    daily: goods([18_101, 18], [18_202, 18], [18_304, 18], [18_106, 9], [18_206, 9], [62, 5000], [63, 50]),
    likes: /Gem\w*(Compose|Exchange)Panel\.(compose|exchange)Btn|GemBag.rightBtn/,
    spares: /talentBtn/,
    drags: [/GemFieldCell \d/, /FateGemPanel.board/],
    idle: /FateGemPanel.board/,
  },
  orbs: {
    level: 38,
    path: ['法宝', '宝珠'],
    supplies: ['orb 32015 6 10 1', 'orb 32025 3 0 2', 'orb 32035 3 0 3'],
    drags: [/ArtifactOrbSlotItem/, /ArtifactOrbSlotItem/],
    daily: goods([200, 200], [199, 2000], [205, 20_000], [206, 500]),
    spares: /WindowTabBarItem (提升|锻造)/,
    idle: /sceneGroup/,
  },
};

/** Members in front of the hall, and the podium, whose guilds also have rows. */
const MEMBERS = /AllianceGuest|AllianceRankView\.(first|second|third)/;

const guild: Features = {
  guild: {
    level: 20,
    path: ['仙盟'],
    supplies: ['give 1 2000'],
    spares: MEMBERS,
    likes: /AssistItem.helpBtn/,
  },
  guildChat: { level: 20, path: ['仙盟', 'chatItem'], likes: /^Chat/, idle: /playerName/ },
  leaving: { level: 21, path: ['仙盟', 'hallItem', '管理', '退出仙盟'], ends: true },
  founding: {
    level: 22,
    path: ['仙盟', '创建仙盟'],
    supplies: ['give 1 2000'],
    spares: MEMBERS,
    ends: true,
  },
  // A new guild each morning, because the player may pass on the leadership.
  ownGuild: {
    level: 23,
    path: ['仙盟', 'hallItem'],
    supplies: ['guild 云游'],
    daily: ['guild 云游', 'give 1 500'],
    spares: MEMBERS,
  },
  /** The last level of a guild. */
  lastGuildLevel: {
    level: 23,
    path: ['仙盟', 'cardGroup'],
    supplies: ['guild 山海 9'],
    daily: ['give 1 500', 'give 2 9000'],
    likes: /DonateView.donateBtn/,
    spares: MEMBERS,
  },
  guildNotice: { level: 23, path: ['仙盟', 'hallItem', 'noticeGroup'], supplies: ['guild 云游'], spares: MEMBERS },
  /** Calls for help, which a speech bubble on the main screen announces. */
  guildCalls: {
    level: 23,
    path: [],
    supplies: ['guild 云游'],
    daily: ['later 3'],
    spares: /^(?!Component 求助)/,
    isRare: true,
  },
  /** When the others have blessed the guild. */
  guildEvening: {
    level: 23,
    path: ['仙盟'],
    supplies: ['guild 云游'],
    daily: ['later 10', 'templeBuff 2'],
    likes: /blessItem|buffGroup|claimBtn|EntrancePanel.rankBtn/,
    spares: MEMBERS,
    isRare: true,
  },
  boxHelp: {
    level: 23,
    path: ['宝箱'],
    supplies: ['guild 云游'],
    daily: goods([2, 90_000_000]),
    likes: /HelpSkip/,
    isRare: true,
  },
  guildBattle: {
    level: 24,
    path: ['仙盟', 'guileBattleItem'],
    supplies: ['guild 云游', 'dress 60 5', 'guildBattle 2'],
  },
  guildSeason: { level: 25, path: ['仙盟', 'guileBattleItem'], supplies: ['guildBattle 4'] },
};

/** Arenas and ladders. */
const arenas: Features = {
  swordParadise: { level: 14, path: ['秘境', 'fbmenu_banner_mlrq'] },
  arena: { level: 15, path: ['秘境', 'fbmenu_banner_wdh'], daily: ['give 10 20'] },
  ladder: {
    level: 25,
    path: ['秘境', 'fbmenu_banner_dytt'],
    supplies: [INVINCIBLE],
    daily: ['ladder 40', 'give 88 40'],
    spares: /figureGroup|infoGroup/,
  },
  crossArena: { level: 33, path: ['秘境', 'fbmenu_banner_dfwdh2'], daily: ['give 110 20'] },
  // The tournament begins on a Monday, and its last rounds are on Friday and Saturday.
  topArena: {
    level: 36,
    path: ['活动', '巅峰竞技'],
    supplies: ['toparena 1', INVINCIBLE, 'audition 100'],
    daily: ['give 180 20', 'give 181 2000', 'give 182 500', 'give 1 300'],
    likes: /TopArenaGuessCell /,
    spares: /figureGroup|infoGroup|hero_/,
    idle: /TrackRow/,
  },
  /** Fixes his strength before the race for which he has qualified. */
  topArenaRace: {
    level: 36,
    path: ['活动', '巅峰竞技'],
    supplies: ['toparena 1', INVINCIBLE, 'audition 3', 'toparena 2'],
    likes: /btnLockAttr|btnCallBack|share/,
    spares: /figureGroup|infoGroup|hero_/,
    idle: /TrackRow/,
    isRare: true,
  },
  topArenaBets: {
    level: 36,
    path: ['活动', '巅峰竞技'],
    daily: ['toparena 3', 'give 182 500'],
    likes: /TopArena(GuessCell|MainTabItem) /,
    idle: /TrackRow|hero_/,
    isRare: true,
  },
  topArenaChampions: {
    level: 36,
    path: ['活动', '巅峰竞技'],
    daily: ['toparena 6'],
    idle: /TrackRow/,
    isRare: true,
  },
};

/** Chapters, dungeon and towers. */
const towers: Features = {
  chapters: { level: 3, path: ['闯关'], supplies: ['story 10', 'stage 2 30000'] },
  demonTower: { level: 5, path: ['秘境', 'fbmenu_banner_ywsl'], supplies: ['stage 17 3000'], logsIn: true },
  dungeon: {
    level: 18,
    path: ['秘境', 'fbmenu_banner_jjgc'],
    walk: 15,
    spares: /cancelBtn|btnHideEye|settingBtn/,
    likes: /fightBtn|clickGr|openBtn|taskComp|btnReceive|RewardTaskItem.btnTrack|btnRoll/,
    supplies: ['stage 17 300'],
    // The ranking changes only after a fight.
    idle: /BossRankView.btnRefresh/,
  },
  /** With keys, stars and dew for a guilty player. */
  dungeonGoods: {
    level: 21,
    path: ['秘境', 'fbmenu_banner_jjgc'],
    walk: 15,
    supplies: ['sin 80'],
    daily: ['sin 80', ...goods([94, 90], [96, 900], [97, 20], [98, 20], [9_620_001, 20])],
    spares: /cancelBtn|btnHideEye|settingBtn/,
    likes: /pkValGr|refresh|^DungeonBoss|useBtn|bossBtn/i,
    // The ranking may have stayed the same.
    idle: /BossRankView.btnRefresh/,
    isRare: true,
  },
  climbingTower: { level: 20, path: ['秘境', 'fbmenu_banner_xtbd'], supplies: ['stage 17 3000'], likes: /startBtn/ },
  autoClimbing: {
    level: 36,
    path: ['秘境', 'fbmenu_banner_xtbd'],
    supplies: ['stage 17 3000'],
    likes: /AutoPanel|autoBtn/,
    isRare: true,
  },
  dungeonDepths: {
    level: 29,
    path: ['秘境', 'fbmenu_banner_jjgc', '传送', '沉魂渊', '前往'],
    walk: 15,
    spares: /cancelBtn/,
  },
};

/** What prepares a team fight. */
const TEAM = /ShopPanel.startBtn|ShopHeroCell|HallengeBtn|WarnWin.sureBtn/;

/** Places for heroes and skills that are empty or locked, and heroes who are already in their place. */
const NO_PLACE = /Valhalla(PickSlotItem|SkillSlot) "(#级.*解锁)?"|ValhallaPick\w+ on/;

/** Valhalla, team fight and double tower. */
const heroes: Features = {
  valhalla: {
    level: 32,
    path: ['英灵'],
    supplies: ['give 126901 40'],
    daily: goods([2, 3000], [73, 800], [80, 20], [81, 10], [82, 10], [207, 10], [208, 200], [209, 50]),
    drags: [/ValhallaPick(ListItem|SlotItem)|ValhallaSkillItem/, /ValhallaPickSlotItem|ValhallaSkillSlot/],
    idle: NO_PLACE,
  },
  /** Heroes shortly before their promotion, and before their last star and level. */
  lastHeroLevels: {
    level: 37,
    path: ['英灵'],
    supplies: ['hero 126171 73 5', 'hero 126191 88 4', 'hero 126271 23 4'],
    daily: goods([73, 3000], [208, 200], [207, 20], [209, 50], [126_171, 4], [126_271, 2]),
    likes: /ValhallaPickSlotItem|levelUpBtn|starUpBtn|promoteBtn|autoBtn/,
    spares: /WindowTabBarItem|btn(HandBook|Exchange|DoubleTower|Decompose|AllTakeOff)|resetBtn|lockBtn/,
    idle: NO_PLACE,
  },
  teamFight: {
    level: 34,
    path: ['秘境', 'fbmenu_banner_dffs'],
    likes: TEAM,
    spares: /lockBtn|TeamFightShopPanel.buyBtn/,
    // Fighters are exchanged, or sold above the offers.
    drags: [/TeamFightBagPanel\w+(Cell|Icon)|ShopBottomHeroCell/, /TeamFightBagPanel\w+(Cell|Icon)|FightShopHeroCell/],
    idle: /Cell on/,
  },
  lastTeamFights: {
    level: 40,
    path: ['秘境', 'fbmenu_banner_dffs'],
    daily: ['teamfight 8'],
    likes: TEAM,
    spares: /lockBtn|TeamFightShopPanel.buyBtn/,
  },
  rebirth: {
    level: 38,
    path: ['小游戏', 'minigame_bt_lunhuimijing'],
    supplies: ['rechargeself 11000001 1'],
    likes: /RebornSim.*(TalentItem|confirmBtn|randomBtn|tourBtn|Choice|Breakthrough)/,
  },
  /** The last chapter. Each lost life leaves more talent points to the next one. */
  lastRebirths: {
    level: 42,
    path: ['小游戏', 'minigame_bt_lunhuimijing'],
    supplies: ['rechargeself 11000001 1', 'rebirth 6'],
    daily: ['give 137 50'],
    likes:
      /RebornSim(TalentItem|\w+\.(confirmBtn|randomBtn|tourBtn|expelBtn))|RebornSim.*Breakthrough|Choice|RebornEntranceView.rewardBtn|RewardItem.getBtn/,
    spares: /TinyTalentItem|checkBtn|rebornIconItem|attrList|elementPanel|endGameBtn/,
  },
  doubleTower: {
    level: 39,
    path: ['秘境', 'fbmenu_banner_lzzd'],
    supplies: ['rechargeself 11000001 1', 'heroes 300', 'doubletower'],
    likes: /matchBtn|MainPanel.rankBtn|battleBtn/,
    drags: [/DoubleTowerBagHeroCell/, /DoubleTowerBagHeroCell/],
    idle: /Cell on/,
  },
  // Just below the highest rank.
  topDoubleTower: {
    level: 41,
    path: ['秘境', 'fbmenu_banner_lzzd'],
    daily: ['heroes 300', 'doubletower 18'],
    likes: /matchBtn|MainPanel.r(ank|eward)Btn|battleBtn|receiveBtn/,
  },
  boards: {
    level: 45,
    path: ['英灵', '灵阵'],
    supplies: ['boards 3 20', 'heroes 40'],
    daily: ['boards 6 12', 'give 2 5000', 'give 228 200', 'give 229 900', 'give 230 50', 'give 266 20'],
    likes: /Formation\w+\.btn(Auto|Compose|PanelSwitch|Make|Dispatch|Quench|Transform)/,
    drags: [/FormationMovebleItem/, /FormationMainView.boardGroup/],
    spares: /WindowTabBarItem (上阵|召唤|技能)/,
  },
  /** All boards with links of the highest level, and knots just below the highest quality. */
  lastBoards: {
    level: 46,
    path: ['英灵', '灵阵'],
    supplies: ['give 265 1'],
    daily: ['boards 10 40 6', 'give 228 9000', 'give 229 9000'],
    likes: /GradeTab|btnAutoPlace|btnPanelSwitch|btnRetain|KnotPanel.btnAuto|qualityCheckBox|startButton/,
    watches: /startButton/,
    spares:
      /WindowTabBarItem (上阵|召唤|技能)|btn(Make|Lock|Switch|EntryShow)( |$)|skillShow|(match|special|attrValue|overtakeAttr)CheckBox/,
  },
};

/** A player in the rivals' land. */
const rivals: Feature = {
  level: 42,
  path: ['活动', '仙域争锋'],
  daily: ['give 310 20', 'give 1 500'],
  walk: 5,
  field: /CrossRivalMainView/,
  spares: /ruleBtn|flagInfo/,
  likes:
    /TransferView\.(mapTouch|goBtn)|clickGr|infoBtn|fightBtn|采集|抢夺|攻打|夺取|canlcelBtn|停手|BattleItem|rebornBtn/,
};

/** The rivals' land and the island war. */
const wars: Features = {
  // With the marches, a long day lasts as long as a war.
  island: {
    level: 40,
    path: ['活动', '海岛争夺'],
    daily: ['island 2', 'give 1 1000'],
    walk: 10,
    field: /IslandMapPanel/,
    likes: /(interaction|move|battle)Btn 进攻|ExQueue.closeBtn|replenishBtn|forceReturnBtn/,
    // The map may already show the player's place.
    idle: /IslandRankPanel|myselfPosBtn/,
  },
  /** Orders to the camp, and marches with other players. */
  islandOrders: {
    level: 40,
    path: ['活动', '海岛争夺'],
    daily: ['island 2', 'give 1 1000', 'give 187 50', 'give 301 20'],
    likes: /\.(camp|follow)Btn|ExQueue.closeBtn|btnEnd|^Island(Camp|Choose|Follow)|WindowTabBarItem/,
    // Monsters have no details.
    idle: /myselfPosBtn|playerIcon/,
    isRare: true,
  },
  // The war ends while the map is open.
  islandResults: {
    level: 41,
    path: ['活动', '海岛争夺'],
    supplies: ['island 2'],
    daily: ['island 3'],
    idle: /IslandRankPanel|myselfPosBtn/,
  },
  // The cores are attacked during the day, the flag in the evening.
  rivalCores: { ...rivals, level: 42, supplies: ['rivals 2', INVINCIBLE] },
  rivalFlag: {
    ...rivals,
    level: 43,
    supplies: [INVINCIBLE],
    daily: ['rivals 4', ...rivals.daily!],
    likes: /TransferView\.(mapTouch|goBtn)|transferBtn|夺取/,
  },
  rivalResults: { ...rivals, level: 44, supplies: ['rivals 5'] },
};

/** Homeland, farm, mine and fishing. */
const home: Features = {
  farm: {
    level: 12,
    path: ['洞府', 'ltrk_bm_lt'],
    supplies: ['give 1 2000'],
    likes: /plantBtn|harvestBtn/,
    spares: /stealBtn|cardBtn|cookItem_1/,
    idle: /plusBtn/,
  },
  otherFarms: { level: 13, path: ['洞府', 'ltrk_bm_lt', 'stealBtn'], spares: /cardBtn/, idle: /plusBtn|lockGr/ },
  fishing: {
    level: 16,
    path: ['垂钓'],
    walk: 4,
    likes: /castBtn/,
    spares: /FishEntity|privilegeBtn/,
    idle: /gearList/,
  },
  mine: {
    level: 18,
    path: ['洞府', 'ltrk_bm_tgsd'],
    supplies: ['rechargeself 11000007', 'give 55 3000', 'give 56 60', 'give 58 5', 'give 59 5'],
    field: /MineMainPanel/,
    likes: /autoBtn|startBtn|passRewardGr/,
    watches: /startBtn/,
    spares: /privilegeBtn|artifactBtn/,
  },
  /** Fishing with the card and materials for all gear. */
  fishingCard: {
    level: 26,
    path: ['垂钓'],
    walk: 4,
    supplies: [
      'rechargeself 11000009',
      'rechargeself 3000001',
      ...[5902, 6205, 6209].map((id) => `give ${id} 1`),
      ...[65, 68, 69, 135, 5301, 5505].map((id) => `give ${id} 9000`),
    ],
    daily: ['give 68 90000', 'give 69 9000'],
    likes: /AutoFishingPanel.startBtn|fastBtn|FishRewardPanel.(put|sell|replace|submit)/,
    watches: /AutoFishingPanel.startBtn/,
    spares: /FishEntity|privilegeBtn/,
    idle: /gearList/,
  },
  /** Automatic fishing with three lines, up to high levels. */
  autoFishing: {
    level: 27,
    path: ['垂钓'],
    supplies: ['rechargeself 11000009', 'give 65 9000'],
    likes: /MainPanel.autoBtn|AutoFishingPanel.startBtn|FishRewardPanel.(put|sell|replace|submit)/,
    watches: /AutoFishingPanel.startBtn/,
    spares: /FishEntity|privilegeBtn/,
    idle: /gearList/,
  },
  /** The last level of fishing. */
  lastFishing: {
    level: 27,
    path: ['垂钓'],
    supplies: ['rechargeself 11000009', 'fishing 49', 'give 65 9000'],
    likes: /MainPanel.autoBtn|AutoFishingPanel.startBtn|FishRewardPanel.(put|sell|replace|submit)/,
    watches: /AutoFishingPanel.startBtn/,
    spares: /FishEntity|privilegeBtn/,
    idle: /gearList/,
  },
  honours: { level: 27, path: ['洞府', 'rightBtn', 'gloryItem'], isRare: true },
  homeland: {
    level: 27,
    path: ['洞府', 'ltrk_bm_hzg'],
    supplies: ['guild 山水', ...[220, 221, 222, 223].map((id) => `give ${id} 90000`), 'give 225 60', 'give 236 60'],
    field: /HomelandMapPanel|HomelandRaffleView/,
    likes: /Exchange(Confirm|Apply|Choose)/,
    spares: /visitBtn|nameInput|blockBtn|poolBtn|PackageGroup/,
    idle: /BillboardUI|nameLab/,
  },
  /** The home up to its last level, with pieces of all decorations. */
  homeLevels: {
    level: 28,
    path: ['洞府', 'ltrk_bm_hzg', 'prosperityClickGr'],
    supplies: ['guild 山水', ...Array.from({ length: 30 }, (_, i) => `give ${181_001 + i} 500`)],
    daily: [...[2, 220, 221, 222, 223].map((id) => `give ${id} 9000000`), 'give 6 9000'],
    likes: /levelUpBtn|gotoBtn|skipBtn|求助/,
    spares:
      /BuildingListItem|BuildingDetail(Rsn)?Item|PlaceTag|(bondHead|worker|stock)Gr|(total|bonds)Btn|祈福树|仙翁像|留言板/,
  },
  homeLayout: {
    level: 29,
    path: ['洞府', 'ltrk_bm_hzg', '布置'],
    supplies: ['homeland 20'],
    field: /HomelandMapPanel/,
    likes: /layout(Btn|Confirm)|inventoryBtn|BuildingListItem|OperateBuilding|TabItem1/,
    idle: /nameLab|flipBtn/,
  },
  homeClues: {
    level: 29,
    path: ['洞府', 'ltrk_bm_hzg', '线索'],
    supplies: ['homeland 20', 'give 236 900', 'give 237 900'],
    idle: /nameLab/,
  },
  homeExchange: {
    level: 30,
    path: ['洞府', 'ltrk_bm_hzg', '交换'],
    supplies: ['guild 山水', ...Array.from({ length: 9 }, (_, i) => `give ${181_001 + i} 60`)],
    likes: /Exchange(Apply|Choose|Confirm)/,
    idle: /nameLab/,
  },
  homeRanks: { level: 31, path: ['洞府', 'ltrk_bm_hzg', '排行'], isRare: true },
  otherHomes: {
    level: 31,
    path: ['洞府', 'ltrk_bm_hzg', '排行', '寻访家园', '拜访'],
    field: /HomelandMapPanel/,
    likes: /applaudGr|MessageBoard/,
  },
  /** The board on which visitors have written. */
  homeBoard: {
    level: 31,
    path: ['洞府', 'ltrk_bm_hzg', '建筑', '功能', '留言板'],
    supplies: ['homeland 20'],
    likes: /MessageBoard|deleteBtn/,
    isRare: true,
  },
  /** Souls bring home materials and gifts. */
  cave: {
    level: 31,
    path: ['洞府'],
    supplies: ['give 64042 1', 'give 64053 1'],
    likes: /Assign|petSoul/,
    isRare: true,
  },
  farmThieves: {
    level: 31,
    path: ['洞府', 'ltrk_bm_lt'],
    supplies: ['guild 耕读', 'rechargeself 11000012', 'farm 9'],
    daily: ['farm sown', 'farm ripe', 'farm thief'],
    likes: /^Land(BlockItem|Stealing)/,
    spares: /stealBtn/,
    isRare: true,
  },
  /** The last levels of the farm, with the farm card, the best seeds and fertiliser for all plots at once. */
  bigFarm: {
    level: 32,
    path: ['洞府', 'ltrk_bm_lt'],
    supplies: [
      'guild 耕读',
      'rechargeself 11000012',
      'farm 18',
      ...[6, 28, 33, 39, 40, 100].map((id) => `give ${id} 9000`),
    ],
    likes: /BlockItem.*(plant|harvest|growing)|oneKeyBtn|仙品|上品灵肥|求助|盟友相助/,
    spares: /stealBtn|SelectPanel.plantBtn|SpeedUpPanel.speedUpBtn/,
  },
};

/** A game of the temple square. */
const templeGame = (id: number, level: number): Feature => ({
  level,
  path: ['秘境', 'fbmenu_banner_lxdh', 'gameBtn', `temple_game_${id}`, 'okBtn'],
  supplies: ['rechargeself 11000001'],
});

/** A game of the hub, with enough zest for a day, and the card whose owner need not watch adverts. */
const miniGame = (advert: number, caption: string, level: number): Feature => ({
  level,
  path: ['小游戏', caption],
  advert,
  supplies: ['rechargeself 11000001'],
  daily: ['give 137 50'],
});

/** The temple square and its games. */
const square: Features = {
  temple: { level: 24, path: ['秘境', 'fbmenu_banner_lxdh'], field: /TempleMainPanel/ },
  synthTower: templeGame(1, 25),
  blockMaster: templeGame(2, 26),
  goldenMiner: templeGame(3, 27),
  flyer: templeGame(4, 28),
  treasures: templeGame(5, 29),
};

/** Horse race and the games of the hub. */
const games: Features = {
  horseRace: { level: 30, path: ['活动', '赛马'], likes: /matchBtn/ },
  raceRoom: {
    level: 30,
    path: ['活动', '赛马', 'createBtn', 'createGp'],
    // During the ranked races, friends have to wait.
    supplies: ['horserace 1'],
    likes: /^HorseRace(FriendMatch|Popup|Emoji)/,
    isRare: true,
  },
  /** With the cards that double a result and protect a rank. */
  rankedRace: {
    level: 30,
    path: ['活动', '赛马'],
    supplies: ['horserace 2', 'rechargeself 13328001'],
    daily: goods([414, 90], [415, 9000], [416, 20], [417, 20]),
    likes: /rankedMatchBtn|double|protect|privilegeGp/i,
    isRare: true,
  },
  stoneHeroes: miniGame(2, '石阵小将', 31),
  relations: miniGame(3, '仙踪谜云', 32),
  knives: miniGame(4, '旋转刀锋', 33),
  mowing: miniGame(5, '割草大作战', 34),
  heroRoad: miniGame(6, '英雄之路', 35),
  exorcism: miniGame(7, '除妖卫道', 36),
  // The last chapter, which takes about five minutes.
  lastMowing: {
    ...miniGame(5, '割草大作战', 37),
    supplies: ['rechargeself 11000001', 'hubgame 5 8'],
    spares: /pauseBtn/,
  },
};

/** Buys packs of jade for 6 and 128 yuan. */
const [BUYS_JADE, BUYS_MORE] = ['rechargeself 2000001', 'rechargeself 2000004'];

/** Events in the menu of activities, with the goods that a player gets there or elsewhere on a day. */
const event = (
  ids: number | readonly number[],
  level: number,
  caption: string,
  goods: Readonly<Record<number, number>> = {},
  { daily = [], ...more }: Partial<Feature> = {},
): Feature => ({
  level,
  events: [ids].flat(),
  path: ['活动', caption],
  tokens: 200,
  daily: [
    ...[ids].flat().map((id) => `tasks ${id}`),
    ...Object.entries(goods).map(([id, count]) => `give ${id} ${count}`),
    ...daily,
  ],
  ...more,
});

/** Events that thank for payments and visits. */
const eventGifts: Features = {
  totalRecharge: event(201, 8, '累计充值', {}, { daily: [BUYS_MORE] }),
  rechargeDays: event(301, 8, '连充有礼', {}, { daily: [BUYS_JADE] }),
  loginGifts: event(901, 7, '登录有礼'),
  weekFund: event(1301, 7, '七日基金'),
  // The player spends his jade in another event.
  bounty: event([1201, 2301], 9, '玲珑宝塔', { 2: 3000 }, { lastDay: '悬赏福利' }),
  gathering: event(2001, 8, '聚宝盆'),
  monthBless: event(2401, 10, '月度祝福', {}, { lastDay: '月度祝福' }),
  wheel: event(2801, 8, '幸运转盘', { 2: 1000 }, { daily: [BUYS_MORE], likes: /spinGroup/, ends: true }),
  redPackets: event(4501, 5, '', {}, { path: [], logsIn: true, spares: /^(?!RedPacket)/ }),
  battlePass: event(2901, 9, '云游战令'),
  /** The last levels of the pass. */
  lastPassLevels: event(2901, 10, '云游战令', { 1: 300 }, { supplies: ['credit 2901 3000'] }),
};

/** Events with packs and boxes. */
const eventPacks: Features = {
  luckyPacks: event(1001, 6, '神秘赠礼', {}, { supplies: ['rechargeself 11000001'] }),
  pickPacks: event(1101, 9, '自选礼包', {}, { likes: /^ItemIcon|\+/ }),
  multiPacks: event(3101, 9, '会心礼包'),
  selectionPacks: event(4201, 9, '精选礼包'),
  specialOffers: event(1801, 7, '特惠集市'),
  boxes: event(4901, 10, '气运宝匣', { 210: 5, 212: 60 }, { lastDay: '气运宝匣', likes: /manyBtn|BoxDrawBoxSlotItem/ }),
  treasury: event(1601, 12, '王者宝库', { 160001: 30 }),
};

/** Events for progress elsewhere in the game. */
const contests: Features = {
  opening: event(501, 4, '开服庆典'),
  challenge: event([1401, 1501], 6, '闯关榜'),
  // With a card, the player gets what others get for adverts.
  buffs: event(1501, 6, '闯关助力', {}, { supplies: ['rechargeself 11000001'] }),
  boxContest: event(600, 12, '开箱大会'),
  fishContest: event(601, 16, '垂钓大会'),
  dungeonWarmUp: { ...towers.dungeon, path: ['活动', '地宫预热', 'btnJumpTo'], events: [5301], logsIn: true },
  forgeUp: { ...growth.artifacts, level: 18, path: ['活动', '锻造节', 'goBtn'], events: [5701] },
};

/** Events in which the player draws prizes. */
const draws: Features = {
  board: event(2101, 9, '莲池寻宝', { 85: 20, 86: 3 }, { likes: /rollBtn|chosenBtn/ }),
  starBoats: event(2201, 32, '星河归舟', { 91: 30 }, { idle: /ValhallaSummonCell/ }),
  pagoda: event(2301, 9, '玲珑宝塔', { 105: 30 }),
  puzzle: event(2501, 8, '山河拼图', {}, { likes: /PuzzleGiftCell/ }),
  kites: event(2601, 9, '纸鸢节', { 109: 30 }, { idle: /rewardList/ }),
  knives: event(2701, 8, '百步穿杨', { 115: 30 }, { lastDay: '飞刀商店' }),
  eggs: event(3801, 9, '灵蛋奇缘', { 157: 30 }, { idle: /SmashEggsSummonItem/ }),
  suitDraw: event(4001, 10, '天赐良缘', { 158: 30 }),
  hunt: event(4101, 10, '龙宫探宝', { 159: 30 }, { lastDay: '海底集市' }),
};

/** Events of the seasons. */
const festivals: Features = {
  passwords: event(3001, 10, '秘藏口令', {}, { likes: /^Button \d|okBtn/, lastDay: '秘藏口令', logsIn: true }),
  festival: event(3901, 12, '云聚佳节', {}, { ends: true }),
  newYear: event([4301, 4401], 9, '新春庙会', { 176: 30, 179: 30 }, { lastDay: '新春庙会' }),
  season: event([4601, 4701, 4801], 10, '四时花会', { 202: 30 }, { idle: /curCell/ }),
  garden: event(5001, 8, '五谷丰登', { 218: 30 }, { likes: /landGr|waterBtn/ }),
  mooncakes: event(5101, 10, '月满中秋', { 401: 90, 402: 90, 403: 90, 404: 90, 405: 90 }),
  gourds: event(5201, 9, '天降福禄', { 232: 300, 233: 30 }, { lastDay: '天降福禄', idle: /field/ }),
  snowmen: event(
    5401,
    8,
    '雪人大会',
    { 540001: 30, 540002: 20 },
    { idle: /bodyItem/, likes: /drawBtn|PartItem|(make|upload)Btn/ },
  ),
};

/** How a player fishes in the waters of an event. His equipment and handbook belong to fishing itself. */
const fishes: Partial<Feature> = {
  walk: 4,
  likes: /castBtn|FishRewardPanel\.(?!share)|VortexFish\w+Game/,
  spares: /FishEntity|equip\d|FishDetail|(illus|fishRod|rivilege|card|yuer|price\w*)Btn/,
  lastDay: '渔场商店',
};

/** How a player uses his cauldron in an event. The last item is for the chests. */
const brews: Feature = {
  level: 23,
  path: [],
  daily: goods([5081, 300], [5062, 200], [154, 200]),
  likes: /actionBtn|DrawBtn/,
  spares: /cardBtn|plantBtn|bagBtn|WindowTabBarItem 炼丹/,
};

/** Events of fishing and alchemy. */
const crafts: Features = {
  // Shells can only be lifted after the crab has hidden.
  vortex: event(
    3301,
    16,
    '渔场奇遇',
    {},
    { path: ['活动', '渔场奇遇', 'goBtn'], ...fishes, idle: /SeekGamePanel.item/ },
  ),
  fishKing: event(3302, 16, '鱼王争霸', { 119: 30 }, { path: ['活动', '鱼王争霸', 'goBtn'], ...fishes }),
  bottles: event(
    3303,
    16,
    '漂流瓶',
    { 214: 10, 215: 10 },
    {
      path: ['活动', '漂流瓶', 'goBtn', 'driftBottleGr'],
      lastDay: '渔场商店',
      likes: /salvageGr|throwGr|\.input|applaudGr|commentBtn|throwBtn/,
    },
  ),
  alchemy: { ...brews, path: ['活动', '炼丹盛会', 'goBtn'], events: [3401] },
  herbs: event(3501, 23, '尝百草'),
  alchemyChests: { ...brews, path: ['活动', '炉火丹心', 'goBtn'], events: [3701] },
};

/** Offers that never end, and events that a player has for himself. */
const offers: Features = {
  weekSignIn: { level: 4, path: ['活动', '七日好礼'], ends: true },
  dayPass: { level: 5, path: ['活动', '每日任务'], tokens: 200, daily: ['tasks daily'] },
  welfarePacks: event(1901, 7, '', {}, { path: ['福利'] }),
  daySpecials: { level: 8, path: ['特惠'], tokens: 200 },
  dayOffer: { level: 9, path: ['首充'], hasDayOffer: true, tokens: 200, ends: true },
  growingCard: { level: 10, path: ['活动', '特权'], tokens: 200, daily: ['boxes 1500'] },
  // The second stage follows when the first one has its highest level.
  boxCard: { level: 10, path: ['活动', '宝箱特权'], tokens: 200, daily: ['boxes 3000'] },
  // On sale for three days from this level on.
  chainPacks: { level: 12, path: ['连环礼包'], tokens: 200, ends: true, isRare: true },
  funds: { level: 12, path: ['特惠', '基金'], tokens: 1000 },
  findBack: { level: 14, path: ['活动', '奖励找回'], supplies: ['return 5'], tokens: 200, ends: true },
  returning: { level: 15, path: ['活动', '故友归来'], supplies: ['return 9'], tokens: 200, ends: true, logsIn: true },
};

export const features = {
  role,
  daily,
  growth,
  guild,
  arenas,
  towers,
  heroes,
  wars,
  home,
  square,
  games,
  eventGifts,
  eventPacks,
  contests,
  draws,
  festivals,
  crafts,
  offers,
};
