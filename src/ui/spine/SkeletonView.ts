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

/** "hero.png" is known as "hero_png". */
export const pictureName = (file: string): string => file.replace(/\.(\w+)$/, '_$1');

/** A posed skeleton on the stage. It can be made, and its animations chosen, before its data has arrived. */
export abstract class SkeletonView extends Container {
  readonly stateData: AnimationStateData;
  readonly state: AnimationState;
  skeletonData: SkeletonData | null = null;
  skeleton: Skeleton | null = null;
  /** The next movement begins with the pose at rest: what moved the skeleton before has no part in it. */
  atRest = false;
  readonly #ready: Promise<this>;

  constructor(source: SkeletonData | Promise<SkeletonData>) {
    super();
    this.touchEnabled = true;
    this.includeInLayout = false;
    // Up is positive in skeletons.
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

  /** Resolves once the skeleton can be seen. */
  loadEnsure(): Promise<this> {
    return this.#ready;
  }

  protected abstract init(skeleton: Skeleton): void;

  /** Draws the skeleton as it stands. */
  abstract updateRender(): void;

  /** Goes on by some seconds and draws. False when no animation moves anything. */
  update(seconds: number): boolean {
    if (!this.skeleton) return false;
    this.state.update(seconds);
    // Who hears of a blow finds the arm where it strikes.
    if (this.showMoment(this.state.alone)) return this.state.tell();
    if (!this.#move()) return false;
    this.updateRender();
    return true;
  }

  /** Shows the moment of the only animation that plays without moving the skeleton, if there is a way. */
  protected showMoment(_alone: TrackEntry | null): boolean {
    return false;
  }

  /** Goes on without drawing. */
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

  /** Time passes and what happens in it is told, but nobody looks. */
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

  /** Pictures that nobody showed for a while have lost their pixels: asks for them again. */
  protected async tryReloadTexture(): Promise<void> {
    const pages = atlasOf(this.skeletonData)?.pages ?? [];
    const lost = pages.filter((page) => !(page.texture as AdapterTexture | null)?.texture.bitmapData?.source);
    await Promise.all(
      lost.map(async (page) => {
        const found = await resources.tryLoad(pictureName(page.name));
        if (found instanceof Texture) (page.texture as AdapterTexture).texture = found;
      }),
    );
    if (lost.length) forgetPoses(this.skeletonData!);
    if (this.skeleton) this.updateRender();
  }
}
