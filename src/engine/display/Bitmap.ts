import {
  NineSliceSprite,
  type Container as Node,
  Texture as PixelView,
  Rectangle as Region,
  Sprite,
  TilingSprite,
} from 'pixi.js';
import { makeCanvas } from './canvas';
import { DisplayObject } from './DisplayObject';
import { type Texture, textureUse } from './Texture';

export type Grid = readonly [x: number, y: number, width: number, height: number];

/** A picture. It stretches to the size that it is given; with a grid, or as a tile pattern, it does so without distortion. */
export class Bitmap extends DisplayObject {
  #picture: Texture | null = null;
  #grid: Grid | undefined;
  #mode: 'scale' | 'repeat' = 'scale';
  #shareX = 1;
  #shareY = 1;
  #part: PixelView | undefined;

  constructor(texture: Texture | null = null) {
    super(new Sprite());
    if (texture) this.texture = texture;
  }

  get texture(): Texture | null {
    return this.#picture;
  }

  set texture(value: Texture | null) {
    const before = this.#picture;
    if (before === value) return;
    this.#picture = value;
    if (this.stage) {
      if (value) textureUse.watcher?.shown(value);
      if (before) textureUse.watcher?.hidden(before);
    }
    this.refresh();
    this.invalidateSize();
    if (before?.width !== value?.width || before?.height !== value?.height) this.parent?.childResized(this);
  }

  /** The part that stretches; without one the texture's own grid counts. */
  get scale9Grid(): Grid | undefined {
    return this.#grid ?? this.#picture?.scale9Grid;
  }

  set scale9Grid(value: Grid | undefined) {
    this.#grid = value;
    this.refresh();
  }

  get fillMode(): 'scale' | 'repeat' {
    return this.#mode;
  }

  set fillMode(value: 'scale' | 'repeat') {
    this.#mode = value;
    this.refresh();
  }

  /** Draws the texture as it is now, also when its pixels have come back. */
  refresh(): void {
    const pixels = this.#picture?.pixels;
    const grid = this.scale9Grid;
    if (this.#mode === 'repeat') {
      if (!(this.node instanceof TilingSprite)) this.replaceNode(new TilingSprite({ texture: pixels }));
      else if (pixels) this.node.texture = pixels;
    } else if (grid && pixels) {
      const [x, y, width, height] = grid;
      const slices = {
        leftWidth: x,
        topHeight: y,
        rightWidth: Math.max(0, this.#picture!.width - x - width),
        bottomHeight: Math.max(0, this.#picture!.height - y - height),
      };
      if (this.node instanceof NineSliceSprite) Object.assign(this.node, slices, { texture: pixels });
      else this.replaceNode(new NineSliceSprite({ texture: pixels, ...slices }));
    } else {
      if (!(this.node instanceof Sprite)) this.replaceNode(new Sprite());
      (this.node as Sprite).texture = this.#cropped() ?? PixelView.EMPTY;
    }
    this.#fit();
  }

  /** Shows only a share of the picture, from the left or the top on; the rest is cut off. */
  setVisibleShare(horizontal: number, vertical = 1): void {
    if (this.#shareX === horizontal && this.#shareY === vertical) return;
    this.#shareX = horizontal;
    this.#shareY = vertical;
    this.refresh();
  }

  #cropped(): PixelView | undefined {
    const picture = this.#picture;
    const [shareX, shareY] = [this.#shareX, this.#shareY];
    if (!picture?.bitmapData?.source || (shareX === 1 && shareY === 1)) return picture?.pixels;
    const { x, y, w, h } = picture.frame;
    const part = new Region(x, y, Math.max(0.01, w * shareX), Math.max(0.01, h * shareY));
    this.#part?.destroy();
    this.#part = new PixelView({ source: picture.bitmapData.source, frame: part });
    return this.#part;
  }

  #fit(): void {
    const { node } = this;
    const picture = this.#picture;
    if (node instanceof Sprite) {
      this.fitX = picture?.width ? this.width / picture.width : 1;
      this.fitY = picture?.height ? this.height / picture.height : 1;
    } else {
      this.fitX = this.fitY = 1;
      const sized = node as Node & { width: number; height: number };
      sized.width = this.width * this.#shareX;
      sized.height = this.height * this.#shareY;
    }
    this.applyScale();
  }

  protected override get naturalWidth(): number {
    return this.#picture?.width ?? 0;
  }

  protected override get naturalHeight(): number {
    return this.#picture?.height ?? 0;
  }

  override measure(): void {
    this.measuredWidth = this.naturalWidth;
    this.measuredHeight = this.naturalHeight;
  }

  protected override resized(): void {
    super.resized();
    this.#fit();
  }

  override setLayoutSize(width: number, height: number): void {
    super.setLayoutSize(width, height);
    this.#fit();
  }

  protected override attached(): void {
    if (!this.#picture) return;
    if (!this.#picture.bitmapData) this.restore();
    else textureUse.watcher?.shown(this.#picture);
  }

  /** Asks for pixels again that were freed while nobody showed them. */
  protected restore(): void {
    textureUse.watcher?.restore(this);
  }

  protected override detached(): void {
    if (this.#picture) textureUse.watcher?.hidden(this.#picture);
  }

  override hitTest(stageX: number, stageY: number): DisplayObject | null {
    const hit = super.hitTest(stageX, stageY);
    if (!hit || !this.pixelHitTest || !this.#picture) return hit;
    const p = this.globalToLocal(stageX, stageY);
    const { frame, width, height } = this.#picture;
    const x = (p.x * width) / this.width - frame.offX;
    const y = (p.y * height) / this.height - frame.offY;
    if (x < 0 || y < 0 || x >= frame.w || y >= frame.h) return null;
    return alphaAt(this.#picture, frame.x + x, frame.y + y) > 0 ? hit : null;
  }
}

interface Alphas {
  width: number;
  data: Uint8ClampedArray;
}

const alphas = new WeakMap<object, Alphas | null>();

/** The alpha of one pixel; full where the pixels cannot be read. */
function alphaAt(texture: Texture, x: number, y: number): number {
  const source = texture.bitmapData?.source;
  const image = source?.resource as CanvasImageSource | undefined;
  if (!image) return 255;
  let read = alphas.get(image);
  if (read === undefined) {
    read = readPixels(image, source!.pixelWidth, source!.pixelHeight);
    alphas.set(image, read);
  }
  return read ? read.data[(Math.floor(y) * read.width + Math.floor(x)) * 4 + 3] : 255;
}

function readPixels(image: CanvasImageSource, width: number, height: number): Alphas | null {
  try {
    const context = makeCanvas(width, height).getContext('2d')!;
    context.drawImage(image, 0, 0);
    return { width, data: context.getImageData(0, 0, width, height).data };
  } catch {
    return null;
  }
}
