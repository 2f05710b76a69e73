/*
 * Brings a chosen cell of a list or tab bar into view by computing and setting its scroll
 * position. The position is worked out from the size of one cell and, where the layout is
 * consulted, its gaps and paddings, so equal cells are expected. ScrollToIndex counts cells from
 * 1, while ScrollTabBarToIndex, SetScrollHIndex and ScrollHIndex count from 0. ScrollToIndex sets
 * the position at once and again after rendering; showSelectedTab waits for the render.
 */
import {
  Ease,
  frame,
  HorizontalLayout,
  type List,
  Scroller,
  type TabBar,
  TileLayout,
  Tween,
  VerticalLayout,
} from '../../engine';

const noLayout = (): void => console.warn('其他布局未实现');
/**
 * Falls back to the first visible cell when the list has no element for the index, then to a zero
 * size, so callers need no null check.
 */
const sized = (list: List, index: number): { width: number; height: number } =>
  list.getElementAt(index) ?? list.getElementAt(list.getFirstCellIndex()) ?? { width: 0, height: 0 };

/** Scrolls to a cell. Indices start at 1. `size` is the visible length of the list in px. */
export function ScrollToIndex(list: List, index: number, size: number): void {
  scrollTo(list, index, size);
  // While a window opens, the list and its scroller do not have their final sizes yet.
  frame.afterRender(() => {
    // Read inside the callback, so that the parent and layout are those after the render. If the
    // list is not directly in a Scroller, the first scroll stands.
    const { parent, layout } = list;
    if (parent instanceof Scroller)
      scrollTo(list, index, layout instanceof HorizontalLayout ? parent.width : parent.height);
  });
}

/**
 * With 20 cells of 40 px, a gap of 10 and a view of 200, cell 5 goes to 4 * 50 = 200. Cell 20
 * would start at 950, but is held at 990 - 200 = 790.
 */
function scrollTo(list: List, index: number, size: number): void {
  const { layout, numElements } = list;
  if (!numElements) return;
  const { width, height } = sized(list, 0);
  // The outer maximum must come last: if the content is shorter than the view, `total - view` is
  // negative and the result has to be 0.
  const within = (target: number, total: number, view: number) =>
    Math.max(0, Math.min(Math.max(0, target), total - view));
  if (layout instanceof TileLayout) {
    const pitch = height + layout.verticalGap;
    const columns = Math.max(1, layout.requestedColumnCount);
    const rows = Math.ceil(numElements / columns);
    // There is no gap after the last row: two rows of 40 with a gap of 6 are 86 high.
    const total = rows * height + layout.verticalGap * (rows - 1);
    const view = size - layout.paddingTop - layout.paddingBottom;
    list.scrollV = within((Math.floor((index + 1) / columns) - 1) * pitch, total, view);
  } else if (layout instanceof VerticalLayout) {
    const view = size - layout.paddingTop - layout.paddingBottom;
    list.scrollV = within((index - 1) * (height + layout.gap), getListAllLen(list), view);
  } else if (layout instanceof HorizontalLayout) {
    const view = size - layout.paddingLeft - layout.paddingRight;
    list.scrollH = within((index - 1) * (width + layout.gap), getListAllWidth(list), view);
  } else noLayout();
}

/**
 * Takes a cell number starting at 1. In a vertical list the result is the lower edge of that cell,
 * in a tile list the top of its row. Paddings are not included, and an empty list gives undefined.
 */
export function GetListItemPosY(list: List, index: number): number | undefined {
  const { layout, numElements } = list;
  if (!numElements) return undefined;
  let y = 0;
  const last = Math.min(index, numElements);
  if (layout instanceof TileLayout) {
    const columns = Math.max(1, layout.requestedColumnCount);
    for (let i = columns; i < last; i += columns) y += sized(list, i - 1).height + layout.verticalGap;
  } else if (layout instanceof VerticalLayout) {
    for (let i = 0; i < last; i++) y += sized(list, i).height + (i ? layout.gap : 0);
  } else noLayout();
  return y;
}

/** Scrolls to a tab, so that a third of the next one is visible too. */
export function ScrollTabBarToIndex(tabBar: TabBar, size: number, index = -1): void {
  const { layout } = tabBar;
  const hidden = (until: number): number =>
    Array.from({ length: until }, (_, i) => tabBar.getElementAt(i)).filter((tab) => tab && !tab.visible).length;
  const count = tabBar.numElements - hidden(tabBar.numElements);
  // Positions count visible tabs only: if tab 4 is selected and two tabs before it are hidden, its
  // position is 2. An index passed by the caller is not converted, so it must already be such a
  // position.
  const at = index < 0 ? tabBar.selectedIndex - hidden(tabBar.selectedIndex) : index;
  // Leaves the scroll position alone if the tab is fully in view. With tabs of 100 and a view of
  // 200 at 0, the tab from 200 to 300 gives 300 - 200 + 33 = 133. The first and last tab have no
  // neighbour to reveal.
  const place = (scroll: number, start: number, length: number, gap: number, first: boolean, last: boolean): number => {
    const end = start + length;
    if (start < scroll) return start - (first ? 0 : length / 3 + gap);
    if (scroll + size < end) return end - size + (last ? 0 : length / 3 + gap);
    return scroll;
  };
  const { width, height } = sized(tabBar, 0);
  if (layout instanceof HorizontalLayout) {
    const start = at * (width + layout.gap) + layout.paddingLeft;
    const isLast = at >= count - 1;
    // The right padding counts as part of the last tab, so that the bar scrolls to its very end.
    const length = width + (isLast ? layout.paddingRight : 0);
    tabBar.scrollH = place(tabBar.scrollH, start, length, layout.gap, at === 0, isLast);
  } else if (layout instanceof TileLayout) {
    const columns = Math.max(1, layout.requestedColumnCount);
    const row = Math.floor(at / columns);
    const start = row * (height + layout.verticalGap) + layout.paddingTop;
    const last = row >= Math.ceil(tabBar.numElements / columns) - 1;
    tabBar.scrollV = place(tabBar.scrollV, start, height, layout.verticalGap, row === 0, last);
  } else noLayout();
}

/** Scrolls to the selected tab if it is not visible. The tab bar must be in a scroller. */
export function showSelectedTab(tabBar: TabBar): void {
  // While a window opens, the scroller does not have its final size yet.
  frame.afterRender(() => {
    if (tabBar.parent && tabBar.selectedIndex >= 0) ScrollTabBarToIndex(tabBar, tabBar.parent.width);
  });
}

export function SetScrollHIndex(list: List, index: number, animate: boolean): void {
  const { layout, parent } = list;
  if (!parent) {
    console.warn('not scroll view');
    return;
  }
  const tile = layout instanceof TileLayout;
  const row = layout instanceof HorizontalLayout;
  const gap = tile ? layout.horizontalGap : row ? layout.gap : 0;
  const [left, right] = tile || row ? [layout.paddingLeft, layout.paddingRight] : [0, 0];
  const pitch = sized(list, 0).width + gap;
  // The furthest position, with all cells counted in a single row. Without paddings, 10 cells of
  // 100 with a gap of 10 in a parent 300 wide give 1100 - 10 - 300 = 790.
  const most = left + list.numElements * pitch + right - gap - parent.width;
  const target = Math.max(-left, Math.min(most, index * pitch - left));
  if (animate) Tween.get(list).to({ scrollH: target }, 600, Ease.cubicOut);
  else list.scrollH = target;
}

export function ScrollHIndex(list: List, index: number, itemWidth: number, viewWidth = list.width): void {
  list.validateNow();
  // The layout is not consulted, so `itemWidth` must include any gap. Ten items of 100 in a view
  // of 300 stop at 700, even for index 8.
  list.scrollH = Math.min(index * itemWidth, list.numElements * itemWidth - viewWidth);
}

export const getListAllLen = (list: List): number => list.contentHeight;
export const getListAllWidth = (list: List): number => list.contentWidth;

export function ListRefresh(list: List): void {
  const { dataProvider } = list;
  if (dataProvider && 'refresh' in dataProvider) (dataProvider as unknown as { refresh(): void }).refresh();
}
