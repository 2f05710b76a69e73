/*
 * Draws one texture through a PixiJS node whose kind depends on the fill mode and the grid: a
 * tiling sprite, a nine-slice sprite or a plain sprite. Changes to the grid, the fill mode or the
 * visible share end in `refresh`, which picks or reuses the node, gives it the texture and then
 * calls `fit` to adapt it to the size of this object. A plain sprite shows a partial share through
 * a cropped texture of its own, which is freed when the object leaves the stage and built again
 * when it returns.
 */
import { NineSliceSprite, Texture as PixelView, Rectangle as Region, Sprite, TilingSprite } from 'pixi.js';
import type { Texture } from './Texture';
import { Textured } from './Textured';

export type Grid = readonly [x: number, y: number, width: number, height: number];

/** A picture that is scaled to its size, or drawn as nine slices or as a repeated pattern. */
export class Bitmap extends Textured {
  #grid: Grid | undefined;
  #mode: 'scale' | 'repeat' = 'scale';
  #shareX = 1;
  #shareY = 1;
  /** The visible part of the texture, if `setVisibleShare` shows only a part of it. */
  #part: PixelView | undefined;

  constructor(texture: Texture | null = null) {
    super(new Sprite());
    if (texture) this.texture = texture;
  }

  /** The part that stretches in a nine-slice picture. By default, the grid of the texture. */
  get scale9Grid(): Grid | undefined {
    return this.#grid ?? this.texture?.scale9Grid;
  }

  set scale9Grid(value: Grid | undefined) {
    this.#grid = value;
    this.refresh();
  }

  get fillMode(): 'scale' | 'repeat' {
    return this.#mode;
  }

  set fillMode(value: 'scale' | 'repeat') {
    if (this.#mode === value) return;
    this.#mode = value;
    this.refresh();
  }

  /**
   * Repeating takes precedence over a grid, and a grid over plain scaling. The node is replaced
   * only if its kind changes.
   */
  refresh(): void {
    const grid = this.scale9Grid;
    const texture = this.texture?.pixels ?? PixelView.EMPTY;
    if (this.#mode === 'repeat') {
      if (this.node instanceof TilingSprite) this.node.texture = texture;
      else this.replaceNode(new TilingSprite({ texture }));
    } else if (grid && texture !== PixelView.EMPTY) {
      const slices = this.#slices(grid);
      if (this.node instanceof NineSliceSprite) Object.assign(this.node, slices, { texture });
      else this.replaceNode(new NineSliceSprite({ texture, ...slices }));
    } else {
      if (!(this.node instanceof Sprite)) this.replaceNode(new Sprite());
      (this.node as Sprite).texture = this.#cut(texture);
    }
    this.fit();
  }

  /**
   * The grid gives the middle part, while PixiJS expects the widths of the borders. With a texture
   * 100 wide, x 20 and width 50, the right border is 30. A grid reaching past the edge gives 0.
   */
  #slices([x, y, width, height]: Grid) {
    const { width: whole, height: tall } = this.texture!;
    return {
      leftWidth: x,
      topHeight: y,
      rightWidth: Math.max(0, whole - x - width),
      bottomHeight: Math.max(0, tall - y - height),
    };
  }

  /** Shows only a part of the picture, from 0 to 1, starting at the left or the top. The rest is cropped. */
  setVisibleShare(horizontal: number, vertical = 1): void {
    if (this.#shareX === horizontal && this.#shareY === vertical) return;
    this.#shareX = horizontal;
    this.#shareY = vertical;
    this.refresh();
  }

  #cut(whole: PixelView): PixelView {
    if (whole === PixelView.EMPTY || (this.#shareX === 1 && this.#shareY === 1)) {
      this.#freePart();
      return whole;
    }
    const { x, y, w, h, offX, offY, sourceW, sourceH } = this.texture!.frame;
    // The share refers to the untrimmed picture, so the transparent margin counts. With `sourceW`
    // 100, `offX` 10, `w` 80 and share 0.5, 40 pixels remain; with share 0.05, none.
    const width = Math.max(0, Math.min(w, sourceW * this.#shareX - offX));
    const height = Math.max(0, Math.min(h, sourceH * this.#shareY - offY));
    // The same texture object is changed in place while the source stays the same, so a moving
    // progress bar creates no new ones.
    if (this.#part?.source !== whole.source) {
      this.#freePart();
      this.#part = new PixelView({
        source: whole.source,
        frame: new Region(),
        orig: new Region(0, 0, sourceW, sourceH),
        trim: new Region(),
        dynamic: true,
      });
    }
    Object.assign(this.#part!.frame, { x, y, width, height });
    Object.assign(this.#part!.trim!, { x: offX, y: offY, width, height });
    this.#part!.update();
    return this.#part!;
  }

  #freePart(): void {
    this.#part?.destroy();
    this.#part = undefined;
  }

  protected override fit(): void {
    const { node, width, height } = this;
    const picture = this.texture;
    if (node instanceof Sprite) {
      // `orig` keeps the full size in a cropped texture, so the scale does not depend on the
      // share.
      this.fitX = picture?.width ? width / picture.width : 1;
      this.fitY = picture?.height ? height / picture.height : 1;
    } else {
      this.fitX = this.fitY = 1;
      // These nodes get their size directly instead of being scaled: width 200 with share 0.5 is
      // drawn 100 wide.
      (node as NineSliceSprite | TilingSprite).setSize(width * this.#shareX, height * this.#shareY);
    }
    this.applyScale();
  }

  protected override get naturalWidth(): number {
    return this.texture?.width ?? 0;
  }

  protected override get naturalHeight(): number {
    return this.texture?.height ?? 0;
  }

  override measure(): void {
    this.measuredWidth = this.naturalWidth;
    this.measuredHeight = this.naturalHeight;
  }

  protected override attached(): void {
    super.attached();
    if ((this.#shareX < 1 || this.#shareY < 1) && !this.#part) this.refresh();
  }

  protected override detached(): void {
    super.detached();
    if (!this.#part) return;
    // The sprite must let go of the cropped texture before it is destroyed.
    (this.node as Sprite).texture = PixelView.EMPTY;
    this.#freePart();
  }

  protected override coversPoint(x: number, y: number): boolean {
    const picture = this.texture;
    if (!picture) return false;
    // The pattern starts again after each picture width: with a width of 64, x 70 is looked up at
    // 6.
    if (this.#mode === 'repeat') return picture.isSeenAt(x % picture.width, y % picture.height);
    return picture.isSeenAt((x * picture.width) / this.width, (y * picture.height) / this.height);
  }
}
