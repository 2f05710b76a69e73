import { Button, DataGroup, type DisplayObject, ItemRenderer, Point } from '../../engine';

type HitTest = DisplayObject['hitTest'];
interface Tested {
  hitTest: HitTest;
}

const inside = (object: DisplayObject, stageX: number, stageY: number): boolean => {
  const p = object.globalToLocal(stageX, stageY, new Point());
  return p.x >= 0 && p.y >= 0 && p.x < object.width && p.y < object.height;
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
