import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import type { BaseActivityData } from '../base/BaseActivityData';
import { WELFARE } from '../packShops/rules';
import { boxesUntilFree } from './rules';

/** Event after changes of the welfare packs, on which some recoverable rewards depend. */
export const WELFARE_CHANGED = `${MessageDef.ACTIVITY_INFO_UPDATE_TYPE}${WELFARE}`;

/** Number of boxes to open until the required welfare pack is free. */
export function boxesLeft(giftId = 0): number {
  if (!giftId) return 0;
  const event: BaseActivityData | null = GameModules.ActivityModel.getFirstAvailableActivityByType(WELFARE);
  if (!event?.getActivityTimeRemaining()) return 0;
  return boxesUntilFree(GameModules.Config, event, giftId, (conditions) =>
    GameModules.UnlockSystem.checkConditions(conditions),
  );
}
