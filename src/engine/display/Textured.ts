import { DisplayObject } from './DisplayObject';
import { type Texture, textureUse } from './Texture';

/** What shows a texture, and counts as one of its users while it is on the stage. */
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

  /** Draws the texture as it is now, also when its pixels have come back. */
  abstract refresh(): void;

  #use(): void {
    if (!this.#picture) return;
    if (this.#picture.released) this.restore();
    else textureUse.watcher?.shown(this.#picture);
  }

  /** Asks for pixels again that were freed while nobody showed them. */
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
