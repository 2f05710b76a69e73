/*
 * Plays queued groups of steps frame by frame. The steps of a group run together, and the next
 * group starts in the frame after all of them are done. `init` must supply the ground, and
 * `enable` must be set afterwards, before anything moves.
 */
import { BaseClass } from '../../../../core/modules/BaseClass';
import type { Show, Step } from '../../fight/steps';
import type { Ground } from './Ground';
import { showOf } from './shows';
import { isDone, type TeamFightBaseShowAction } from './TeamFightBaseShowAction';

/** Shows the steps of a fight, one group after another. */
export class TeamFightActionManager extends BaseClass {
  /** False until the fight has been opened. */
  enable = false;
  private queue: Step[][] = [];
  private at = 0;
  private playing: TeamFightBaseShowAction[] | null = null;
  private ground: Ground | null = null;
  /** Called in each frame when no steps are left. */
  private empty: () => void = () => {};

  init(ground: Ground, empty: () => void): void {
    // Comes before the assignment, as it removes the ground.
    this.clear();
    Object.assign(this, { ground, empty });
  }

  clear(): void {
    this.clearAllAction();
    this.enable = false;
    this.ground = null;
  }

  addActionList(group: Step[]): void {
    this.queue.push(group);
  }

  addShow(show: Show): void {
    for (const group of show) this.addActionList(group);
  }

  clearAllAction(): void {
    this.queue = [];
    this.at = 0;
    this.playing = null;
  }

  onUpdate(elapsed: number): void {
    const { ground } = this;
    if (!this.enable || !ground) return;
    if (!this.playing) {
      const next = this.queue[this.at++];
      if (!next) {
        // Emptied before the callback, so that groups added by it are kept.
        this.clearAllAction();
        this.empty();
        return;
      }
      this.playing = next.map((step) => showOf(step, ground));
    }
    // Plays every action before checking, so one still running does not hold up the others.
    const states = this.playing.map((action) => action.play(elapsed));
    if (states.every(isDone)) this.playing = null;
  }
}
