import { DisplayObject, type EaseFunction, Tween, type TweenOptions } from '../../engine';
import { ColorRGB } from '../colors/colors';
import type { XY } from '../random/MathUtils';
import { Bezier } from '../util/Bezier';
import { Util } from '../util/Util';

/** Extra properties of a tinted object, so that each colour channel can be animated. */
interface Tinted extends DisplayObject {
  __tintR__: number;
  __tintG__: number;
  __tintB__: number;
  __tintReplaced__?: boolean;
}

/** Tween that can also follow a curve and animate a colour. */
export class TweenEx extends Tween {
  private colors = false;

  static override get(target: object, options: TweenOptions = {}): TweenEx {
    return Tween.start(TweenEx, target, options) as TweenEx;
  }

  /** Moves the target along a quadratic Bézier curve. The middle point is the control point. */
  bezierTo(points: readonly [XY, XY, XY], duration: number): this {
    const target = this.target as XY;
    const way = {
      get __bezier_factor__() {
        return this.factor;
      },
      set __bezier_factor__(t: number) {
        this.factor = t;
        Bezier.PointOnQuadraticBezier(points, t, target);
      },
      factor: 0,
    };
    return this.along(way, { __bezier_factor__: 1 }, duration);
  }

  colorTo(color: number, duration: number, ease?: EaseFunction): this {
    if (!(this.target instanceof DisplayObject)) return this;
    const object = this.target as Tinted;
    TweenEx.changeTargetTintDescriptor(object);
    const { r, g, b } = ColorRGB.numberToRgb(color);
    if (!this.colors) {
      this.colors = true;
      this.onChange(() => {
        object.tint = ColorRGB.rgbToNumber(object.__tintR__, object.__tintG__, object.__tintB__);
      });
    }
    return this.to({ __tintR__: r, __tintG__: g, __tintB__: b }, duration, ease);
  }

  /** Adds the properties `__tintR__`, `__tintG__` and `__tintB__` to an object, so that its tint can be animated by channel. */
  static changeTargetTintDescriptor(target: DisplayObject): void {
    const object = target as Tinted;
    const before = Util.getObjectPropertyDescriptor(object, 'tint');
    if (object.__tintReplaced__ || !before) return;
    object.__tintReplaced__ = true;
    Object.defineProperty(object, 'tint', {
      configurable: true,
      get: () => before.get?.call(object) ?? 0,
      set(value: number) {
        before.set?.call(object, value);
        const { r, g, b } = ColorRGB.numberToRgb(value || 0);
        // Keep the exact channel values if the new colour only differs by rounding.
        if (ColorRGB.rgbToNumber(object.__tintR__, object.__tintG__, object.__tintB__) === value) return;
        object.__tintR__ = r;
        object.__tintG__ = g;
        object.__tintB__ = b;
      },
    });
    object.tint = before.get?.call(object) ?? 0xffffff;
  }
}
