import { registry } from '../../../core/modules/registry';
import { type SystemPage, SystemWindow } from '../../../ui/window';
import { openOffer } from '../../../ui/windows';
import { ActivationDailyTaskPanel } from './ActivationDailyTaskPanel';

const PASS = 30033608; // 通行证
const DAILY = 30033609; // 每日任务
const OFFER_DELAY = 500;

/** Daily activity: pass (if one is running) and daily tasks. */
export class ActivationMainWin extends SystemWindow {
  /** The pass is offered once each time the window is opened, and only on its own page. */
  private hasOffered = false;

  protected override pages(): SystemPage[] {
    const hasPass = () => !!registry.get('ActivationPassPanel')?.openCheck(false);
    return [
      { page: 'ActivationPassPanel', name: PASS, red: 'ActivationTab', isShown: hasPass },
      { page: ActivationDailyTaskPanel, name: DAILY, red: 'DailyTaskTab', guide: 1501 },
    ];
  }

  protected override OnClose(): void {
    super.OnClose();
    this.hasOffered = false;
  }

  protected override pageChanged(): void {
    super.pageChanged();
    if (this.shouldOffer()) this.AddTimer(OFFER_DELAY, 1, () => this.offer());
  }

  private shouldOffer(): boolean {
    const Pass = registry.get('ActivationPassPanel');
    const page = this.getSubViewByIndex(this.commonWin.GetSelectedIndex());
    return !this.hasOffered && !!Pass?.checkPop() && page instanceof Pass;
  }

  /** The player may have changed the tab in the meantime. */
  private offer(): void {
    if (!this.shouldOffer()) return;
    this.hasOffered = true;
    openOffer('ActivationPassBuyWin', false);
  }
}
