import { GameModules } from '../../core/modules/GameModules';
import { percent } from '../../ui/values/percent';
import { FULL_HP } from './constants';

/** Remaining HP of a core or the flag, from 0 to 1. */
export function hpShare(hp: number, isCore: boolean): number {
  const { initialCoreBlood, initialFlagBlood } = GameModules.Config.CrossRivalBaseConfig ?? {};
  return Math.max(0, hp) / ((isCore ? initialCoreBlood : initialFlagBlood) || FULL_HP);
}

export const hpText = (hp: number, isCore: boolean): string => percent(Math.round(10_000 * hpShare(hp, isCore)));
