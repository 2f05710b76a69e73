import { GameModules } from '../../core/modules/GameModules';
import { MonthIdList } from './rows';

// Benefits of the player's privilege cards.

/** Value of a privilege for a card. */
export const getPrivilegeParam = (type: number, card: number): number =>
  GameModules.Config.PrivilegeConfig?.[card]?.groups[type] ?? 0;

/** The player's active cards with a certain privilege. */
export const getShopPackPrivilegeList = (type: number): number[] =>
  MonthIdList.filter((card) => getPrivilegeParam(type, card) && GameModules.RechargeModel?.checkMonthCard(card));

export const getPrivilegeAddMaxNum = (type: number, base = 0): number =>
  getShopPackPrivilegeList(type).reduce((sum, card) => sum + getPrivilegeParam(type, card), base);
