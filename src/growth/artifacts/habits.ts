import { DateUtils } from '../../core/dates/DateUtils';
import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { Util } from '../../core/util/Util';
import { storage } from '../../engine';
import { GameServer } from '../../net/clock/GameServer';
import { canExchange } from '../../ui/shop/exchange';
import { classOf, openWindow } from '../../ui/windows';

/** Storage key of the option to pay more for guaranteed success. */
export const sureKey = (): string => `ARTFACT_STABILIZE${UserInfo.UserID}`;

const openedKey = (): string => `${Util.getUserSerialInfo()}openArtifact`;

/** Time at which the player last viewed his artifacts. */
export const lastOpened = {
  now: (): unknown => storage.setItem(openedKey(), String(GameServer.serverTimeMilli)),
  isToday(): boolean {
    const time = Number(storage.getItem(openedKey()));
    return time > 0 && DateUtils.isSameDay(time, GameServer.serverTimeMilli);
  },
};

const MINE_SHOP = 8;

/** Opens the mine's shop if it sells the missing item and the player can pay. Returns whether it did. */
export function mineSells(item: number, count: number): boolean {
  const { ItemModel: items, ShopModel: shop, UnlockSystem: unlock } = GameModules;
  if (items.GetItemCount(item) >= count) return false;
  const isOpen = classOf<{ openCheck(showTip: boolean): boolean }>('MineShopPanel')?.openCheck(false);
  const offer = shop
    .getCfgListByTab(MINE_SHOP)
    .some((row) => row.rewards[0]?.id === item && unlock.checkConditions(row.showConds) && canExchange(row));
  return !!isOpen && offer && openWindow('MineShopPanel');
}
