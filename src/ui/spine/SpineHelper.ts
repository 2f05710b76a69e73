import { TimerManager } from '../../core/timers/TimerManager';
import type { Bone, DisplayObject, Point } from '../../engine';
import { SkeletonAnimation } from './SkeletonAnimation';
import { SkeletonFiles } from './SkeletonFiles';

/** Where a bone is in the space of another object, how far it is turned and how large it is. */
export interface BoneNodeInfo {
  pos: Point;
  rotation: number;
  scaleX: number;
  scaleY: number;
}

/** Makes figures and answers where their bones are. */
export class SpineHelper extends SkeletonFiles {
  /** The seconds that every figure goes on by in a frame. */
  static timeFunc = (): number => TimerManager.ins().getFrameTime();

  /** A figure that can be placed and told what to play at once; it shows when its file is there. Nothing for an unknown file. */
  static createAsyncSpine(file: string, cacheType = 0): SkeletonAnimation | null {
    const data = SkeletonFiles.dataOf(file);
    if (data) return new SkeletonAnimation(data, file, SpineHelper.timeFunc, cacheType);
    console.warn(`########spine文件缺失： ${file}`);
    return null;
  }

  /** While the figure loads this is its own place. Nothing for a bone that it does not have. */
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

  /** The same for a bone that the caller has looked up before. */
  static getBoneNodeInfoAndNone(
    _root: Bone | null,
    bone: Bone | null,
    figure: SkeletonAnimation,
    name: string,
    node: DisplayObject,
  ): BoneNodeInfo | null {
    return SpineHelper.getBoneNodeInfo(figure, bone?.data.name ?? name, node);
  }

  /** How far a bone is turned together with all that carry it, in degrees. */
  static getBoneWouldRotation(figure: SkeletonAnimation, name: string, turned = 0): number | undefined {
    return figure.loaded ? turned + (figure.boneAt(name)?.rotation ?? 0) : undefined;
  }
}

/** Where a point of a figure lies in the space of another object. */
export function pointIn(node: DisplayObject, figure: SkeletonAnimation, x: number, y: number, out?: Point): Point {
  if (node === figure.parent) return figure.localToParent(x, y, out);
  const point = figure.localToGlobal(x, y, out);
  return node.globalToLocal(point.x, point.y, point);
}
