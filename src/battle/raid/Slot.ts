import { guard } from '../../engine';
import { closeWindowOf } from './sceneWindows';

/** What a scene must have to run in a slot; `Raid` has it all. */
export interface Scene {
  /** The slot sets it when the scene is over. */
  mIsExit: boolean;
  OnEnter(): void;
  OnExit(): void;
  DoUpdate(elapsed: number): void;
}

/** After a pause the first step is no longer than this. */
const LONGEST_STEP = 40;

function leave(scene: Scene): void {
  scene.mIsExit = true;
  closeWindowOf(scene);
  guard(() => scene.OnExit());
}

/** One place for a scene: a new one takes over at the beginning of a step. */
export class Slot<T extends Scene> {
  /** The newest scene, which may still be waiting. */
  latest: T | undefined;
  private current: T | undefined;
  private next: T | undefined;
  private last = 0;

  enter(scene: T): void {
    this.next = this.latest = scene;
  }

  /** Ends the scene that runs, and the one that waits for its turn. */
  clear(): void {
    const scenes = new Set([this.current, this.latest]);
    this.latest = this.current = this.next = undefined;
    for (const scene of scenes) if (scene) leave(scene);
  }

  step(now: number): void {
    const elapsed = Math.min(now - this.last, LONGEST_STEP);
    this.last = now;
    const { current, next } = this;
    if (next) {
      this.next = undefined;
      if (current) leave(current);
      this.current = next;
      next.mIsExit = false;
      guard(() => next.OnEnter());
    }
    guard(() => this.current?.DoUpdate(elapsed));
  }
}
