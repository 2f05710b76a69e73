import { GameModules } from '../../core/modules/GameModules';
import type { BecastPos } from './Fighter';

/** How an attacker comes to its target. */
export enum SkillAtkType {
  chongfeng = 0,
  yuancheng = 1,
  center = 2,
  xulichongci = 3,
}

/** What a skill looks like. Delays and times are frames, thirty a second. */
export interface EffectRow {
  id: number;
  atkType: SkillAtkType;
  /** Only for critical blows, or only for others. */
  crit?: boolean;
  dashAnim?: string;
  atkAnim?: string;
  /** Played before the skill. */
  shotAnim?: string;
  waitTime?: number;
  magicEff?: { files: string[] };
  becastEff?: { files?: string[]; type?: BecastPos; anim?: string; delay?: number; animDelay?: number[] };
  flyImg?: { file?: string; flyTime?: number; anim?: string };
}

export interface SkillRow {
  id: number;
  effectId?: number;
  actions?: number[];
  /** The name that appears over the fighter. */
  wordPic?: string;
}

interface Tables {
  SkillConfig?: Record<number, SkillRow>;
  EffectConfig?: Record<number, EffectRow | Record<number, EffectRow>>;
}
const tables = (): Tables => GameModules.Config as Tables;

export const skillOf = (id: number): SkillRow | undefined => tables().SkillConfig?.[id];

/** The looks of a skill; where there are several, the one that suits the blow. */
export function effectOf(skill: number, crit: boolean): EffectRow | undefined {
  const looks = tables().EffectConfig?.[skillOf(skill)?.effectId ?? 0];
  if (!looks) return undefined;
  if ('atkType' in looks) return looks as EffectRow;
  const all = Object.values(looks as Record<number, EffectRow>);
  return all.find((row) => row.crit === crit) ?? all[0];
}
