import { registry } from '../../../core/modules/registry';
import { type SystemPage, SystemWindow } from '../../../ui/window';
import { openWindow } from '../../../ui/windows';
import { ActivationDailyTaskPanel } from './ActivationDailyTaskPanel';

const PASS = 30033608; // 通行证
const DAILY = 30033609; // 每日任务
const OFFER_DELAY = 500;

/** Daily activity: pass (if one is running) and daily tasks. */
export class ActivationMainWin extends SystemWindow {
  protected override pages(): SystemPage[] {
    const hasPass = () => !!registry.get('ActivationPassPanel')?.openCheck(false);
    return [
      { page: 'ActivationPassPanel', name: PASS, red: 'ActivationTab', isShown: hasPass },
      { page: ActivationDailyTaskPanel, name: DAILY, red: 'DailyTaskTab', guide: 1501 },
    ];
  }

  /** The offer comes with the pass, not with the tasks. */
  protected override pageChanged(): void {
    super.pageChanged();
    const Pass = registry.get('ActivationPassPanel');
    if (Pass?.checkPop() && this.getSubViewByIndex(this.commonWin.GetSelectedIndex()) instanceof Pass)
      this.AddTimer(OFFER_DELAY, 1, () => openWindow('ActivationPassBuyWin', false));
  }
}
