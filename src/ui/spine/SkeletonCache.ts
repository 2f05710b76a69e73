import type { Animation } from '../../engine';
import { AnimationFrameData, type SkeletonRenderer } from './SkeletonRenderer';

const RATE = 60;

/** One animation as a row of drawn frames, sixty for each second. */
export class AnimationFrameCache {
  readonly frames: AnimationFrameData[] = [];
  readonly total: number;
  complete = false;

  constructor(readonly animation: Animation) {
    this.total = Math.max(1, Math.round(animation.duration * RATE));
  }

  /** Plays on until the target and records what has not been drawn yet. Answers how far it came. */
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

/** Keeps the drawn frames of a figure's animations: showing them again costs no bones. */
export class SkeletonCache {
  static readonly #shared = new Map<string, SkeletonCache>();
  readonly #animations = new Map<Animation, AnimationFrameCache>();
  readonly #plays = new WeakMap<SkeletonRenderer, Play>();

  /** All figures of one file share this. */
  static getSharedCache(file: string): SkeletonCache {
    const cache = SkeletonCache.#shared.get(file) ?? new SkeletonCache();
    SkeletonCache.#shared.set(file, cache);
    return cache;
  }

  /** 0 keeps nothing, 1 for one figure, 2 for all of its file. */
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
    // The animation itself still goes on: it tells when it ends and what happens in it.
    if (!renderer.advance(seconds)) return;
    const shown = Math.round((renderer.state.tracks[0]?.getAnimationTime() ?? 0) * RATE) - 1;
    renderer.updateRenderWithCache(frames.frames[Math.max(0, Math.min(frames.total - 1, shown))]);
  }
}
