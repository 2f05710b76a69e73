import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { BagItemIcon } from '../../../ui/items';
import { TabView } from '../../../ui/window';
import type { BagItem } from '../ItemModel';
import { BagComposePage } from './BagComposePage';
import { BagListPage } from './BagListPage';

/** An item in the bag. A tap shows the available actions. */
export class BagViewItem extends BagItemIcon {}

export interface BagPage extends BagPageSkin {}
/** Bag page with all items. */
export class BagPage extends BagListPage {
  static override NAME = 30031800; // 行囊
  private showType = 0;

  static override RedPointCheck = (): boolean => GameModules.ItemModel.checkBagUseRed();

  protected override OnOpen(showType = 0): void {
    this.showType = showType;
    super.OnOpen();
  }

  protected records = (): BagItem[] => GameModules.ItemModel.getBagItems(this.showType);

  override update(): void {
    super.update();
    this.emptyGroup.visible = !this.list.numElements;
  }
}

export interface BagView extends BagViewSkin {}
/** The player's bag. It can be limited to one item type; items that can be combined are then hidden. */
export class BagView extends BaseEuiView {
  static override IS_FULL = true;

  protected override OnOpen(showType = 0): void {
    const { commonWin } = this;
    const compose = { ...TabView.CreateTabViewData(BagComposePage), notShow: showType !== 0 };
    commonWin.SetTabView([TabView.CreateTabViewData(BagPage), compose]);
    commonWin.OnAdded(this, 0, [[showType]]);
    this.showRedPoints();
    this.observe(MessageDef.BAG_UPDATE, this.update);
  }

  private update(): void {
    const page = this.commonWin.GetCurViewStackElement();
    if (page instanceof BagListPage) page.update();
    this.showRedPoints();
  }

  private showRedPoints(): void {
    for (const tab of [0, 1]) this.commonWin.CheckTalRedPoint(tab);
  }
}
