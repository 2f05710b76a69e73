import { Group, type Point } from '../../engine';
import { RoleShowSpine, type ShowData, type SkeletonAnimation, SpineHelper, type Track } from '../../ui/spine';

const HIT = 'e_gj';
const CUSTOM_EVENT = 5;

/** What moves its limbs. */
export abstract class Body extends Group {
  /** Hears of every blow that lands. */
  onHit: (() => void) | null = null;

  abstract play(name: string, loop: boolean): Track | undefined;
  /** Whether everything that it consists of is there, and when. */
  abstract get loaded(): boolean;
  abstract ready(): Promise<unknown>;
  /** How fast it moves; 1 is the pace at which it was made. */
  abstract set pace(factor: number);
  /** How long an animation takes at that pace; 0 while it is not there. */
  abstract secondsOf(name: string): number;
  /** Where a bone is in the space of another object. */
  abstract bone(name: string, space: Group): Point | null;

  Dispose(): void {
    this.onHit = null;
    this.removeFromParent();
  }
}

/** A figure of one piece. */
export class FigureBody extends Body {
  private readonly figure: SkeletonAnimation | null;

  constructor(file: string) {
    super();
    this.figure = SpineHelper.createAsyncSpine(file);
    if (!this.figure) return;
    this.figure.registerSpineEventHandler(({ data }) => data?.name === HIT && this.onHit?.(), CUSTOM_EVENT);
    this.addChild(this.figure);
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

  bone(name: string, space: Group): Point | null {
    return this.figure?.loaded ? SpineHelper.getBonePosInNode(this.figure, name, space) : null;
  }
}

/** A player in his clothes. Until they are all there he stands still. */
export class AvatarBody extends Body {
  readonly avatar = new RoleShowSpine();
  loaded = false;
  private loading: Promise<void> = Promise.resolve();
  private wanted: [name: string, loop: boolean] | undefined;

  constructor(look: ShowData) {
    super();
    this.addChild(this.avatar);
    this.avatar.setHitCallBack(() => this.onHit?.());
    this.dress(look);
  }

  dress(look: ShowData): void {
    this.loaded = false;
    this.loading = new Promise((done) => {
      this.avatar.setLoadCallBack(() => {
        this.loaded = true;
        if (this.wanted) this.avatar.setAnimtion(0, ...this.wanted);
        done();
      });
    });
    this.avatar.setData(look);
  }

  ready(): Promise<unknown> {
    return this.loading;
  }

  play(name: string, loop: boolean): Track | undefined {
    this.wanted = [name, loop];
    return this.loaded ? this.avatar.setAnimtion(0, name, loop) : undefined;
  }

  set pace(factor: number) {
    this.avatar.Speed = factor;
  }

  secondsOf(name: string): number {
    return this.avatar.getActionSpine()?.durationOf(name) ?? 0;
  }

  bone(name: string, space: Group): Point | null {
    const action = this.loaded && this.avatar.getActionSpine();
    return action ? (this.avatar.getBoneNodeInfo(action, name, space)?.pos ?? null) : null;
  }

  override Dispose(): void {
    super.Dispose();
    this.avatar.Dispose();
  }
}
