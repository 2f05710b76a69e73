import { GameModules } from '../../core/modules/GameModules';
import { BaseActivityData } from '../base';
import { ActivityPassData } from '../base/passes';
import type { PassSettings } from '../base/passes/rules';
import { BATTLE_PASS, battlePassOf } from './rules';

/** The pass of a season. */
export class WarOrderData extends ActivityPassData {
  override activityType = BATTLE_PASS;

  get pass(): PassSettings | undefined {
    return battlePassOf(GameModules.Config, this.id);
  }

  /** The player could still have more of it. */
  checkCanPop(): boolean {
    return !this.IsUnlockTopWarOrder();
  }
}
BaseActivityData.Type(BATTLE_PASS)(WarOrderData);
