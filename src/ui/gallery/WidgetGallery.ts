/*
 * Hosts the gallery pages as tabs of one full-screen window. OnOpen hands the page classes to the
 * shared frame, then starts it on the requested page with a matching list of arguments, and
 * finally fills the currency row.
 */
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { TabView } from '../window/TabView';
import { GalleryCards } from './GalleryCards';
import { GalleryControls } from './GalleryControls';
import { GalleryPeople } from './GalleryPeople';
import { GalleryPopups } from './GalleryPopups';
import { GalleryRanks } from './GalleryRanks';
import { GalleryRewards } from './GalleryRewards';
import { GalleryShared } from './GalleryShared';
import { GalleryBars, GalleryButtons, GalleryCharts, GalleryItems, GalleryLists } from './pages';

export interface WidgetGallery extends WidgetGallerySkin {}
/**
 * The position here is the page number OnOpen takes: 0 is GalleryItems and 10 is GalleryShared.
 * Insert new pages at the end, or existing page numbers will point elsewhere.
 */
const PAGES = [
  GalleryItems,
  GalleryButtons,
  GalleryControls,
  GalleryBars,
  GalleryLists,
  GalleryCharts,
  GalleryPeople,
  GalleryPopups,
  GalleryRanks,
  GalleryRewards,
  GalleryShared,
  GalleryCards,
];

/** Shows every shared widget in its states, for developers. */
export class WidgetGallery extends BaseEuiView {
  static override IS_FULL = true;

  /** Opens on a page, optionally with one of its windows: `WidgetGallery[7,"道具"]`. */
  protected override OnOpen(page = 0, opener = ''): void {
    const { commonWin } = this;
    commonWin.SetTabView(PAGES.map((type) => TabView.CreateTabViewData(type)));
    // The argument list has one entry per tab, in tab order. Each page gets the same opener, which
    // GalleryShared uses as a key into its table.
    commonWin.OnAdded(
      this,
      page,
      PAGES.map(() => [opener]),
    );
    commonWin.ShowTalRedPoint(1, true);
    commonWin.currencyItemList?.updateData([{ itemId: 1 }, { itemId: 2, fixCount: 99_999 }, { itemId: 10 }]);
  }
}
