/*
 * Lists the rewards of missed days under three tabs: buy back, claim and earn. The selected tab
 * filters the event's rows, which are then turned into cell data together with a function that
 * sends the request. Opening the window or changing the tab also marks that tab as seen, which
 * concerns its red dot.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { RedTrees } from '../../core/red/trees';
import { text } from '../../core/text/words';
import { CommonDescPop } from '../../ui/popups/bubbles/CommonDescPop';
import { eventWindow } from '../base/eventWindow';
import type { ActivityBackOldRewardFindBackData } from './data';
import { markSeen } from './dots';
import { missedOf, openFirst } from './missed';
import { FIND_BACK, Way } from './rows';

const IS_OVER = 30033519; // 活动已结束
const ABOUT = 30034377; // 离开的这几天，有些奖励还为你留着：有的可以直接领取，有的用灵玉赎回，有的再做一…
/**
 * The position in this table is the tab's index, while red dots and filters use the `tab` value.
 * Entries can be reordered without touching either.
 */
const TABS: readonly { tab: Way; name: number }[] = [
  { tab: Way.Buy, name: 30034378 }, // 赎回
  { tab: Way.Claim, name: 30034379 }, // 领取
  { tab: Way.Earn, name: 30034380 }, // 加倍
];

export interface BackOldRewardFindBackPanel extends BackOldRewardFindBackPanelSkin {}
/** Recovery of rewards from missed days. */
export class BackOldRewardFindBackPanel extends eventWindow<ActivityBackOldRewardFindBackData>({
  type: FIND_BACK,
  tip: IS_OVER,
  events: [MessageDef.ACTIVITY_INIT_DATA],
}) {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.tabs.updateData(TABS.map(({ name }) => text(name)));
    this._AddChange(this.tabs, () => {
      markSeen(this.tab);
      // Goes back to the top, since the scroll position belongs to the previous tab's rows.
      this.list.scrollV = 0;
      this.refresh();
    });
    this._AddClick(this.helpBtn, () =>
      CommonDescPop.show({ descText: text(ABOUT), bindNode: this.helpBtn, maxWidth: 460 }),
    );
  }

  protected override initRedTarget(): void {
    // Has the tab bar build its items now, because the loop needs an element for each tab to bind
    // its dot to.
    this.tabs.validateNow();
    for (const [i, { tab }] of TABS.entries())
      this.bindRedNode(RedTrees.BtnGroupShowRedTree, `RewardFindBackTab_${tab}`, this.tabs.getElementAt(i)!);
  }

  private get tab(): Way {
    // The index is -1 while nothing is selected; this then falls back to the first tab.
    return TABS[Math.max(0, this.tabs.selectedIndex)].tab;
  }

  protected override OnOpen(...args: unknown[]): void {
    // Set before the base class opens the window, so anything drawn there already uses the first
    // tab.
    this.tabs.selectedIndex = 0;
    super.OnOpen(...args);
    // Mark the page as viewed only after its red dot was visible for a frame.
    this.AddTimer(1, 1, () => markSeen(this.tab));
  }

  protected draw(data: ActivityBackOldRewardFindBackData): void {
    const rows = data.getWelfareConfig().filter(({ type, recoverId }) => type === this.tab && data.isActive(recoverId));
    this.list.updateData(openFirst(missedOf(data, rows, (module, id) => void this.claimOne(module, id))));
    // Claimed rewards still count as rows, so the message appears when the tab has no active
    // reward, not when the player has collected them.
    this.emptyLab.visible = !rows.length;
  }
}
