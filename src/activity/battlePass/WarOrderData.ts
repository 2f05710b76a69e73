import { GameModules } from '../../core/modules/GameModules';
import { GetRewardView } from '../../ui/popups';
import { BaseActivityData } from '../base';
import type { ActivityNews } from '../base/BaseActivityData';
import { ActivityPassData } from '../base/passes';
import { newlyTaken, type PassSettings } from '../base/passes/rules';
import { BATTLE_PASS, battlePassOf, type SuitOfPass, suitOf } from './rules';

/** The pass of a season. It has the numbers of every pass (`ActivityPassData`). */
export class WarOrderData extends ActivityPassData {
  override activityType = BATTLE_PASS;

  get pass(): PassSettings | undefined {
    return battlePassOf(GameModules.Config, this.id);
  }

  get suit(): SuitOfPass | undefined {
    return suitOf(GameModules.Config, this.id);
  }

  /** Some servers do not send the claimed rewards, so derive them from the levels. */
  override CheckNewData({ data }: ActivityNews): void {
    const items = [...this.gainOf(data), ...newlyTaken(this.pass?.levels ?? {}, this, data.records ?? {})];
    if (items.length) GetRewardView.Open({ items });
  }

  /** Whether something can still be purchased. */
  checkCanPop(): boolean {
    return !this.IsUnlockTopWarOrder();
  }
}
BaseActivityData.Type(BATTLE_PASS)(WarOrderData);
