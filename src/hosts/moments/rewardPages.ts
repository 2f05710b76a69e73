/*
 * Draws three pages of the community window: the gift for the first visit, the check-in calendar
 * and the daily tasks. The pages hold no progress of their own; each refresh reads it anew from
 * the models and the configuration. A claim only sends a request through WXMomentsModel, and the
 * page is redrawn when the matching bus event arrives. Each page also offers RedPointCheck, which
 * the window calls for the dot on its tab.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseView } from '../../core/view/BaseView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { ItemTapEvent } from '../../engine';
import { RewardState } from '../../ui/progress/MilestoneBar';
import type { Stack } from '../../ui/rows';
import { TaskStatus } from '../../ui/tasks/rules';
import { type TaskEntry, TaskRow } from '../../ui/tasks/TaskRow';
import { WXMomentsModel } from './WXMomentsModel';

const TAKEN = 30020048; // 已领取
const COME_FIRST = 30033875; // 先从下方按钮进入游戏圈看看吧
const DAY = 30033500; // 第{0}天
/**
 * Looked up at each use, so importing this module does not touch the model.
 */
const model = () => GameModules.WXMomentsModel;

export interface WXMomentsRookiePanel extends WXMomentsRookiePanelSkin {}
/** The reward for the first visit to the community. */
export class WXMomentsRookiePanel extends BaseView {
  static override NAME = 30033874; // 见面礼
  static override RedPointCheck = (): boolean => WXMomentsModel.getRookieRedPoint();

  protected override OnOpen(): void {
    this.AddClick(this.getBtn, this.claim);
    this.observe(MessageDef.WX_MOMENT_DATA_UPDATE, this.refresh);
    this.refresh();
  }

  private refresh(): void {
    this.rewardList.updateData(GameModules.Config.CommunityBaseConfig?.firstSignInReward ?? []);
    // The button is gray both before the first visit and after the claim; claim tells the two
    // cases apart with different tips.
    Util.setGray(this.getBtn, !model().isCanGetFirstReward());
  }

  private claim(): void {
    // Tested first because isCanGetFirstReward is also false after a claim, and the player would
    // then be told to visit the community.
    if (model().wxCircleData.firstSignGot) tip(TAKEN);
    else if (model().isCanGetFirstReward()) model().sendWxCircleGetSignFirstReward();
    else tip(COME_FIRST);
  }
}

/**
 * The state 'normal' is a day not reached yet, 'done' a day reached whose reward is waiting, and
 * 'finish' a day whose reward was taken.
 */
interface Day {
  day: number;
  reward: Stack;
  state: 'normal' | 'done' | 'finish';
}

export interface WXMomentsCheckInPanelCell extends WXMomentsCheckInPanelCellSkin {}
/** A day in the calendar. */
export class WXMomentsCheckInPanelCell extends ItemRenderer<Day> {
  protected override dataChanged(): void {
    const { day, reward, state } = this.data;
    this.currentState = state;
    this.dayLabel.text = text(DAY, day);
    // Only a waiting reward shakes. Future and claimed days both get the Locked icon and differ
    // through currentState alone.
    const waits = state === 'done';
    this.itemIcon.data = {
      ...reward,
      state: waits ? RewardState.Waiting : RewardState.Locked,
      isShake: waits,
      blockClick: waits,
    };
  }
}

export interface WXMomentsCheckInPanel extends WXMomentsCheckInPanelSkin {}
/** The rewards for each day on which the player visits the community. */
export class WXMomentsCheckInPanel extends BaseView {
  static override NAME = 30033916; // 签到
  static override RedPointCheck = (): boolean => WXMomentsModel.getSignInRedPoint();

  protected override OnOpen(): void {
    this.AddItemClick(this.cellGroup, ({ item }: ItemTapEvent) => {
      // The request carries no day, so it makes no difference which of the waiting days is tapped.
      if ((item as Day).state === 'done') model().sendWxCircleGetSignReward();
    });
    this.observe(MessageDef.WX_MOMENT_DATA_UPDATE, this.refresh);
    this.refresh();
  }

  private refresh(): void {
    const { signedDay, signRewardGetDay } = model().wxCircleData;
    this.signedLabel.text = String(signedDay);
    const days = model().getSignInData();
    this.cellGroup.updateData(
      days.map(({ id: day, reward }): Day => {
        // With signedDay 3 and signRewardGetDay 1, day 1 is 'finish', days 2 and 3 are 'done' and
        // day 4 is 'normal'. This relies on the row ids being day numbers that start at 1.
        const state = day > signedDay ? 'normal' : day > signRewardGetDay ? 'done' : 'finish';
        // The cell has room for one icon, so only the first stack of the row is shown.
        return { day, reward: reward[0], state };
      }),
    );
  }
}

/** A task in the community. The game has no way to it, so its reward is shown from the beginning. */
export class WXMomentsTaskCell extends TaskRow {
  protected override readonly showsReward = true;
}

export interface WXMomentsTaskPanel extends WXMomentsTaskPanelSkin {}
/** The daily tasks in the community. */
export class WXMomentsTaskPanel extends BaseView {
  static override NAME = 30033522; // 任务
  static override RedPointCheck = (): boolean => WXMomentsModel.getTaskRedPoint();

  protected override OnOpen(): void {
    this.observe(MessageDef.Game_Task_Update, this.refresh);
    this.refresh();
  }

  private refresh(): void {
    const entries = model().taskIds.map((id): TaskEntry => {
      // Every id in taskIds needs a row in TaskConfig; without one this destructuring throws and
      // the list is not updated.
      const { textId, activeId, taskValue1: maxValue, reward: rewards } = GameModules.Config.TaskConfig![id]!;
      // A task for which the model has no data yet appears as running with progress 0.
      const { status = TaskStatus.Running, progress = 0 } = GameModules.TaskModel?.getTaskDataById(id) ?? {};
      // Community tasks are claimed through their own request, so each entry brings a claim
      // function bound to its id.
      const claim = (): void => model().sendWxCircleGetTaskReward(id);
      return { id, textId, activeId, maxValue, rewards, status, progress, claim };
    });
    this.taskList.updateData(entries);
  }
}
