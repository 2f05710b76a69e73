import type { HubBaseTables, HubChapterTables } from './messages';

/** The games of the hub, with the numbers that the server uses. */
export enum HubGame {
  RebornSim = 1,
  SoldierDefense = 2,
  RelativeNetwork = 3,
  RotateKnife = 4,
  Survive = 5,
  HeroRoad = 6,
  Exorcise = 7,
}

export interface HubGameRow {
  /** The window of a run. It opens with the chapter. The hub hides the game until this class exists. */
  screen: string;
  chapters: keyof HubChapterTables;
  base: keyof HubBaseTables;
  icon: string;
  banner: string;
  name: number;
  /** Text that explains the rewards of a chapter. `{0}` is the goal. */
  clearText: number;
  /** Table and column with the picture of the ground. A chapter names its row as `mapId`. */
  ground?: [table: string, column: string];
  /** Column of the chapter with the score that clears it. Without it, score 1 means cleared, and the settlement hides the score. */
  goal?: 'victoryScore' | 'passScore';
}

const [REACH_SCORE, CLEAR_LEVEL] = [30090571, 30100003]; // 得分达到{0}即可通关，首次通关获得： / 首次通关获得：

/** Everything in which the games differ for the hub and the server. */
export const hubGames: Record<HubGame, HubGameRow> = {
  [HubGame.RebornSim]: {
    screen: 'RebornSimTourPanel',
    chapters: 'RebornSimChapterConfig',
    base: 'RebornSimBaseConfig',
    icon: 'minigame_bt_lunhuimijing',
    banner: 'minigame_banner_lunhuimijing',
    name: 30020268, // 轮回秘境
    clearText: REACH_SCORE,
    goal: 'victoryScore',
  },
  [HubGame.SoldierDefense]: {
    screen: 'SoldierDefenseGameView',
    chapters: 'SoldierDefenseChapterConfig',
    base: 'SoldierDefenseBaseConfig',
    icon: 'minigame_bt_shenbingxiaojing',
    banner: 'minigame_banner_shenbingxiaojiang',
    name: 30020267, // 石阵小将
    clearText: REACH_SCORE,
    goal: 'victoryScore',
  },
  [HubGame.RelativeNetwork]: {
    screen: 'RelativeNetworkMainView',
    chapters: 'RelationshipNetChapterConfig',
    base: 'RelationshipNetBaseConfig',
    icon: 'minigame_bt_xianzongmiyun',
    banner: 'minigame_banner_xianzongmiyun',
    name: 30097002, // 仙踪谜云
    clearText: 30097003, // 理清所有人的关系即可通关，首次通关获得：
  },
  [HubGame.RotateKnife]: {
    screen: 'RotateKnifeBattlePanel',
    chapters: 'RotateKnifeLevelConfig',
    base: 'RotateKnifeBaseConfig',
    icon: 'minigame_bt_xuanzhuandaofeng',
    banner: 'minigame_banner_xuanzhuandaofeng',
    name: 30100000, // 旋转刀锋
    clearText: CLEAR_LEVEL,
  },
  [HubGame.Survive]: {
    screen: 'SurviveBattlePanel',
    chapters: 'SurviveRepeatRewardConfig',
    base: 'SurviveBaseConfig',
    icon: 'minigame_bt_gecao',
    banner: 'minigame_gecao',
    name: 30100012, // 割草大作战
    clearText: REACH_SCORE,
    goal: 'passScore',
  },
  [HubGame.HeroRoad]: {
    screen: 'HeroRoadMapPanel',
    chapters: 'HeroRoadLevelConfig',
    base: 'HeroRoadBaseConfig',
    icon: 'minigame_bt_heropath',
    banner: 'minigame_banner_heropath',
    name: 30103301, // 英雄之路
    clearText: CLEAR_LEVEL,
    ground: ['HeroRoadMapConfig', 'mapResId'],
  },
  [HubGame.Exorcise]: {
    screen: 'ExorciseMainView',
    chapters: 'ExorciseChapterConfig',
    base: 'ExorciseBaseConfig',
    icon: 'cywd_bt_chuyaoweidao',
    banner: 'minigame_banner_chuyaoweidao',
    name: 30103311, // 除妖卫道
    clearText: CLEAR_LEVEL,
    ground: ['ExorciseLevelConfig', 'mapRes'],
  },
};

export const gameIds = Object.keys(hubGames).map(Number) as HubGame[];
