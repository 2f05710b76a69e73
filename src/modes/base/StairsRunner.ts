/*
 * Plays the climb of the player's figure as a series of asynchronous steps: load, gather, dash,
 * strike, walk. They share this one figure and its tweens, so each step should finish before the
 * next begins. The weapon stored by the first step later selects the attack animation and its
 * sound.
 */
import { createAtkPool } from '../../battle/idle/attackPool';
import { WeaponAnimType } from '../../battle/idle/attackRows';
import { chain } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { Ease, Tween } from '../../engine';
import { playOnce, RoleShowSpine, ShowDataKey, SpineHelper } from '../../ui/spine';
import { appearanceOf } from '../../ui/spine/avatarParts';

interface Place {
  x: number;
  y: number;
}

const SCALE = 0.42;
/** Durations in frames: maximum loading time, preparation, dash, strike and walk. */
const [LOADS, GATHERS, DASH, STRIKES, WALKS] = [20, 9, 6, 16, 12];
const BURST = 'sp_stairs_hit_1';
const [CHEST, BURST_SCALE] = [60, 0.6];
/** Scene id for sounds, so that mute settings apply. */
const SOUND_SCENE = 406;

const sound = (name: string | undefined): void =>
  void (name && GameModules.SoundManager?.PlayEffect(name, SOUND_SCENE));

/** The player's figure during the climbing animation. Each step has a fixed duration, even if the figure is not loaded. */
export class StairsRunner extends RoleShowSpine {
  private weapon = 0;
  /** Effect of the strike. Loaded during the run. */
  private readonly burst = SpineHelper.createAsyncSpine(BURST);

  /**
   * With null props nothing is animated, so the tween is a plain delay of that many frames.
   */
  private readonly go = (frames: number, props: object | null = null, ease = Ease.linear): Promise<void> =>
    new Promise((done) => chain(this, [[frames, props as Record<string, unknown> | null, ease]]).call(done));

  private act(name: string, loop = false): void {
    if (this.canPlayAnim) this.setEntityAnimtion(0, name, loop);
  }

  private face(isLeft: boolean): void {
    this.scaleX = isLeft ? -SCALE : SCALE;
  }

  /**
   * Waits for the model, but for 20 frames at most. The load callback is set before the data, so
   * that even an immediate load is noticed.
   */
  async begin({ x, y }: Place, isLeft: boolean): Promise<void> {
    const { FashionModel } = GameModules;
    Object.assign(this, { x, y, scaleY: SCALE });
    this.face(isLeft);
    const look = FashionModel?.CreteShowDataByInfo(FashionModel.GetShowServerData()) ?? {};
    this.weapon = look[ShowDataKey.wuqi] ?? 0;
    const loaded = new Promise<void>((done) => this.setLoadCallBack(done));
    this.setData(look);
    await Promise.race([loaded, this.go(LOADS)]);
  }

  async gather(): Promise<void> {
    this.act('m_dash_1_1');
    await this.go(GATHERS);
  }

  async dash({ x, y }: Place): Promise<void> {
    const isLeft = x < this.x;
    this.face(isLeft);
    this.act('m_dash_1_2', true);
    // Slope relative to the facing direction, hence the absolute x distance. From (100, 300) to
    // (200, 200) it is −45, which tilts the figure upwards; a mirrored figure running left needs
    // +45 for the same tilt.
    const angle = (Math.atan2(y - this.y, Math.abs(x - this.x)) * 180) / Math.PI;
    this.rotation = isLeft ? -angle : angle;
    sound('effect_dash_1_2_mp3');
    await this.go(DASH, { x, y }, Ease.sineInOut);
  }

  /** Resolves at the moment of the hit. */
  async strike({ x, y }: Place): Promise<void> {
    // Undoes the tilt of the dash.
    this.rotation = 0;
    this.face(x < this.x);
    const { wuqiType = WeaponAnimType.dao, wuqiEffectId, soundEff } = appearanceOf(this.weapon);
    const [attack] = createAtkPool(wuqiEffectId).normalAtkPool[wuqiType] ?? [];
    const struck = new Promise<void>((done) => this.setHitCallBack(done));
    this.act(attack?.atkAnim ?? 'm_attack_1');
    sound(soundEff || attack?.soundEff);
    // Without a loaded figure no attack plays and no hit is reported; the 16 frames then end the
    // step.
    await Promise.race([struck, this.go(STRIKES)]);
    const { burst } = this;
    if (!burst || !this.parent) return;
    // The burst belongs to the parent, so the figure's mirroring and scale do not affect it. It
    // appears 60 px above the given point.
    Object.assign(burst, { x, y: y - CHEST, scaleX: BURST_SCALE, scaleY: BURST_SCALE });
    this.parent.addChild(burst);
    void playOnce(burst);
  }

  /** Moves to the free place. */
  async arrive(place: Place): Promise<void> {
    this.act('m_move_1', true);
    await this.go(WALKS, { ...place });
  }

  /**
   * Empties the whole parent, including the burst, so the parent must hold nothing but this
   * animation.
   */
  quit(): void {
    Tween.removeTweens(this);
    this.setHitCallBack(null);
    this.parent?.removeChildren();
    this.Dispose();
  }
}
