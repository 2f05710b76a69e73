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

const ROOT = 'root';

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
    const root = figure.skeleton!.findBone(ROOT);
    const bone = figure.skeleton!.findBone(name);
    return root && bone ? boneIn(node, figure, root, bone) : null;
  }

  static getBoneNodeInfo(figure: SkeletonAnimation, name: string, node: DisplayObject): BoneNodeInfo | null {
    return SpineHelper.getBoneNodeInfoAndNone(null, null, figure, name, node);
  }

  /** The same for bones that the caller has looked up before. */
  static getBoneNodeInfoAndNone(
    root: Bone | null,
    bone: Bone | null,
    figure: SkeletonAnimation,
    name: string,
    node: DisplayObject,
  ): BoneNodeInfo | null {
    if (!figure.loaded) return null;
    const from = root ?? figure.skeleton!.findBone(ROOT);
    const to = bone ?? figure.skeleton!.findBone(name);
    if (!from || !to) return null;
    const { scaleX, scaleY } = to.appliedPose;
    return { pos: boneIn(node, figure, from, to), rotation: turnOf(to), scaleX, scaleY };
  }

  /** How far a bone is turned together with all that carry it, in degrees. */
  static getBoneWouldRotation(figure: SkeletonAnimation, name: string, turned = 0): number | undefined {
    if (!figure.loaded) return undefined;
    const bone = figure.skeleton!.findBone(name);
    return turned + (bone ? turnOf(bone) : 0);
  }
}

function turnOf(bone: Bone): number {
  let turn = 0;
  for (let b: Bone | null = bone; b; b = b.data.name === ROOT ? null : b.parent) turn += b.appliedPose.rotation;
  return turn;
}

function boneIn(node: DisplayObject, figure: SkeletonAnimation, root: Bone, bone: Bone): Point {
  const [from, to] = [root.appliedPose, bone.appliedPose];
  return pointIn(node, figure, to.worldX - from.worldX, from.worldY - to.worldY);
}

function pointIn(node: DisplayObject, figure: SkeletonAnimation, x: number, y: number): Point {
  if (node === figure.parent) return figure.localToParent(x, y);
  const point = figure.localToGlobal(x, y);
  return node.globalToLocal(point.x, point.y, point);
}
