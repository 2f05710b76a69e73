import type { Animation } from '../../engine';
import { AnimationFrameData, type SkeletonRenderer } from './SkeletonRenderer';

const RATE = 60;

/** Recorded frames of one animation, 60 per second. */
export class AnimationFrameCache {
  readonly frames: AnimationFrameData[] = [];
  readonly total: number;
  complete = false;

  constructor(readonly animation: Animation) {
    this.total = Math.max(1, Math.round(animation.duration * RATE));
  }

  /** Continues the animation up to the target time and records the missing frames. Returns the time reached. */
  updateToFrame(renderer: SkeletonRenderer, at: number, target: number): number {
    let index = at;
    while (!this.complete && index < target) {
      if (!renderer.update(1 / RATE)) return index;
      if (!this.frames[index]) this.frames[index] = new AnimationFrameData(renderer.getCacheData());
      this.complete = ++index >= this.total;
    }
    return index;
  }
}

interface Play {
  frames: AnimationFrameCache;
  time: number;
  index: number;
}

/** Caches drawn frames, so that repeating an animation needs no bone calculations. */
export class SkeletonCache {
  static readonly #shared = new Map<string, SkeletonCache>();
  readonly #animations = new Map<Animation, AnimationFrameCache>();
  readonly #plays = new WeakMap<SkeletonRenderer, Play>();

  /** Cache shared by all figures with the same file. */
  static getSharedCache(file: string): SkeletonCache {
    const cache = SkeletonCache.#shared.get(file) ?? new SkeletonCache();
    SkeletonCache.#shared.set(file, cache);
    return cache;
  }

  /** `type` 0: no cache. 1: cache for one figure. 2: cache shared by all figures of the file. */
  static of(type: number, file: string): SkeletonCache | null {
    if (!type) return null;
    return type === 1 ? new SkeletonCache() : SkeletonCache.getSharedCache(file);
  }

  playAnimation(renderer: SkeletonRenderer, animation: Animation): void {
    const frames = this.#animations.get(animation) ?? new AnimationFrameCache(animation);
    this.#animations.set(animation, frames);
    this.#plays.set(renderer, { frames, time: 0, index: 0 });
    this.update(renderer, 0);
  }

  update(renderer: SkeletonRenderer, seconds: number): void {
    const play = this.#plays.get(renderer);
    if (!play) {
      renderer.update(seconds);
      return;
    }
    play.time += seconds * renderer.state.timeScale;
    const { frames } = play;
    if (!frames.complete) {
      play.index = frames.updateToFrame(renderer, play.index, Math.floor(play.time * RATE + 1e-3));
      return;
    }
    // Advance the animation anyway, since it reports its end and its events.
    if (!renderer.advance(seconds)) return;
    const shown = Math.round((renderer.state.tracks[0]?.getAnimationTime() ?? 0) * RATE) - 1;
    renderer.updateRenderWithCache(frames.frames[Math.max(0, Math.min(frames.total - 1, shown))]);
  }
}
