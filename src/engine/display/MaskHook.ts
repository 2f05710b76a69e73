import { Container as Node } from 'pixi.js';

/** Ties a mask to what it masks, and gives it a place there when it lies nowhere else. */
export class MaskHook {
  readonly #place: Node | undefined;
  /** PixiJS draws some masks like other pictures, and keeps others from being drawn by themselves. */
  readonly #isRenderable: boolean;

  constructor(
    private readonly masked: Node,
    private readonly mask: Node,
  ) {
    if (!mask.parent) {
      this.#place = new Node();
      this.#place.addChild(mask);
      masked.allowChildren = true;
      masked.addChild(this.#place);
    }
    masked.setMask({ mask, channel: 'alpha' });
    this.#isRenderable = mask.renderable;
  }

  /** A mask is made ready with what it masks. While that is hidden, PixiJS would fail over a mask that moves. */
  show(visible: boolean): void {
    this.mask.renderable = visible && this.#isRenderable;
  }

  /** Undoes the fitting of the masked node, so that the mask lies in the masked object's own space. */
  fit(fitX: number, fitY: number, originX: number, originY: number): void {
    this.#place?.scale.set(1 / (fitX || 1), 1 / (fitY || 1));
    this.#place?.position.set(originX, originY);
  }

  remove(): void {
    if (!this.masked.destroyed) this.masked.mask = null;
    // PixiJS leaves a picture unseen that has once been a mask.
    if (!this.mask.destroyed) this.mask.renderable = this.mask.includeInBuild = true;
    if (!this.#place) return;
    if (this.mask.parent === this.#place) this.#place.removeChild(this.mask);
    this.#place.destroy();
  }
}
