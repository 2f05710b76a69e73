import type { Camp } from '../constants';
import type { BulletRes, ShowRow } from '../tables';
import type { DoubleTowerChariotEntity } from './units/DoubleTowerChariotEntity';
import type { DoubleTowerHeroEntity } from './units/DoubleTowerHeroEntity';
import type { DoubleTowerSoldierEntity } from './units/DoubleTowerSoldierEntity';

/** Delay in battle frames until full-screen effects cause damage, for battles without a screen and animations without the event. */
export const HIT_FRAMES = 24;

export interface Point {
  x: number;
  y: number;
}

/** Functions of a displayed entity that the rules call. Battles without a screen have no models. */
export interface Model {
  EntityId: number;
  x: number;
  y: number;
  GetHitPoint(): Point;
  ChangeBar(hp: number, maxHp: number, time: number): void;
  ShowFloatLabel(text: string, kind: number, x?: number): void;
  HurtRed(): void;
  SetIdleAnimation(): void;
  SetMoveAnimation(): void;
  SetAttackAnimation(speed: number): void;
  SetDieAnimation(direction?: number): void;
  SetAnimTimeScale(scale: number): void;
  SetAnimation(track: number, name: string, loop?: boolean, speed?: number): unknown;
  OnMove(distance: number): void;
  /** Shows the effect of a buff, identified by the buff's serial number. Slot 1: permanent, 2: at each activation, 3: at the end. */
  AddVFX(key: number, effect: number | undefined, slot: number): void;
  RemoveVFX(key: number, slot: number): void;
  /** Changes the animation of a permanent effect. */
  SwitchVFX(key: number, slot: number, animation: string): void;
  /** Plays an effect once at a point of the scene, by default at the hit point of the entity. */
  createEffSpine(
    name: string,
    layer?: number,
    end?: () => void,
    at?: Point,
    animation?: string,
    loop?: boolean,
    scaleX?: number,
    scaleY?: number,
    unique?: boolean,
  ): unknown;
  Release(): void;
}

export interface ChariotModel extends Model {
  GetSitWorldPos(seat: number): Point;
  SetStandAnimationByLv(level: number): void;
  ShowUpgrade(level: number): void;
  SetDieAnimationByLv(level: number): void;
  /** Plays the entrance: moves `distance` px to its position. */
  born(distance: number, end: () => void): void;
  /** Shows an arrow above a free seat. Undefined hides it. */
  markSeat(seat: number | undefined): void;
  /** The shield around the chariot. */
  showShield(value: number, level: number): void;
}

export interface HeroModel extends Model {
  PlayBornAnimation(): void;
  SetUpAnimation(): void;
  SetHeroStar(star: number): void;
  face(right: boolean): void;
}

export interface SoldierModel extends Model {
  UpdateTimesShieldLabel(count: number): void;
  updateLifeTimeProgress?(lived: number, total: number): void;
  /** Moves the picture of a summoned unit from this point to its current position. */
  flyFrom?(start: Point): void;
}

export interface BulletModel {
  SetPos(point: Point): void;
  rotation: number;
  visible: boolean;
  /** Plays the hit effect at a point, then removes the model. */
  playHit(name: string, scale: number, isMirrored: boolean, at: Point): void;
  Release(): void;
}

/** Creates the models and effects of a battle. */
export interface BattleShow {
  chariot(entity: DoubleTowerChariotEntity): ChariotModel;
  hero(entity: DoubleTowerHeroEntity, show: ShowRow): HeroModel;
  soldier(entity: DoubleTowerSoldierEntity, show: ShowRow): SoldierModel;
  bullet(res: BulletRes, scale: number, isUpsideDown: boolean): BulletModel;
  sound(name: string): void;
  /** Shows a coin that moves from a defeated soldier to the purse. */
  coin(from: Point): void;
  /** Plays an effect once. Returns the battle frames at which its animation hits; empty if it does not define them. */
  effect(name: string, at: Point, camp: number, scale?: number): number[];
  /** Shows a balloon that comes down on a side. It opens after `FLIGHT`. */
  balloon?(camp: Camp): void;
  /** Shows its contents: coins, or equipment that moves to the status bar. */
  coinBurst?(camp: Camp): void;
  equipment?(camp: Camp, id: number): void;
}
