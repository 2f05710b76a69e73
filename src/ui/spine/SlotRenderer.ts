import { Mesh, type Skeleton, type Slot, type Texture } from '../../engine';
import { endClipping, SlotVirtualRenderer } from './SlotVirtualRenderer';

/** What one slot drew in one frame of an animation. */
export interface SlotFrame {
  texture: Texture | null;
  tint: number;
  alpha: number;
  vertices: Float32Array;
  uvs: Float32Array;
  indices: Uint16Array;
}

const NOTHING: SlotFrame = {
  texture: null,
  tint: 0xffffff,
  alpha: 0,
  vertices: new Float32Array(0),
  uvs: new Float32Array(0),
  indices: new Uint16Array(0),
};

/** Draws one slot of a skeleton, as an object that others can find and follow. */
export class SlotRenderer extends Mesh {
  /** Remembers what it draws. */
  useCache = false;
  slotFrame = NOTHING;
  readonly #look: SlotVirtualRenderer;

  constructor(slot: Slot, skeleton: Skeleton) {
    super();
    this.name = slot.data.name;
    this.#look = new SlotVirtualRenderer(slot, skeleton);
    this.blendMode = this.#look.blendMode;
  }

  renderSlot(): void {
    const look = this.#look;
    if (look.renderSlot()) {
      this.triangles.clear();
      look.writeTo(this.triangles);
      this.#show(look);
    } else this.alpha = 0;
    if (this.useCache) this.slotFrame = this.#record();
    endClipping(look.slot);
  }

  renderSlotWithCache(frame: SlotFrame): void {
    if (frame.texture && frame.alpha > 0) {
      this.setTriangles(frame.vertices, frame.uvs, frame.indices);
      this.#show(frame);
    } else this.alpha = 0;
  }

  #show({ texture, tint, alpha }: Pick<SlotFrame, 'texture' | 'tint' | 'alpha'>): void {
    this.texture = texture;
    if (this.tint !== tint) this.tint = tint;
    this.alpha = alpha;
    this.changed();
  }

  #record(): SlotFrame {
    const { texture, tint, alpha, visible } = this.#look;
    if (!visible) return NOTHING;
    return {
      texture,
      tint,
      alpha,
      vertices: this.vertices.slice(),
      uvs: this.uvs.slice(),
      indices: this.indices.slice(),
    };
  }

  /** The skeleton sees to the pixels of all its slots. */
  protected override restore(): void {}
}
