/*
 * Shows the main window of the season with its entries, theme, countdown and daily rewards.
 * `openCheck` decides whether it may open, and `OnOpen` subscribes to the changes and fills it.
 * Everything visible is then rebuilt by `refresh`, which runs again after each observed change,
 * after player changes and when the countdown ends. Two end times are involved: the shop entry
 * follows the exchange event, and the other entries follow the draw event. Once the season is
 * over, `refresh` closes the window.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import type { ClassName } from '../../core/modules/registry';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { CountDownLabel } from '../../ui/progress';
import type { Stack } from '../../ui/rows';
import { openWindow } from '../../ui/windows';
import { ActivitySeasonalExchangeData } from './ActivitySeasonalExchangeData';
import { ActivitySeasonalLuckDrawData } from './ActivitySeasonalLuckDrawData';
import { drawWaits, isSeason, LOOKED, packWaits, taskWaits } from './dots';
import { CLOSED } from './lists';
import { DRAW, EXCHANGE, WEEK } from './rows';
import { SeasonalWeekReward } from './SeasonalWeekReward';

const HELP = 109;
const IS_OVER = 30033519; // 活动已结束

/**
 * `refresh` works out `isOpen` and `isRed` in advance, so a cell only displays them and needs no
 * access to the events.
 */
interface Entry {
  window: ClassName;
  name: number;
  picture: string;
  rewards: readonly Stack[];
  isOpen: boolean;
  isRed: boolean;
}

/** Buttons in order: table row, window and red dot. */
const entries: [row: number, window: ClassName, waits: () => boolean][] = [
  [1, 'SeasonalLuckDrawPanel', drawWaits],
  [4, 'SeasonalPackagePanel', packWaits],
  [3, 'SeasonalDailyTaskPanel', taskWaits],
  [2, 'SeasonalExchangeShopPanel', () => false],
];
/**
 * This is the table row of the shop, not its position among the buttons, where it comes last.
 */
const SHOP = 2;

export interface SeasonalActivitiesCell extends SeasonalActivitiesCellSkin {}
export class SeasonalActivitiesCell extends ItemRenderer<Entry> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // Taps on the rewards show only their details.
    this.baseGr.addClickEvent(({ answeredBy }) => {
      if (answeredBy === this.baseGr && this.data.isOpen) openWindow(this.data.window);
    });
    UIUtils.SetClickEffect(this.baseGr, this.faceGr, 0.95);
  }

  protected override dataChanged(): void {
    const { name, picture, rewards, isOpen, isRed } = this.data;
    this.currentState = isOpen ? 'open' : 'close';
    this.nameLab.text = text(name);
    this.pictureImg.source = picture;
    // A count of 1 is left out: one piece of a reward is passed on as its `id` alone.
    this.rewardList.updateData(rewards.map(({ id, count }) => (count > 1 ? { id, count } : { id })));
    // A closed entry shows no red dot, even if its check still reports something waiting.
    this.redImg.visible = isOpen && isRed;
    UIUtils.setGray(this.faceGr, !isOpen);
  }
}

export interface SeasonalActivitiesMainWin extends SeasonalActivitiesMainWinSkin {}
/** Main window of the season: draws, packs, tasks, shop and daily rewards. */
export class SeasonalActivitiesMainWin extends BaseEuiView {
  static override IS_FULL = true;
  override mWindowHelpId = HELP;

  static override openCheck(showTip: unknown = true): boolean {
    const isRunning = isSeason();
    // Only an explicit `false` suppresses the message; any other argument still shows it.
    if (!isRunning && showTip !== false) tip(CLOSED);
    return isRunning;
  }

  protected override OnOpen(): void {
    const { ACTIVITY_INFO_UPDATE_TYPE: changed, SAME_LOGIN_RECORD_UPDATE } = MessageDef;
    // The type is appended to the message name, so the window hears only about these three kinds
    // of event.
    const changes = [DRAW, WEEK, EXCHANGE].map((type) => changed + type);
    const others = [SAME_LOGIN_RECORD_UPDATE + LOOKED, 'Game_Task_Update', MessageDef.ACTIVITY_INIT_DATA];
    for (const change of [...changes, ...others]) this.observe(change, this.refresh);
    this.refresh();
  }

  protected override playerChanged(): void {
    this.refresh();
  }

  private refresh(): void {
    const draw = ActivitySeasonalLuckDrawData.getActivityData();
    const shop = ActivitySeasonalExchangeData.getActivityData();
    // This comes before anything is drawn, because a change or the end of the countdown may arrive
    // after the season. The `return` is needed, as closing does not end the method.
    if (!isSeason()) {
      tip(IS_OVER);
      this.CloseSelf();
      return;
    }
    const theme = ActivitySeasonalExchangeData.getTheme();
    this.groundImg.source = `crhd_rk_bg1_${theme}`;
    this.petals.flake = `season_petal_${theme}`;
    Util.setIncludeInLayoutVisible(this.weekReward, SeasonalWeekReward.isOpen());
    // Without draw data the end is 0. The countdown is then hidden and every entry except the shop
    // counts as closed.
    const end = draw?.getActivityEndTime() ?? 0;
    const now = GameModules.GameServer.serverTimeMilli;
    this.timeGroup.visible = end > now;
    this.labTip1.visible = end <= now;
    this.labTip1.text = say('花会已经结束，花市还开着');
    if (end > now) {
      // When the countdown ends, `refresh` runs once more, which replaces the time with the tip
      // and closes the entries of the draw event.
      this.surpluseTime.SetCallbackFunc(() => this.refresh());
      this.surpluseTime.SetEndMilliTime(end, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
    }
    // Without shop data there are no rows, so the `shop!` below is never reached with null.
    const rows = shop ? entries : [];
    this.entryList.updateData(
      rows.map(([row, window, waits]): Entry => {
        const { name = 0, icon = '', rewards = [] } = shop?.getThemeRow(row) ?? {};
        // If the draws end at 1000 and the shop at 2000, then at 1500 only the shop is open.
        const isOpen = now < (row === SHOP ? shop!.getActivityEndTime() : end);
        return { window, name, picture: icon, rewards, isOpen, isRed: waits() };
      }),
    );
  }
}
