/*
 * Shows rewards for the number of days with a payment, with a free daily gift beside them. The
 * panel turns the activity data into days with their state and a claim callback, groups them into
 * rows of one or two, and hands them down through the row to the cell. A tap on a cell runs that
 * callback. Nothing is marked as claimed locally: the state is computed from the data again on the
 * next draw.
 */
import { text } from '../../core/text/words';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { RewardState, rewardState } from '../../ui/progress/MilestoneBar';
import { eventWindow, Guard } from '../base/eventWindow';
import { ActivityRechargeTotalDayData } from './data';
import { DAILY, DAYS, type DayRow, inRows, STEP } from './rules';

const DAY = 30033624; // 累计{0}天

interface Day extends DayRow {
  canReceive: boolean;
  received: boolean;
  claim(): void;
}

export interface TotalDayCellItem extends TotalDayCellItemSkin {}
export class TotalDayCellItem extends ItemRenderer<Day> {
  private _itemState = RewardState.Locked;

  protected override childrenCreated(): void {
    super.childrenCreated();
    // Added once, while the cell's data can change later. Data and state are therefore read at the
    // time of the tap.
    this.addClickEvent(() => {
      if (this._itemState === RewardState.Waiting) this.data.claim();
    });
  }

  protected override dataChanged(): void {
    const { day, rewards, canReceive, received } = this.data;
    // A claimed day counts as locked here, which turns off both the light and the tap. Its look
    // comes from `received` alone.
    this._itemState = received ? RewardState.Locked : rewardState(canReceive, false);
    this.currentState = rewards.length > 2 ? 'long' : 'short';
    this.dayLab.text = text(DAY, day);
    this.showGroup.alpha = received ? 0.5 : 1;
    this.takenImg.visible = received;
    this.lightImg.visible = this._itemState === RewardState.Waiting;
    const state = this._itemState;
    const blockClick = state === RewardState.Waiting;
    this.rewardList.updateData(rewards.map((one) => ({ ...one, state, blockClick, isShake: true })));
  }
}

export interface TotalDayItem extends TotalDayItemSkin {}
/** Row with one or two days. */
export class TotalDayItem extends ItemRenderer<Day[]> {
  protected override dataChanged(): void {
    this.list.updateData(this.data);
  }
}

export interface TotalDayPanel extends TotalDayPanelSkin {}
export class TotalDayPanel extends eventWindow<ActivityRechargeTotalDayData>({
  type: DAYS,
  guard: Guard.Quiet,
  events: ['Recharge_Info_Update'],
}) {
  static checkShowRedPoint = (): boolean =>
    TotalDayPanel.openCheck(false) && !!ActivityRechargeTotalDayData.getActivityData()?.checkReceive();

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.dailyItem.addClickEvent(() => {
      if (!this.activity?.checkTotalDayDailyIsReceived()) this.operate(DAILY);
    });
  }

  protected override OnOpen(...args: unknown[]): void {
    super.OnOpen(...args);
    // Jumps only on opening. Doing this in draw would move the list under the player's finger
    // after a claim.
    if (this.activity) this.quickJump(this.rowsOf(this.activity));
  }

  protected draw(data: ActivityRechargeTotalDayData): void {
    if (data.daily) this.dailyItem.show(data.daily, data.checkTotalDayDailyIsReceived());
    this.list.updateData(this.rowsOf(data));
  }

  private rowsOf = (data: ActivityRechargeTotalDayData): Day[][] =>
    inRows(
      data.steps.map((row) => ({
        ...row,
        canReceive: data.score >= row.day,
        received: data.checkTotalDayIsReceived(row.day),
        claim: () => void this.claimOne(STEP, row.day),
      })),
    );

  /** Scrolls to the first incomplete row. */
  private quickJump(rows: readonly Day[][]): void {
    // A row counts as incomplete if one of its days is unclaimed, even if that day isn't reached
    // yet. When all are claimed, the search gives -1 and the last row is shown.
    const next = rows.findIndex((row) => row.some(({ received }) => !received));
    this.list.moveToIndex(next < 0 ? rows.length - 1 : next);
  }
}
