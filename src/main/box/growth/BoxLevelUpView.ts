/*
 * Hosts the level page and the stage page as two tabs of one window, together with the currency
 * that the selected tab spends. The tabs are built first, then the start page is selected, and
 * each tab change swaps the currency.
 */
import { RedTrees } from '../../../core/red/trees';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { CommonWindowBg } from '../../../ui/window/CommonWindowBg';
import { TabView } from '../../../ui/window/TabView';
import { BoxLevelPanel } from './BoxLevelPanel';
import { BoxStagePanel } from './BoxStagePanel';
import { GOLD, JADE } from './growth';

const STAGES = 1;

export interface BoxLevelUpView extends BoxLevelUpViewSkin {}
/** Upgrades of the treasure box. */
export class BoxLevelUpView extends BaseEuiView {
  protected override OnOpen(page = 0): void {
    this.commonWin.SetTabView([BoxLevelPanel, BoxStagePanel].map((type) => TabView.CreateTabViewData(type)));
    this.AddEvent(CommonWindowBg.COMMON_WINDOW_BG_TAB_CHANGE, this.showCurrency, this, this.commonWin);
    // A request for the stage page while it is locked falls back to the level page, and openCheck
    // shows the unlock tip.
    this.commonWin.OnAdded(this, page === STAGES && !BoxStagePanel.openCheck() ? 0 : page);
    this.showCurrency();
  }

  protected override OnResume(page = 0): void {
    this.commonWin.SetTabIndex(page);
  }

  protected override initRedTarget(): void {
    // The order must match the tabs set in OnOpen, because the index picks the tab.
    for (const [i, node] of ['BoxLevelUpTab', 'BoxStageUpTab'].entries()) {
      const tab = this.commonWin.childrenTabBar?.getElementAt(i);
      if (tab) this.bindRedNode(RedTrees.BoxLevelTree, node, tab);
    }
  }

  private showCurrency(): void {
    const itemId = this.commonWin.GetSelectedIndex() === STAGES ? JADE : GOLD;
    this.commonWin.currencyItemList?.updateData([{ itemId }]);
  }
}
