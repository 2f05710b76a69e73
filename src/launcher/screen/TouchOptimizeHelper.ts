import { Button, type Container, DataGroup, type DisplayObject, ItemRenderer } from '../../engine';

type HitTest = DisplayObject['hitTest'];
interface Tested {
  hitTest: HitTest;
}

const inside = (object: DisplayObject, stageX: number, stageY: number): boolean => {
  const { x, y } = object.globalToLocal(stageX, stageY);
  // The scroll position must be considered, because the coordinates move with the content.
  const { x: left = 0, y: top = 0 } = (object as Container).scrollRect ?? {};
  return x >= left && y >= top && x < left + object.width && y < top + object.height;
};

/** Speeds up the search for touched objects: it does not check the content of buttons, or lists that the touch is outside of. */
export class TouchOptimizeHelper {
  static init(): void {
    Button.prototype.hitTest = TouchOptimizeHelper.hitTestSelf;
    TouchOptimizeHelper.resetLimitContainer(ItemRenderer);
    const whole = DataGroup.prototype.hitTest;
    DataGroup.prototype.hitTest = function (x, y) {
      return inside(this, x, y) ? whole.call(this, x, y) : null;
    };
  }

  /**
   * Changes the touch handling of a class or an object to that of list cells: it takes all touches within its rectangle, and none outside.
   */
  static resetLimitContainer(target: Tested | (abstract new () => DisplayObject)): void {
    const own = (typeof target === 'function' ? target.prototype : target) as Tested;
    const whole = own.hitTest;
    own.hitTest = function (this: DisplayObject, x, y) {
      if (!inside(this, x, y)) return null;
      return whole.call(this, x, y) ?? (this.visible ? this : null);
    };
  }

  /** Returns the object itself if the touch is inside it. Nothing inside it takes touches. */
  static hitTestSelf(this: DisplayObject, stageX: number, stageY: number): DisplayObject | null {
    const can = this.visible && this.touchEnabled && this.scaleX !== 0 && this.scaleY !== 0;
    return can && inside(this, stageX, stageY) ? this : null;
  }
}
