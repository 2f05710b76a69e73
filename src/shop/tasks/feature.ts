import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { system, Type, unlocked } from '../../ui/entries';
import { ActivationDailyTaskPanel } from './daily/ActivationDailyTaskPanel';
import type { TaskModel } from './TaskModel';

declare module '../../core/modules/feature' {
  interface PlayerRecord {
    taskInfo: Parameters<TaskModel['initData']>[0];
    activityInfo: Parameters<TaskModel['initActivityData']>[0];
  }
}

export const DailyTaskIconRule = Type()(
  system({ system: 111, window: 'ActivationMainWin', shown: () => unlocked(111) }),
);

export const tasks = feature({
  system: 111,
  red: {
    DailyTaskTab: {
      when: () => ActivationDailyTaskPanel.checkShowRedPoint(),
      after: () => ActivationDailyTaskPanel.redEventListFun(),
    },
  },
  record: {
    taskInfo: (info) => GameModules.TaskModel.initData(info),
    activityInfo: (info) => GameModules.TaskModel.initActivityData(info),
  },
  jumps: { 15: ['ActivationMainWin'], 151: ['ActivationMainWin', 'ActivationDailyTaskPanel'] },
  guides: { 15: ['ActivationMainWin'] },
});
