import { CompressedSource, Texture as PixelView, Rectangle as Region, TextureSource } from 'pixi.js';
import { makeCanvas } from './canvas';
import { drawAgain } from './changes';

/** The source of pixels: a decoded image, a canvas or raw bytes. Several textures can share it. */
export class BitmapData {
  /** The number of users of these pixels, maintained by the `TextureWatcher`. */
  refCount = 0;
  /** The resource from which the pixels were loaded. */
  resourceInfo: { name: string; url?: string } | undefined;
  #pixels: TextureSource | undefined;

  constructor(source: TextureSource | object) {
    this.#pixels = source instanceof TextureSource ? source : TextureSource.from(source as never);
  }

  get source(): TextureSource | undefined {
    return this.#pixels;
  }

  get width(): number {
    return this.#pixels?.width ?? 0;
  }

  get height(): number {
    return this.#pixels?.height ?? 0;
  }

  get disposed(): boolean {
    return !this.#pixels;
  }

  /** Uploads the pixels to the graphics card again after the canvas was changed. */
  update(): void {
    this.#pixels?.update();
    drawAgain();
  }

  /** Frees the pixels. Textures that use them become empty but stay usable. */
  dispose(): void {
    const source = this.#pixels;
    this.#pixels = undefined;
    if (!source) return;
    if (source instanceof CompressedSource) {
      source.unload();
      Object.assign(source, { uploadMethodId: 'image', format: 'rgba8unorm' });
    }
    if (source.resource) {
      source.resource = makeCanvas(1, 1);
      source.update();
    } else source.resize(1, 1, 1);
    source.autoGarbageCollect = true;
    drawAgain();
  }
}

export interface TextureFrame {
  x: number;
  y: number;
  w: number;
  h: number;
  offX?: number;
  offY?: number;
  sourceW?: number;
  sourceH?: number;
}

/** A rectangular part of a bitmap. Transparent borders that were cut off when the sheet was packed count as part of it. */
export class Texture {
  bitmapData: BitmapData | null;
  /** Whether disposing the texture also frees the pixels. False for the frames of a sheet. */
  disposeBitmapData = true;
  /** For nine-slice pictures: x, y, width and height of the part that stretches. */
  scale9Grid: readonly [number, number, number, number] | undefined;
  resourceInfo: { name: string; url?: string } | undefined;
  readonly frame: Required<TextureFrame>;
  #view: PixelView | undefined;
  /** The alpha values of all pixels, cached after the first query. */
  #cover: Uint8Array | undefined;

  constructor(bitmapData: BitmapData | null, frame?: TextureFrame) {
    this.bitmapData = bitmapData;
    const { x, y, w, h } = frame ?? { x: 0, y: 0, w: bitmapData?.width ?? 0, h: bitmapData?.height ?? 0 };
    const { offX = 0, offY = 0, sourceW = w, sourceH = h } = frame ?? {};
    this.frame = { x, y, w, h, offX, offY, sourceW, sourceH };
  }

  get width(): number {
    return this.frame.sourceW;
  }

  get height(): number {
    return this.frame.sourceH;
  }

  /** The PixiJS texture; an empty one if the pixels were freed. */
  get pixels(): PixelView {
    const source = this.bitmapData?.source;
    if (!source) return PixelView.EMPTY;
    if (this.#view && this.#view.source === source) return this.#view;
    const { x, y, w, h, offX, offY, sourceW, sourceH } = this.frame;
    const trimmed = offX || offY || sourceW !== w || sourceH !== h;
    this.#view = new PixelView({
      source,
      frame: new Region(x, y, w, h),
      orig: new Region(0, 0, sourceW, sourceH),
      trim: trimmed ? new Region(offX, offY, w, h) : undefined,
    });
    return this.#view;
  }

  /** Returns red, green, blue and alpha of every pixel, row by row, or undefined if they cannot be read. */
  getPixels(): Uint8ClampedArray | undefined {
    const image = this.bitmapData?.source?.resource as CanvasImageSource | undefined;
    if (!image) return undefined;
    const context = makeCanvas(this.width, this.height).getContext('2d', { willReadFrequently: true })!;
    const { x, y, w, h, offX, offY } = this.frame;
    try {
      context.drawImage(image, x, y, w, h, offX, offY, w, h);
      return context.getImageData(0, 0, this.width, this.height).data;
    } catch {
      // The pixels cannot be read: the image is from another origin, or is compressed for the graphics card.
      return undefined;
    }
  }

  /** Whether the pixel is not transparent. Unreadable pixels count as visible. */
  isSeenAt(x: number, y: number): boolean {
    const { width, height } = this;
    if (x < 0 || y < 0 || x >= width || y >= height) return false;
    if (!this.#cover) {
      const pixels = this.getPixels();
      this.#cover = new Uint8Array(width * height).fill(255);
      if (pixels) for (let i = 0; i < this.#cover.length; i++) this.#cover[i] = pixels[i * 4 + 3];
    }
    return this.#cover[Math.floor(y) * width + Math.floor(x)] > 0;
  }

  /** True if the pixels were freed. To show the picture again, load it again. */
  get released(): boolean {
    return !this.bitmapData?.source;
  }

  dispose(): void {
    if (this.disposeBitmapData) this.bitmapData?.dispose();
    this.bitmapData = null;
    this.#view?.destroy(false);
    this.#view = undefined;
  }
}

/** Is notified when textures are shown and hidden, so that it can free unused pixels. */
export interface TextureWatcher {
  shown(texture: Texture): void;
  hidden(texture: Texture): void;
  /** Called when a picture whose pixels were freed is on the stage again. */
  restore(picture: { texture: Texture | null }): void;
}

export const textureUse: { watcher: TextureWatcher | undefined } = { watcher: undefined };

/** Several textures on one image. */
export class SpriteSheet {
  readonly textures = new Map<string, Texture>();

  constructor(readonly texture: Texture) {}

  createTexture(name: string, frame: TextureFrame): Texture {
    const piece = new Texture(this.texture.bitmapData, frame);
    piece.disposeBitmapData = false;
    if (this.texture.resourceInfo) piece.resourceInfo = { name };
    this.textures.set(name, piece);
    return piece;
  }

  getTexture(name: string): Texture | undefined {
    return this.textures.get(name);
  }

  dispose(): void {
    for (const piece of this.textures.values()) piece.dispose();
    this.texture.dispose();
  }
}
