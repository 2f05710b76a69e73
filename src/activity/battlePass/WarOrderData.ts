import { GameModules } from '../../core/modules/GameModules';
import { GetRewardView } from '../../ui/popups';
import { BaseActivityData } from '../base';
import type { ActivityNews } from '../base/BaseActivityData';
import { ActivityPassData } from '../base/passes';
import { newlyTaken, type PassSettings } from '../base/passes/rules';
import { BATTLE_PASS, battlePassOf, type SuitOfPass, suitOf } from './rules';

/** The pass of a season. */
export class WarOrderData extends ActivityPassData {
  override activityType = BATTLE_PASS;

  get pass(): PassSettings | undefined {
    return battlePassOf(GameModules.Config, this.id);
  }

  get suit(): SuitOfPass | undefined {
    return suitOf(GameModules.Config, this.id);
  }

  /** Some servers do not say what was taken: then the levels tell it. */
  override CheckNewData({ data }: ActivityNews): void {
    const items = [...this.gainOf(data), ...newlyTaken(this.pass?.levels ?? {}, this, data.records ?? {})];
    if (items.length) GetRewardView.Open({ items });
  }

  /** The player could still have more of it. */
  checkCanPop(): boolean {
    return !this.IsUnlockTopWarOrder();
  }
}
BaseActivityData.Type(BATTLE_PASS)(WarOrderData);
