import type { Feature } from './Robot';

// Everything that players do for a while. The features of a group are played one after the other, by level, with the same player.

type Features = Record<string, Feature>;

/** The character, boxes, shops, mail and tasks. */
const role: Features = {
  story: { level: 1, path: [], likes: /^MainTaskLayer|touchGroup1/, spares: /InvestGame/ },
  boxes: { level: 3, path: [], likes: /touchGroup1|autoBtn|startButton/, spares: /^(?!BoxLayer|AutoOpen|Equip)/ },
  mail: { level: 3, path: ['邮件'], supplies: ['letter gift 1 5', 'letter gift 2 5', 'letter news'] },
  boxLevel: { level: 4, path: ['宝箱'] },
  realm: { level: 5, path: ['境界'] },
  wings: { level: 6, path: ['羽翼'] },
  profile: { level: 7, path: ['headGroup'], likes: /AccountInfoCell/, spares: /InvestGame|换区|设置/ },
  companions: { level: 9, path: ['灵伴'] },
  bag: { level: 10, path: ['行囊'] },
  tasks: { level: 10, path: ['活动', '每日任务'] },
  shop: { level: 11, path: ['活动', '商城'] },
  wardrobe: { level: 12, path: ['headGroup', '形象'] },
  settings: { level: 12, path: ['headGroup', '设置'], spares: /开阔/ },
  talents: { level: 13, path: ['headGroup', '天赋'] },
  arts: { level: 14, path: ['headGroup', '武学'] },
  presets: { level: 15, path: ['方案'] },
  chat: { level: 16, path: ['chatGroup'], likes: /^Chat/ },
  gifts: { level: 17, path: ['福利'] },
  cards: { level: 18, path: ['特惠'] },
};

const growth: Features = {
  kungfu: { level: 10, path: ['境界', '武学'], supplies: ['give 5 1000', 'give 11 3'] },
  artifacts: { level: 11, path: ['法宝'], supplies: ['give 52 3000', 'give 53 20', 'give 54 50', 'give 5043 10'] },
  pets: {
    level: 12,
    path: ['灵宠'],
    supplies: ['give 25 50', 'give 36 3000', 'give 37 30'],
    drags: [/PetMainComposeItem/, /PetMain(Compose|Equip)Item|equipItem/],
  },
  mounts: { level: 13, path: ['坐骑'], supplies: ['give 20 3000', 'give 21 100'] },
  elves: { level: 19, path: ['妖灵'], supplies: ['give 173 100', 'give 175 300'] },
  curios: { level: 21, path: ['秘宝'], supplies: ['give 129 30'] },
  bloodlines: { level: 22, path: ['血脉'], supplies: ['give 28001 20', 'give 92 2000'] },
  alchemy: { level: 23, path: ['洞府', 'alchemyItem'], supplies: ['give 1 1000'] },
  petSouls: { level: 26, path: ['灵宠', '宠魂'], supplies: ['give 261 500'] },
  gems: {
    level: 28,
    path: ['宝石'],
    supplies: ['give 62 500'],
    drags: [/GemFieldCell/, /FateGemPanel.board/],
  },
  orbs: { level: 38, path: ['法宝', '宝珠'], supplies: ['give 200 100', 'give 205 2000', 'give 206 50'] },
};

const guild: Features = {};

/** Dungeon, towers, arenas and ladders. */
const arenas: Features = {
  chapters: { level: 3, path: ['闯关'], supplies: ['story 7'] },
  demonTower: { level: 5, path: ['秘境', 'fbmenu_banner_ywsl'] },
  swordParadise: { level: 14, path: ['秘境', 'fbmenu_banner_mlrq'] },
  arena: { level: 15, path: ['秘境', 'fbmenu_banner_wdh'] },
  dungeon: { level: 18, path: ['秘境', 'fbmenu_banner_jjgc'] },
  climbingTower: { level: 20, path: ['秘境', 'fbmenu_banner_xtbd'] },
  ladder: { level: 25, path: ['秘境', 'fbmenu_banner_dytt'] },
  crossArena: { level: 32, path: ['秘境', 'fbmenu_banner_dfwdh2'] },
};

/** Valhalla, team fight and double tower. */
const heroes: Features = {
  valhalla: { level: 32, path: ['英灵'], supplies: ['give 80 20', 'give 81 5'] },
  teamFight: {
    level: 34,
    path: ['秘境', 'fbmenu_banner_dffs'],
    likes: /ShopPanel.startBtn|ShopHeroCell|HallengeBtn|readyBtn|BattlePanelHeroCell|WarnWin.sureBtn/,
    spares: /lockBtn|TeamFightShopPanel.buyBtn/,
  },
  rebirth: {
    level: 38,
    path: ['小游戏', 'minigame_bt_lunhuimijing'],
    likes: /RebornSim.*(TalentItem|confirmBtn|randomBtn|tourBtn|Choice|Breakthrough)/,
  },
  doubleTower: {
    level: 39,
    path: ['秘境', 'fbmenu_banner_lzzd'],
    supplies: ['heroes 300', 'doubletower'],
    likes: /matchBtn|MainPanel.rankBtn|battleBtn|HeroHeadCell|refreshBtn|upgradeBtn/,
  },
  starBoats: { level: 40, path: ['活动', '星河归舟'], supplies: ['event 2201 on 7', 'give 91 20'] },
  boards: { level: 45, path: ['英灵', '灵阵'], supplies: ['boards 3 20'] },
};

/** The rivals' land and the island war. */
const wars: Features = {};

/** Homeland, farm, mine and fishing. */
const home: Features = {
  farm: { level: 12, path: ['洞府', 'ltrk_bm_lt'] },
  fishing: { level: 16, path: ['垂钓'] },
  mine: { level: 18, path: ['洞府', 'ltrk_bm_tgsd'] },
  homeland: { level: 27, path: ['洞府', 'ltrk_bm_hzg'] },
};

/** Horse race, temple square and mini games. */
const games: Features = {
  temple: { level: 24, path: ['秘境', 'fbmenu_banner_lxdh'] },
  horseRace: { level: 30, path: ['活动', '赛马'] },
  stoneHeroes: { level: 31, path: ['小游戏', '石阵小将'] },
  relations: { level: 32, path: ['小游戏', '仙踪谜云'] },
  knives: { level: 33, path: ['小游戏', '旋转刀锋'] },
  mowing: { level: 34, path: ['小游戏', '割草大作战'] },
  heroRoad: { level: 35, path: ['小游戏', '英雄之路'] },
  exorcism: { level: 36, path: ['小游戏', '除妖卫道'] },
};

/** Events of the calendar. */
const events: Features = {};

/** Further events, in a group of their own because there are many. */
const moreEvents: Features = {};

export const features = { role, growth, guild, arenas, heroes, wars, home, games, events, moreEvents };
