import { CompressedSource, Texture as PixelView, Rectangle as Region, TextureSource } from 'pixi.js';
import { makeCanvas } from './canvas';
import { drawAgain } from './changes';

/** Where pixels come from: a decoded image, a canvas or raw bytes. Several textures can share it. */
export class BitmapData {
  /** Who holds these pixels in use; kept by whoever counts. */
  refCount = 0;
  /** The resource that these pixels were loaded as. */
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

  /** Tells the graphics card that the canvas behind these pixels was drawn anew. */
  update(): void {
    this.#pixels?.update();
    drawAgain();
  }

  /** Frees the pixels. Textures that show them stay usable and are empty, also while they are on the stage. */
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

/** A rectangle of pixels, with the clear border that was cut off when it was packed. */
export class Texture {
  bitmapData: BitmapData | null;
  /** Disposing the texture also frees the pixels; false for the frames of a sheet. */
  disposeBitmapData = true;
  /** x, y, width and height of the part that stretches, for pictures that are nine slices by nature. */
  scale9Grid: readonly [number, number, number, number] | undefined;
  resourceInfo: { name: string; url?: string } | undefined;
  readonly frame: Required<TextureFrame>;
  #view: PixelView | undefined;
  /** The alpha of every pixel, once somebody has asked for it. */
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

  /** What PixiJS draws; empty once the pixels are gone. */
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

  /** Red, green, blue and alpha of every pixel, row by row; nothing where they cannot be read. */
  getPixels(): Uint8ClampedArray | undefined {
    const image = this.bitmapData?.source?.resource as CanvasImageSource | undefined;
    if (!image) return undefined;
    const context = makeCanvas(this.width, this.height).getContext('2d', { willReadFrequently: true })!;
    const { x, y, w, h, offX, offY } = this.frame;
    try {
      context.drawImage(image, x, y, w, h, offX, offY, w, h);
      return context.getImageData(0, 0, this.width, this.height).data;
    } catch {
      // A picture from another address, or one that only the graphics card can read.
      return undefined;
    }
  }

  /** Whether a pixel can be seen at all. What cannot be read counts as full. */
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

  /** The pixels were given back; who shows this texture needs another one. */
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

/** Hears which textures are on the stage, so that somebody can free pixels that nobody shows. */
export interface TextureWatcher {
  shown(texture: Texture): void;
  hidden(texture: Texture): void;
  /** The picture's pixels are gone and it is on the stage again. */
  restore(picture: { texture: Texture | null }): void;
}

export const textureUse: { watcher: TextureWatcher | undefined } = { watcher: undefined };

/** Many pictures on one sheet of pixels. */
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
