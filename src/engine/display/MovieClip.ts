import { Event } from '../events';
import { frame } from '../frame';
import { Bitmap } from './Bitmap';
import { SpriteSheet, type Texture, type TextureFrame } from './Texture';

/** The frames on one texture, and the movies made of them. A frame that is shown longer is listed several times. */
export interface MovieFile {
  pictures: Record<string, TextureFrame>;
  movies: Record<string, { frameRate: number; frames: string[] }>;
}

export interface Movie {
  frameRate: number;
  frames: Texture[];
}

/** Finds movies by name in one movie file. */
export class MovieSet {
  readonly #sheet: SpriteSheet;
  readonly #file: MovieFile;

  constructor(file: MovieFile, texture: Texture) {
    this.#file = file;
    this.#sheet = new SpriteSheet(texture);
    for (const name in file.pictures) this.#sheet.createTexture(name, file.pictures[name]);
  }

  getMovie(name: string): Movie | undefined {
    const found = this.#file.movies[name];
    if (!found) return undefined;
    const frames = found.frames.map((picture) => this.#sheet.getTexture(picture)).filter((texture) => !!texture);
    return { frameRate: found.frameRate, frames };
  }
}

/** Plays a movie while it is on the stage. Sends a change event when the movie changes, and `COMPLETE` after the last repetition. */
export class MovieClip extends Bitmap {
  #movie: Movie | undefined;
  #rate = 0;
  #playing = false;
  /** The number of remaining repetitions; −1 for infinite. */
  #plays = 0;
  #at = 0;
  /** The engine time up to which the movie was played. */
  #played = 0;

  get movie(): Movie | undefined {
    return this.#movie;
  }

  set movie(value: Movie | undefined) {
    this.stop();
    this.#movie = value;
    this.#rate = value?.frameRate ?? 0;
    this.#at = 0;
    this.texture = value?.frames[0] ?? null;
    this.dispatchEventWith(Event.CHANGE);
  }

  /** Frames per second, initially those of the movie. */
  get frameRate(): number {
    return this.#rate;
  }

  set frameRate(value: number) {
    this.#rate = value;
  }

  get totalFrames(): number {
    return this.#movie?.frames.length ?? 0;
  }

  /** The number of the current frame, starting at 1. */
  get currentFrame(): number {
    return this.#at + 1;
  }

  get isPlaying(): boolean {
    return this.#playing;
  }

  /** Plays the movie `times` times from the current frame on; −1 repeats it forever. */
  play(times = 1): void {
    if (!this.#movie?.frames.length || !times) return;
    this.#plays = times;
    this.#playing = true;
    this.#run();
  }

  gotoAndPlay(frameNumber: number, times = 1): void {
    this.#show(frameNumber - 1);
    this.play(times);
  }

  gotoAndStop(frameNumber: number): void {
    this.stop();
    this.#show(frameNumber - 1);
  }

  stop(): void {
    this.#playing = false;
    frame.stop(this.#tick, this);
  }

  #show(index: number): void {
    this.#at = Math.max(0, Math.min(index, this.totalFrames - 1));
    this.texture = this.#movie?.frames[this.#at] ?? null;
  }

  #run(): void {
    if (!this.present) return;
    this.#played = frame.now();
    frame.start(this.#tick, this);
  }

  #tick(now: number): undefined {
    const step = 1000 / this.#rate;
    const due = Math.floor((now - this.#played) / step);
    if (due < 1) return;
    this.#played += due * step;
    const total = this.totalFrames;
    const reached = this.#at + due;
    const rounds = Math.floor(reached / total);
    if (this.#plays < 0 || rounds < this.#plays) {
      if (this.#plays > 0) this.#plays -= rounds;
      this.#show(reached % total);
      return;
    }
    this.gotoAndStop(total);
    this.dispatchEventWith(Event.COMPLETE);
  }

  protected override attached(): void {
    super.attached();
    if (this.#playing) this.#run();
  }

  protected override detached(): void {
    super.detached();
    frame.stop(this.#tick, this);
  }
}
