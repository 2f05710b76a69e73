import { Mesh, type Skeleton } from '../../engine';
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

  protected override init(skeleton: Skeleton): void {
    this.slotVirtualRenderer = skeleton.slots.map((slot) => new SlotVirtualRenderer(slot, skeleton));
    void this.tryReloadTexture();
  }

  override updateRender(): void {
    this.renderSlots();
  }

  renderSlots(): void {
    const { meshRenders } = this;
    let used = 0;
    let batch: Mesh | undefined;
    let first: SlotVirtualRenderer | undefined;
    for (const slot of this.skeleton!.drawOrder.appliedPose) {
      const look = this.slotVirtualRenderer[slot.data.index];
      if (look.renderSlot()) {
        if (!batch || !alike(first!, look)) {
          batch?.changed();
          batch = meshRenders[used] ?? this.#addMesh();
          used++;
          first = look;
          start(batch, look);
        }
        look.writeTo(batch.triangles);
      }
      endClipping(slot);
    }
    endClipping();
    batch?.changed();
    for (let i = used; i < meshRenders.length; i++) meshRenders[i].visible = false;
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
