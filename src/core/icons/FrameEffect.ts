import { Bitmap, frame, resources, type SpriteSheet, type Texture } from '../../engine';

/** Duration of a frame in ms. */
const STEP = 1000 / 12;

/** Frame animation. Plays all pictures of a sprite sheet in the order of their names. */
export class FrameEffect extends Bitmap {
  private pictures: Texture[] = [];
  private loops = 0;
  private started = 0;

  /** Loads a sprite sheet by its address. `loops` −1 repeats forever. */
  async load(url: string, playNow: boolean, loops: number): Promise<void> {
    const name = `${url.slice(url.lastIndexOf('/') + 1)}_json`;
    if (!resources.has(name)) return;
    const sheet: SpriteSheet | undefined = await resources.tryLoad(name);
    this.pictures = sheet ? [...sheet.textures].sort(([a], [b]) => (a < b ? -1 : 1)).map(([, texture]) => texture) : [];
    if (playNow) this.play(loops);
  }

  play(loops: number): void {
    this.loops = loops;
    this.started = frame.now();
    if (this.pictures.length) frame.start(this.show, this);
  }

  private show(now: number): undefined {
    const step = Math.floor((now - this.started) / STEP);
    const over = this.loops >= 0 && step >= this.loops * this.pictures.length;
    if (over || !this.stage) frame.stop(this.show, this);
    else this.texture = this.pictures[step % this.pictures.length];
  }

  protected override attached(): void {
    super.attached();
    if (this.loops < 0) this.play(this.loops);
  }
}
