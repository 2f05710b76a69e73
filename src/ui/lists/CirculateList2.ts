import { MessageCenter } from '../../core/bus/MessageCenter';
import { Util } from '../../core/util/Util';
import type { ItemRenderer } from '../../core/view/ItemRenderer';
import { Group, TouchEvent, Tween } from '../../engine';

const MOVE_TIME = 200;

/** A strip of cells on an arch, which the finger moves sideways. */
export class CirculateList2 extends Group {
  static readonly EVENT_TOUCH_TAP = 'CIRCULATE_EVENT_TOUCH_TAP';
  itemRenderer: (new (index: number) => ItemRenderer) | undefined;
  private _itemList: ItemRenderer[] = [];
  private _showHeight = 0;
  private _listWidth = 0;
  private _isDrag = false;
  private _touchBeginLocalX = Number.NaN;
  private _borderLeftX = 0;
  private _borderRightX = 0;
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
    for (const item of this._itemList) item.removeFromParent();
    this._touchBeginLocalX = Number.NaN;
    this.width = width;
    this._listWidth = archWidth;
    this._itemList = Util.deepCopy([...items]).map((record, index) => {
      const item = new this.itemRenderer!(index);
      this.addChild(item);
      if (record != null) item.data = record;
      item.validateNow();
      item.x = index * item.width;
      return item;
    });
    this._itemWidth = this._itemList[0].width;
    this._borderLeftX = 0;
    this._borderRightX = width;
    this.changeHeight();
  }

  /** Highest in the middle, on the ground at both ends. */
  changeHeight(): void {
    const half = this._listWidth / 2;
    if (!half) return;
    for (const item of this._itemList) {
      const distance = Math.abs(item.x + item.width / 2 - half);
      item.y = (this._showHeight * (1 + Math.cos((distance / half) * Math.PI))) / 2;
    }
  }

  private shift(way: number): void {
    for (const item of this._itemList) item.x += way;
    this._borderLeftX -= way;
    this._borderRightX -= way;
    this.changeHeight();
  }

  scrollTo(index: number): void {
    this.shift(-Math.min(index, this._itemList.length - 1) * this._itemWidth - -this._borderLeftX);
    this.springBack();
  }

  private onTouch(event: TouchEvent): void {
    if (!this._itemList.length || event.type === TouchEvent.TAP) return;
    const { x } = this.globalToLocal(event.stageX, event.stageY);
    if (event.type === TouchEvent.BEGIN) this._touchBeginLocalX = x;
    else if (event.type !== TouchEvent.MOVE) this.release(event);
    else if (!Number.isNaN(this._touchBeginLocalX)) {
      this._isDrag = true;
      this.touchChildren = false;
      this.shift(x - this._touchBeginLocalX);
      this._touchBeginLocalX = x;
    }
  }

  private release(event: TouchEvent): void {
    if (this._isDrag) {
      event.stopImmediatePropagation();
      this.springBack();
    } else MessageCenter.ins().dispatch(CirculateList2.EVENT_TOUCH_TAP, event.target);
    this._isDrag = false;
    this._touchBeginLocalX = Number.NaN;
    this.touchChildren = true;
  }

  private springBack(): void {
    const total = this._itemList.length * this._itemWidth;
    const way =
      this._borderRightX >= total ? total - this._borderRightX : this._borderLeftX <= 0 ? -this._borderLeftX : 0;
    if (!way) return;
    this._borderLeftX += way;
    this._borderRightX += way;
    for (const item of this._itemList)
      Tween.get(item, { override: true, onChange: this.changeHeight, owner: this }).to({ x: item.x - way }, MOVE_TIME);
  }
}
