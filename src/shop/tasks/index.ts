export { ActivationDailyTaskPanel } from './daily/ActivationDailyTaskPanel';
export { ActivationMainWin } from './daily/ActivationMainWin';
export { ActivationDailyTaskItem, ActivationDailyTaskPointItem } from './daily/cells';
export { DailyTaskIconRule, tasks } from './feature';
export { TaskModel } from './TaskModel';
