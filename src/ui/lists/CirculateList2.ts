/*
 * Lays cells side by side and scrolls them by dragging or by scrollTo. The methods share one rule:
 * cell i rests at i * _itemWidth - _borderLeftX, which needs cells of equal width. shift changes
 * both sides of it together, springBack sets the final position and animates the cells towards it,
 * and hold puts them there at once. The y of a cell depends on its x, so changeHeight runs again
 * as the cells move. A touch that ends without a move is dispatched as a tap.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { Util } from '../../core/util/Util';
import type { ItemRenderer } from '../../core/view/ItemRenderer';
import { Group, TouchEvent, Tween } from '../../engine';

const MOVE_TIME = 200;

/** A horizontal strip of cells on an arc, scrolled by dragging. */
export class CirculateList2 extends Group {
  static readonly EVENT_TOUCH_TAP = 'CIRCULATE_EVENT_TOUCH_TAP';
  itemRenderer: (new (index: number) => ItemRenderer) | undefined;
  /** Scrolls back with an animation after dragging beyond an end. */
  haveBounce = true;
  private _itemList: ItemRenderer[] = [];
  private _showHeight = 0;
  private _listWidth = 0;
  private _isDrag = false;
  private _touchBeginLocalX = Number.NaN;
  /** Left edge of the view in the coordinates of the strip. */
  private _borderLeftX = 0;
  private _itemWidth = 1;

  constructor() {
    super();
    this.scrollEnabled = true;
    this.touchEnabled = true;
    this.addTouchEvent(this.onTouch);
  }

  get showHeight(): number {
    return this._showHeight;
  }

  set showHeight(value: number) {
    this._showHeight = value;
    this.changeHeight();
  }

  setData(items: readonly unknown[], width = 0, archWidth = 0): void {
    if (!this.itemRenderer || !items.length) return;
    for (const item of this._itemList) item.destroy();
    this._touchBeginLocalX = Number.NaN;
    this._isDrag = false;
    this.width = width;
    this._listWidth = archWidth;
    this._itemList = Util.deepCopy([...items]).map((record, index) => {
      const item = this.addChild(new this.itemRenderer!(index));
      // For a null or undefined record the cell is created, but its data is not assigned.
      if (record != null) item.data = record;
      item.validateNow();
      item.x = index * item.width;
      return item;
    });
    this._itemWidth = this._itemList[0].width;
    this._borderLeftX = 0;
    this.changeHeight();
  }

  /** Places the cells on the arc, which is lowest in the centre. */
  changeHeight(): void {
    const half = this._listWidth / 2;
    // Without an arc width the cells keep their y, and the division by half is avoided.
    if (!half) return;
    for (const item of this._itemList) {
      const distance = Math.abs(item.x + item.width / 2 - half);
      // The result is _showHeight in the centre and 0 at half the arc width. With a height of 40
      // and an arc of 400, a cell centred 100 px from the middle gets 40 * (1 + 0) / 2 = 20.
      item.y = (this._showHeight * (1 + Math.cos((distance / half) * Math.PI))) / 2;
    }
  }

  private shift(way: number): void {
    for (const item of this._itemList) item.x += way;
    this._borderLeftX -= way;
    this.changeHeight();
  }

  /** Scrolls a cell to the left edge, or as far as the strip allows. */
  scrollTo(index: number): void {
    this.hold();
    // The shift makes _borderLeftX equal to the cell's offset in the strip. With ten cells of 100
    // in a view of 300, index 9 gives 900, and springBack then returns to 700.
    this.shift(this._borderLeftX - Math.min(index, this._itemList.length - 1) * this._itemWidth);
    this.springBack();
  }

  private onTouch(event: TouchEvent): void {
    if (!this._itemList.length || event.type === TouchEvent.TAP) return;
    const { x } = this.globalToLocal(event.stageX, event.stageY);
    if (event.type === TouchEvent.BEGIN) this._touchBeginLocalX = x;
    else if (event.type !== TouchEvent.MOVE) this.release(event);
    else if (!Number.isNaN(this._touchBeginLocalX)) this.drag(x);
  }

  private drag(x: number): void {
    // Needed only for the first move: it ends a running animation, so that the drag starts from
    // positions that match _borderLeftX.
    if (!this._isDrag) this.hold();
    this._isDrag = true;
    this.touchChildren = false;
    this.shift(x - this._touchBeginLocalX);
    this._touchBeginLocalX = x;
  }

  private release(event: TouchEvent): void {
    if (Number.isNaN(this._touchBeginLocalX)) return;
    if (this._isDrag) {
      event.stopImmediatePropagation();
      this.springBack();
    } else if (event.type === TouchEvent.END) dispatch(CirculateList2.EVENT_TOUCH_TAP, event.target);
    this._isDrag = false;
    this._touchBeginLocalX = Number.NaN;
    this.touchChildren = true;
  }

  /** Finishes running animations immediately, so that the cells match the scroll position. */
  private hold(): void {
    for (const [i, item] of this._itemList.entries()) {
      Tween.removeTweens(item);
      item.x = i * this._itemWidth - this._borderLeftX;
    }
  }

  private springBack(): void {
    // A strip shorter than the view has 0 as its only resting position.
    const most = Math.max(0, this._itemList.length * this._itemWidth - this.width);
    const wanted = Math.max(0, Math.min(most, this._borderLeftX));
    if (wanted === this._borderLeftX) return;
    // Set before the tweens run, so that a drag or scrollTo during the animation can let hold jump
    // to the target.
    this._borderLeftX = wanted;
    for (const [i, item] of this._itemList.entries())
      Tween.get(item, { override: true, onChange: this.changeHeight, owner: this }).to(
        { x: i * this._itemWidth - wanted },
        this.haveBounce ? MOVE_TIME : 0,
      );
  }
}
