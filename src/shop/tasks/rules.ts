import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import type { Condition } from '../../core/unlock/measures';
import type { Stack } from '../../ui/rows';
import type { TaskStatus } from '../../ui/tasks/rules';

export { ACTIVITY_TASK_MARK } from '../../activity/base/tables';
export { TaskStatus, taskSort } from '../../ui/tasks/rules';

export enum TaskType {
  Main = 1,
  Daily = 2,
  /** Daily tasks of the guild. */
  Guild = 5,
  Side = 9,
  Homeland = 14,
}

/** A task as stored by the server. */
export interface Task {
  id: number;
  type: number;
  status: TaskStatus;
  progress: number;
}

/** Tutorial of a task: pointing hand, or opened window. */
export enum TaskGuide {
  Point = 1,
  Jump = 2,
}

export interface TaskRow {
  id: number;
  type: number;
  textId: number;
  /** Condition and required value. */
  activeId: number;
  taskValue1: number;
  reward: Stack[];
  guide?: TaskGuide;
  guideValue?: number;
  guideValueATest?: number;
  /** 1 for a level: while the realm is full, the hand points at the breakthrough, which alone leads to the next level. */
  needsBreakthrough?: number;
  /** 1 starts the tutorial with the task. */
  triggerType?: number;
  triggerValue?: number;
  triggerValueATest?: number;
  /** Starts the tutorial even if there is progress already. */
  isGlobal?: number;
  preId?: number;
  nextId?: number;
  /** 1: resets every day. */
  updateCycle?: number;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'shop/tasks/rules': {
      TaskConfig?: Record<number, TaskRow>;
      SpecialTaskConfig?: Record<number, { conditions?: Condition[] }>;
      ConstConfig?: { dailyReward?: Record<number, Stack> };
    };
  }
}

/** Item that represents activity points. */
export const POINTS = 19;

/** Row of the side quest that contains a task. */
export function getFirstSpecialTaskConfigWithSubTask(id: number): { conditions?: Condition[] } | undefined {
  const rows = GameModules.Config.TaskConfig ?? {};
  const seen = new Set<number>();
  let first = id;
  for (let row: TaskRow | undefined = rows[id]; row && !seen.has(row.id); ) {
    first = row.id;
    seen.add(first);
    row = rows[row.preId ?? 0] ?? records(rows).find(({ nextId }) => nextId === first);
  }
  return GameModules.Config.SpecialTaskConfig?.[first];
}

/** Reached daily thresholds with an unclaimed reward. */
export function waitingPoints(points: number, isTaken: (threshold: number) => boolean): number[] {
  const thresholds = Object.keys(GameModules.Config.ConstConfig?.dailyReward ?? {}).map(Number);
  return thresholds.filter((threshold) => threshold <= points && !isTaken(threshold));
}
