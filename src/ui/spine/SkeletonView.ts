import {
  type AdapterTexture,
  AnimationState,
  AnimationStateData,
  atlasOf,
  Container,
  Physics,
  resources,
  Skeleton,
  type SkeletonData,
  Texture,
  type TrackEntry,
} from '../../engine';
import { forgetPoses } from './poses';

/** Resource name of an image file: "hero.png" → "hero_png". */
export const pictureName = (file: string): string => file.replace(/\.(\w+)$/, '_$1');

/** Base of skeleton renderers. Can be created and given animations before its data is loaded. */
export abstract class SkeletonView extends Container {
  readonly stateData: AnimationStateData;
  readonly state: AnimationState;
  skeletonData: SkeletonData | null = null;
  skeleton: Skeleton | null = null;
  /** Resets to the setup pose before the next update, so that the previous animation leaves no traces. */
  atRest = false;
  readonly #ready: Promise<this>;

  constructor(source: SkeletonData | Promise<SkeletonData>) {
    super();
    this.touchEnabled = true;
    this.includeInLayout = false;
    // In skeleton files the y axis points up.
    this.scaleY = -1;
    this.stateData = new AnimationStateData(source);
    this.state = new AnimationState(this.stateData);
    this.#ready = this.stateData.loadEnsure().then((data) => {
      this.skeletonData = data;
      this.skeleton = new Skeleton(data);
      this.skeleton.updateWorldTransform(Physics.none);
      this.init(this.skeleton);
      return this;
    });
    this.#ready.catch(() => {});
  }

  /** Resolves when the skeleton is visible. */
  loadEnsure(): Promise<this> {
    return this.#ready;
  }

  protected abstract init(skeleton: Skeleton): void;

  /** Draws the skeleton in its current pose. */
  abstract updateRender(): void;

  /** Advances the animation and draws it. Returns false if no animation is active. */
  update(seconds: number): boolean {
    if (!this.skeleton) return false;
    this.state.update(seconds);
    // Report events after moving the bones, so that listeners see their current positions.
    if (this.showMoment(this.state.alone)) return this.state.tell();
    if (!this.#move()) return false;
    this.updateRender();
    return true;
  }

  /** Shows a cached pose if a single animation is playing. Returns false if the bones must be calculated. */
  protected showMoment(_alone: TrackEntry | null): boolean {
    return false;
  }

  /** Advances the animation and moves the bones without drawing. */
  updateStateAndSkeleton(seconds: number): boolean {
    if (!this.skeleton) return false;
    this.state.update(seconds);
    return this.#move();
  }

  #move(): boolean {
    const skeleton = this.skeleton!;
    if (this.atRest) skeleton.setupPose();
    this.atRest = false;
    if (!this.state.apply(skeleton)) return false;
    skeleton.updateWorldTransform(Physics.update);
    return true;
  }

  /** Advances the time and reports events without moving bones. */
  advance(seconds: number): boolean {
    if (!this.skeleton) return false;
    this.state.update(seconds);
    if (!this.state.alone) return this.state.apply(this.skeleton);
    this.atRest = true;
    return this.state.tell();
  }

  override onEnter(): void {
    super.onEnter();
    void this.tryReloadTexture();
  }

  /** Textures that were unused for some time are freed. Loads them again. If that fails, the next attempt follows on the next `onEnter`. */
  async tryReloadTexture(): Promise<void> {
    const pages = atlasOf(this.skeletonData)?.pages ?? [];
    const lost = pages.filter((page) => !(page.texture as AdapterTexture | null)?.texture.bitmapData?.source);
    await Promise.all(
      lost.map(async (page) => {
        const name = pictureName(page.name);
        const found = await resources.loadWhole(name).catch((error) => resources.report(name, error));
        if (found instanceof Texture) (page.texture as AdapterTexture).texture = found;
      }),
    );
    if (lost.length) forgetPoses(this.skeletonData!);
    if (this.skeleton) this.updateRender();
  }
}
