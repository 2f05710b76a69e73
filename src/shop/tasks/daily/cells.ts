import { MilestoneBox } from '../../../ui/progress/MilestoneBar';
import { TaskRow } from '../../../ui/tasks';

// Shared cells under the names used by other features.

export class ActivationDailyTaskItem extends TaskRow {}
export class ActivationDailyTaskPointItem extends MilestoneBox {}
