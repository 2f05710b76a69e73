/*
 * Works out which chapters are passed and claimed from two numbers in the chapter info: the next
 * stage and the last claimed chapter. Both are compared by size, so the ids of stages and chapters
 * must rise in playing order.
 */
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import type { Stack } from '../../ui/rows';

export interface LevelRow {
  id: number;
  name: string;
  reward: Stack[];
  monsterId: number;
}

export interface ChapterRow {
  id: number;
  /** The stages in order. The last one completes the chapter. */
  levelList: number[];
  reward: Stack[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'main/chapters/chapters': {
      LevelConfig?: Record<number, LevelRow>;
      ChapterConfig?: Record<number, ChapterRow>;
      MonsterConfig?: Record<number, { monsterName: number; monsterAttrs?: Record<string, number> }>;
    };
  }
}

export const LEVEL = 30020143; // 关卡

/** The next stage, starting at 1. */
export const nextLevel = (): number => GameModules.RaidInfoModel.getChapterInfo().id || 1;

/**
 * A chapter ending at stage 10 is not passed while 10 is next, but is at 11.
 */
export const isPassed = ({ levelList }: ChapterRow): boolean => nextLevel() > levelList[levelList.length - 1];
/**
 * A rewardChapter of 3 marks chapters 1, 2 and 3 as claimed.
 */
export const isClaimed = ({ id }: ChapterRow): boolean =>
  GameModules.RaidInfoModel.getChapterInfo().rewardChapter >= id;

/** Whether a chapter's reward waits. */
export const rewardWaits = (): boolean =>
  records(GameModules.Config.ChapterConfig).some((chapter) => isPassed(chapter) && !isClaimed(chapter));
