/*
 * Pages a list by one view width per click and keeps two buttons, optional red dots and optional
 * page dots in step with the scroll position. Scroller changes, clicks and the setters lead to
 * OnRefresh, which updates the buttons first because red dots are set only on visible ones.
 * Positions are calculated from item width, gap and padding instead of being read from the cells,
 * so the items must be equally wide. If the list's parent is not a Scroller, no listeners are
 * added and nothing is updated.
 */
import { TimerManager } from '../../core/timers/TimerManager';
import { UIUtils } from '../../core/ui/UIUtils';
import {
  type Container,
  Event,
  type Group,
  HorizontalLayout,
  Image,
  type List,
  Scroller,
  TileLayout,
  type TouchEvent,
} from '../../engine';

const DEBOUNCE = 400;
const DOT = 'ui_ls_bm_dot_1_png';
const CURRENT_DOT = 'ui_ls_bm_dot_2_png';

/** Two buttons for paging a horizontal list. Each is visible only if there are more records on its side. */
export class ListPageBtnController {
  /** Animates page changes. */
  animation = true;
  private readonly m_Scroller: Scroller | null;
  private readonly paddingLeft: number = 0;
  private readonly paddingRight: number = 0;
  private readonly gap: number = 0;
  private btnTime = false;
  private redList: readonly unknown[] | null = null;
  private dots: Group | null = null;
  private hidden = false;

  constructor(
    private readonly m_List: List,
    private readonly m_LeftBtn: Container,
    private readonly m_RightBtn: Container,
    private readonly itemWidth: number,
  ) {
    const { layout, parent } = m_List;
    if (layout instanceof HorizontalLayout || layout instanceof TileLayout) {
      this.paddingLeft = layout.paddingLeft;
      this.paddingRight = layout.paddingRight;
      this.gap = layout instanceof TileLayout ? layout.horizontalGap : layout.gap;
    }
    this.m_Scroller = parent instanceof Scroller ? parent : null;
    if (!this.m_Scroller) return;
    this.m_Scroller.addEventListener(Event.CHANGE, this.OnRefresh, this);
    m_LeftBtn.addClickEvent(this._OnClick, this);
    m_RightBtn.addClickEvent(this._OnClick, this);
  }

  /** Records with a red dot. The button on their side shows a red dot too. */
  set m_RedList(value: readonly unknown[] | null) {
    this.redList = value;
    this.OnRefresh();
  }

  /** Group with one dot per page. */
  set pageData(value: Group | null) {
    this.dots = value;
    this.OnRefresh();
  }

  /** Prevents the controller from hiding the buttons. */
  set mNotVisible(value: boolean) {
    this.hidden = value;
    this.OnRefresh();
  }

  GetListItemWidth(): number {
    const { layout } = this.m_List;
    const records = this.m_List.dataProvider?.length ?? 0;
    // In a tile layout, five records in two rows make three columns. With items of 100 and a gap
    // of 10 the width is 3 * 110 - 10 = 320 plus the padding.
    const columns = layout instanceof TileLayout ? Math.ceil(records / Math.max(1, layout.rowCount)) : records;
    return columns * (this.itemWidth + this.gap) - (columns ? this.gap : 0) + this.paddingLeft + this.paddingRight;
  }

  private get mostRight(): number {
    return Math.max(0, this.GetListItemWidth() - this.m_Scroller!.width);
  }

  private SetPos(position: number): void {
    const scroller = this.m_Scroller!;
    if (this.animation) {
      scroller.touchScrollH.currentScrollPos = this.m_List.scrollH;
      scroller.touchScrollH.maxScrollPos = this.mostRight;
      scroller.touchScrollH.throwTo(position, DEBOUNCE);
    } else this.m_List.scrollH = position;
  }

  _OnClick({ currentTarget }: TouchEvent): void {
    // Further clicks are ignored until ready runs, which takes as long as the animated page
    // change.
    if (this.btnTime) return;
    this.btnTime = true;
    TimerManager.ins().doTimer(DEBOUNCE, 1, this.ready, this);
    const { width } = this.m_Scroller!;
    // Stopped before scrollH is read, so that the new target counts from where the list now
    // stands.
    this.m_Scroller!.stopAnimation();
    const way = currentTarget === this.m_LeftBtn ? -width : width;
    this.SetPos(Math.max(0, Math.min(this.mostRight, this.m_List.scrollH + way)));
    this.OnRefresh();
  }

  private ready(): void {
    this.btnTime = false;
  }

  OnRefresh(): void {
    if (!this.m_Scroller || this.hidden) return;
    this.showButtons();
    if (this.redList) this.showRedDots(this.redList);
    if (this.dots) this.updatePagePoint(this.dots);
  }

  private showButtons(): void {
    const total = this.GetListItemWidth();
    const { width } = this.m_Scroller!;
    const { scrollH } = this.m_List;
    const fits = total < width;
    // A button needs about one whole item out of view on its side. With a total of 540, a view of
    // 300, items of 100 and no padding, the left one shows from scrollH 100 on and the right one
    // up to 140.
    this.m_LeftBtn.visible = !fits && scrollH >= this.itemWidth + this.paddingLeft;
    this.m_RightBtn.visible = !fits && total - this.itemWidth - (scrollH - this.paddingLeft) >= width;
  }

  private showRedDots(wanted: readonly unknown[]): void {
    const cell = this.itemWidth + this.gap;
    // Cells cut by an edge count for the button on that side. With a cell of 110, a scrollH of 240
    // and a view of 300, the left button covers entries 0 to 2 and the right one those from 4 on.
    const first = Math.floor(this.m_List.scrollH / cell);
    const last = Math.floor((this.m_List.scrollH + this.m_Scroller!.width) / cell);
    if (this.m_LeftBtn.visible) UIUtils.ShowRedPoint(this.m_LeftBtn, wanted.slice(0, first + 1).some(Boolean));
    if (this.m_RightBtn.visible) UIUtils.ShowRedPoint(this.m_RightBtn, wanted.slice(last).some(Boolean));
  }

  private updatePagePoint(dots: Group): void {
    const { width } = this.m_Scroller!;
    const pages = Math.ceil(this.GetListItemWidth() / width);
    while (dots.numChildren > pages) dots.removeChildAt(pages);
    while (dots.numChildren < pages) dots.addChild(new Image());
    // The last page can be shorter than the view. With a total of 540 and a view of 300 scrolling
    // ends at 240, where the division alone would still give page 0.
    const current = this.m_List.scrollH >= this.mostRight ? pages - 1 : Math.floor(this.m_List.scrollH / width);
    for (const [i, dot] of dots.children.entries()) (dot as Image).source = i === current ? CURRENT_DOT : DOT;
  }

  /** Scrolls a record to the left edge. */
  SetLeftIndex(index: number): void {
    if (!this.m_Scroller) return;
    this.m_List.validateNow();
    this.m_Scroller.stopAnimation();
    // Records near the end cannot reach the left edge, so the position stops at mostRight. Red
    // dots and page dots are left to OnRefresh.
    this.m_List.scrollH = Math.min(index * (this.itemWidth + Math.max(this.gap, 0)), this.mostRight);
    this.showButtons();
  }
}
