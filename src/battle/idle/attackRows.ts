import type { FlyType } from '../effects/FlyType';

/** How a weapon is held. Determines the attack animations. */
export enum WeaponAnimType {
  none = 1,
  dao = 2,
  quantou = 3,
}

/** Body part to which an effect is attached. */
export enum BecastPos {
  Bottom = 0,
  Center = 1,
  Top = 2,
}

/** Animation, effects and sound of an attack. */
export interface AttackRow {
  atkAnim: string;
  atkType?: SkillAtkType;
  /** Number of normal attacks that it replaces. */
  costCount?: number;
  /** Used only for critical hits. */
  onlyCrit?: number;
  becastEff?: { type?: BecastPos; anim?: string; animDelay?: number[]; files?: string[] };
  flyImg?: { file?: string; type?: FlyType; tType?: BecastPos; anim?: string };
  soundEff?: string;
  critSoundEff?: string;
}

/** Properties of a weapon. */
export interface WeaponRow {
  wuqiType?: WeaponAnimType;
  /** Id of the weapon's own attacks. */
  wuqiEffectId?: number;
  /** Effects at the point of impact. */
  boom?: { type?: BecastPos; files?: string[] };
  soundEff?: string;
  critSoundEff?: string;
}

/** How an attacker approaches its target. */
export enum SkillAtkType {
  /** Runs to the target. */
  chongfeng = 0,
  /** Attacks from its position. */
  yuancheng = 1,
  /** Jumps to the centre of the field. */
  center = 2,
  /** Charges up, then runs. */
  xulichongci = 3,
}
