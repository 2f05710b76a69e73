import { Animation, BoneData, SkeletonData, Skin } from '@esotericsoftware/spine-core';

/** Duration of each animation in seconds. */
const LENGTH = 0.5;

/** Placeholder for a skeleton that could not be loaded. It is invisible, and any animation name can be played. */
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
