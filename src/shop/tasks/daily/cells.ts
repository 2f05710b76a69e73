import { MilestoneBox } from '../../../ui/progress/MilestoneBar';
import { TaskRow } from '../../../ui/tasks';

// The game's other parts know the shared cells under these names too.

export class ActivationDailyTaskItem extends TaskRow {}
export class ActivationDailyTaskPointItem extends MilestoneBox {}
