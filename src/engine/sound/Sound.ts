import { Howl } from 'howler';
import { Event, EventDispatcher } from '../events';
import { frame } from '../frame';

/** One playing of a sound. `Event.COMPLETE` comes when it has ended by itself. */
export class SoundChannel extends EventDispatcher {
  private level = 1;
  private live = true;

  constructor(
    private readonly howl: Howl | undefined,
    private readonly id: number,
    private readonly started: number,
    private readonly offset: number,
  ) {
    super();
  }

  get volume(): number {
    return this.level;
  }

  set volume(value: number) {
    this.level = value;
    this.howl?.volume(value, this.id);
  }

  /** Seconds from the sound's beginning. */
  get position(): number {
    const seek = this.howl?.seek(this.id);
    return typeof seek === 'number' ? seek : this.offset + (frame.now() - this.started) / 1000;
  }

  get playing(): boolean {
    return this.live;
  }

  stop(): void {
    this.live = false;
    this.howl?.stop(this.id);
  }

  /** For the sound: it has ended. */
  finish(): void {
    if (!this.live) return;
    this.live = false;
    this.dispatchEventWith(Event.COMPLETE);
  }
}

/** Without a page nothing sounds, but everything ends in its time. */
const SILENT_SECONDS = 1;

/** A loaded sound. Browsers let it be heard after the first touch. */
export class Sound {
  private constructor(
    private howl: Howl | undefined,
    public duration: number,
  ) {}

  static load(url: string): Promise<Sound> {
    if (typeof document === 'undefined') return Promise.resolve(new Sound(undefined, SILENT_SECONDS));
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
    return new Sound(undefined, SILENT_SECONDS);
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
    const { howl } = this;
    const id = howl?.play() ?? 0;
    const channel = new SoundChannel(howl, id, frame.now(), startTime);
    if (startTime) howl?.seek(startTime, id);
    let left = loops;
    if (howl) {
      howl.loop(loops !== 1, id);
      howl.on(
        'end',
        () => {
          if (loops === 0 || --left > 0) return;
          howl.stop(id);
          channel.finish();
        },
        id,
      );
    } else if (loops) this.endLater(channel, this.duration * loops - startTime);
    return channel;
  }

  private endLater(channel: SoundChannel, seconds: number): void {
    const end = frame.now() + seconds * 1000;
    const tick = (now: number): undefined => {
      if (now < end && channel.playing) return;
      frame.stop(tick);
      channel.finish();
    };
    frame.start(tick);
  }

  dispose(): void {
    this.howl?.unload();
  }
}
