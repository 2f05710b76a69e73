import { registry } from '../../../core/modules/registry';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { BaseView } from '../../../core/view/BaseView';
import type { DisplayObject } from '../../../engine';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { TabView } from '../../../ui/window';
import { openWindow } from '../../../ui/windows';
import { ActivationDailyTaskPanel } from './ActivationDailyTaskPanel';

type Page = typeof BaseView;
const [PASS, DAILY] = [30033608, 30033609];
const OFFER_DELAY = 500;

export interface ActivationMainWin extends ActivationMainWinSkin {}
/** What a day holds: the pass, while there is one, and the daily tasks. */
export class ActivationMainWin extends BaseEuiView {
  static override IS_FULL = true;

  protected override OnOpen(tab: number | Page = 0): void {
    const pass = AppInfo.ckState ? undefined : registry.get('ActivationPassPanel');
    const pages = [...(pass ? [{ page: pass, name: PASS }] : []), { page: ActivationDailyTaskPanel, name: DAILY }];
    this.commonWin.SetTabView(
      pages.map(({ page, name }) =>
        TabView.CreateTabViewData(page as never, { name: Util.ConvertLanguageToText(name) }),
      ),
    );
    const index = typeof tab === 'number' ? tab : pages.findIndex(({ page }) => page === tab);
    if (pass?.checkPop()) this.AddTimer(OFFER_DELAY, 1, () => openWindow('ActivationPassBuyWin', false));
    this.commonWin.OnAdded(this, Math.min(Math.max(0, index), pages.length - 1));
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    const bar = this.commonWin.childrenTabBar;
    return { 1501: bar?.getElementAt(bar.numElements - 1) };
  }
}
