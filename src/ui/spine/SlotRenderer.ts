import type { Texture, Triangles } from '../../engine';
import { SlotVirtualRenderer } from './SlotVirtualRenderer';

/** Content drawn by one slot in one frame. */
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

/** Slot with its own display object. Remembers its content, so that it can be cached. */
export class SlotRenderer extends SlotVirtualRenderer {
  #drawn: Triangles | undefined;
  /** Range of the slot's vertices in the shared buffer. */
  #corner = 0;
  #corners = 0;
  #joint = 0;
  #joints = 0;

  get name(): string {
    return this.slot.data.name;
  }

  override writeTo(triangles: Triangles): void {
    this.#corner = triangles.corners;
    this.#joint = triangles.joints;
    super.writeTo(triangles);
    this.#drawn = triangles;
    this.#corners = triangles.corners;
    this.#joints = triangles.joints;
  }

  /** Current content of the slot, for the cache. */
  get slotFrame(): SlotFrame {
    const { texture, tint, alpha } = this;
    if (!this.visible || !this.#drawn) return NOTHING;
    const { positions, uvs, indices } = this.#drawn;
    const [from, to] = [this.#corner * 2, this.#corners * 2];
    return {
      texture,
      tint,
      alpha,
      vertices: positions.slice(from, to),
      uvs: uvs.slice(from, to),
      indices: indices.slice(this.#joint, this.#joints).map((corner) => corner - this.#corner),
    };
  }

  /** Shows cached content. Returns whether the slot is visible. */
  renderSlotWithCache({ texture, tint, alpha }: SlotFrame): boolean {
    this.texture = texture;
    this.tint = tint;
    this.alpha = alpha;
    return this.visible;
  }
}
