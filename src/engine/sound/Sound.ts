import { Howl, Howler } from 'howler';
import { Event, EventDispatcher } from '../events';
import { frame } from '../frame';
import { APP_PAUSE, APP_RESUME, app } from '../host/app';
import { transport } from '../resources/transport';
import { wavSeconds } from './wavSeconds';

/** A state that only Safari has, for example during a phone call. */
const isInterrupted = (): boolean => (Howler.ctx?.state as string) === 'interrupted';

/** Browsers do not play sounds before the first touch. */
let touched = false;
if (typeof document !== 'undefined')
  for (const type of ['pointerup', 'keydown'])
    addEventListener(
      type,
      () => {
        touched = true;
        // After a phone call, some browsers resume the sound only after a touch.
        if (isInterrupted()) void Howler.ctx.resume();
      },
      { capture: true },
    );

// The game goes on in the background, but silently.
app.addEventListener(APP_PAUSE, () => Howler.mute(true));
app.addEventListener(APP_RESUME, () => Howler.mute(false));

/** Whether sounds can be heard now. Sounds started before the first touch would all be played together later. */
function canBeHeard(): boolean {
  return Howler.ctx?.state === 'running' || (touched && !isInterrupted());
}

/** Time in ms in which a sound fades in that does not start at its beginning. */
const FADE_IN = 400;

interface Playing {
  howl: Howl | undefined;
  /** In seconds. */
  duration: number;
  startTime: number;
  /** 0 repeats the sound forever. */
  loops: number;
  volume: number;
}

/** A playing sound. It runs on the engine's time even while it cannot be heard. Sends `Event.COMPLETE` when it has ended by itself. */
export class SoundChannel extends EventDispatcher {
  private level: number;
  private live = true;
  private readonly started = frame.now();
  /** The id of the audible sound in Howler; undefined while it is silent. */
  private id: number | undefined;

  constructor(private readonly sound: Playing) {
    super();
    this.level = sound.volume;
    this.speak();
    frame.start(this.tick, this);
  }

  private speak(): void {
    const { howl, loops } = this.sound;
    if (!howl || !canBeHeard()) return;
    this.id = howl.play();
    howl.loop(loops !== 1, this.id);
    if (this.position) howl.seek(this.position, this.id);
    if (this.position && this.level) howl.fade(0, this.level, FADE_IN, this.id);
    else howl.volume(this.level, this.id);
  }

  get volume(): number {
    return this.level;
  }

  set volume(value: number) {
    this.level = value;
    if (this.id !== undefined) this.sound.howl!.volume(value, this.id);
  }

  /** Playing position in seconds. */
  get position(): number {
    return this.played % this.sound.duration;
  }

  private get played(): number {
    return this.sound.startTime + (frame.now() - this.started) / 1000;
  }

  get playing(): boolean {
    return this.live;
  }

  /** Stops the sound. It can fade out for some ms, but no longer counts as playing. */
  stop(fadeOut = 0): void {
    if (!this.live) return;
    this.end();
    const { id } = this;
    const howl = this.sound.howl!;
    if (id === undefined) return;
    const level = fadeOut && (howl.volume(id) as number);
    // Howler never finishes a fade from 0 to 0.
    if (level) howl.fade(level, 0, fadeOut, id).once('fade', () => howl.stop(id), id);
    else howl.stop(id);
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
    // Ends the loop during the last repetition, so that Howler stops exactly at its end.
    if (loops > 1 && left < duration / 2 && this.id !== undefined) howl!.loop(false, this.id);
    if (left > 0.0005) return;
    this.end();
    this.dispatchEventWith(Event.COMPLETE);
  }
}

/** The assumed duration in seconds if it is unknown. */
const UNKNOWN = 1;

/** A loaded sound. Without a page it is silent but has the same duration. */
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

  /** Returns a placeholder for a sound that could not be loaded. */
  static silent(): Sound {
    return new Sound(undefined, UNKNOWN);
  }

  /** Returns a sound that is silent until `loading` has finished. */
  static late(loading: Promise<Sound>): Sound {
    const sound = Sound.silent();
    loading.then(
      ({ howl, duration }) => Object.assign(sound, { howl, duration }),
      () => {},
    );
    return sound;
  }

  /** Plays the sound `loops` times; 0 repeats it forever. */
  play(startTime = 0, loops = 1, volume = 1): SoundChannel {
    const { howl, duration } = this;
    return new SoundChannel({ howl, duration, startTime, loops, volume });
  }

  dispose(): void {
    this.howl?.unload();
  }
}
