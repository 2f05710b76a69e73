/*
 * Throws newly created display objects out of a point and removes each from its parent when its
 * flight ends. For each object, play draws a separate random curve of three points, derives the
 * duration from that curve and leaves the movement to TweenEx.
 */
import type { Container, DisplayObject } from '../../engine';
import { BaseClass } from '../modules/BaseClass';
import { MathEx, type XY } from '../random/MathUtils';
import { TweenEx } from './TweenEx';

export interface PlayRequest {
  cls: new () => DisplayObject;
  scale: number;
  count: number;
  parent: Container;
}

export interface TrackData {
  srcPoint: XY;
  curveYRange: { yMin: number; yMax: number };
  toPointRange: { xMin: number; xMax: number; yMin: number; yMax: number };
  speedCoeff: number;
}

type Curve = [XY, XY, XY];

/** Animation: throws small objects out of a point. */
export class ExplodeItemAnimator extends BaseClass {
  play({ cls, scale, count, parent }: PlayRequest, track: TrackData): DisplayObject[] {
    return Array.from({ length: count }, () => {
      const object = new cls();
      object.scaleX = object.scaleY = scale;
      parent.addChild(object);
      const curve = this.getExplodeBerzTrackParams(track);
      TweenEx.get(object)
        .bezierTo(curve, this.getExplodeBerzTrackTime(curve, track.speedCoeff))
        .call(() => object.removeFromParent());
      return object;
    });
  }

  /**
   * All ranges are offsets from srcPoint with y pointing down, so objects rise towards a control
   * point 90 to 260 px above it and end about 40 px below it.
   */
  playWithDefaultTrackData(request: PlayRequest, srcPoint: XY): DisplayObject[] {
    return this.play(request, {
      srcPoint,
      curveYRange: { yMin: -260, yMax: -90 },
      toPointRange: { xMin: -100, xMax: 100, yMin: 39, yMax: 40 },
      speedCoeff: 1,
    });
  }

  getExplodeBerzTrackParams({ srcPoint, curveYRange, toPointRange: to }: TrackData): Curve {
    const end = { x: srcPoint.x + MathEx.random(to.xMin, to.xMax), y: srcPoint.y + MathEx.random(to.yMin, to.yMax) };
    // The control point lies in the first half of the horizontal way: with an end 80 px to the
    // right, it is 0 to 40 px to the right.
    const control = {
      x: srcPoint.x + ((end.x - srcPoint.x) / 2) * Math.random(),
      y: srcPoint.y + MathEx.random(curveYRange.yMin, curveYRange.yMax),
    };
    return [srcPoint, control, end];
  }

  getExplodeBerzTrackTime(points: readonly XY[] | null, speed: number): number {
    if (!points?.length) return 0;
    // Only vertical distances count. Going up 180 px and down 220 px gives 400, and at speed 1 the
    // time is 20 / 0.04 = 500 ms; speed 2 halves it.
    let way = 0;
    for (let i = 1; i < points.length; i++) way += Math.abs(points[i].y - points[i - 1].y);
    return Math.floor(Math.sqrt(way) / (0.04 * speed));
  }
}
