import { Event, frame, resources, type Sound, type SoundChannel } from '../../engine';

const load = (name: string): Promise<Sound | undefined> => resources.tryLoad(name);

/** Maximum delay in ms. An effect that finishes loading later is not played. */
const LATEST = 400;

type End = (() => void) | null | undefined;

/** Plays one music track at a time. */
export class MusicPlayer {
  private channel: SoundChannel | null = null;
  private wanted = '';
  private playing = '';

  constructor(private volume: number) {}

  setVolume(volume: number): void {
    this.volume = volume;
    if (this.channel) this.channel.volume = volume;
  }

  async preloadSound(name: string): Promise<boolean> {
    return !!(await load(name));
  }

  /** Without `restart`, a track that already plays continues. */
  async play(name: string, restart: boolean, count: number, onEnd?: End, owner?: unknown): Promise<void> {
    if (!restart && this.playing === name && this.channel?.playing) return;
    this.stop();
    this.wanted = name;
    const sound = await load(name);
    if (!sound || this.wanted !== name || this.channel) return;
    const channel = sound.play(0, count);
    channel.volume = this.volume;
    channel.addEventListener(Event.COMPLETE, () => {
      if (this.channel === channel) this.channel = null;
      onEnd?.call(owner);
    });
    this.channel = channel;
    this.playing = name;
  }

  stop(): void {
    this.channel?.stop();
    this.channel = null;
    this.wanted = this.playing = '';
  }
}

/** Plays any number of effects. */
export class EffectPlayer {
  private readonly channels = new Set<SoundChannel>();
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
    void load(name);
  }

  async loadSoundAsync(name: string): Promise<void> {
    await load(name);
  }

  preloadSound = this.loadSoundAsync;

  /** Plays an effect immediately if it is loaded. Otherwise plays it after loading, unless that takes longer than `LATEST`. */
  play(name: string, loops = 1, stillWanted = (): boolean => true): SoundChannel | null {
    const sound = resources.get(name) as Sound | undefined;
    if (!sound) {
      if (resources.has(name)) void this.playLate(name, loops, stillWanted);
      return null;
    }
    for (const old of this.channels) if (!old.playing) this.channels.delete(old);
    const channel = sound.play(0, loops);
    channel.volume = this.volume;
    this.channels.add(channel);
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
