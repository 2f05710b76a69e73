import { guard } from '../../engine';
import { closeWindowOf } from './sceneWindows';

/** Requirements for a scene in a slot. `Raid` implements them. */
export interface Scene {
  /** Set by the slot when the scene has ended. */
  mIsExit: boolean;
  OnEnter(): void;
  OnExit(): void;
  DoUpdate(elapsed: number): void;
}

/** Maximum time step of a scene in ms. */
const LONGEST_STEP = 40;

function leave(scene: Scene): void {
  scene.mIsExit = true;
  closeWindowOf(scene);
  guard(() => scene.OnExit());
}

/** Runs one scene at a time. A new one replaces it at the start of the next step. */
export class Slot<T extends Scene> {
  /** The newest scene, which may not have started yet. */
  latest: T | undefined;
  private current: T | undefined;
  private next: T | undefined;

  enter(scene: T): void {
    const { next } = this;
    this.next = this.latest = scene;
    // The replaced scene has not started, but already created its characters.
    if (next) leave(next);
  }

  /** Ends the current and the waiting scene. */
  clear(): void {
    const scenes = new Set([this.current, this.latest]);
    this.latest = this.current = this.next = undefined;
    for (const scene of scenes) if (scene) leave(scene);
  }

  step(ms: number): void {
    const { current, next } = this;
    if (next) {
      this.next = undefined;
      if (current) leave(current);
      this.current = next;
      next.mIsExit = false;
      guard(() => next.OnEnter());
    }
    guard(() => this.current?.DoUpdate(Math.min(ms, LONGEST_STEP)));
  }
}
