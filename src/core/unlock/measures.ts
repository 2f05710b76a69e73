/*
 * Decides whether a single unlock condition is met by reading a live value from the game's modules
 * and comparing it with the configured one. `reached` picks the reader from MEASURES by the
 * condition's type, or asks taskProgress for tasks, and then applies the operator from COMPARE.
 * Nothing is cached, so each check sees the current state. A module that is not available yields
 * UNKNOWN, which fails the condition.
 */
import { system } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import type { Rows } from '../config/rows';
import { DateUtils } from '../dates/DateUtils';
import { Compare, Measure } from '../ids';
import { GameModules } from '../modules/GameModules';

/** Unlock condition: compares the measure `type` with `value` by the operator `cond` (=, <, ≤, >, ≥). */
export interface Condition {
  type: number;
  value: number;
  cond: number;
}

export interface TaskRow {
  type: number;
  nextId?: number;
}

declare module '../config/rows' {
  interface TableColumns {
    'core/unlock/measures': {
      TaskConfig: Record<number, TaskRow>;
    };
  }
}

/**
 * Reserved as a marker, so a real measure must not use it. `reached` tests for it before
 * comparing; otherwise -1 would satisfy every "below" condition.
 */
const UNKNOWN = -1;
export const MAIN_TASK = 1;
/** Task state: reward claimed. */
const CLAIMED = 30;

/**
 * Without the table this is an empty object, so a lookup gives undefined instead of throwing.
 */
export const tasks = (): Rows<TaskRow> => GameModules.Config.TaskConfig ?? {};

const COMPARE: Record<number, (now: number, value: number) => boolean> = {
  [Compare.Equal]: (now, value) => now === value,
  [Compare.Below]: (now, value) => now < value,
  [Compare.AtMost]: (now, value) => now <= value,
  [Compare.Above]: (now, value) => now > value,
  [Compare.AtLeast]: (now, value) => now >= value,
};

/** Measures with a single number. */
const MEASURES: Record<number, () => number> = {
  [Measure.Chapter]: () => GameModules.RaidInfoModel?.getChapterInfo()?.id ?? UNKNOWN,
  [Measure.Level]: () => GameModules.PlayerInfoModel?.playerInfo?.level ?? UNKNOWN,
  [Measure.BoxLevel]: () => GameModules.BoxLayerModel?.getBoxLevel() ?? UNKNOWN,
  [Measure.ServerDay]: () => GameModules.GameServer?.serverOpenDay ?? UNKNOWN,
  [Measure.PlayerDay]: () => {
    const info = GameModules.PlayerInfoModel?.playerInfo;
    const now = GameModules.GameServer?.serverTimeMilli;
    // Counts periods of 24 hours since the creation, not calendar days: 30 hours later is day 2,
    // and exactly 24 hours is still day 1.
    return info && now !== undefined ? Math.ceil((now - info.createTime) / DateUtils.MS_PER_DAY) : UNKNOWN;
  },
  [Measure.GuildLevel]: () => GameModules.AllianceModel?.getAllianceLevel() ?? UNKNOWN,
  [Measure.Stage]: () => GameModules.RoleModel?.roleInfo?.stage ?? UNKNOWN,
  11: () => GameModules.RechargeModel?.getTotalRecharge() ?? UNKNOWN,
  12: () => GameModules.GemModel?.getGemMaxLevel() ?? UNKNOWN,
  // A missing model is unknown, but a model without data counts as level 0, which can meet a
  // condition.
  13: () => (GameModules.FishingModel ? (GameModules.FishingModel.fishInfo?.level ?? 0) : UNKNOWN),
  14: () => GameModules.ArtifactModel?.getArtifactMaxLevel() ?? UNKNOWN,
  15: () => GameModules.HomelandModel?.getHomelandLv() ?? UNKNOWN,
  100: () => (({ Android: 0, iOS: 1 }) as Record<string, number>)[system.os] ?? UNKNOWN,
  101: () => (AppInfo.ckState ? 1 : 0),
};

/** Position in the chain of tasks: `id` while the player has that task, less before it, more after its reward is claimed. */
function taskProgress(id: number): number {
  const { TaskModel } = GameModules;
  const row = tasks()[id];
  if (!row || !TaskModel) return UNKNOWN;
  // Returns the current main task rather than `id`, so comparisons rely on ids that grow along the
  // main chain.
  if (row.type === MAIN_TASK) return TaskModel.getMainTask()?.id ?? UNKNOWN;
  const task = TaskModel.getTaskDataById(id);
  // For task 205 the results are 204 without the task, 205 while the player has it and 206 once it
  // is claimed.
  if (!task) return id - 1;
  return task.status === CLAIMED ? id + 1 : id;
}

/** Whether the condition is met. An unknown measure never is. */
export function reached({ type, value, cond }: Condition): boolean {
  const now = type === Measure.Task ? taskProgress(value) : (MEASURES[type]?.() ?? UNKNOWN);
  // An operator that COMPARE does not list also gives false.
  return now !== UNKNOWN && (COMPARE[cond]?.(now, value) ?? false);
}
