import { feature } from '../../core/modules/feature';
import { TotalDayPanel } from './TotalDayPanel';
import { TotalRechargePanel } from './TotalRechargePanel';

/** Events that thank for payments. */
export const rechargeEvents = feature({
  red: {
    TotalRecharge: TotalRechargePanel.checkShowRedPoint,
    TotalDay: TotalDayPanel.checkShowRedPoint,
  },
});
