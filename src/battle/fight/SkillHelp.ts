import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { type AttackRow, type BecastPos, SkillAtkType } from '../idle/attackRows';

export { SkillAtkType };

/** Part of the field that an effect covers. */
export enum FieldShare {
  half = 1,
  full = 2,
  row = 3,
}

/** Appearance of a skill's attack. Delays and durations are in frames of 1/30 s. */
export interface EffectRow extends AttackRow {
  atkType?: SkillAtkType;
  needJump?: number;
  dashAnim?: string;
  /** Darkens the field. */
  blackScreen?: number;
  /** Animation before the skill. */
  shotAnim?: string;
  waitTime?: number;
  /** The light of the weapon: on with 1, off with `notUseWuqi`. */
  useWuqiDaoGuang?: number;
  becastEff?: AttackRow['becastEff'] & { delay?: number; notUseWuqi?: number };
  magicEff?: { delay?: number; type?: BecastPos; files?: string[] };
  atkEff?: { delay?: number; files?: string[] };
  flyImg?: AttackRow['flyImg'] & { delay?: number; flyTime?: number; offY?: number; moveDis?: number };
  atkSpec?: { file?: string; delay?: number; type?: FieldShare };
}

export interface SkillRow {
  id: number;
  /** Text id. */
  skillName?: number;
  effectId?: number;
  /** Ids of its behaviours. */
  actions?: number[];
  /** Picture with the skill's name, shown above the fighter. */
  wordPic?: string;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'battle/fight/SkillHelp': {
      SkillConfig?: Record<number, SkillRow | undefined>;
      /** Rows by effect, then by weapon, then by variant. */
      EffectConfig?: Record<number, Record<number, Record<number, EffectRow>> | undefined>;
    };
  }
}

export const skillOf = (id: number): SkillRow | undefined => GameModules.Config.SkillConfig?.[id];

export const SkillHelp = {
  /** Whether the skill has an effect to show. */
  checkSkillIsNeedEff: (id: number): boolean => !!skillOf(id)?.effectId,

  /** Selects a variant of an effect for this weapon, for critical or normal hits. `turn` cycles through the variants. */
  randomSkillEffIdByType(effect: number, weapon: number, isCrit: boolean, turn: number): EffectRow | undefined {
    const byWeapon = GameModules.Config.EffectConfig?.[effect];
    if (!byWeapon) return undefined;
    const rows = records(byWeapon[weapon] ?? records(byWeapon)[0]);
    const fitting = rows.filter(({ onlyCrit }) => !!onlyCrit === isCrit);
    const choice = fitting.length ? fitting : rows;
    return choice[turn % choice.length];
  },
};
