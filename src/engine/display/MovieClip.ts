import { Event } from '../events';
import { frame } from '../frame';
import { Bitmap } from './Bitmap';
import { SpriteSheet, type Texture, type TextureFrame } from './Texture';

/** Pictures on one texture, and the movies that they make up. A picture that stands longer is named more than once. */
export interface MovieFile {
  pictures: Record<string, TextureFrame>;
  movies: Record<string, { frameRate: number; frames: string[] }>;
}

export interface Movie {
  frameRate: number;
  frames: Texture[];
}

/** Finds movies by name in one file. */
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

/** Plays the pictures of a movie while it is on the stage. Sends a change with each movie, and `COMPLETE` after the last play. */
export class MovieClip extends Bitmap {
  #movie: Movie | undefined;
  #rate = 0;
  #playing = false;
  /** Plays that are left; −1 for ever. */
  #plays = 0;
  #at = 0;
  /** Time on the clock that has been played. */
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

  /** Frames a second; each movie brings its own. */
  get frameRate(): number {
    return this.#rate;
  }

  set frameRate(value: number) {
    this.#rate = value;
  }

  get totalFrames(): number {
    return this.#movie?.frames.length ?? 0;
  }

  /** Counted from 1. */
  get currentFrame(): number {
    return this.#at + 1;
  }

  get isPlaying(): boolean {
    return this.#playing;
  }

  /** Goes on from the current frame and plays so many times, −1 for ever. */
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
