import { GameModules } from '../../core/modules/GameModules';
import type { Condition } from '../../core/unlock/measures';

export interface ActivityRow {
  id: number;
  activityType: number;
  conditions: Condition[];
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

interface Tables {
  ActivityConfig: Record<number, ActivityRow | undefined>;
  /** By activity, stage and level. */
  Activity8Config: Record<number, Record<number, Record<number, CardLevelRow> | undefined> | undefined>;
}

export const activityTables = (): Partial<Tables> => GameModules.Config as unknown as Partial<Tables>;
export const activityRow = (id: number): ActivityRow | undefined => activityTables().ActivityConfig?.[id];
