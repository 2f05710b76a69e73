import { Container as Node } from 'pixi.js';

/** Connects a mask to the masked node. A mask without a parent is added to the masked node. */
export class MaskHook {
  readonly #place: Node | undefined;
  /** The original `renderable` flag of the mask, which PixiJS changes for some kinds of masks. */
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

  /** Hides the mask together with the masked node. PixiJS would fail if a mask moved while the masked node is hidden. */
  show(visible: boolean): void {
    this.mask.renderable = visible && this.#isRenderable;
  }

  /** Reverses the scale and offset of the masked node, so that the mask uses the coordinates of the masked display object. */
  fit(fitX: number, fitY: number, originX: number, originY: number): void {
    this.#place?.scale.set(1 / (fitX || 1), 1 / (fitY || 1));
    this.#place?.position.set(originX, originY);
  }

  remove(): void {
    if (!this.masked.destroyed) this.masked.mask = null;
    // PixiJS hides former masks. Make it visible again.
    if (!this.mask.destroyed) this.mask.renderable = this.mask.includeInBuild = true;
    if (!this.#place) return;
    if (this.mask.parent === this.#place) this.#place.removeChild(this.mask);
    this.#place.destroy();
  }
}
