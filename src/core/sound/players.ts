import { Event, frame, resources, type Sound, type SoundChannel } from '../../engine';
import { TimerManager } from '../timers/TimerManager';

const load = (name: string): Promise<Sound | undefined> => resources.tryLoad(name);

/** Maximum delay in ms. An effect that finishes loading later is not played. */
const LATEST = 400;
/** Time in ms in which interrupted music fades out. */
const FADE_OUT = 400;
/** An effect that is requested again within this time in ms is played only once, since both together would be twice as loud. */
const SAME_MOMENT = 50;

type End = (() => void) | null | undefined;

/** Plays one music track at a time. */
export class MusicPlayer {
  private channel: SoundChannel | null = null;
  private wanted = '';
  private playing = '';
  /** Where interrupted tracks stopped, in seconds. Only tracks that repeat are continued there. */
  private readonly places = new Map<string, number>();
  private repeats = false;
  /** Resolves when the previous track has faded out. */
  private silence: Promise<void> | undefined;

  constructor(private volume: number) {}

  setVolume(volume: number): void {
    this.volume = volume;
    if (this.channel) this.channel.volume = volume;
  }

  async preloadSound(name: string): Promise<boolean> {
    return !!(await load(name));
  }

  /**
   * Plays a track after the previous one has faded out. Without `restart`, a track that already plays continues, and an interrupted one
   * goes on where it stopped. A track with `onEnd` is one that repeats.
   */
  async play(name: string, restart: boolean, count: number, onEnd?: End, owner?: unknown): Promise<void> {
    if (!restart && this.playing === name && this.channel?.playing) return;
    this.stop();
    this.wanted = name;
    const [sound] = await Promise.all([load(name), this.silence]);
    if (!sound || this.wanted !== name || this.channel) return;
    const from = restart || !onEnd ? 0 : this.places.get(name);
    this.places.delete(name);
    const channel = sound.play(from, count, this.volume);
    channel.addEventListener(Event.COMPLETE, () => {
      if (this.channel === channel) this.channel = null;
      onEnd?.call(owner);
    });
    this.channel = channel;
    this.playing = name;
    this.repeats = !!onEnd;
  }

  stop(): void {
    const { channel } = this;
    if (channel?.playing) {
      if (this.repeats) this.places.set(this.playing, channel.position);
      channel.stop(FADE_OUT);
      this.silence = new Promise((done) => TimerManager.ins().doTimer(FADE_OUT, 1, () => done(), channel));
    }
    this.channel = null;
    this.wanted = this.playing = '';
  }
}

/** Resource of an effect. `x` and `x_mp3` are names of the same file, which is loaded only once. */
const entryOf = (name: string): string => (resources.has(`${name}_mp3`) ? `${name}_mp3` : name);

/** Plays any number of effects. */
export class EffectPlayer {
  private readonly channels = new Set<SoundChannel>();
  /** The last start of each effect that is played once. */
  private readonly last = new Map<string, { channel: SoundChannel; time: number }>();
  private readonly muted = new WeakSet<SoundChannel>();
  /** Requested effects that are still loading. */
  private readonly late = new Set<string>();

  constructor(private volume: number) {}

  setVolume(volume: number): void {
    this.volume = volume;
    for (const channel of this.channels) this.updateVolume(channel);
  }

  mute(channel: SoundChannel, isMuted: boolean): void {
    if (isMuted) this.muted.add(channel);
    else this.muted.delete(channel);
    this.updateVolume(channel);
  }

  private updateVolume(channel: SoundChannel): void {
    channel.volume = this.muted.has(channel) ? 0 : this.volume;
  }

  loadSound(name: string): void {
    void this.loadSoundAsync(name);
  }

  async loadSoundAsync(name: string): Promise<void> {
    await load(entryOf(name));
  }

  preloadSound = this.loadSoundAsync;

  /** Plays an effect immediately if it is loaded. Otherwise plays it after loading, unless that takes longer than `LATEST`. */
  play(effect: string, loops = 1, stillWanted = (): boolean => true): SoundChannel | null {
    const name = entryOf(effect);
    const sound = resources.get(name) as Sound | undefined;
    if (!sound) {
      // A missing sound is logged once.
      if (name) void this.playLate(name, loops, stillWanted);
      return null;
    }
    const last = this.last.get(name);
    if (loops === 1 && last?.channel.playing && frame.now() - last.time < SAME_MOMENT) return last.channel;
    for (const old of this.channels) if (!old.playing) this.channels.delete(old);
    const channel = sound.play(0, loops, this.volume);
    this.channels.add(channel);
    if (loops === 1) this.last.set(name, { channel, time: frame.now() });
    return channel;
  }

  private async playLate(name: string, loops: number, stillWanted: () => boolean): Promise<void> {
    // Several requests during loading play the effect once.
    if (this.late.has(name)) return;
    this.late.add(name);
    const asked = frame.now();
    const sound = await load(name);
    const isWanted = this.late.delete(name) && stillWanted();
    if (sound && isWanted && frame.now() - asked <= LATEST) this.play(name, loops);
  }

  stopAll(): void {
    this.late.clear();
    for (const channel of this.channels) channel.stop();
    this.channels.clear();
  }
}
