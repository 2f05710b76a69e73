/*
 * Registers the daily tasks with the game: their icon, red dot, login data, jump targets and
 * guides. The login record is routed into TaskModel, which the red dot and the window then read.
 */
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { system, Type, unlocked } from '../../ui/entries';
import { openWindow } from '../../ui/windows';
import { ActivationDailyTaskPanel } from './daily/ActivationDailyTaskPanel';
import type { TaskModel } from './TaskModel';

declare module '../../core/modules/feature' {
  // The record types are derived from the TaskModel methods that take them, so a changed parameter
  // there shows up here at compile time.
  interface CommonRecord {
    taskInfo: Parameters<TaskModel['initData']>[0];
    activityInfo: Parameters<TaskModel['initActivityData']>[0];
  }
}

export const DailyTaskIconRule = Type()(
  system({
    system: System.DailyTasks,
    window: 'ActivationMainWin',
    shown: () => unlocked(System.DailyTasks),
    tap: () => openWindow('ActivationMainWin', ActivationDailyTaskPanel),
  }),
);

export const tasks = feature({
  system: System.DailyTasks,
  red: {
    DailyTaskTab: () => ActivationDailyTaskPanel.checkShowRedPoint(),
  },
  record: {
    // The model is looked up when the record arrives, not when this module loads.
    taskInfo: (info) => GameModules.TaskModel.initData(info),
    activityInfo: (info) => GameModules.TaskModel.initActivityData(info),
  },
  jumps: { 15: ['ActivationMainWin'], 151: ['ActivationMainWin', 'ActivationDailyTaskPanel'] },
  guides: { 15: ['ActivationMainWin'] },
});
