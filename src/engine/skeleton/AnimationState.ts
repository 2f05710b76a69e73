import {
  type Animation,
  EventTimeline,
  MixFrom,
  type TrackEntry,
  AnimationState as Wrapped,
} from '@esotericsoftware/spine-core';

const timelines = new WeakMap<Animation, EventTimeline[]>();

/** Returns the timelines of an animation that send events. */
function eventsOf(animation: Animation): EventTimeline[] {
  let found = timelines.get(animation);
  if (!found) {
    found = animation.timelines.filter((timeline) => timeline instanceof EventTimeline);
    timelines.set(animation, found);
  }
  return found;
}

/** Times in seconds at which an animation sends an event. */
export const eventTimes = (animation: Animation, name: string): number[] =>
  eventsOf(animation).flatMap(({ events }) => events.filter(({ data }) => data.name === name).map(({ time }) => time));

/** Plays animations, also for skeletons that are not posed. */
export class AnimationState extends Wrapped {
  #quiet = false;

  /** The current animation if it alone determines the pose, otherwise null. */
  get alone(): TrackEntry | null {
    let alone: TrackEntry | null = null;
    for (const entry of this.tracks) {
      if (!entry) continue;
      if (alone || entry.alpha !== 1 || (entry.mixingFrom && entry.mixDuration > 0)) return null;
      alone = entry;
    }
    return alone;
  }

  /** Fast path: if neither an event nor an end can occur in this step, only the time is advanced. */
  override update(seconds: number): void {
    const entry = this.tracks.length === 1 ? this.tracks[0] : null;
    this.#quiet = !!entry && this.#staysQuiet(entry, seconds);
    if (!this.#quiet) super.update(seconds);
  }

  #staysQuiet(entry: TrackEntry, seconds: number): boolean {
    if (entry.nextTrackLast < 0 || entry.next || entry.mixingFrom || entry.loop) return false;
    const time = entry.trackTime + seconds * this.timeScale * entry.timeScale;
    const hasEnded = entry.nextAnimationLast >= entry.animationEnd;
    if ((time >= entry.animationEnd && !hasEnded) || eventsOf(entry.animation!).length) return false;
    entry.animationLast = entry.nextAnimationLast;
    entry.trackLast = entry.nextTrackLast;
    entry.trackTime = time;
    return true;
  }

  /**
   * Replaces `apply` while the figure is not visible: sends the events since the last call without posing the skeleton. Returns whether an
   * animation is playing.
   */
  tell(): boolean {
    if (this.#quiet) return true;
    const { events } = this;
    let plays = false;
    for (const entry of this.tracks) {
      if (!entry || entry.delay > 0) continue;
      plays = true;
      const time = entry.getAnimationTime();
      for (const timeline of eventsOf(entry.animation!))
        timeline.apply(null as never, entry.animationLast, time, events, 1, MixFrom.setup, false, false, false);
      this.queueEvents(entry, time);
      events.length = 0;
      entry.nextAnimationLast = time;
      entry.nextTrackLast = entry.trackTime;
    }
    this.queue.drain();
    return plays;
  }
}
