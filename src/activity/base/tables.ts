import type { Condition } from '../../core/unlock/measures';
import type { Stack } from '../../ui/rows';

/** The schedule of an activity in days since the server opened, starting with 1. */
export interface Schedule {
  from: number;
  days: number;
  /** Days between the end and the next start. Without it, the activity does not repeat. */
  pause?: number;
}

export interface ActivityRow {
  id: number;
  activityType: number;
  conditions?: Condition[];
  /** Schedule, used only by the local server. Without it, the activity never ends. */
  when?: Schedule;
  /** Alternative to `when`: runs individually for `days` days after a player was absent for `missed` days. */
  onReturn?: { missed: number; days: number };
}

/** A level of the privilege card with its requirement. */
export interface CardLevelRow {
  level: number;
  /** Additional experience in percent. */
  rate: number;
  /** Additional keys per day. */
  count: number;
  consume: number;
}

/** Reward for a score. */
export interface ScoreRow {
  score: number;
  rewards: Stack[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/base': {
      ActivityConfig: Record<number, ActivityRow | undefined>;
      /** By activity: 1 one-time rewards, 2 repeating rewards above the last of them. */
      ActivityScoreConfig: Record<number, { 1?: Record<number, ScoreRow>; 2?: Record<number, ScoreRow> } | undefined>;
      ActivityBaseConfig: {
        /** The map of a collaboration, and while it runs, in ms. */
        mapId?: number;
        linkage?: { startTime: number; endTime: number };
      };
      /** By activity, then by stage of the fund. */
      Activity1TypeConfig: Record<number, Record<number, { type: number } | undefined> | undefined>;
      /** By activity, then by stage, then by level. */
      Activity8Config: Record<number, Record<number, Record<number, CardLevelRow> | undefined> | undefined>;
    };
  }
}

/** Added to the ids of task lists that belong to an activity. */
export const ACTIVITY_TASK_MARK = 1 << 30;
export const taskListOf = (id: number): number => id | ACTIVITY_TASK_MARK;
