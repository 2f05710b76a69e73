import type { Skeleton, SkeletonData } from '../../engine';
import { SkeletonView } from './SkeletonView';
import { type SlotFrame, SlotRenderer } from './SlotRenderer';
import { endClipping } from './SlotVirtualRenderer';

/** What all slots drew in one frame, in the order of the slots. */
export class AnimationFrameData {
  constructor(readonly slotFrames: readonly SlotFrame[]) {}
}

/** Draws a skeleton with one object for each slot. */
export class SkeletonRenderer extends SkeletonView {
  readonly slotRenderers: SlotRenderer[] = [];

  constructor(
    source: SkeletonData | Promise<SkeletonData>,
    readonly cacheType = 0,
  ) {
    super(source);
  }

  protected override init(skeleton: Skeleton): void {
    for (const slot of skeleton.slots) {
      const renderer = new SlotRenderer(slot, skeleton);
      renderer.useCache = this.cacheType !== 0;
      this.slotRenderers.push(this.addChild(renderer));
    }
    void this.tryReloadTexture();
  }

  findSlotRenderer(name: string): SlotRenderer | null {
    return this.getChildByName(name) as SlotRenderer | null;
  }

  override updateRender(): void {
    this.#arrange();
    // What cuts others must come before them.
    for (const slot of this.skeleton!.drawOrder.appliedPose) this.slotRenderers[slot.data.index].renderSlot();
    endClipping();
  }

  /** Shows a frame as it was recorded: no bone is moved for it. */
  updateRenderWithCache({ slotFrames }: AnimationFrameData): void {
    this.#arrange();
    for (const [i, renderer] of this.slotRenderers.entries()) renderer.renderSlotWithCache(slotFrames[i]);
  }

  getCacheData(): SlotFrame[] {
    return this.slotRenderers.map((renderer) => renderer.slotFrame);
  }

  #arrange(): void {
    for (const [i, slot] of this.skeleton!.drawOrder.appliedPose.entries()) {
      const renderer = this.slotRenderers[slot.data.index];
      if (this.children[i] !== renderer) this.setChildIndex(renderer, i);
    }
  }
}
