import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import type { BaseActivityData } from '../base/BaseActivityData';
import { WELFARE } from '../packShops/rules';
import { boxesUntilFree } from './rules';

/** Some of what was missed waits for a pack of the welfare event. */
export const WELFARE_CHANGED = MessageDef.ACTIVITY_INFO_UPDATE_TYPE + WELFARE;

/** So many boxes must still be opened before the pack of the welfare event is free that something waits for. */
export function boxesLeft(giftId = 0): number {
  if (!giftId) return 0;
  const event: BaseActivityData | null = GameModules.ActivityModel.getFirstAvailableActivityByType(WELFARE);
  if (!event?.getActivityTimeRemaining()) return 0;
  return boxesUntilFree(GameModules.Config, event, giftId, (conditions) =>
    GameModules.UnlockSystem.checkConditions(conditions),
  );
}
