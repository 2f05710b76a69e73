import type { Rows } from '../../core/config/rows';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import type { HubGame } from './games';

/** The player's progress in a game of the hub. */
export interface HubGameData {
  id: HubGame;
  /** The highest cleared chapter; 0 without one. */
  clearChapter: number;
  /** Chapters whose daily reward was claimed today. */
  dailyReward: number[];
}

/** Columns that the chapter tables of all games have in common. */
export interface HubChapterRow {
  rewards: Stack[];
  rebornCost: Stack[];
  /** The score that clears the chapter, in games with a score. */
  victoryScore?: number;
  passScore?: number;
}
export interface HubBaseRow {
  dailyRewards: Stack[];
}

declare module '../../net/protocol/messages' {
  interface Requests {
    /** The data arrives as the push `hubGames`. */
    hubGameInfo(fields: { id: HubGame }): object;
    hubGameStart(fields: { id: HubGame; chapter: number }): { id: HubGame; chapter: number };
    hubGameEnd(fields: { id: HubGame; chapter: number; score: number }): {
      info: HubGameData;
      rewardInfo: RewardInfo;
      /** The player's rank by best result, if the server keeps a ranking; 0 without a result. */
      rank?: number;
    };
  }
  interface Pushes {
    /** `open` is a run that was paid for but never finished. It can start again without cost. */
    hubGames: { info: HubGameData[]; open?: { id: HubGame; chapter: number } };
  }
}

/** The chapters of each game. */
export interface HubChapterTables {
  SoldierDefenseChapterConfig: Rows<HubChapterRow>;
  RelationshipNetChapterConfig: Rows<HubChapterRow>;
  RotateKnifeLevelConfig: Rows<HubChapterRow>;
  SurviveRepeatRewardConfig: Rows<HubChapterRow>;
  HeroRoadLevelConfig: Rows<HubChapterRow>;
  ExorciseChapterConfig: Rows<HubChapterRow>;
  RebornSimChapterConfig: Rows<HubChapterRow>;
}
export interface HubBaseTables {
  SoldierDefenseBaseConfig: HubBaseRow;
  RelationshipNetBaseConfig: HubBaseRow;
  RotateKnifeBaseConfig: HubBaseRow;
  SurviveBaseConfig: HubBaseRow;
  HeroRoadBaseConfig: HubBaseRow;
  ExorciseBaseConfig: HubBaseRow;
  RebornSimBaseConfig: HubBaseRow & { dailyRewardCount: number };
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/investGame': HubChapterTables & HubBaseTables & { SurviveRoleConfig: Rows<{ icon: string }> };
  }
}
