import { GameModules } from '../../core/modules/GameModules';
import type { BecastPos } from '../idle/attackRows';

/** Appearance of a buff. Files come in pairs: in front of the body and behind it. */
export interface BuffRow {
  id: number;
  /** A fighter can have one buff per group. */
  group: number;
  type?: number;
  icon?: string;
  iconAnim?: number;
  effPos?: BecastPos;
  /** Pictures of words that are shown when the buff is added and when it has an effect. */
  wordArt?: string;
  wordEffectArt?: string;
  effectSound?: string;
  hitEffs?: string[];
  lastEffs?: string[];
  lastBottomEff?: string;
  endEff?: string;
  effectEffs?: string[];
  /** Animation of the fighter while the buff lasts. */
  status?: string;
}

/** Type of permanently shown buffs. */
export const PERMANENT = 100;

declare module '../../core/config/rows' {
  interface TableColumns {
    'battle/fight/buffRows': {
      SkillEffectConfig?: Record<number, BuffRow | undefined>;
      ConstConfig?: { skillStackShows?: number[] };
    };
  }
}

export const buffRow = (id: number): BuffRow | undefined => GameModules.Config.SkillEffectConfig?.[id];

/** Whether a buff state is shown with its number of stacks. */
export const isStacked = (kind: number): boolean => !!GameModules.Config.ConstConfig?.skillStackShows?.includes(kind);
