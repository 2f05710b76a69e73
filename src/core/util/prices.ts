import { AppInfo } from '../../launcher/app/AppInfo';
import { GameModules } from '../modules/GameModules';

declare module '../config/rows' {
  interface TableColumns {
    'core/util/prices': {
      /** Prices of purchases for real money: in yuan (`priceR`) and in US cents (`priceD`). */
      PayConfig: Record<number, { priceR: number; priceD: number } | undefined>;
    };
  }
}

/** Yuan in mainland builds, dollars elsewhere; 0 for an unknown id. */
export function getPayItemCash(id: number): number {
  const row = GameModules.Config.PayConfig?.[id];
  if (!row) return 0;
  return AppInfo.inChina ? row.priceR : row.priceD / 100;
}

export const getPayItemCashText = (id: number): string => (AppInfo.inChina ? '￥' : '$') + getPayItemCash(id);

/** Converts yuan to the currency of a host that uses ten units per yuan. */
export const changeRMBTOTTIOSPay = (yuan: number): number => Math.floor(10 * yuan * 10) / 10;

export const getTTIOSPayItemCash = (id: number, count = 1): number => changeRMBTOTTIOSPay(getPayItemCash(id) * count);
