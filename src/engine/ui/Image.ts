import { Bitmap } from '../display/Bitmap';
import type { Texture } from '../display/Texture';
import { Event } from '../events';
import { changing } from './records';

export type ImageSource = string | Texture | null;

/** Finds the texture of a source. Calls `done` immediately, later or never. The default implementation uses the resource manager. */
export type AssetGetter = (source: string, done: (texture: Texture | null) => void) => void;

/** A picture given by a resource name, an address or a texture. Its size is known after loading. */
export class Image extends Bitmap {
  static getAsset: AssetGetter = (_source, done) => done(null);
  /** Placeholder for pictures that could not be loaded. */
  static missing: Texture | null = null;

  /** Scales the height with the width, so that a scene that fills a wide page is not stretched. */
  keepsShape = false;
  #wanted: ImageSource = null;
  /** The source of the current texture. */
  #shown: ImageSource = null;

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
    if (changing.subject) this.#dropOld();
  }

  /** Whether there is a source, and its picture has arrived. */
  get isShown(): boolean {
    return this.#wanted !== null && this.#shown === this.#wanted;
  }

  /**
   * Shows the picture of something else. With `source`, the old picture stays until the new one has loaded, which is right for a new look of the
   * same thing. In a cell that gets another record, `source` does the same as this method.
   */
  replace(source: ImageSource): void {
    this.source = source;
    this.#dropOld();
  }

  /** Removes the picture of the previous source, if the current one is still loading. */
  #dropOld(): void {
    if (this.#shown !== this.#wanted) this.texture = null;
  }

  /** Loads the picture again, because its pixels were freed or a better version is available. */
  load(): void {
    const source = this.#wanted;
    if (typeof source !== 'string') {
      this.#shown = source;
      this.texture = source;
      return;
    }
    Image.getAsset(source, (texture) => {
      if (this.#wanted !== source) return;
      this.#shown = source;
      this.texture = texture ?? Image.missing;
      this.dispatchEventWith(Event.COMPLETE);
    });
  }

  protected override get naturalHeight(): number {
    const stretch = this.keepsShape && this.naturalWidth ? this.width / this.naturalWidth : 1;
    return stretch * super.naturalHeight;
  }

  /** The width can change the height of a picture that keeps its shape. */
  override setLayoutSize(width: number, height: number): void {
    super.setLayoutSize(width, height);
    if (this.keepsShape && this.naturalHeight !== this.measuredHeight) this.invalidateSize();
  }

  /** A picture that could not be loaded is requested again. Its placeholder has no `resourceInfo`. */
  protected override attached(): void {
    super.attached();
    if (typeof this.#wanted === 'string' && this.texture && !this.texture.resourceInfo) this.load();
  }

  protected override restore(): void {
    if (typeof this.#wanted === 'string') this.load();
    else super.restore();
  }

  /** Ignores a picture that is still loading. */
  override destroy(): void {
    this.#wanted = null;
    super.destroy();
  }
}
