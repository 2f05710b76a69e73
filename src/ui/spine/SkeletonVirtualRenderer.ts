import { Mesh, type Skeleton, type Slot, type Triangles } from '../../engine';
import { SkeletonView } from './SkeletonView';
import { endClipping, SlotVirtualRenderer } from './SlotVirtualRenderer';

/** A part of a skeleton whose slots look alike enough to be drawn at once. */
class BatchMesh extends Mesh {
  /** The skeleton sees to the pixels. */
  protected override restore(): void {}
}

/** Draws a skeleton with as few objects as the looks of its slots allow. */
export class SkeletonVirtualRenderer extends SkeletonView {
  slotVirtualRenderer: SlotVirtualRenderer[] = [];
  readonly meshRenders: Mesh[] = [];
  /** How many meshes the slots have needed so far in this frame. */
  #used = 0;
  /** What the last one of them shows. */
  #first: SlotVirtualRenderer | undefined;

  protected override init(skeleton: Skeleton): void {
    this.slotVirtualRenderer = skeleton.slots.map((slot) => this.createSlot(slot, skeleton));
    void this.tryReloadTexture();
  }

  protected createSlot(slot: Slot, skeleton: Skeleton): SlotVirtualRenderer {
    return new SlotVirtualRenderer(slot, skeleton);
  }

  override updateRender(): void {
    this.renderSlots();
  }

  renderSlots(): void {
    for (const slot of this.skeleton!.drawOrder.appliedPose) {
      const look = this.slotVirtualRenderer[slot.data.index];
      if (look.renderSlot()) look.writeTo(this.trianglesFor(look));
      endClipping(slot);
    }
    endClipping();
    this.finishMeshes();
  }

  /** Slots that follow each other and look alike share their triangles. */
  protected trianglesFor(look: SlotVirtualRenderer): Triangles {
    if (!this.#first || !alike(this.#first, look)) {
      this.meshRenders[this.#used - 1]?.changed();
      this.#first = look;
      start(this.meshRenders[this.#used] ?? this.#addMesh(), look);
      this.#used++;
    }
    return this.meshRenders[this.#used - 1].triangles;
  }

  protected finishMeshes(): void {
    const { meshRenders } = this;
    meshRenders[this.#used - 1]?.changed();
    for (let i = this.#used; i < meshRenders.length; i++) meshRenders[i].visible = false;
    this.#used = 0;
    this.#first = undefined;
  }

  #addMesh(): Mesh {
    const mesh = this.addChild(new BatchMesh());
    this.meshRenders.push(mesh);
    return mesh;
  }
}

const alike = (a: SlotVirtualRenderer, b: SlotVirtualRenderer): boolean =>
  a.texture === b.texture && a.alpha === b.alpha && a.tint === b.tint && a.blendMode === b.blendMode;

function start(batch: Mesh, look: SlotVirtualRenderer): void {
  batch.visible = true;
  batch.texture = look.texture;
  batch.alpha = look.alpha;
  batch.blendMode = look.blendMode;
  if (batch.tint !== look.tint) batch.tint = look.tint;
  batch.triangles.clear();
}
