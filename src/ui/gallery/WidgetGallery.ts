import { BaseEuiView } from '../../core/view/BaseEuiView';
import { LayerManager } from '../../core/view/LayerManager';
import { TabView } from '../window/TabView';
import { GalleryControls } from './GalleryControls';
import { GalleryPeople } from './GalleryPeople';
import { GalleryPopups } from './GalleryPopups';
import { GalleryRanks } from './GalleryRanks';
import { GalleryBars, GalleryButtons, GalleryCharts, GalleryItems, GalleryLists } from './pages';

export interface WidgetGallery extends WidgetGallerySkin {}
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
];

/** Shows every shared widget in its states, for whoever changes one. */
export class WidgetGallery extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  static override IS_FULL = true;

  protected override OnOpen(page = 0): void {
    const { commonWin } = this;
    commonWin.SetTabView(PAGES.map((type) => TabView.CreateTabViewData(type)));
    commonWin.OnAdded(this, page);
    commonWin.ShowTalRedPoint(1, true);
    commonWin.currencyItemList?.updateData([{ itemId: 1 }, { itemId: 2, fixCount: 99_999 }, { itemId: 10 }]);
  }
}
