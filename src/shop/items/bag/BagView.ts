import { GameModules } from '../../../core/modules/GameModules';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { frame, Image } from '../../../engine';
import { BagItemIcon } from '../../../ui/items';
import { TabView } from '../../../ui/window';
import type { BagItem } from '../ItemModel';
import { BagComposePage } from './BagComposePage';
import { BagListPage } from './BagListPage';

const COLUMNS = 6;
/** Height of a row of slots, with the gap. */
const ROW = 116;
const GAP = 12;

/** An item in the bag, or a free slot. A tap shows the available actions. */
export class BagViewItem extends BagItemIcon {
  private readonly slot = Object.assign(new Image(), {
    source: 'common_frame_0',
    left: 0,
    right: 0,
    top: 0,
    bottom: 0,
  });

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addChildAt(this.slot, 0);
  }

  protected override dataChanged(): void {
    super.dataChanged();
    this.slot.visible = !this.data;
    this.group.visible = !!this.data;
  }
}

export interface BagPage extends BagPageSkin {}
/** Bag page with all items. */
export class BagPage extends BagListPage {
  static override NAME = 30031800; // 行囊
  private showType = 0;
  private filledHeight = 0;

  static override RedPointCheck = (): boolean => GameModules.ItemModel.checkBagUseRed();

  protected override OnOpen(showType = 0): void {
    this.showType = showType;
    super.OnOpen();
  }

  /** Free slots fill the page. */
  protected records(): (BagItem | null)[] {
    const items = GameModules.ItemModel.getBagItems(this.showType);
    this.emptyGroup.visible = !items.length;
    if (!items.length) return [];
    const rows = Math.max(Math.round((this.scroller.height + GAP) / ROW), Math.ceil(items.length / COLUMNS));
    return [...items, ...Array<null>(rows * COLUMNS - items.length).fill(null)];
  }

  /** The number of slots depends on the height of the screen. */
  override updateDisplayList(width: number, height: number): void {
    super.updateDisplayList(width, height);
    if (height === this.filledHeight) return;
    this.filledHeight = height;
    frame.afterRender(() => this.stage && this.update(), this);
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
  }

  protected override playerChanged(): void {
    const page = this.commonWin.GetCurViewStackElement();
    if (page instanceof BagListPage) page.update();
    this.showRedPoints();
  }

  private showRedPoints(): void {
    for (const tab of [0, 1]) this.commonWin.CheckTalRedPoint(tab);
  }
}
