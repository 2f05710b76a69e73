import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { BaseActivityData } from '../base/BaseActivityData';
import { EXCHANGE, LETTER, type ThemeRow } from './rows';

/** The entry whose row says how the season looks. */
const SHOP = 2;

/** The season's shop. `record` is what the player has spent there. It stays open longest, and so it says how the season looks. */
export class ActivitySeasonalExchangeData extends BaseActivityData {
  override activityType = EXCHANGE;

  override initActvityData(): void {
    super.initActvityData();
    MessageCenter.ins().addListener(MessageDef.ITEM_CHANGE + LETTER, this.onItemChange, this);
  }

  onItemChange(change: number): void {
    if (change < 0) dispatch(MessageDef.ACTIVITY_SEASONAL_EXCHANGE_SCORE_UPDATE);
  }

  getThemeRow(entry: number): ThemeRow | undefined {
    return GameModules.Config.Activity46ThemeConfig?.[this.id]?.[entry];
  }

  static getTheme(): number {
    return ActivitySeasonalExchangeData.getActivityData()?.getThemeRow(SHOP)?.theme ?? 1;
  }
}
BaseActivityData.Type(EXCHANGE)(ActivitySeasonalExchangeData);
