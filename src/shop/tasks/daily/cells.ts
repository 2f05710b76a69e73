import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { Util } from '../../../core/util/Util';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { ArrayCollection, Component, parseMarkup, TouchEvent } from '../../../engine';
import type { Stack } from '../../../ui/neighbours';
import { POINTS, TaskStatus } from '../rules';

export interface DailyTaskEntry {
  id: number;
  textId: number;
  rewards: Stack[];
  maxValue: number;
  status: TaskStatus;
  progress: number;
}

const COLORS: Partial<Record<TaskStatus, string>> = { [TaskStatus.Running]: '#d64e4e', [TaskStatus.Done]: '#0ca53b' };
const STATES: Record<TaskStatus, string> = {
  [TaskStatus.Running]: 'running',
  [TaskStatus.Done]: 'done',
  [TaskStatus.Rewarded]: 'rewarded',
};

export interface ActivationDailyTaskItem extends ActivationDailyTaskItemSkin {}
/** A task of today. */
export class ActivationDailyTaskItem extends ItemRenderer<DailyTaskEntry> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.goBtn.addClickEvent(() => GameModules.TaskModel.checkGuide(this.data.id));
    this.receiveBtn.addClickEvent(() => MessageCenter.ins().dispatch(MessageDef.Daily_Task_Send_Reward));
  }

  protected override dataChanged(): void {
    const { id, textId, rewards, maxValue, status, progress } = this.data;
    const color = COLORS[status];
    this.currentState = STATES[status];
    this.goBtn.visible = status === TaskStatus.Running && GameModules.TaskModel.checkGuideConfig(id);
    this.textLab.text = Util.ConvertLanguageToText(textId);
    this.countLab.textFlow = parseMarkup(color ? `（<font color=${color}>${progress}</font>/${maxValue}）` : '');
    this.rewardList.dataProvider = new ArrayCollection(rewards);
  }
}

export interface ActivationDailyTaskPointItem extends ActivationDailyTaskPointItemSkin {}
/** What so many points of a day bring. */
export class ActivationDailyTaskPointItem extends Component {
  protected override childrenCreated(): void {
    super.childrenCreated();
    const take = () => MessageCenter.ins().dispatch(MessageDef.Daily_Task_Activity_Send_Reward);
    this.addEventListener(TouchEvent.TAP, take);
  }

  init(threshold: number, reward: Stack): void {
    const { ItemModel: items, TaskModel: tasks } = GameModules;
    const isReached = items.GetItemCount(POINTS) >= threshold;
    const isTaken = tasks.checkDailyActivityRewardReceive(threshold);
    const state = isReached ? (isTaken ? 'get' : 'receive') : 'normal';
    this.itemIcon.data = { ...reward, state, isShake: true, blockClick: state === 'receive' };
    this.dotImg.source = isReached ? 'ui_mrrw_bm_dian_on' : 'ui_mrrw_bm_dian_off';
    this.pointLab.text = String(threshold);
  }
}
