import { GameModules } from '../../core/modules/GameModules';
import type { BecastPos } from '../idle/attackRows';

/** What a buff looks like. Files come in pairs: over the body, and beneath it. */
export interface BuffRow {
  id: number;
  /** Of one group a fighter has only one. */
  group: number;
  type?: number;
  icon?: string;
  iconAnim?: number;
  effPos?: BecastPos;
  /** Pictures of words: when it comes, and when it does something. */
  wordArt?: string;
  wordEffectArt?: string;
  effectSound?: string;
  hitEffs?: string[];
  lastEffs?: string[];
  lastBottomEff?: string;
  endEff?: string;
  effectEffs?: string[];
  /** What the fighter does as long as it lasts. */
  status?: string;
}

/** The type of buffs that stay and are shown. */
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

/** Whether a state is shown with its count. */
export const isStacked = (kind: number): boolean => !!GameModules.Config.ConstConfig?.skillStackShows?.includes(kind);
