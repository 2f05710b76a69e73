import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { BaseActivityData } from '../base/BaseActivityData';
import { EXCHANGE, LETTER, type ThemeRow } from './rows';

/** Table row that defines the appearance of the season. */
const SHOP = 2;

/** Shop of the season. `record` is the amount spent there. It stays open longest, so it also defines the appearance of the season. */
export class ActivitySeasonalExchangeData extends BaseActivityData {
  override activityType = EXCHANGE;

  override initActvityData(): void {
    super.initActvityData();
    MessageCenter.ins().addListener(`${MessageDef.ITEM_CHANGE}${LETTER}`, this.onItemChange, this);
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
