/*
 * Plays picture sequences cut from one image, using a JSON file at the same address that names the
 * areas and lists the frames. A request goes from `Play` through `load` and `build` to `start`;
 * after that, `tick` moves the index `at` forward by elapsed time while the object is on the
 * stage. `m_Url` identifies the current request and `m_State` tells whether its sheet is ready.
 * `ClearCache` resets both, so it has to run before a new request is stored.
 */
import { Bitmap, Event, frame, guard, resources, SpriteSheet, type Texture } from '../../engine';

/**
 * `res` is a key of `MovieFile.res`; a missing `x` or `y` counts as 0.
 */
interface FrameData {
  res: string;
  x?: number;
  y?: number;
  /** Duration of the picture in frames. */
  duration?: number;
}

interface MovieFile {
  mc: Record<string, { frameRate?: number; frames: FrameData[] }>;
  res: Record<string, { x: number; y: number; w: number; h: number }>;
  /** Scale in percent. */
  scale?: number;
}

type Ended = (this: unknown, movie: MovieBaseObject) => void;

/** Frame animation from one sprite sheet. The sheet is loaded on first use. */
export class MovieBaseObject extends Bitmap {
  /** Keeps the object on the stage when the animation ends. */
  mNotRemove = false;
  private m_Url = '';
  private frameName = '';
  /**
   * Rounds left to play. Negative values are not counted down, so the animation loops.
   */
  private times = -1;
  private auto = true;
  private m_State = false;
  private ended: (() => void) | undefined;
  private rate = 1;
  private file: MovieFile | undefined;
  private movie: MovieFile['mc'][string] | undefined;
  private sheet: SpriteSheet | undefined;
  private at = 0;
  /**
   * Time at which the current picture began, on the clock of `frame.now()`.
   */
  private since = 0;
  /**
   * Stays true while the object is off the stage, so that `onEnter` can resume.
   */
  private playing = false;

  Play(
    url: string,
    frameName?: string | null,
    times = -1,
    auto = true,
    ended?: Ended,
    owner?: unknown,
    mode = 0,
  ): void {
    // "fx/spark" gives "spark". Without a slash the index is -1 + 1 = 0, and the whole address is
    // the name.
    this.frameName = frameName || url.slice(url.lastIndexOf('/') + 1);
    this.times = times || -1;
    this.auto = auto;
    if (url === this.m_Url) {
      if (this.m_State && mode) this.start(mode);
      else this.dispatchEventWith(Event.CHANGE);
      return;
    }
    // Must come before the next lines, because it empties `m_Url` and `ended`.
    this.ClearCache();
    this.m_Url = url;
    if (!url) return;
    this.Ref();
    this.ended = ended && (() => ended.call(owner, this));
    void this.load(url);
  }

  LoadByUrl(url: string, times?: number, auto?: boolean, ended?: Ended, owner?: unknown, mode?: number): void {
    this.Play(url, undefined, times, auto, ended, owner, mode);
  }

  private async load(url: string): Promise<void> {
    const [picture, file] = await Promise.all([
      resources.loadByUrl(this.GetImgUrl(), 'image'),
      resources.loadByUrl(this.GetJsonUrl(), 'json'),
    ]).catch((error) => {
      // The empty list leaves both results undefined, so one failed file is enough to skip
      // `build`, and the object stays invisible.
      resources.report(url, error);
      return [];
    });
    // Another animation may have been requested during loading.
    if (url !== this.m_Url || !picture || !file) return;
    this.build(file, picture);
  }

  private build(file: MovieFile, picture: Texture): void {
    this.file = file;
    this.sheet = new SpriteSheet(picture);
    for (const [name, place] of Object.entries(file.res)) this.sheet.createTexture(name, place);
    this.visible = true;
    // A scale of 50 gives 100 / 50 = 2. A mirrored object keeps its direction: `scaleX` -1 becomes
    // -2. A `scaleX` of 0 counts as not mirrored.
    if (file.scale) {
      this.scaleY = 100 / file.scale;
      this.scaleX = Math.sign(this.scaleX || 1) * this.scaleY;
    }
    this.m_State = true;
    this.start(1);
  }

  /** Plays another animation of the same sheet. */
  PlayFrame(name: string): void {
    if (name === this.frameName) return;
    this.frameName = name;
    // Before the sheet is ready only the name is kept; `build` then starts with it.
    if (this.m_State) this.start(1);
  }

  /** Speeds the animation up. Factors below 1 have no effect. */
  SetFrameRate(times: number): void {
    this.rate = times;
  }

  GetLoadUrl = (): string => this.m_Url;
  GetImgUrl = (): string => `${this.m_Url}.png`;
  GetJsonUrl = (): string => `${this.m_Url}.json`;

  /** Starts the animation. `mode` 2 continues from the current picture, other values restart. */
  private start(mode: number): void {
    const movie = this.file?.mc[this.frameName];
    // An unknown name leaves the previous animation and its picture as they are.
    if (!movie) return;
    this.movie = movie;
    if (mode !== 2) this.at = 0;
    this.showPicture();
    if (this.auto) this.playing = true;
    this.watch();
    this.dispatchEventWith(Event.CHANGE);
  }

  /** Plays only while the object is on the stage. */
  private watch(): void {
    // Time spent off the stage must not count. The current picture therefore gets its full
    // duration again.
    this.since = frame.now();
    if (this.playing && this.stage) frame.start(this.tick, this);
    else frame.stop(this.tick, this);
  }

  override onEnter(): void {
    super.onEnter();
    this.watch();
  }

  override onExit(): void {
    super.onExit();
    frame.stop(this.tick, this);
  }

  private get frames(): FrameData[] {
    return this.movie?.frames ?? [];
  }

  private showPicture(): void {
    const picture = this.frames[this.at];
    if (!picture) return;
    this.texture = this.sheet?.getTexture(picture.res) ?? null;
    this.anchorOffsetX = -(picture.x ?? 0);
    this.anchorOffsetY = -(picture.y ?? 0);
  }

  private tick(now: number): undefined {
    // Milliseconds per frame: a frame rate of 10 gives 100, or 50 with `rate` 2.
    const step = 1000 / ((this.movie?.frameRate ?? 24) * Math.max(1, this.rate));
    // A late call may pass several pictures. With durations 1 and 2 at 100 ms per frame, 350 ms
    // pass both pictures, and the remaining 50 ms count for the next round.
    while (now - this.since >= step * (this.frames[this.at]?.duration ?? 1)) {
      this.since += step * (this.frames[this.at]?.duration ?? 1);
      this.at++;
      if (this.at < this.frames.length) continue;
      // With `times` 2, the first round leaves 1 and wraps to the first picture; the second
      // reaches 0 and finishes.
      if (this.times > 0 && --this.times === 0) {
        this.at = this.frames.length - 1;
        this.finish();
        return;
      }
      this.at = 0;
    }
    this.showPicture();
  }

  private finish(): void {
    this.playing = false;
    frame.stop(this.tick, this);
    if (!this.mNotRemove) this.removeFromParent();
    // Runs last, so the callback finds the object stopped and can add it to a parent again or call
    // `Play`.
    guard(() => this.ended?.());
  }

  /** Called before and after a change of the sheet, for reference counting. */
  protected Ref(): void {}
  /**
   * An override that needs the old address must read it before calling this method. The empty
   * address also makes `load` drop a result that arrives later.
   */
  protected Unref(): void {
    this.m_Url = '';
  }

  ClearCache(): void {
    this.Unref();
    this.playing = false;
    frame.stop(this.tick, this);
    this.visible = false;
    this.m_State = false;
    this.ended = undefined;
    this.file = this.movie = undefined;
    this.sheet = undefined;
    this.texture = null;
  }

  DoDispose(): void {
    this.ClearCache();
  }
}
