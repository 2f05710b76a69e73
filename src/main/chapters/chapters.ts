import { GameModules } from '../../core/modules/GameModules';
import { Util } from '../../core/util/Util';
import type { Stack } from '../../ui/neighbours';

export interface LevelRow {
  id: number;
  name: string;
  reward: Stack[];
  monsterId: number;
}

export interface ChapterRow {
  id: number;
  /** The levels in their order; the last one closes the chapter. */
  levelList: number[];
  reward: Stack[];
}

interface Tables {
  LevelConfig?: Record<number, LevelRow>;
  ChapterConfig?: Record<number, ChapterRow>;
  MonsterConfig?: Record<number, { monsterName: number; monsterAttrs?: Record<string, number> }>;
}

export const chapterTables = (): Tables => GameModules.Config as Tables;
export const text = (id: number): string => Util.ConvertLanguageToText(id);
export const LEVEL = 30020143;

/** The level that comes next, from 1 on. */
export const nextLevel = (): number => GameModules.RaidInfoModel.getChapterInfo().id || 1;

export const isPassed = ({ levelList }: ChapterRow): boolean => nextLevel() > levelList[levelList.length - 1];
export const isClaimed = ({ id }: ChapterRow): boolean =>
  (GameModules.RaidInfoModel.getChapterInfo().rewardChapter ?? 0) >= id;

/** Whether a chapter's reward waits. */
export const rewardWaits = (): boolean =>
  Object.values(chapterTables().ChapterConfig ?? {}).some((chapter) => isPassed(chapter) && !isClaimed(chapter));
