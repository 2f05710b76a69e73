import { Group, type Point } from '../../engine';
import { RoleShowSpine, type ShowData, type SkeletonAnimation, SpineHelper, type Track } from '../../ui/spine';

const HIT = 'e_gj';
const CUSTOM_EVENT = 5;
/** Bone above the head. */
const TOP = 'p_o';
const SMOKE = 'p_smoke';
/** Figures on maps are small, so half the normal pose rate is enough. */
const POSES_PER_SECOND = 30;

/** Base of the animated body of a character. */
export abstract class BattleEntity extends Group {
  /** Called for each hit in an attack animation. */
  onHit: (() => void) | null = null;
  /** Whether a small picture replaces the animation. */
  isSimple = false;

  constructor() {
    super();
    this.layout = null;
  }

  abstract play(name: string, loop: boolean): Track | undefined;
  /** Whether all parts are loaded, and a promise for that. */
  abstract get loaded(): boolean;
  abstract ready(): Promise<unknown>;
  /** Playback speed; 1 is normal. */
  abstract set pace(factor: number);
  /** Duration of an animation in seconds at normal speed; 0 if it is missing. */
  abstract secondsOf(name: string): number;
  /** Position of a bone in the coordinates of `space`, by default those of the owner. */
  abstract GetSpineBonePos(name: string, space?: Group): Point | null;

  /** Position above the head for names and health bars. */
  GetTopPos(space?: Group): Point | null {
    return this.GetSpineBonePos(TOP, space);
  }

  /** Position of the dust that it raises while running; null if the dust rises at the feet. */
  smokePlace(space: Group): Point | null {
    return this.GetSpineBonePos(SMOKE, space);
  }

  /** Changes the clothes. */
  ChangeBody(_look: ShowData): void {}

  /** Shows a shovel instead of the weapon while digging. */
  enterDigStatu(_isDigging: boolean): void {}

  /** Switches between a static picture, for distant characters, and the animation. */
  ShowSimple(_isSimple: boolean): void {}

  /** The character to whom the body belongs. */
  protected get owner(): Group {
    return (this.parent?.parent ?? this) as Group;
  }

  Dispose(): void {
    this.onHit = null;
    this.removeFromParent();
  }
}

/** Body with a single skeleton. */
export class BattleFigureEntity extends BattleEntity {
  private readonly figure: SkeletonAnimation | null;

  constructor(file: string) {
    super();
    this.figure = SpineHelper.createAsyncSpine(file);
    if (!this.figure) return;
    this.figure.posesPerSecond = POSES_PER_SECOND;
    this.figure.registerSpineEventHandler(({ data }) => data?.name === HIT && this.onHit?.(), CUSTOM_EVENT);
    this.addChild(this.figure).drawAsOne();
  }

  get loaded(): boolean {
    return !this.figure || this.figure.loaded;
  }

  async ready(): Promise<unknown> {
    return this.figure?.loadEnsure();
  }

  play(name: string, loop: boolean): Track | undefined {
    return this.figure?.setAnimation(0, name, loop);
  }

  set pace(factor: number) {
    this.figure?.setTimeScale(factor);
  }

  secondsOf(name: string): number {
    return this.figure?.durationOf(name) ?? 0;
  }

  GetSpineBonePos(name: string, space = this.owner): Point | null {
    return this.figure?.loaded ? SpineHelper.getBonePosInNode(this.figure, name, space) : null;
  }
}

/** Body of a player, combined from his clothes. He stands still until everything is loaded. */
export class BattleRoleEntity extends BattleEntity {
  readonly mHeroBody = Object.assign(new RoleShowSpine(), { posesPerSecond: POSES_PER_SECOND });
  loaded = false;
  private loading: Promise<void> = Promise.resolve();
  private wanted: [name: string, loop: boolean] | undefined;

  constructor(look: ShowData) {
    super();
    this.addChild(this.mHeroBody).drawAsOne();
    this.mHeroBody.setHitCallBack(() => this.onHit?.());
    this.ChangeBody(look);
  }

  override ChangeBody(look: ShowData): void {
    this.loaded = false;
    this.loading = new Promise((done) => {
      this.mHeroBody.setLoadCallBack(() => {
        this.loaded = true;
        if (this.wanted) this.mHeroBody.setAnimtion(0, ...this.wanted);
        done();
      });
    });
    this.mHeroBody.setData(look);
  }

  ready(): Promise<unknown> {
    return this.loading;
  }

  play(name: string, loop: boolean): Track | undefined {
    this.wanted = [name, loop];
    return this.loaded ? this.mHeroBody.setAnimtion(0, name, loop) : undefined;
  }

  set pace(factor: number) {
    this.mHeroBody.Speed = factor;
  }

  secondsOf(name: string): number {
    return this.mHeroBody.getActionSpine()?.durationOf(name) ?? 0;
  }

  GetSpineBonePos(name: string, space = this.owner): Point | null {
    const action = this.loaded && this.mHeroBody.getActionSpine();
    return action ? (this.mHeroBody.getBoneNodeInfo(action, name, space)?.pos ?? null) : null;
  }

  /** Only mounts have a place for the dust. */
  override smokePlace(space: Group): Point | null {
    const { swordSeat } = this.mHeroBody;
    if (!swordSeat?.loaded) return null;
    const place = SpineHelper.getBonePosInNode(swordSeat, SMOKE, space);
    if (!place) console.warn(`座驾${swordSeat.spineFileName}没有p_smoke挂点`);
    return place;
  }

  override Dispose(): void {
    super.Dispose();
    this.mHeroBody.Dispose();
  }
}
