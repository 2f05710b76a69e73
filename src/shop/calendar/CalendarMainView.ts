/*
 * Builds the calendar list from the SystemConfig table and lets the player claim unlock rewards.
 * calendarEntries computes the rows afresh on each call, so no copy of the unlock state is kept
 * between refreshes. The items only draw a row and announce a press through the message bus; the
 * view answers that message by sending the claim, and redraws when an unlock or reward message
 * arrives.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import type { SystemRow } from '../../core/unlock/UnlockHints';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';

const TITLE = 30020088; // 日历

interface CalendarEntry {
  row: SystemRow;
  isOpen: boolean;
  isRewarded: boolean;
}

/** Entries of the calendar: claimable rewards, then upcoming ones, then past ones. */
function calendarEntries(): CalendarEntry[] {
  const { UnlockSystem: systems } = GameModules;
  // A row without an order counts as 0 and is dropped, which is why the sort below can rely on
  // order being set.
  const listed = records(GameModules.Config.SystemConfig).filter(
    ({ id, order = 0 }) => order > 0 && !systems.isSysForceLock(id),
  );
  // Unrewarded rows sort before rewarded ones, then open before locked, then by rising order. An
  // open, unrewarded row of order 9 thus precedes a locked one of order 1.
  return listed
    .map((row) => ({ row, isOpen: systems.isSystemUnlock(row.id), isRewarded: systems.checkSystemRewarded(row.id) }))
    .sort(
      (a, b) =>
        Number(a.isRewarded) - Number(b.isRewarded) ||
        Number(b.isOpen) - Number(a.isOpen) ||
        a.row.order! - b.row.order!,
    );
}

export interface CalendarMainItem extends CalendarMainItemSkin {}
/** A system with its unlock condition and reward. */
export class CalendarMainItem extends ItemRenderer<CalendarEntry> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The message carries no id, so one press claims the rewards of all due systems, not just this
    // row's.
    this.receiveBtn.addClickEvent(() => dispatch(MessageDef.SYSTEM_UNLOCK_SEND_REWARD));
  }

  protected override dataChanged(): void {
    const { row, isOpen, isRewarded } = this.data;
    this.currentState = isOpen ? (isRewarded ? 'rewarded' : 'open') : 'locked';
    this.banner.source = row.banner ?? '';
    this.nameLab.text = text(row.name);
    this.hintLab.text = isOpen ? '' : GameModules.UnlockSystem.getSystemUnlockTip(row.id);
    this.rewardList.updateData(row.rewards ?? []);
  }
}

export interface CalendarMainView extends CalendarMainViewSkin {}
/** Preview of when systems are unlocked. */
export class CalendarMainView extends BaseEuiView {
  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    this.observe(MessageDef.SYSTEM_UNLOCK_REWARD, this.refresh);
    // Update messages are named per system id, so each listed row needs its own subscription.
    for (const { row } of calendarEntries()) this.observe(`${MessageDef.SYSTEM_UNLOCK_UPDATE}${row.id}`, this.refresh);
    this.observe(MessageDef.SYSTEM_UNLOCK_SEND_REWARD, () => {
      // The due rows are worked out at the press, not at the last redraw. With none due, no
      // request is sent.
      const due = calendarEntries().filter(({ isOpen, isRewarded }) => isOpen && !isRewarded);
      if (due.length) GameModules.UnlockSystem.sendUnlockReward(due.map(({ row }) => row.id));
    });
    this.refresh();
  }

  private refresh(): void {
    this.list.updateData(calendarEntries());
  }
}
