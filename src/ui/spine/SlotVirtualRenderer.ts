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

/** All figures cut their parts with the same scissors, one after the other. */
const clipper = new SkeletonClipping();
const corners = new Float32Array(8192);

/** Ends what the slot has cut; without a slot all cutting ends. */
export const endClipping = (slot?: Slot): void => clipper.clipEnd(slot);

/** What one slot of a skeleton shows at the moment. */
export class SlotVirtualRenderer {
  texture: Texture | null = null;
  tint = 0xffffff;
  alpha = 0;
  readonly blendMode: 'add' | 'normal';
  #part: RegionAttachment | MeshAttachment | null = null;
  /** Which of the part's pictures shows. */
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

  /** Finds out what there is to show, and whether there is anything. A slot that cuts others starts to do so. */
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

  /** Adds the triangles of what `renderSlot` has found. */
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
