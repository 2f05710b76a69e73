import { type Texture as PixelView, Rectangle as Region, type WebGLRenderer } from 'pixi.js';
import type { DisplayObject } from './DisplayObject';
import { drawNow } from './drawQueue';
import type { Rectangle } from './geometry';
import { BitmapData, Texture } from './Texture';

/** A picture of a display object, taken at one moment. */
export class RenderTexture extends Texture {
  private constructor(
    private readonly drawn: PixelView,
    private readonly renderer: WebGLRenderer,
  ) {
    super(new BitmapData(drawn.source));
  }

  /** Takes a picture of an object on the stage, or of a part of it in its own coordinates. Returns null if there is no screen. */
  static of(object: DisplayObject, area: Rectangle = object.contentBounds()): RenderTexture | null {
    const renderer = object.stage?.renderer;
    if (!renderer || !(area.width > 0 && area.height > 0)) return null;
    drawNow();
    const { node } = object;
    const separate = node.isRenderGroup;
    const frame = new Region(area.x, area.y, area.width, area.height);
    const drawn = renderer.generateTexture({ target: node, frame });
    node.isRenderGroup = separate;
    return new RenderTexture(drawn, renderer);
  }

  override getPixels(): Uint8ClampedArray | undefined {
    if (this.released) return undefined;
    const { pixels } = this.renderer.texture.getPixels(this.drawn);
    // The graphics card returns colours multiplied by alpha: convert them back.
    for (let i = 0; i < pixels.length; i += 4)
      for (let c = i; pixels[i + 3] && c < i + 3; c++) pixels[c] = (pixels[c] * 255) / pixels[i + 3];
    return pixels;
  }
}
