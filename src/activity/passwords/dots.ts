/*
 * Asks the first available activity of this type whether a password is still to be entered;
 * without an activity the answer is false.
 */
import { GameModules } from '../../core/modules/GameModules';
import type { ActivitySecretTreasureData } from './ActivitySecretTreasureData';
import { PASSWORDS } from './rows';

export const waits = (): boolean => {
  const data: ActivitySecretTreasureData | null = GameModules.ActivityModel.getFirstAvailableActivityByType(PASSWORDS);
  return !!data?.isWaiting();
};
