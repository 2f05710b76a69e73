import { registry } from '../../core/modules/registry';
import { say } from '../../core/text/say';
import { setIncludeInLayoutVisible } from '../../core/ui/looks';
import type { DisplayObject } from '../../engine';
import { Deed } from './deeds';

export { Deed };

/** Types of events that multiply rewards of daily actions: for returning players, and for recovering missed rewards. */
export const MULTIPLYING = [56, 55] as const;

/** Current multipliers of an action or of a part of it, such as one task; 0 for none. */
export function multipliersOf(deed: Deed, part?: number): { back: number; found: number } {
  const [Back, Found] = [registry.get('ActivityBackOldData'), registry.get('ActivityBackOldRewardFindBackData')];
  const back = Back?.getActivityData() ? Back.checkWelfareCanGetMutl(deed, part) : 0;
  const event = Found?.getActivityData();
  const found = event ? (Found?.checkWelfareCanGetReward(deed, part) ?? 0) : 0;
  // The tower has its own multiplier.
  return { back, found: found > 0 && event && deed !== Deed.BoxTower ? event.mutl : Math.max(0, found) };
}

/** Shows the multipliers of an action on two labels, and hides a label without one. */
export function showMultipliers(deed: Deed, labels: Record<'back' | 'found', DisplayObject & { text: string }>): void {
  const { back, found } = multipliersOf(deed);
  labels.back.text = say('归来奖励×{0}', back);
  labels.found.text = say('找回奖励×{0}', found);
  setIncludeInLayoutVisible(labels.back, back > 0);
  setIncludeInLayoutVisible(labels.found, found > 0);
}
