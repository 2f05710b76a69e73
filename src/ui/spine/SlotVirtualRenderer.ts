import {
  type AdapterTexture,
  ClippingAttachment,
  MeshAttachment,
  RegionAttachment,
  type Skeleton,
  SkeletonClipping,
  type Slot,
  type Texture,
  type Triangles,
} from '../../engine';

const QUAD = [0, 1, 2, 2, 3, 0];
const ADDITIVE = 1;
const channel = (value: number): number => (value * 255) | 0;

/** Shared by all figures, since clipping runs for one after another. */
const clipper = new SkeletonClipping();
const corners = new Float32Array(8192);

/** Ends the clipping started by a slot; without a slot, ends all clipping. */
export const endClipping = (slot?: Slot): void => clipper.clipEnd(slot);

/** Current content of a skeleton slot. */
export class SlotVirtualRenderer {
  texture: Texture | null = null;
  tint = 0xffffff;
  alpha = 0;
  readonly blendMode: 'add' | 'normal';
  #part: RegionAttachment | MeshAttachment | null = null;
  /** Index of the current picture, for attachments with a sequence. */
  #picture = 0;

  constructor(
    readonly slot: Slot,
    private readonly skeleton: Skeleton,
  ) {
    this.blendMode = slot.data.blendMode === ADDITIVE ? 'add' : 'normal';
  }

  get visible(): boolean {
    return this.alpha > 0;
  }

  /** Determines the content of the slot and returns whether it is visible. Also starts clipping if the slot is a clipping mask. */
  renderSlot(): boolean {
    const { slot, skeleton } = this;
    const pose = slot.appliedPose;
    const part = pose.attachment;
    this.alpha = 0;
    this.texture = null;
    if (!part || !slot.bone.active) return false;
    if (part instanceof RegionAttachment || part instanceof MeshAttachment) {
      this.#picture = part.sequence.resolveIndex(pose);
      const page = part.sequence.regions[this.#picture]?.texture as AdapterTexture | undefined;
      if (!page) return false;
      const [a, b, c] = [skeleton.color, pose.color, part.color];
      this.#part = part;
      this.texture = page.texture;
      this.alpha = a.a * b.a * c.a;
      this.tint = (channel(a.r * b.r * c.r) << 16) | (channel(a.g * b.g * c.g) << 8) | channel(a.b * b.b * c.b);
    } else if (part instanceof ClippingAttachment) clipper.clipStart(skeleton, slot, part);
    return this.alpha > 0;
  }

  /** Adds the triangles determined by `renderSlot`. */
  writeTo(triangles: Triangles): void {
    const part = this.#part!;
    const uvs = part.sequence.getUVs(this.#picture);
    const joins = part instanceof MeshAttachment ? part.triangles : QUAD;
    if (!clipper.isClipping()) {
      const at = triangles.add(uvs, joins);
      this.#place(triangles.positions, at);
      return;
    }
    this.#place(corners, 0);
    clipper.clipTrianglesUnpacked(corners, 0, joins, joins.length, uvs, 2);
    const { clippedVerticesLength: length, clippedVerticesTyped: places } = clipper;
    const at = triangles.addOnce(
      length / 2,
      clipper.clippedUVsTyped,
      clipper.clippedTrianglesTyped,
      clipper.clippedTrianglesLength,
    );
    for (let i = 0; i < length; i++) triangles.positions[at + i] = places[i];
  }

  #place(out: Float32Array, at: number): void {
    const part = this.#part!;
    if (part instanceof MeshAttachment)
      part.computeWorldVertices(this.skeleton, this.slot, 0, part.worldVerticesLength, out, at, 2);
    else part.computeWorldVertices(this.slot, part.getOffsets(this.slot.appliedPose), out, at, 2);
  }
}
