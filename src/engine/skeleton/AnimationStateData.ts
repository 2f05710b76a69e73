import { SkeletonData, AnimationStateData as Wrapped } from '@esotericsoftware/spine-core';

/** How the animations of a skeleton pass into each other. The skeleton may still be loading. */
export class AnimationStateData extends Wrapped {
  readonly #ready: Promise<SkeletonData>;

  constructor(source: SkeletonData | Promise<SkeletonData>) {
    super(source instanceof SkeletonData ? source : new SkeletonData());
    this.#ready = Promise.resolve(source).then((data) => {
      this.skeletonData = data;
      return data;
    });
    // Who needs the data hears of a failure through `loadEnsure`.
    this.#ready.catch(() => {});
  }

  /** Resolves once the skeleton is known. */
  loadEnsure(): Promise<SkeletonData> {
    return this.#ready;
  }
}
