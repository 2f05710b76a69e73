import { TimerManager } from '../../core/timers/TimerManager';
import { type Bone, type DisplayObject, eventTimes, type Point } from '../../engine';
import { SkeletonAnimation } from './SkeletonAnimation';
import { SkeletonFiles } from './SkeletonFiles';

/** Position, rotation and scale of a bone in the coordinates of another object. */
export interface BoneNodeInfo {
  pos: Point;
  rotation: number;
  scaleX: number;
  scaleY: number;
}

/** Creates figures and converts bone positions. */
export class SpineHelper extends SkeletonFiles {
  /** Time in seconds by which all figures advance per frame. */
  static timeFunc = (): number => TimerManager.ins().getFrameTime();

  /** Creates a figure that can be positioned and started immediately. It appears when its file is loaded. Null for an unknown file. */
  static createAsyncSpine(file: string, cacheType = 0): SkeletonAnimation | null {
    const data = SkeletonFiles.dataOf(file);
    if (data) return new SkeletonAnimation(data, file, SpineHelper.timeFunc, cacheType);
    console.warn(`########spine文件缺失： ${file}`);
    return null;
  }

  /** Times in seconds at which an animation sends an event. Empty while the file is loading. */
  static eventTimes(file: string, animation: string, event: string): number[] {
    const found = SkeletonFiles.cacheSkeletonDataFinish.get(file)?.findAnimation(animation);
    return found ? eventTimes(found, event) : [];
  }

  /**
   * Position of a bone in the coordinates of another object. Returns the figure's own position while it is loading, null for an unknown
   * bone.
   */
  static getBonePosInNode(figure: SkeletonAnimation, name: string, node: DisplayObject): Point | null {
    if (!figure.loaded) return pointIn(node, figure, 0, 0);
    const bone = figure.boneAt(name);
    return bone && pointIn(node, figure, bone.x, bone.y);
  }

  static getBoneNodeInfo(figure: SkeletonAnimation, name: string, node: DisplayObject): BoneNodeInfo | null {
    const bone = figure.boneAt(name);
    if (!bone) return null;
    const { x, y, ...looks } = bone;
    return { pos: pointIn(node, figure, x, y), ...looks };
  }

  /** Like `getBoneNodeInfo`, for a bone that the caller has already looked up. */
  static getBoneNodeInfoAndNone(
    _root: Bone | null,
    bone: Bone | null,
    figure: SkeletonAnimation,
    name: string,
    node: DisplayObject,
  ): BoneNodeInfo | null {
    return SpineHelper.getBoneNodeInfo(figure, bone?.data.name ?? name, node);
  }

  /** Total rotation of a bone and its parents in degrees. */
  static getBoneWouldRotation(figure: SkeletonAnimation, name: string, turned = 0): number | undefined {
    return figure.loaded ? turned + (figure.boneAt(name)?.rotation ?? 0) : undefined;
  }
}

/** Converts a point of a figure to the coordinates of another object. */
export function pointIn(node: DisplayObject, figure: SkeletonAnimation, x: number, y: number, out?: Point): Point {
  if (node === figure.parent) return figure.localToParent(x, y, out);
  const point = figure.localToGlobal(x, y, out);
  return node.globalToLocal(point.x, point.y, point);
}
