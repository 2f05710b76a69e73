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
  /** The placeholder of the text stands for the progress, not for the required value. */
  countsInText?: boolean;
  /** Claims the reward. */
  claim(): void;
}

const [RED, GREEN] = ['#d64e4e', '#0ca53b'];
const STATES: Partial<Record<TaskStatus, string>> = {
  [TaskStatus.Running]: 'running',
  [TaskStatus.Done]: 'done',
  [TaskStatus.Rewarded]: 'rewarded',
};

/** Description of a task, with the required value if the text has a place for it. */
export const taskText = ({ textId, activeId, maxValue }: Pick<TaskEntry, 'textId' | 'activeId' | 'maxValue'>): string =>
  text(textId, progressOf(activeId, 0, maxValue)?.[1] ?? maxValue);

export interface TaskRow extends TaskRowSkin {}
/** A task with its description, progress and rewards, and a button that leads to it or claims the reward. */
export class TaskRow<Entry extends TaskEntry = TaskEntry> extends ItemRenderer<Entry> {
  /** Unfinished tasks show the button for the reward, which cannot be pressed yet, instead of the way to the task. */
  protected readonly showsReward: boolean = false;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.goBtn.addClickEvent(() => GameModules.TaskModel?.checkGuide(this.data.id));
    this.receiveBtn.addClickEvent(() => this.data.claim());
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { id, rewards, status, tag } = this.data;
    this.currentState = STATES[status] ?? 'closed';
    const { showsReward } = this;
    this.goBtn.visible = !showsReward && status === TaskStatus.Running && !!GameModules.TaskModel?.checkGuideConfig(id);
    const isDone = status === TaskStatus.Done;
    this.receiveBtn.visible = isDone || showsReward;
    this.receiveBtn.enabled = isDone;
    UIUtils.ShowRedPoint(this.receiveBtn, isDone);
    Util.setIncludeInLayoutVisible(this.tagGroup, !!tag);
    this.tagLab.text = tag ?? '';
    this.describe(this.data);
    this.rewardList.updateData(rewards);
  }

  private describe(task: Entry): void {
    const { textId, activeId, maxValue, status, progress, countsInText } = task;
    const color = status === TaskStatus.Running ? RED : GREEN;
    // An open task can be above its target if it asks for a low value, such as a rank.
    const reached = status === TaskStatus.Running ? progress : Math.min(progress, maxValue);
    const steps = progressOf(activeId, reached, maxValue);
    const count = countsInText && steps ? `<font color=${color}>${steps.join('/')}</font>` : '';
    const words = count ? text(textId, count) : taskText(task);
    this.textLab.textFlow = parseMarkup(words);
    const isShown = status === TaskStatus.Running || status === TaskStatus.Done;
    const hasOwnPlace = isShown && steps && !(count && words.includes(count));
    this.countLab.textFlow = parseMarkup(hasOwnPlace ? `（<font color=${color}>${steps[0]}</font>/${steps[1]}）` : '');
  }
}
