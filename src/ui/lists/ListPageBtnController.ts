import { TimerManager } from '../../core/timers/TimerManager';
import { UIUtils } from '../../core/ui/UIUtils';
import { type Container, Event, HorizontalLayout, type List, Scroller, TileLayout, TouchEvent } from '../../engine';

const DEBOUNCE = 400;

/** Two buttons that turn the pages of a list that lies sideways. They show only where there is more. */
export class ListPageBtnController {
  animation = true;
  private readonly m_Scroller: Scroller | null;
  private readonly paddingLeft: number = 0;
  private readonly paddingRight: number = 0;
  private readonly gap: number = 0;
  private btnTime = false;
  private redList: readonly boolean[] | null = null;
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
    m_LeftBtn.addEventListener(TouchEvent.TAP, this._OnClick, this);
    m_RightBtn.addEventListener(TouchEvent.TAP, this._OnClick, this);
  }

  /** Which records want to be seen. */
  set m_RedList(value: readonly boolean[] | null) {
    this.redList = value;
    this.OnRefresh();
  }

  set mNotVisible(value: boolean) {
    this.hidden = value;
    this.OnRefresh();
  }

  GetListItemWidth(): number {
    const { layout } = this.m_List;
    const records = this.m_List.dataProvider?.length ?? 0;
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
    if (this.btnTime || !this.m_Scroller) return;
    this.btnTime = true;
    TimerManager.ins().doTimer(
      DEBOUNCE,
      1,
      () => {
        this.btnTime = false;
        this.OnRefresh();
      },
      this,
    );
    this.m_Scroller.stopAnimation();
    const way = currentTarget === this.m_LeftBtn ? -this.m_Scroller.width : this.m_Scroller.width;
    this.SetPos(Math.max(0, Math.min(this.mostRight, this.m_List.scrollH + way)));
  }

  OnRefresh(): void {
    if (!this.m_Scroller || this.hidden) return;
    this.showButtons();
    if (!this.redList) return;
    const cell = this.itemWidth + this.gap;
    const first = Math.floor(this.m_List.scrollH / cell);
    const last = Math.floor((this.m_List.scrollH + this.m_Scroller.width) / cell);
    if (this.m_LeftBtn.visible) UIUtils.ShowRedPoint(this.m_LeftBtn, this.redList.slice(0, first + 1).some(Boolean));
    if (this.m_RightBtn.visible) UIUtils.ShowRedPoint(this.m_RightBtn, this.redList.slice(last).some(Boolean));
  }

  private showButtons(): void {
    const total = this.GetListItemWidth();
    const { width } = this.m_Scroller!;
    const { scrollH } = this.m_List;
    const fits = total < width;
    this.m_LeftBtn.visible = !fits && scrollH >= this.itemWidth + this.paddingLeft;
    this.m_RightBtn.visible = !fits && total - this.itemWidth - (scrollH - this.paddingLeft) >= width;
  }

  SetLeftIndex(index: number): void {
    if (!this.m_Scroller) return;
    this.m_List.validateNow();
    this.m_List.scrollH = Math.min(index * (this.itemWidth + Math.max(this.gap, 0)), this.mostRight);
    this.showButtons();
  }
}
