/*
 * Shows one day of the event at a time: its main prize, the state of the draw and a row for each
 * task with its password. Tabs and arrows change the chosen day through `show`, which redraws
 * everything from the activity data. Winners are requested on opening and again when the day
 * changes, so an open window moves on to the result. The chosen day and the current day are
 * separate values, and their comparison decides which parts are visible.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { DateUtils } from '../../core/dates/DateUtils';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { ItemTapEvent } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { openItem } from '../../ui/items/openItem';
import { CountDownLabel } from '../../ui/progress/CountDownLabel';
import { openWindow } from '../../ui/windows';
import { eventWindow, Guard } from '../base/eventWindow';
import type { ActivitySecretTreasureData } from './ActivitySecretTreasureData';
import { showPassword } from './digits';
import { waits } from './dots';
import { PASSWORDS } from './rows';
import { rowsOf } from './SecretTreasurePasswordItem';
import { SecretTreasureRewardView } from './SecretTreasureRewardView';

const HELP = 65;
const TITLE = 30033907; // 秘藏口令
const DAY = 30033500; // 第{0}天
const IS_OVER = 30033910; // 口令已经揭晓
const TIME_LEFT = 30020039; // 剩余时间

interface DayTab {
  day: number;
  /**
   * Comes from the activity data and only controls the lock image; locked days can still be
   * chosen.
   */
  unlock: boolean;
  isSpecial: boolean;
  isShown: boolean;
}

export interface SecretTreasureTab extends SecretTreasureTabSkin {}
export class SecretTreasureTab extends ItemRenderer<DayTab> {
  protected override dataChanged(): void {
    const { day, unlock, isSpecial, isShown } = this.data;
    this.dayLab.text = text(DAY, day);
    this.groundImg.source = isShown ? 'btn_gold_up_png' : 'btn_paper_up_png';
    this.specialImg.visible = isSpecial;
    this.lockImg.visible = !unlock;
  }
}

export interface SecretTreasureMainView extends SecretTreasureMainViewSkin {}
/** Main window: rewards of each day and the player's passwords. */
export class SecretTreasureMainView extends eventWindow<ActivitySecretTreasureData>({
  type: PASSWORDS,
  guard: Guard.Selling,
  events: ['Game_Task_Update', 'MAINPANEL_CHANGE_BUTTON_GROUP_STATE'],
  end: 'oneDayMore',
}) {
  static override IS_FULL = true;
  override mWindowHelpId = HELP;
  private day = 0;
  private maxDay = 0;

  /** Whether a task is completed and its password was not entered yet. */
  static checkShowRedPoint = (): boolean => !AppInfo.ckState && waits();

  protected override initUI(): void {
    this._AddItemClick(this.tabList, ({ item }: ItemTapEvent) => this.show((item as DayTab).day));
    // The arrows may ask for a day out of range, because `show` ignores it.
    this._AddClick(this.leftBtn, () => this.show(this.day - 1));
    this._AddClick(this.rightBtn, () => this.show(this.day + 1));
    this._AddClick(this.rewardBtn, () => {
      UIUtils.commonButtonClickTween(this.rewardBtn, 1);
      openWindow(SecretTreasureRewardView, this.day);
    });
    this._AddClick(this.bigGr, this.openReward);
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    const { activity } = this;
    // Must be known before the first drawing, since both the clamp below and the right arrow
    // depend on it. Without an activity it is 0.
    this.maxDay = activity?.getDayRows().length ?? 0;
    // Keeps the day within the existing ones: with 4 days, a current day of 5 opens day 4 and a
    // current day of 0 opens day 1.
    this.day = Math.max(1, Math.min(activity?.curDay ?? 0, this.maxDay));
    super.OnOpen();
    this.askForWinners();
    // Load the results at midnight while the window is open.
    this.observe(MessageDef.PLAYER_DAY_UPDATE, this.askForWinners);
  }

  private askForWinners(): void {
    const { activity } = this;
    // Winners are requested only if `recordsMap` has entries; otherwise opening the window sends
    // no request from here.
    if (activity && Object.keys(activity.recordsMap).length) activity.askForWinners();
  }

  private show(day: number): void {
    // Choosing the day already shown does nothing, so its list keeps its scroll position.
    if (day < 1 || day > this.maxDay || day === this.day) return;
    this.day = day;
    // The new day has other rows, so the list starts at the top again.
    this.passwordList.scrollV = 0;
    this.refresh();
  }

  protected draw(data: ActivitySecretTreasureData): void {
    const { day, maxDay } = this;
    const config = data.getDayRow(day);
    // A day without a configuration leaves the window as it was.
    if (!config) return;
    const today = data.curDay;
    this.tabList.updateData(
      data.getDayRows().map(({ index, isBigDay }): DayTab => {
        return { day: index, unlock: data.checkIsUnLock(index), isSpecial: isBigDay === 1, isShown: index === day };
      }),
    );
    // The day before stays visible.
    this.scrollOnce(this.tabList, day, () => this.tabList.moveToIndex(day - 2));
    this.titleLab.text = text(config.BigRewardTitle);
    this.infoLab.visible = !!config.BigRewardInfo;
    this.infoLab.text = config.BigRewardInfo ? text(config.BigRewardInfo) : '';
    this.bigImg.source = config.bigRewardShow;
    this.valueLab.text = String(config.BigRewardvalue);
    // Today and later days get one picture for the reward button, past days the other.
    this.rewardBtn.source = day >= today ? 'ui_tjzb_bm_tjjl2' : 'ui_tjzb_bm_tjjl';
    // With today at 3, day 2 says that the password is revealed, while day 3 shows the remaining
    // time. Day 4 gets the same text as day 3, but its time group is hidden below.
    this.tipLab.text = text(today > day ? IS_OVER : TIME_LEFT);
    // The deadline is the end of the day in GMT+8 by the server's time, so neither the clock nor
    // the time zone of the device shifts it.
    const midnight = DateUtils.getGMT8TodayEndTime(GameModules.GameServer.serverTimeMilli);
    this.dayTime.visible = day === today;
    this.dayTime.SetEndMilliTime(midnight, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
    this.timeGr.visible = day <= today;
    this.lockGr.visible = day > today;
    const rows = rowsOf(data, day);
    this.passwordList.updateData(rows);
    // The hint about an empty list is left out for future days, where the lock group is shown
    // instead.
    this.emptyLab.visible = !rows.length && day <= today;
    const number = data.getCurDayRewardPassword(day);
    // A number of 0 means that none is known. The group stays hidden even after midnight until the
    // number has arrived.
    this.drawnGr.visible = today > day && number > 0;
    showPassword(this.drawnList, number);
    this.leftBtn.visible = day > 1;
    this.rightBtn.visible = day < maxDay;
  }

  private openReward(): void {
    // Takes the first item of prize class 1 for the chosen day. If the reward or its item
    // configuration is missing, the tap does nothing.
    const reward = this.activity?.getReward(this.day, 1)?.[0];
    const item = GameModules.Config.AssetsConfig?.[reward?.id ?? 0];
    if (reward && item) openItem(reward, item, this.bigImg);
  }
}
