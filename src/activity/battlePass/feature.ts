/*
 * Connects the season pass to its entry icon and red points; both ask `CheckRedPoint`, and
 * `WarOrder` yields undefined without activity data.
 */
import { feature } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { BATTLE_PASS } from './rules';
import { WarOrderData } from './WarOrderData';

export const WarOrderIconRule = activity({
  type: BATTLE_PASS,
  window: 'WarOrderMainView',
  red: (data: WarOrderData) => data.CheckRedPoint(),
});

export const battlePass = feature({
  red: {
    WarOrder: () => WarOrderData.getActivityData()?.CheckRedPoint(),
  },
});
