import { Button, type Container, DataGroup, type DisplayObject, ItemRenderer } from '../../engine';

type HitTest = DisplayObject['hitTest'];
interface Tested {
  hitTest: HitTest;
}

const inside = (object: DisplayObject, stageX: number, stageY: number): boolean => {
  const { x, y } = object.globalToLocal(stageX, stageY);
  // The own space of what is scrolled moves with its content.
  const { x: left = 0, y: top = 0 } = (object as Container).scrollRect ?? {};
  return x >= left && y >= top && x < left + object.width && y < top + object.height;
};

/** Makes touches on buttons and lists cheap: no walk through what lies inside a button, none into a list that the finger misses. */
export class TouchOptimizeHelper {
  static init(): void {
    Button.prototype.hitTest = TouchOptimizeHelper.hitTestSelf;
    TouchOptimizeHelper.resetLimitContainer(ItemRenderer);
    const whole = DataGroup.prototype.hitTest;
    DataGroup.prototype.hitTest = function (x, y) {
      return inside(this, x, y) ? whole.call(this, x, y) : null;
    };
  }

  /** Gives a class, or one object, the rule of list cells: hit only within its own rectangle, and there always. */
  static resetLimitContainer(target: Tested | (abstract new () => DisplayObject)): void {
    const own = (typeof target === 'function' ? target.prototype : target) as Tested;
    const whole = own.hitTest;
    own.hitTest = function (this: DisplayObject, x, y) {
      if (!inside(this, x, y)) return null;
      return whole.call(this, x, y) ?? (this.visible ? this : null);
    };
  }

  /** The object itself when it can be touched there; nothing inside it takes a touch. */
  static hitTestSelf(this: DisplayObject, stageX: number, stageY: number): DisplayObject | null {
    const can = this.visible && this.touchEnabled && this.scaleX !== 0 && this.scaleY !== 0;
    return can && inside(this, stageX, stageY) ? this : null;
  }
}
