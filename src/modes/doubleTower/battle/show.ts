import type { Camp } from '../constants';
import type { BulletRes, ShowRow } from '../tables';
import type { DoubleTowerChariotEntity } from './units/DoubleTowerChariotEntity';
import type { DoubleTowerHeroEntity } from './units/DoubleTowerHeroEntity';
import type { DoubleTowerSoldierEntity } from './units/DoubleTowerSoldierEntity';

/** Battle frames after which effects on the whole screen hit. */
export const HIT_FRAMES = 24;

export interface Point {
  x: number;
  y: number;
}

/** What a battle's rules ask of a picture. Each entity has one, except in battles that nobody sees. */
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
  /** Effects of buffs. Buffs use their serial number as key; slot 1 lasts, 2 plays at each effect, 3 at the end. */
  AddVFX(key: number, effect: number | undefined, slot: number): void;
  RemoveVFX(key: number, slot: number): void;
  /** Another clip of an effect that lasts. */
  SwitchVFX(key: number, slot: number, animation: string): void;
  /** Plays an effect once at a point of the scene, by default where the entity is hit. */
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
  /** The entrance: comes `distance` pixels to its place. */
  born(distance: number, end: () => void): void;
  /** The arrow over the next free seat; hidden without a seat. */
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
  /** Summoned units fly from here to their place. */
  flyFrom?(start: Point): void;
}

export interface BulletModel {
  SetPos(point: Point): void;
  rotation: number;
  visible: boolean;
  /** Plays the effect of the hit at a point, then goes. */
  playHit(name: string, scale: number, isMirrored: boolean, at: Point): void;
  Release(): void;
}

/** Makes the pictures of a battle. */
export interface BattleShow {
  chariot(entity: DoubleTowerChariotEntity): ChariotModel;
  hero(entity: DoubleTowerHeroEntity, show: ShowRow): HeroModel;
  soldier(entity: DoubleTowerSoldierEntity, show: ShowRow): SoldierModel;
  bullet(res: BulletRes, scale: number, isUpsideDown: boolean): BulletModel;
  sound(name: string): void;
  /** A coin jumps from a fallen soldier to the purse. */
  coin(from: Point): void;
  /** An effect in the scene, once. It hits after `HIT_FRAMES`, which the rules count themselves. */
  effect(name: string, at: Point, camp: number, scale?: number): void;
  /** A balloon with a gift comes down for a side. It opens after `FLIGHT`. */
  balloon?(camp: Camp): void;
  /** What is in it: coins, or equipment that flies to the side's head. */
  coinBurst?(camp: Camp): void;
  equipment?(camp: Camp, id: number): void;
}
