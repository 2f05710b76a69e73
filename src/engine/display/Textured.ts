import { DisplayObject } from './DisplayObject';
import { type Texture, textureUse } from './Texture';

/** Base class for objects that show a texture. While such an object is on the stage, it counts as a user of its texture. */
export abstract class Textured extends DisplayObject {
  #picture: Texture | null = null;

  get texture(): Texture | null {
    return this.#picture;
  }

  set texture(value: Texture | null) {
    const before = this.#picture;
    if (before === value) return;
    this.#picture = value;
    if (this.present) {
      this.#use();
      if (before) textureUse.watcher?.hidden(before);
    }
    this.refresh();
    if (before?.width === value?.width && before?.height === value?.height) return;
    this.invalidateSize();
    this.parent?.childResized(this);
  }

  /** Draws the current texture, for example after its pixels were loaded again. */
  abstract refresh(): void;

  #use(): void {
    if (!this.#picture) return;
    if (this.#picture.released) this.restore();
    else textureUse.watcher?.shown(this.#picture);
  }

  /** Requests pixels that were freed while the texture was not shown. */
  protected restore(): void {
    textureUse.watcher?.restore(this);
  }

  protected override attached(): void {
    this.#use();
  }

  protected override detached(): void {
    if (this.#picture) textureUse.watcher?.hidden(this.#picture);
  }
}
