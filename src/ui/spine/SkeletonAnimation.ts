import {
  type AnimationState,
  type AnimationStateData,
  Container,
  frame,
  MissingSkeleton,
  Phase,
  reportOnce,
  type Skeleton,
  type SkeletonData,
} from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import type { BonePlace } from './poses';
import { SkeletonCache } from './SkeletonCache';
import { SkeletonFiles } from './SkeletonFiles';
import { SkeletonRenderer } from './SkeletonRenderer';
import { SkeletonVirtualRenderer } from './SkeletonVirtualRenderer';
import { Track, type TrackEvent, type TrackListener } from './Track';

/** Event of a figure: type, animation, and the data of custom events. */
export interface SpineEventRecord {
  type: number;
  animation: string;
  data?: { name: string; intValue: number; floatValue: number; stringValue: string | null };
}

export type SpineEventHandler = (event: SpineEventRecord) => void;

/** Source of a figure without a file. Creates a new promise each time, since a shared one would keep references to all figures. */
const never = (): Promise<never> => new Promise(() => {});
/** Logs a file that is missing in the resource list. Its promise never resolves. */
function missing(file: string): SkeletonData {
  console.warn(`spine ${file} not exists`);
  return new MissingSkeleton();
}
const active = new Set<SkeletonAnimation>();
/** Interval in ms at which figures that are not drawn send their events. */
const UNSEEN_STEP = 100;

/** Update figures after timers and before layout, so that changes appear in the same frame. */
frame.start(
  () => {
    const now = frame.now();
    for (const figure of active)
      try {
        figure.step(now);
      } catch (error) {
        console.error(error);
      }
    return false;
  },
  undefined,
  Phase.Tween,
);

/** A skeleton animation. It can be positioned and started before its file is loaded. */
export class SkeletonAnimation extends Container {
  declare renderer: SkeletonRenderer | SkeletonVirtualRenderer;
  spineFileName: string;
  readonly skeletonCache: SkeletonCache | null;
  #lastTime = 0;
  #res = '';
  #loopAnim = '';
  readonly #handlers = new Map<TrackEvent, SpineEventHandler>();
  readonly #tracks: Track[] = [];

  /** Without `timeFunc`, uses the frame clock. */
  constructor(
    source: SkeletonData | Promise<SkeletonData> = never(),
    file = '',
    readonly frameTime: (() => number) | null = null,
    readonly cacheType = 0,
  ) {
    super();
    this.touchEnabled = true;
    this.spineFileName = file;
    this.skeletonCache = SkeletonCache.of(cacheType, file);
    this.#show(source);
  }

  /** Cached frames need a renderer that stores each slot separately. */
  #show(source: SkeletonData | Promise<SkeletonData>): void {
    const batched = AppInfo.params.spineVirtualRender !== 0 && !this.cacheType;
    this.renderer = batched ? new SkeletonVirtualRenderer(source) : new SkeletonRenderer(source, this.cacheType);
    this.addChild(this.renderer);
  }

  /** Replaces the file and keeps skin, colour and similar settings. */
  #change(source: SkeletonData | Promise<SkeletonData>): void {
    const { renderer: before, flipX, flipY, posesPerSecond } = this;
    for (const track of this.#tracks.splice(0)) track?.dispose();
    this.#show(source);
    this.flipX = flipX;
    this.flipY = flipY;
    this.posesPerSecond = posesPerSecond;
    this.setTimeScale(before.state.timeScale);
    before.destroy();
  }

  get state(): AnimationState {
    return this.renderer.state;
  }

  get stateData(): AnimationStateData {
    return this.renderer.stateData;
  }

  /** Bones are updated lazily, so move them to the displayed pose first. */
  get skeleton(): Skeleton | null {
    this.renderer.moveBones();
    return this.renderer.skeleton;
  }

  /** Position of a bone in this object's coordinates. Null while loading and for an unknown bone. */
  boneAt(name: string): BonePlace | null {
    return this.renderer.boneAt(name);
  }

  get skeletonData(): SkeletonData | null {
    return this.renderer.skeletonData;
  }

  get loaded(): boolean {
    return !!this.renderer.skeleton;
  }

  loadEnsure(): Promise<this> {
    return this.renderer.loadEnsure().then(() => this);
  }

  /** Runs a callback as soon as the skeleton is loaded. Skips it if the file was replaced meanwhile. */
  #whenLoaded(run: () => void): void {
    const { renderer } = this;
    const loaded = (): void => {
      if (this.renderer === renderer) run();
    };
    if (this.loaded) run();
    else void this.loadEnsure().then(loaded, () => {});
  }

  /** An effect with `touchEnabled` false lets taps through to everything behind it. It does not enlarge the touch area of its group either. */
  protected override get takesTouches(): boolean {
    return super.takesTouches && this.touchEnabled;
  }

  /** Figures have no size in a layout. They are positioned by their origin. */
  protected override get naturalWidth(): number {
    return 0;
  }

  protected override get naturalHeight(): number {
    return 0;
  }

  get flipX(): boolean {
    return this.renderer.scaleX === -1;
  }

  set flipX(value: boolean) {
    this.renderer.scaleX = value ? -1 : 1;
  }

  get flipY(): boolean {
    return this.renderer.scaleY === 1;
  }

  set flipY(value: boolean) {
    this.renderer.scaleY = value ? 1 : -1;
  }

  /** Default 60. Use 30 for small or distant figures. */
  get posesPerSecond(): number {
    return this.renderer.posesPerSecond;
  }

  set posesPerSecond(value: number) {
    this.renderer.posesPerSecond = value;
  }

  setTimeScale(factor: number): void {
    this.state.timeScale = factor;
  }

  getTimeScale(): number {
    return this.state.timeScale;
  }

  // ---- playing

  /** Stops the track and resets the skeleton to its setup pose. */
  start(trackIndex = 0): Track {
    this.renderer.atRest = true;
    if (!this.loaded) this.#tracks[trackIndex]?.dispose();
    const track = new Track(this, trackIndex);
    this.#tracks[trackIndex] = track;
    return track;
  }

  /** False if another track was started after this one. */
  isLast(track: Track): boolean {
    return this.#tracks[track.trackIndex] === track;
  }

  /** Plays an animation `loops` times; 0 repeats forever. */
  play(name: string, loops = 0, trackIndex = 0): Track {
    if (this.skeletonCache) this.stop(trackIndex);
    const track = this.start(trackIndex).add(name, loops, this.#listenerFor(name));
    const cache = this.skeletonCache;
    if (cache)
      this.#whenLoaded(() => {
        const animation = this.skeletonData!.findAnimation(name);
        if (animation) cache.playAnimation(this.renderer as SkeletonRenderer, animation);
      });
    return track;
  }

  setAnimation(trackIndex: number, name: string, loop = false): Track {
    return this.play(name, loop ? 0 : 1, trackIndex);
  }

  /** Whether a track repeats this animation forever. */
  isRepeating(name: string, trackIndex = 0): boolean {
    return !!this.#tracks[trackIndex]?.repeats(name);
  }

  stop(trackIndex = 0): void {
    this.state.clearTrack(trackIndex);
    if (!this.loaded) this.#tracks[trackIndex]?.dispose();
  }

  stopAll(reset = false): void {
    this.state.clearTracks();
    if (!this.loaded) for (const track of this.#tracks) track?.dispose();
    if (reset) this.#whenLoaded(() => this.skeleton!.setupPose());
  }

  hasAnimation(name: string): boolean {
    return !!this.skeletonData?.findAnimation(name);
  }

  /** Duration of an animation in seconds; 0 if it does not exist. */
  durationOf(name: string): number {
    return this.skeletonData?.findAnimation(name)?.duration ?? 0;
  }

  setMix(from: string, to: string, seconds: number): void {
    this.stateData.setMix(from, to, seconds);
  }

  /** Sets the same cross-fade time for all pairs of animations. */
  setAllMix(seconds = 0.05): void {
    const { animations } = this.skeletonData!;
    for (const from of animations)
      for (const to of animations) if (from !== to) this.stateData.setMix(from, to, seconds);
  }

  setSkinName(name: string): void {
    this.#whenLoaded(() => {
      this.skeleton!.setSkin(name);
      this.skeleton!.setupPoseSlots();
    });
  }

  /** Sets the handler for an event type. It applies to animations started later. */
  registerSpineEventHandler(handler: SpineEventHandler, type: TrackEvent): void {
    this.#handlers.set(type, handler);
  }

  clearSpineEventHandler(): void {
    this.#handlers.clear();
  }

  #listenerFor(animation: string): TrackListener {
    const tell = (type: TrackEvent): (() => void) | undefined => {
      const handler = this.#handlers.get(type);
      return handler && (() => handler({ type, animation }));
    };
    const custom = this.#handlers.get(5);
    return {
      playStart: tell(0),
      playEnd: tell(1),
      loopStart: tell(2),
      loopEnd: tell(3),
      custom:
        custom &&
        (({ data: { name }, intValue, floatValue, stringValue }) =>
          custom({ type: 5, animation, data: { name, intValue, floatValue, stringValue } })),
    };
  }

  // ---- properties for skins

  /** File of the skeleton. */
  get res(): string {
    return this.#res;
  }

  set res(file: string) {
    if (this.#res === file) return;
    this.#res = this.spineFileName = file;
    this.#change(file ? (SkeletonFiles.dataOf(file) ?? missing(file)) : never());
    if (this.#loopAnim) this.#playLoop();
  }

  /** Animation that repeats forever. */
  get loopAnim(): string {
    return this.#loopAnim;
  }

  set loopAnim(name: string) {
    if (this.#loopAnim === name) return;
    this.#loopAnim = name;
    if (name) this.#playLoop();
    else this.stop(0);
  }

  #playLoop(): void {
    const { renderer } = this;
    const name = this.#loopAnim;
    this.#whenLoaded(() => {
      if (this.#loopAnim !== name || this.renderer !== renderer) return;
      if (this.hasAnimation(name)) {
        this.play(name);
        return;
      }
      reportOnce(`animation ${name} not exists in ${this.spineFileName}`);
      this.stop(0);
    });
  }

  // ---- time

  override onVisibleInHierarchyChanged(): void {
    super.onVisibleInHierarchyChanged();
    if (this.visibleInHierarchy) {
      this.#lastTime = frame.now();
      active.add(this);
    } else active.delete(this);
  }

  override onExit(): void {
    super.onExit();
    active.delete(this);
  }

  step(now: number): void {
    const { unseen } = this;
    if (unseen && !this.frameTime && now - this.#lastTime < UNSEEN_STEP) return;
    const seconds = this.frameTime ? this.frameTime() : (now - this.#lastTime) / 1000;
    this.#lastTime = now;
    if (this.skeletonCache) this.skeletonCache.update(this.renderer as SkeletonRenderer, seconds);
    else if (unseen) this.renderer.advance(seconds);
    else this.renderer.update(seconds);
  }
}
