import { GameModules } from '../../core/modules/GameModules';
import { percent } from '../../ui/values/percent';
import { FULL_HP } from './constants';

/** Remaining HP of a core or the flag, from 0 to 1. */
export function hpShare(hp: number, isCore: boolean): number {
  const { initialCoreBlood, initialFlagBlood } = GameModules.Config.CrossRivalBaseConfig ?? {};
  return Math.max(0, hp) / ((isCore ? initialCoreBlood : initialFlagBlood) || FULL_HP);
}

/** HP as text, in percent. Unlike the ring, it does not depend on the initial HP, because messages about damage do not either. */
export const hpText = (hp: number): string => percent(Math.max(0, hp));
