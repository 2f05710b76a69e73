import type { Texture, Triangles } from '../../engine';
import { SlotVirtualRenderer } from './SlotVirtualRenderer';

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

/** One slot of a skeleton that knows what it has drawn, and can draw it again. */
export class SlotRenderer extends SlotVirtualRenderer {
  #drawn: Triangles | undefined;
  /** Which of the triangles are its own. */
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

  /** What it shows at the moment, to be kept. */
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

  /** Looks as it did in a frame that was kept, and answers whether there is anything to show. */
  renderSlotWithCache({ texture, tint, alpha }: SlotFrame): boolean {
    this.texture = texture;
    this.tint = tint;
    this.alpha = alpha;
    return this.visible;
  }
}
