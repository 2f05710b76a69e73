import { SkeletonData, AnimationStateData as Wrapped } from '@esotericsoftware/spine-core';

/** The transition times between the animations of a skeleton. The skeleton may still be loading. */
export class AnimationStateData extends Wrapped {
  readonly #ready: Promise<SkeletonData>;

  constructor(source: SkeletonData | Promise<SkeletonData>) {
    super(source instanceof SkeletonData ? source : new SkeletonData());
    this.#ready = Promise.resolve(source).then((data) => {
      this.skeletonData = data;
      return data;
    });
    // Avoids an "unhandled rejection" message. Callers of `loadEnsure` still receive the error.
    this.#ready.catch(() => {});
  }

  /** Resolves when the skeleton is loaded. */
  loadEnsure(): Promise<SkeletonData> {
    return this.#ready;
  }
}
