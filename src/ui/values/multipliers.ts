import { registry } from '../../core/modules/registry';
import { Deed } from './deeds';

export { Deed };

/** Events that multiply what daily deeds bring: for players who come back, and for rewards that are found again. */
export const MULTIPLYING = [56, 55] as const;

/** The factors that a deed shows now, or a part of it, such as one of the tasks; 0 without one. */
export function multipliersOf(deed: Deed, part?: number): { back: number; found: number } {
  const [Back, Found] = [registry.get('ActivityBackOldData'), registry.get('ActivityBackOldRewardFindBackData')];
  const back = Back?.getActivityData() ? Back.checkWelfareCanGetMutl(deed, part) : 0;
  const event = Found?.getActivityData();
  const found = event ? (Found?.checkWelfareCanGetReward(deed, part) ?? 0) : 0;
  // The tower's floors have a factor of their own.
  return { back, found: found > 0 && event && deed !== Deed.BoxTower ? event.mutl : Math.max(0, found) };
}
