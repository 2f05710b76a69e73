import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { type AttackRow, type BecastPos, SkillAtkType } from '../idle/attackRows';

export { SkillAtkType };

/** How much of the field an effect covers. */
export enum FieldShare {
  half = 1,
  full = 2,
  row = 3,
}

/** What a blow of a skill looks like. Delays and times are frames, thirty a second. */
export interface EffectRow extends AttackRow {
  atkType?: SkillAtkType;
  needJump?: number;
  dashAnim?: string;
  /** The field goes dark for it. */
  blackScreen?: number;
  /** Played before the skill. */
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
  effectId?: number;
  /** Its behaviours. */
  actions?: number[];
  /** The picture of its name, which appears over the fighter. */
  wordPic?: string;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'battle/fight/SkillHelp': {
      SkillConfig?: Record<number, SkillRow | undefined>;
      /** By effect and weapon; each blow looks like one of the rows. */
      EffectConfig?: Record<number, Record<number, Record<number, EffectRow>> | undefined>;
    };
  }
}

export const skillOf = (id: number): SkillRow | undefined => GameModules.Config.SkillConfig?.[id];

export const SkillHelp = {
  /** Whether it is one that fights show. */
  checkSkillIsNeedEff: (id: number): boolean => !!skillOf(id)?.effectId,

  /** One of the looks of an effect, by the weapon and for critical blows or for others; `turn` leads through them. */
  randomSkillEffIdByType(effect: number, weapon: number, isCrit: boolean, turn: number): EffectRow | undefined {
    const byWeapon = GameModules.Config.EffectConfig?.[effect];
    if (!byWeapon) return undefined;
    const rows = records(byWeapon[weapon] ?? records(byWeapon)[0]);
    const fitting = rows.filter(({ onlyCrit }) => !!onlyCrit === isCrit);
    const choice = fitting.length ? fitting : rows;
    return choice[turn % choice.length];
  },
};
