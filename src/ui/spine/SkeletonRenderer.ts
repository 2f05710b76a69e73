import type { Skeleton, SkeletonData, Slot } from '../../engine';
import { SkeletonVirtualRenderer } from './SkeletonVirtualRenderer';
import { type SlotFrame, SlotRenderer } from './SlotRenderer';

/** Everything drawn in one frame, in the order of the slots. */
export class AnimationFrameData {
  constructor(readonly slotFrames: readonly SlotFrame[]) {}
}

/** Renderer with one display object per slot, so that slots are accessible and frames can be cached. */
export class SkeletonRenderer extends SkeletonVirtualRenderer {
  constructor(
    source: SkeletonData | Promise<SkeletonData>,
    readonly cacheType = 0,
  ) {
    super(source);
  }

  protected override createSlot(slot: Slot, skeleton: Skeleton): SlotRenderer {
    return new SlotRenderer(slot, skeleton);
  }

  /** Shared poses do not apply here: each slot draws itself. */
  protected override showMoment(): boolean {
    return false;
  }

  get slotRenderers(): readonly SlotRenderer[] {
    return this.slotVirtualRenderer as SlotRenderer[];
  }

  findSlotRenderer(name: string): SlotRenderer | null {
    return this.slotRenderers.find((renderer) => renderer.name === name) ?? null;
  }

  /** Shows a recorded frame without moving bones. */
  updateRenderWithCache({ slotFrames }: AnimationFrameData): void {
    for (const { data } of this.skeleton!.drawOrder.appliedPose) {
      const renderer = this.slotRenderers[data.index];
      const frame = slotFrames[data.index];
      if (!renderer.renderSlotWithCache(frame)) continue;
      const triangles = this.trianglesFor(renderer);
      triangles.positions.set(frame.vertices, triangles.add(frame.uvs, frame.indices));
    }
    this.finishMeshes();
  }

  getCacheData(): SlotFrame[] {
    return this.slotRenderers.map((renderer) => renderer.slotFrame);
  }
}
