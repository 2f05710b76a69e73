/*
 * Joins the five pages of the returning event in one window with a tab bar. A single table
 * supplies the page, the icon and the red dot check of each tab. The pages method turns it into
 * the window's tabs, and draw walks through it again to set the dots.
 */
import { Item } from '../../core/ids';
import { UIUtils } from '../../core/ui/UIUtils';
import { SystemWindow } from '../../ui/window/SystemWindow';
import { eventView } from '../base/eventWindow';
import type { ActivityBackOldData } from './data';
import { findingWaits, goodWaits, packWaits, welfareWaits } from './dots';
import {
  BackOldPackageView,
  BackOldRewardMutlView,
  BackOldShopView,
  BackOldSignInView,
  BackOldWelfarePanel,
} from './pages';
import { RETURNING } from './rows';
import { WELFARE_CHANGED } from './welfarePacks';

const TITLE = 30034367; // 故友归来
const IS_OVER = 30033519; // 活动已结束
const HELP = 167;

/**
 * The order matters twice: it is the order of the tabs, and draw finds a tab by its position here.
 * A new entry therefore gets its dot without further code.
 */
const tabs = [
  { page: BackOldSignInView, icon: 'hghd_hglb_icon_hgqd', waits: (data: ActivityBackOldData) => data.canSign() },
  { page: BackOldPackageView, icon: 'hghd_hglb_icon_hglb', waits: packWaits },
  { page: BackOldShopView, icon: 'hghd_hglb_icon_dhsd', waits: goodWaits },
  { page: BackOldWelfarePanel, icon: 'hghd_hglb_icon_flzh', waits: welfareWaits },
  { page: BackOldRewardMutlView, icon: 'hghd_hglb_icon_jldb', waits: findingWaits },
];

export interface BackOldMainWin extends BackOldMainWinSkin {}
/** Main window of the event for returning players. */
export class BackOldMainWin extends eventView<ActivityBackOldData>()(SystemWindow, {
  type: RETURNING,
  tip: IS_OVER,
  events: ['ACTIVITY_INIT_DATA', 'ACTIVITY_INFO_UPDATE_TYPE55', WELFARE_CHANGED],
}) {
  static override NAME = TITLE;
  override mWindowHelpId = HELP;

  protected pages() {
    // Each page lists jade as its item.
    return tabs.map(({ page, icon }) => ({ page, icon, items: [Item.Jade] }));
  }

  protected draw(data: ActivityBackOldData): void {
    for (const [i, { waits }] of tabs.entries()) {
      // The tab bar or one of its tabs may not exist yet, in which case that dot is skipped.
      const tab = this.commonWin.childrenTabBar?.getElementAt(i);
      if (tab) UIUtils.ShowRedPoint(tab as never, waits(data));
    }
  }
}
