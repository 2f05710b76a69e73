import { Group, type Point } from '../../engine';
import { RoleShowSpine, type ShowData, type SkeletonAnimation, SpineHelper, type Track } from '../../ui/spine';

const HIT = 'e_gj';
const CUSTOM_EVENT = 5;
/** Over the head. */
const TOP = 'p_o';
/** On a map figures are small. */
const POSES_PER_SECOND = 30;

/** The body of somebody: what moves its limbs. */
export abstract class BattleEntity extends Group {
  /** Hears of every blow that lands. */
  onHit: (() => void) | null = null;
  /** Whether a small picture stands in its place. */
  isSimple = false;

  abstract play(name: string, loop: boolean): Track | undefined;
  /** Whether everything that it consists of is there, and when. */
  abstract get loaded(): boolean;
  abstract ready(): Promise<unknown>;
  /** How fast it moves; 1 is the pace at which it was made. */
  abstract set pace(factor: number);
  /** How long an animation takes at that pace; 0 while it is not there. */
  abstract secondsOf(name: string): number;
  /** Where a bone is in the space of another object; without one in that of whoever has this body. */
  abstract GetSpineBonePos(name: string, space?: Group): Point | null;

  /** The place over its head, where names and bars stand. */
  GetTopPos(space?: Group): Point | null {
    return this.GetSpineBonePos(TOP, space);
  }

  /** Puts on other clothes. */
  ChangeBody(_look: ShowData): void {}

  /** Digs with a shovel in place of his weapon, or has ended it. */
  enterDigStatu(_isDigging: boolean): void {}

  /** Shows somebody far off as a picture, or whole again. */
  ShowSimple(_isSimple: boolean): void {}

  /** Whoever has it. */
  protected get owner(): Group {
    return (this.parent?.parent ?? this) as Group;
  }

  Dispose(): void {
    this.onHit = null;
    this.removeFromParent();
  }
}

/** A body of one piece. */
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

/** A player in his clothes. Until they are all there he stands still. */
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

  override Dispose(): void {
    super.Dispose();
    this.mHeroBody.Dispose();
  }
}
