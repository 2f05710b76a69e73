import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import type { Condition } from '../../core/unlock/measures';
import type { Stack } from '../../ui/rows';
import type { TaskStatus } from '../../ui/tasks/rules';

export { TaskStatus, taskSort } from '../../ui/tasks/rules';

export enum TaskType {
  Main = 1,
  Daily = 2,
  /** What a guild asks of its members every day. */
  Guild = 5,
  Side = 9,
  Homeland = 14,
}

/** A task, as the server keeps it. */
export interface Task {
  id: number;
  type: number;
  status: TaskStatus;
  progress: number;
}

/** How a task helps the player: with a hand that points, or with a window that opens. */
export enum TaskGuide {
  Point = 1,
  Jump = 2,
}

export interface TaskRow {
  id: number;
  type: number;
  textId: number;
  /** What is asked for, and how much of it. */
  activeId: number;
  taskValue1: number;
  reward: Stack[];
  guide?: TaskGuide;
  guideValue?: number;
  guideValueATest?: number;
  /** 1 starts a guide as soon as the task begins. */
  triggerType?: number;
  triggerValue?: number;
  triggerValueATest?: number;
  /** The guide also starts when something has been done already. */
  isGlobal?: number;
  preId?: number;
  nextId?: number;
  /** 1: begins anew every day. */
  updateCycle?: number;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'shop/tasks/rules': {
      TaskConfig?: Record<number, TaskRow>;
      SpecialTaskConfig?: Record<number, { conditions: Condition[] }>;
      ConstConfig?: { dailyReward?: Record<number, Stack> };
    };
  }
}

/** The types of an activity's tasks are its number with this bit. */
export const ACTIVITY_TASK_MARK = 1 << 30;
/** What tasks of a day bring. */
export const POINTS = 19;

/** What the tables say of the side story that a task belongs to. */
export function getFirstSpecialTaskConfigWithSubTask(id: number): { conditions: Condition[] } | undefined {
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

/** Thresholds of the day that are reached and whose reward waits. */
export function waitingPoints(points: number, isTaken: (threshold: number) => boolean): number[] {
  const thresholds = Object.keys(GameModules.Config.ConstConfig?.dailyReward ?? {}).map(Number);
  return thresholds.filter((threshold) => threshold <= points && !isTaken(threshold));
}
