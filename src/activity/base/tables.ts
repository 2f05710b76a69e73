import { GameModules } from '../../core/modules/GameModules';
import type { Condition } from '../../core/unlock/measures';
import type { Stack } from '../../ui/rows';

/** When an activity runs, in days from the opening of a world; the first day is 1. */
export interface Schedule {
  from: number;
  days: number;
  /** So many days after its end it begins anew. Without it, never. */
  pause?: number;
}

export interface ActivityRow {
  id: number;
  activityType: number;
  conditions: Condition[];
  /** Only local servers read it. Without it the activity never ends. */
  when?: Schedule;
  /** In its place: it runs for each player alone, for so many days after he has missed so many. */
  onReturn?: { missed: number; days: number };
}

/** A level of the privilege card, and what opens it. */
export interface CardLevelRow {
  level: number;
  /** More experience, in percent. */
  rate: number;
  /** More keys each day. */
  count: number;
  consume: number;
}

/** What a score brings. */
export interface ScoreRow {
  score: number;
  rewards: Stack[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/base': {
      ActivityConfig: Record<number, ActivityRow | undefined>;
      /** By activity: 1 what comes once, 2 what comes again and again above the last of those. */
      ActivityScoreConfig: Record<number, { 1?: Record<number, ScoreRow>; 2?: Record<number, ScoreRow> } | undefined>;
      ActivityBaseConfig: {
        /** The map of a collaboration, and while it runs, in ms. */
        mapId?: number;
        linkage?: { startTime: number; endTime: number };
      };
      /** By activity and stage of the fund. */
      Activity1TypeConfig: Record<number, Record<number, { type: number } | undefined> | undefined>;
      /** By activity, stage and level. */
      Activity8Config: Record<number, Record<number, Record<number, CardLevelRow> | undefined> | undefined>;
    };
  }
}

/** Marks the lists of tasks that belong to an activity. */
const TASK_MARK = 1 << 30;
export const taskListOf = (id: number): number => id | TASK_MARK;

export const activityRow = (id: number): ActivityRow | undefined => GameModules.Config.ActivityConfig?.[id];
