import { Howl, Howler } from 'howler';
import { Event, EventDispatcher } from '../events';
import { frame } from '../frame';
import { transport } from '../resources/transport';
import { wavSeconds } from './wavSeconds';

/** Safari's own state, during a phone call for example. */
const isInterrupted = (): boolean => (Howler.ctx?.state as string) === 'interrupted';

/** Browsers let nothing be heard before the first touch. */
let touched = false;
if (typeof document !== 'undefined')
  for (const type of ['pointerup', 'keydown'])
    addEventListener(
      type,
      () => {
        touched = true;
        // After a phone call some browsers wait for a touch before they go on.
        if (isInterrupted()) void Howler.ctx.resume();
      },
      { capture: true },
    );

/** What is played while nobody could hear it would be heard later, all at once. */
function canBeHeard(): boolean {
  return Howler.ctx?.state === 'running' || (touched && !isInterrupted());
}

interface Playing {
  howl: Howl | undefined;
  /** Seconds. */
  duration: number;
  startTime: number;
  /** 0 plays for ever. */
  loops: number;
}

/**
 * One playing of a sound. It keeps the engine's time, whether it is heard or not, and is heard as soon as it can be.
 * `Event.COMPLETE` comes when it has ended by itself.
 */
export class SoundChannel extends EventDispatcher {
  private level = 1;
  private live = true;
  private readonly started = frame.now();
  /** What is heard, once it is. */
  private id: number | undefined;

  constructor(private readonly sound: Playing) {
    super();
    this.speak();
    frame.start(this.tick, this);
  }

  private speak(): void {
    const { howl, loops } = this.sound;
    if (!howl || !canBeHeard()) return;
    this.id = howl.play();
    if (this.position) howl.seek(this.position, this.id);
    howl.loop(loops !== 1, this.id);
    howl.volume(this.level, this.id);
  }

  get volume(): number {
    return this.level;
  }

  set volume(value: number) {
    this.level = value;
    if (this.id !== undefined) this.sound.howl!.volume(value, this.id);
  }

  /** Seconds from the sound's beginning. */
  get position(): number {
    return this.played % this.sound.duration;
  }

  private get played(): number {
    return this.sound.startTime + (frame.now() - this.started) / 1000;
  }

  get playing(): boolean {
    return this.live;
  }

  stop(): void {
    if (!this.live) return;
    this.end();
    if (this.id !== undefined) this.sound.howl!.stop(this.id);
  }

  private end(): void {
    this.live = false;
    frame.stop(this.tick, this);
  }

  private tick(): undefined {
    const { howl, duration, loops } = this.sound;
    if (this.id === undefined) this.speak();
    if (!loops) return;
    const left = duration * loops - this.played;
    // The last round ends by itself, and exactly.
    if (loops > 1 && left < duration / 2 && this.id !== undefined) howl!.loop(false, this.id);
    if (left > 0.0005) return;
    this.end();
    this.dispatchEventWith(Event.COMPLETE);
  }
}

/** How long a sound lasts whose length is not known. */
const UNKNOWN = 1;

/** A loaded sound. Without a page it is silent, and lasts as long. */
export class Sound {
  private constructor(
    private howl: Howl | undefined,
    public duration: number,
  ) {}

  static async load(url: string): Promise<Sound> {
    if (typeof document === 'undefined') {
      const file = await transport.bytes(url).catch(() => undefined);
      return new Sound(undefined, (file && wavSeconds(file)) || UNKNOWN);
    }
    return new Promise((resolve, reject) => {
      const howl: Howl = new Howl({
        src: [url],
        format: [/\.([a-z0-9]+)(?:\?|$)/i.exec(url)?.[1] ?? 'mp3'],
        onload: () => resolve(new Sound(howl, howl.duration())),
        onloaderror: (_id, error) => reject(new Error(`${url}: ${error}`)),
      });
    });
  }

  /** Stands in for a sound that could not be loaded. */
  static silent(): Sound {
    return new Sound(undefined, UNKNOWN);
  }

  /** Silent until the sound has come after all. */
  static late(loading: Promise<Sound>): Sound {
    const sound = Sound.silent();
    loading.then(
      ({ howl, duration }) => Object.assign(sound, { howl, duration }),
      () => {},
    );
    return sound;
  }

  /** `loops` 0 plays for ever. */
  play(startTime = 0, loops = 1): SoundChannel {
    const { howl, duration } = this;
    return new SoundChannel({ howl, duration, startTime, loops });
  }

  dispose(): void {
    this.howl?.unload();
  }
}
