import type { FlyType } from '../effects/FlyType';

/** What a weapon is held like; its attacks differ. */
export enum WeaponAnimType {
  none = 1,
  dao = 2,
  quantou = 3,
}

/** Where an effect hangs on a body. */
export enum BecastPos {
  Bottom = 0,
  Center = 1,
  Top = 2,
}

/** How an attack looks and sounds. */
export interface AttackRow {
  atkAnim: string;
  atkType?: SkillAtkType;
  /** How many blows it takes the place of. */
  costCount?: number;
  /** Only for critical blows. */
  onlyCrit?: number;
  becastEff?: { type?: BecastPos; anim?: string; animDelay?: number[]; files?: string[] };
  flyImg?: { file?: string; type?: FlyType; tType?: BecastPos; anim?: string };
  soundEff?: string;
  critSoundEff?: string;
}

/** A weapon that somebody carries. */
export interface WeaponRow {
  wuqiType?: WeaponAnimType;
  /** Attacks of its own. */
  wuqiEffectId?: number;
  /** What bursts where it hits. */
  boom?: { type?: BecastPos; files?: string[] };
  soundEff?: string;
  critSoundEff?: string;
}

/** How an attacker comes to its target. */
export enum SkillAtkType {
  /** Runs up to it. */
  chongfeng = 0,
  /** Stays where it is. */
  yuancheng = 1,
  /** Jumps to the middle of the field. */
  center = 2,
  /** Gathers its strength, then runs. */
  xulichongci = 3,
}
