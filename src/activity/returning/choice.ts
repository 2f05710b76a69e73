/*
 * Lets a returning player stay on this server or move to the newest one, and hands over the gift
 * after a move. The choice window opens a confirmation for either answer, and the confirmations
 * send the request through the event data. Staying closes both windows, while moving reloads the
 * game once the request is answered. The gift window is separate: it waits for a flag that is set
 * from outside and cleared when the player accepts.
 */
import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { storage } from '../../engine';
import type { Stack } from '../../ui/rows';
import { openWindow } from '../../ui/windows';
import { eventWindow } from '../base/eventWindow';
import { ActivityBackOldData } from './data';
import { RETURNING } from './rows';

const STAY = 30034368; // 留在这里
const MOVE = 30034369; // 前往新服
const NOT_RUNNING = 30033713; // 活动未开启

/**
 * The gift shown with the choice and again on the new server. Without the table it is empty, which
 * leaves the list empty and the icons hidden.
 */
const welcome = (): readonly Stack[] => GameModules.Config.ActivityBaseConfig?.activity56New ?? [];

export interface BackOldTipPanel extends BackOldTipPanelSkin {}
/** Lets a returning player continue here or start again on the newest server. */
export class BackOldTipPanel extends eventWindow<ActivityBackOldData>({ type: RETURNING, tip: NOT_RUNNING }) {
  static getKey(): string {
    const id = ActivityBackOldData.getActivityData()?.id ?? 0;
    // Contains the player, the server and the event, so a different server or a later event asks
    // again.
    return `${UserInfo.UserID}_${UserInfo.ServerID}_back_new_tip_panel_flg_${id}`;
  }

  static checkCanPop(): boolean {
    const data = ActivityBackOldData.getActivityData();
    // Needs a running event, a window that may open, no earlier decision to stay and no earlier
    // automatic opening on this device.
    return (
      !!data && BackOldTipPanel.openCheck(false) && !data.extra.stays && !storage.getItem(BackOldTipPanel.getKey())
    );
  }

  /** Opens automatically once per event. */
  static checkPop(): void {
    if (!BackOldTipPanel.checkCanPop()) return;
    openWindow(BackOldTipPanel);
    // Remembered on opening and not on answering: a player who closes the window without a choice
    // isn't asked automatically again.
    storage.setItem(BackOldTipPanel.getKey(), '1');
  }

  /** Opened by the player within the event. */
  static openFromEvent(): void {
    // Sets the state after opening, so the window offers the move without the option to stay.
    GameModules.ViewManager.open(BackOldTipPanel)?.setCurBtnVisible(false);
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.joinCurBtn, () => openWindow('BackOldConfireTipPanel'));
    this._AddClick(this.joinNewBtn, () => openWindow('BackNewConfireTipPanel'));
  }

  protected draw(data: ActivityBackOldData): void {
    // Passes a copy, because the table's list is read-only.
    this.rewardList.updateData([...welcome()]);
    this.nightsLab.text = String(data.score);
  }

  setCurBtnVisible(isVisible: boolean): void {
    this.currentState = isVisible ? 'choice' : 'move';
  }
}

export interface BackOldConfireTipPanel extends BackOldConfireTipPanelSkin {}
/** Confirmation of continuing on this server. */
export class BackOldConfireTipPanel extends BaseEuiView {
  static override NAME = STAY;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(STAY);
    this._AddClick(this.cancelBtn, this.CloseSelf);
    this._AddClick(this.sureBtn, () => {
      // If the event has ended, this shows a message and sends nothing. Both windows close all the
      // same.
      ActivityBackOldData.sendBackOldConfirm();
      GameModules.ViewManager.close(BackOldTipPanel);
      this.CloseSelf();
    });
  }
}

export interface BackNewConfireTipPanel extends BackNewConfireTipPanelSkin {}
/** Confirmation of a new start. Stays open until the game restarts. */
export class BackNewConfireTipPanel extends BaseEuiView {
  static override NAME = MOVE;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(MOVE);
    this._AddClick(this.cancelBtn, this.CloseSelf);
    // The restart hangs on the answer to the request, so nothing is reloaded if the event has
    // ended and no request goes out.
    this._AddClick(this.sureBtn, () => ActivityBackOldData.startGotoBackNewServer());
  }

  protected override OnOpen(): void {
    this.rewardList.updateData([...welcome()]);
  }
}

export interface BackNewRewardPanel extends BackNewRewardPanelSkin {}
/** Gift on the new server. */
export class BackNewRewardPanel extends BaseEuiView {
  /** Whether the server has reported that the player came from another one. */
  static isExpected = false;

  /** Opens the window itself, so returns false to the list of pop-ups. */
  static checkPop(): boolean {
    if (BackNewRewardPanel.isExpected) openWindow(BackNewRewardPanel);
    return false;
  }

  protected override initUI(): void {
    this.popAniTarget = this.contentGr;
    this._AddClick(this.receiveBtn, this.receive);
    // A tap on the background accepts the gift too, so it can't be dismissed unclaimed that way.
    this._AddClick(this.bg, this.receive);
  }

  protected override OnOpen(): void {
    // There is room for two rewards. If the table has one, the second icon is hidden.
    for (const [i, icon] of [this.icon1, this.icon2].entries()) {
      const reward = welcome()[i];
      icon.visible = !!reward;
      if (reward) icon.data = reward;
    }
  }

  private receive(): void {
    ActivityBackOldData.sendBackNewReceiveReward();
    // Cleared without waiting for the answer, so the next check of the pop-ups doesn't open the
    // window again.
    BackNewRewardPanel.isExpected = false;
    this.CloseSelf();
  }
}
