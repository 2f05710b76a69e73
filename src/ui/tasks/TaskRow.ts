import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { parseMarkup } from '../../engine';
import type { Stack } from '../rows';
import { progressOf, TaskStatus } from './rules';

export interface TaskEntry {
  id: number;
  textId: number;
  rewards: readonly Stack[];
  /** Condition of the task, and the required value. */
  activeId: number;
  maxValue: number;
  status: TaskStatus;
  progress: number;
  tag?: string;
  /** Claims the reward. */
  claim(): void;
}

const COLORS: Partial<Record<TaskStatus, string>> = { [TaskStatus.Running]: '#d64e4e', [TaskStatus.Done]: '#0ca53b' };
const STATES: Partial<Record<TaskStatus, string>> = {
  [TaskStatus.Running]: 'running',
  [TaskStatus.Done]: 'done',
  [TaskStatus.Rewarded]: 'rewarded',
};

export interface TaskRow extends TaskRowSkin {}
/** A task with its description, progress and rewards, and a button that leads to it or claims the reward. */
export class TaskRow<Entry extends TaskEntry = TaskEntry> extends ItemRenderer<Entry> {
  /** Unfinished tasks show the button for the reward, too, but it cannot be pressed yet. */
  protected readonly showsReward: boolean = false;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.goBtn.addClickEvent(() => GameModules.TaskModel?.checkGuide(this.data.id));
    this.receiveBtn.addClickEvent(() => this.data.claim());
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { id, textId, rewards, activeId, maxValue, status, progress, tag } = this.data;
    this.currentState = STATES[status] ?? 'closed';
    this.goBtn.visible = status === TaskStatus.Running && !!GameModules.TaskModel?.checkGuideConfig(id);
    const isDone = status === TaskStatus.Done;
    this.receiveBtn.visible = isDone || this.showsReward;
    this.receiveBtn.enabled = isDone;
    UIUtils.ShowRedPoint(this.receiveBtn, isDone);
    Util.setIncludeInLayoutVisible(this.tagGroup, !!tag);
    this.tagLab.text = tag ?? '';
    this.textLab.text = text(textId);
    const color = COLORS[status];
    const steps = color && progressOf(activeId, progress, maxValue);
    this.countLab.textFlow = parseMarkup(steps ? `（<font color=${color}>${steps[0]}</font>/${steps[1]}）` : '');
    this.rewardList.updateData(rewards);
  }
}
