import { DateUtils } from '../../../core/dates/DateUtils';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text, tip } from '../../../core/text/words';
import { CommonBuyItemPanel } from '../../../ui/trade';
import { LimitType, type ShopRow } from '../rows';

// Texts and purchases of shop entries.

const SOLD_OUT = 30020187; // 已售罄

export const isShown = ({ showConds }: ShopRow): boolean => GameModules.UnlockSystem.checkConditions(showConds);

/** The visible entries of a page. */
export const entriesOf = (tab: number): ShopRow[] => GameModules.ShopModel.getCfgListByTab(tab).filter(isShown);

/** Remaining purchases; undefined for no limit. */
export function leftOf(row: ShopRow): number | undefined {
  const { id, limit } = row;
  if (!GameModules.ShopModel.checkPackageDuplicate(id)) return 0;
  return limit > 0 ? Math.max(0, limit - GameModules.RechargeModel.getBuyCount(id)) : undefined;
}

export const isSoldOut = (row: ShopRow): boolean => leftOf(row) === 0;

export function titleOf(row: ShopRow): string {
  const name = row.name ? text(row.name) : ResDataPath.GetItemNameById(row.rewards[0]?.id ?? 0);
  return row.limit > 0 ? `${name}(${leftOf(row)}/${row.limit})` : name;
}

/** Buys an entry: by payment, after a confirmation, or immediately if it is free. */
export function buy(row: ShopRow): void {
  if (isSoldOut(row)) tip(SOLD_OUT);
  else if ((row.payId ?? 0) > 0) GameModules.RechargeModel.sendRecharge(row.payId!);
  else CommonBuyItemPanel.show(row.id);
}

/** Next reset of the limit in ms; 0 for limits without a reset. */
export function renewalOf(limitType: number | undefined): number {
  const now = GameModules.GameServer.serverTimeMilli;
  const tonight = DateUtils.getGMT8TodayEndTime(now);
  if (limitType === LimitType.Daily) return tonight;
  return limitType === LimitType.Weekly ? tonight + (7 - DateUtils.GetDay(now)) * DateUtils.MS_PER_DAY : 0;
}
