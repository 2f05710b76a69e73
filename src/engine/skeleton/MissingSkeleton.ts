import { Animation, BoneData, SkeletonData, Skin } from '@esotericsoftware/spine-core';

/** How long each of its animations lasts, in seconds. */
const LENGTH = 0.5;

/** Stands in for a skeleton that could not be had. It shows nothing, and plays whatever it is asked for to its end. */
export class MissingSkeleton extends SkeletonData {
  constructor() {
    super();
    this.bones.push(new BoneData(0, 'root', null));
  }

  override findAnimation(name: string): Animation {
    return new Animation(name, [], LENGTH);
  }

  override findSkin(name: string): Skin {
    return new Skin(name);
  }
}
