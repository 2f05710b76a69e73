import { Bitmap } from '../display/Bitmap';
import type { Texture } from '../display/Texture';
import { Event } from '../events';

export type ImageSource = string | Texture | null;

/** Finds the texture of a source: at once, later, or never. The resource manager is behind it. */
export type AssetGetter = (source: string, done: (texture: Texture | null) => void) => void;

/** A picture that is named: by a resource, an address or a texture. Its size is known once it is loaded. */
export class Image extends Bitmap {
  static getAsset: AssetGetter = (_source, done) => done(null);
  /** Shown in place of a picture that could not be had; a page brings a plain plate. */
  static missing: Texture | null = null;

  #wanted: ImageSource = null;

  constructor(source: ImageSource = null) {
    super();
    if (source) this.source = source;
  }

  get source(): ImageSource {
    return this.#wanted;
  }

  set source(value: ImageSource) {
    const next = value || null;
    if (this.#wanted === next) return;
    this.#wanted = next;
    this.load();
  }

  /** Asks for the picture again: its pixels were given back, or a better one has come. */
  load(): void {
    const source = this.#wanted;
    if (typeof source !== 'string') {
      this.texture = source;
      return;
    }
    Image.getAsset(source, (texture) => {
      if (this.#wanted !== source) return;
      this.texture = texture ?? Image.missing;
      this.dispatchEventWith(Event.COMPLETE);
    });
  }

  protected override restore(): void {
    if (typeof this.#wanted === 'string') this.load();
    else super.restore();
  }

  /** What is still on its way comes too late. */
  override destroy(): void {
    this.#wanted = null;
    super.destroy();
  }
}
