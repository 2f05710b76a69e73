/*
 * Shows records in a ring of cells that is moved by dragging, tapping or method calls and comes to
 * rest with one cell in the centre. updateData builds the cells; after that, scrolling changes
 * their x, and _layoutItems carries a cell from one end to the other while shifting the shared
 * ring indexes. Steps, drags and scrollTo finish in centre, which slides the cells into place and
 * then lets selectionReached report the new selection. The itemRenderer must be set before
 * updateData is called.
 */
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { type DisplayObject, Group, TouchEvent, Tween } from '../../engine';

/** A cell of a carousel. Its `mainGroup`, if present, grows towards the centre. */
// biome-ignore lint/suspicious/noExplicitAny: a cell that does not name its records takes all
export class CirculateItemRenderer<T = any> extends ItemRenderer<T> {
  declare mainGroup?: DisplayObject;

  constructor(readonly dataIndex = 0) {
    super();
  }
}

type CellClass = new (index: number) => CirculateItemRenderer;

const MOVE_TIME = 200;

/** Endless carousel. The centre cell is selected. */
export class CirculateList extends Group {
  static readonly EVENT_SELECT_CHANGED = 'EVENT_SELECT_CHANGED';
  itemRenderer: CellClass | undefined;
  protected _showCount = 3;
  protected readonly _minMoveThreshold = 5;
  protected readonly _unselectScale = 0.6;
  protected readonly _unselectAlpha = 0.6;
  protected _isUseAnim = false;
  private _dataList: unknown[] = [];
  private _itemList: CirculateItemRenderer[] = [];
  private _touchBeginLocalX = Number.NaN;
  private _isDrag = false;
  private _leftIndex = 0;
  private _rightIndex = 0;
  private _borderLeftIndex = 0;
  private _borderRightIndex = 0;
  private _selectIndex = 0;
  private _oldSelectIndex = 0;
  private _itemWidth = 1;

  constructor() {
    super();
    this.scrollEnabled = true;
    this.touchEnabled = true;
    this.touchChildren = false;
    this.addTouchEvent(this.onTouch);
  }

  // ---- records

  updateData(list: readonly unknown[], animated = false, slots = 3): void {
    if (!this.itemRenderer || !list.length) return;
    this._showCount = slots;
    this._isUseAnim = animated;
    this.clear();
    this._dataList = Util.deepCopy([...list]);
    // Few records are repeated, so that they fill all places.
    const turns = Math.ceil((slots + 1) / 2 / list.length);
    // With three slots, a single record gives turns 2 and count 2, so the ring has four cells that
    // all show record 0. Five records give turns 1 and ten cells.
    const count = turns * list.length;
    const places = Array.from({ length: count }, (_, place) => place);
    // The ring starts with the last record, which waits hidden left of the view, and it closes
    // without a break. For count 3 the order is 2, 0, 1, 2, 0, 1.
    const order = [count - 1, ...places, ...places.slice(0, -1)];
    for (const [place, index] of order.entries()) this.addCell(index % list.length, place);
    this.width = this._itemWidth * slots;
    this.height = Math.max(...this._itemList.map((item) => item.height));
    this._rightIndex = 2 * count - 1;
    // Place 0 lies left of the view, so places 1 to slots are visible. With three slots the centre
    // is place 2, which shows the second record if there are several.
    this._borderLeftIndex = 1;
    this._borderRightIndex = slots;
    this._selectIndex = 1 + Math.floor(slots / 2);
    if (animated) for (const item of this._itemList) this.lookByDistance(item);
    this.selectionReached();
  }

  private addCell(index: number, place: number): void {
    const item = new this.itemRenderer!(index);
    this._itemList.push(item);
    this.addChild(item);
    item.data = this._dataList[index];
    item.validateNow();
    // The first cell sets the spacing for all. The fallback of 1 keeps lookByDistance from
    // dividing by zero.
    if (!place) this._itemWidth = item.width || 1;
    item.x = (place - 1) * this._itemWidth;
  }

  private clear(): void {
    this.stopMoving();
    for (const item of this._itemList) item.destroy();
    this._itemList = [];
    this._touchBeginLocalX = Number.NaN;
    this._isDrag = false;
    // An old index of 0 differs from the start index, so the first selection after a rebuild is
    // reported too.
    this._leftIndex = this._oldSelectIndex = 0;
  }

  /** Number of records. Few records have several cells each. */
  get count(): number {
    return this._dataList.length;
  }

  /** Replaces the records by the same number of new ones. */
  refreshByDataList(list: readonly unknown[]): void {
    this._dataList = Util.deepCopy([...list]);
    for (const item of this._itemList) item.data = this._dataList[item.dataIndex];
  }

  // ---- the ring

  private itemAt(index: number): CirculateItemRenderer {
    const count = this._itemList.length;
    // The ring indexes run on without limit in both directions and are wrapped here. In a ring of
    // six, -1 becomes 5 and 7 becomes 1.
    return this._itemList[((index % count) + count) % count];
  }

  get selected(): CirculateItemRenderer | undefined {
    return this._itemList.length ? this.itemAt(this._selectIndex) : undefined;
  }

  /** Moves the cell that leaves on one side to the other side. */
  protected _layoutItems(forward: boolean): void {
    const left = this.itemAt(this._leftIndex);
    const right = this.itemAt(this._rightIndex);
    // The new x comes from the cell at the other end, so the row stays closed even during a drag.
    // In a ring of six, left 0 and right 5 become 1 and 6, and index 6 is the cell just moved.
    if (forward) left.x = right.x + right.width;
    else right.x = left.x - right.width;
    const step = forward ? 1 : -1;
    this._leftIndex += step;
    this._rightIndex += step;
    this._borderLeftIndex += step;
    this._borderRightIndex += step;
    this._selectIndex += step;
  }

  private lookByDistance(item: CirculateItemRenderer): void {
    // The distance is capped at one cell width: the centre cell gets 1, a cell half a width away
    // 0.8, and one a full width or more away 0.6.
    const distance = Math.min(1, Math.abs(this.offCentre(item)) / this._itemWidth);
    this.look(item, 1 - (1 - this._unselectScale) * distance);
  }

  private look({ mainGroup }: CirculateItemRenderer, share: number): void {
    if (mainGroup && this._isUseAnim) Object.assign(mainGroup, { scaleX: share, scaleY: share, alpha: share });
  }

  private selectionReached(): void {
    const item = this.itemAt(this._selectIndex);
    this.look(item, 1);
    if (this._selectIndex === this._oldSelectIndex) return;
    this._oldSelectIndex = this._selectIndex;
    this.dispatchEventWith(CirculateList.EVENT_SELECT_CHANGED, true, item);
  }

  private offCentre(item: CirculateItemRenderer): number {
    return item.x + item.width / 2 - this.width / 2;
  }

  private centre(animated = true): void {
    const target = this.itemAt(this._selectIndex);
    const way = this.offCentre(target);
    const time = animated ? MOVE_TIME : 0;
    for (const item of this._itemList) {
      const chosen = item === target;
      const share = chosen ? 1 : this._unselectScale;
      const tween = Tween.get(item, { override: true }).to({ x: item.x - way }, time);
      // Only the chosen cell carries the callback, so a move reports its selection once, after the
      // slide.
      if (chosen) tween.call(() => this.selectionReached());
      if (this._isUseAnim && item.mainGroup)
        Tween.get(item.mainGroup, { override: true }).to({ scaleX: share, scaleY: share, alpha: share }, time);
    }
  }

  private stopMoving(): void {
    for (const item of this._itemList) {
      Tween.removeTweens(item);
      if (item.mainGroup) Tween.removeTweens(item.mainGroup);
    }
  }

  moveLeft(): void {
    this.step(-1);
  }

  moveRight(): void {
    this.step(1);
  }

  private step(by: number): void {
    if (!this._itemList.length) return;
    this.look(this.itemAt(this._selectIndex), this._unselectScale);
    for (let left = Math.abs(by); left > 0; left--) this._layoutItems(by > 0);
    this.centre();
  }

  /** Selects the next record that passes the test, without an animation. Changes nothing if there is none. */
  scrollTo(fits: (record: unknown) => boolean): boolean {
    // The search starts at the selected cell and goes forward once round the ring. Step 0 means
    // that the selected cell already fits.
    const steps = this._itemList.findIndex((_, step) => fits(this.itemAt(this._selectIndex + step).data));
    if (steps < 0) return false;
    if (!steps) return true;
    this.look(this.selected!, this._unselectScale);
    for (let left = steps; left > 0; left--) this._layoutItems(true);
    this.centre(false);
    return true;
  }

  // ---- touch input

  private onTouch(event: TouchEvent): void {
    if (!this._dataList.length || event.type === TouchEvent.TAP) return;
    const { x } = this.globalToLocal(event.stageX, event.stageY);
    if (event.type === TouchEvent.BEGIN) this._touchBeginLocalX = x;
    else if (event.type === TouchEvent.MOVE) this.drag(x);
    else this.release(event);
  }

  private drag(x: number): void {
    const way = x - this._touchBeginLocalX;
    // The way is NaN while no touch has begun. Small moves add up, because the start point stays:
    // after 3 px and another 4 px the cells move by 7.
    if (Number.isNaN(way) || Math.abs(way) <= this._minMoveThreshold) return;
    // Dragging stops a running animation.
    if (!this._isDrag) this.stopMoving();
    this._isDrag = true;
    for (const item of this._itemList) {
      item.x += way;
      this.lookByDistance(item);
    }
    // A cell changes sides only when the outermost visible one has left the view, at most once per
    // move event.
    const first = this.itemAt(this._borderLeftIndex);
    if (way > 0 && this.itemAt(this._borderRightIndex).x > this.width) this._layoutItems(false);
    else if (way < 0 && first.x + first.width < 0) this._layoutItems(true);
    this._touchBeginLocalX = x;
  }

  private release(event: TouchEvent): void {
    if (this._isDrag) {
      event.stopImmediatePropagation();
      const way = this.offCentre(this.selected!);
      // Beyond half a cell the neighbour is selected. With a width of 100 and an offset of -60,
      // the next cell is chosen and slides the remaining 40 px.
      if (Math.abs(way) > this._itemWidth / 2) this._layoutItems(way < 0);
      this.centre();
    } else if (event.type === TouchEvent.END && !Number.isNaN(this._touchBeginLocalX)) {
      const item = this.selected!;
      // Cells receive no touches, so the position decides. If the selected cell starts at 100 and
      // is 100 wide, a touch at 250 gives 1, one at 50 gives -1, and one on the cell itself gives
      // 0.
      const offset = Math.floor((this._touchBeginLocalX - item.x) / item.width);
      if (offset) this.step(offset);
    }
    this._touchBeginLocalX = Number.NaN;
    this._isDrag = false;
  }
}
