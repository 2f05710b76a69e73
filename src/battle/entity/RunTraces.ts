/*
 * Gives a running character its traces: a dust animation attached to its body or footprints
 * dropped on the map, plus a looping step sound. A change of animation enters through follow,
 * which updates the sound first and then chooses footprints or dust from the look data. One dust
 * animation is kept and reused while its file stays the same, and the sound field holds the handle
 * of the current loop, or -1 for none. At the end, clear gives up the timer, the loop and the
 * dust.
 */
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { ObjectPool } from '../../core/pool/ObjectPool';
import { TimerManager } from '../../core/timers/TimerManager';
import type { Group } from '../../engine';
import { ShowDataKey as Key, type ShowData, type SkeletonAnimation, SpineHelper } from '../../ui/spine';
import { GameMap } from '../map/GameMap';
import { entityKinds } from './entityKinds';
import type { MapEntity } from './MapEntity';

declare module '../../core/config/rows' {
  interface TableColumns {
    'battle/entity/RunTraces': {
      FashionDressLevelConfig?: Record<number, Record<number, { soundEffect?: number }>>;
      FashionChangeColorConfig?: Record<number, Record<number, { soundEffect?: number }>>;
    };
  }
}

const RUNS = ['m_move_1', 'm_move_2'];
const STOPS = ['m_moveStop', 'm_moveStop_2'];
const STEP = 20 * GameConst.SEC_MILLI_PER_FRAME_60;
const DUST = { x: -34, y: -6, scaleX: 0.4, scaleY: 0.4, posesPerSecond: 30 };
const [CLOUD, DARK_CLOUD, DARK_MOUNT] = ['sp_skill_yanwu_a', 'sp_skill_yanwu_as', 22001];
const PRINT = 0.5;
const STEPS = 'effect_move_1_mp3';

/** Whether the clothes make no footstep sounds. */
function isSilent({ [Key.suitId]: suit = 0, [Key.dyeing]: dyeing = 0 }: ShowData): boolean {
  const { FashionDressLevelConfig, FashionChangeColorConfig } = GameModules.Config;
  // One match in either table is enough; a missing table, suit or dyeing row counts as audible.
  return [FashionDressLevelConfig, FashionChangeColorConfig].some((rows) => rows?.[suit]?.[dyeing]?.soundEffect === 1);
}

/** Dust or footprints of a running player. Only the user's own steps are audible. */
export class RunTraces {
  private dust: SkeletonAnimation | null = null;
  private sound = -1;
  private isHidden = false;

  constructor(
    private readonly who: MapEntity,
    private readonly body: Group,
  ) {}

  private get look(): ShowData {
    return this.who.m_Info.roleShowData ?? {};
  }

  /** Hides the traces, for example on crowded maps. */
  hide(isHidden: boolean): void {
    if (this.isHidden === isHidden) return;
    this.isHidden = isHidden;
    TimerManager.ins().removeAll(this);
    this.settleDust();
  }

  /** Hides the dust without removing it, since adding and removing children updates the layout of the whole map. */
  private settleDust(): void {
    if (!this.dust) return;
    this.dust.alpha = 0;
    this.dust.stop();
  }

  /** Starts or stops the traces according to the current animation. */
  follow(animation: string): void {
    const runs = RUNS.includes(animation);
    // Comes before the hidden check, so the sound follows the animation even while the traces are
    // hidden.
    this.listen(runs);
    // Dropping the old timer on every call keeps repeated run animations from stacking footprint
    // timers.
    TimerManager.ins().removeAll(this);
    if (this.isHidden) return;
    if ((this.look[Key.footPrint] ?? 0) > 0) {
      this.settleDust();
      if (!runs) return;
      this.CreateFootPrint();
      // The first print has just been placed directly; the timer adds the later ones at intervals
      // of STEP.
      TimerManager.ins().doTimer(STEP, 0, this.CreateFootPrint, this);
    } else if (runs || (this.dust && STOPS.includes(animation))) this.raiseDust(runs);
    else this.settleDust();
  }

  private listen(runs: boolean): void {
    const { handle, isPlaySoundEff, type } = this.who.m_Info;
    const { sounds = 0 } = entityKinds[type] ?? {};
    // The old loop is stopped before its handle is overwritten below; otherwise it could no longer
    // be stopped from here.
    GameModules.SoundManager?.StopLoopEffect(this.sound);
    const isHeard = runs && isPlaySoundEff && handle === GameModules.ActorModel.actorID;
    const rides = (this.look[Key.sword] ?? 0) > 0;
    this.sound =
      isHeard && !rides && !isSilent(this.look) ? (GameModules.SoundManager?.PlayLoopEffect(STEPS, sounds) ?? -1) : -1;
  }

  private raiseDust(runs: boolean): void {
    if (this.who.m_Model?.isSimple) {
      this.settleDust();
      return;
    }
    // Dark dust stays dark when the player changes the mount again.
    const cloud = this.look[Key.sword] === DARK_MOUNT ? DARK_CLOUD : (this.dust?.spineFileName ?? CLOUD);
    // With no dust yet the left side is undefined, so this also creates the first one. On a change
    // of file the old animation is detached before its reference is replaced.
    if (this.dust?.spineFileName !== cloud) {
      this.dust?.removeFromParent();
      this.dust = SpineHelper.createAsyncSpine(cloud);
      this.dust?.drawAsOne();
    }
    if (!this.dust) return;
    const { x, y } = this.who.m_Model?.smokePlace(this.body) ?? DUST;
    // The later x and y override those in DUST, and alpha 1 undoes what settleDust did.
    Object.assign(this.dust, DUST, { x, y, alpha: 1 });
    if (this.dust.parent !== this.body) this.body.addChildAt(this.dust, 0);
    // Running loops a_1, while a stop animation plays a_2 once.
    this.dust.setAnimation(0, runs ? 'a_1' : 'a_2', runs);
  }

  private CreateFootPrint(): void {
    const { x, y, isFacingLeft } = this.who;
    const print = ObjectPool.pop('FootPrint');
    GameMap.GetMap().mMapEntityView.drop.addChild(print);
    print.Play(this.look[Key.footPrint] ?? 0, { x, y }, isFacingLeft, PRINT);
  }

  clear(): void {
    TimerManager.ins().removeAll(this);
    this.listen(false);
    this.dust?.removeFromParent();
    this.dust = null;
  }
}
