import { type TextureFilter, TextureWrap, Texture as Wrapped } from '@esotericsoftware/spine-core';
import type { Texture } from '../display/Texture';

const FIRST_MIPMAP_FILTER = 9984;
/** Filters with an odd number interpolate between pixels; filters from this number on also between mipmap levels. */
const FIRST_SOFT_BETWEEN = 9986;

const soft = (yes: boolean): 'linear' | 'nearest' => (yes ? 'linear' : 'nearest');
const wrap = (mode: TextureWrap): 'repeat' | 'clamp-to-edge' =>
  mode === TextureWrap.Repeat ? 'repeat' : 'clamp-to-edge';

/** An atlas page for the spine runtime. Its texture can be replaced when the pixels were freed. */
export class AdapterTexture extends Wrapped {
  #texture: Texture;
  #dress: (() => void)[] = [];

  constructor(texture: Texture) {
    super(null);
    this.#texture = texture;
  }

  get texture(): Texture {
    return this.#texture;
  }

  set texture(value: Texture) {
    this.#texture = value;
    for (const apply of this.#dress) apply();
  }

  /** The skeletal runtime needs only the size of the image. */
  override getImage(): { width: number; height: number } {
    return this.#texture.bitmapData ?? this.#texture;
  }

  setFilters(down: TextureFilter, up: TextureFilter): void {
    this.#apply(() => {
      const source = this.#texture.bitmapData?.source;
      if (!source) return;
      source.style.magFilter = soft(up % 2 === 1);
      source.style.minFilter = soft(down % 2 === 1);
      source.autoGenerateMipmaps = down >= FIRST_MIPMAP_FILTER;
      source.style.mipmapFilter = soft(down >= FIRST_SOFT_BETWEEN);
    });
  }

  setWraps(across: TextureWrap, along: TextureWrap): void {
    this.#apply(() => {
      const style = this.#texture.bitmapData?.source?.style;
      if (!style) return;
      style.addressModeU = wrap(across);
      style.addressModeV = wrap(along);
    });
  }

  #apply(look: () => void): void {
    this.#dress.push(look);
    look();
  }

  /** Nothing to do: the resource manager frees the texture. */
  dispose(): void {}
}
