import { GameModules } from '../../core/modules/GameModules';

const WELFARE_PACKS = 19;
const NONE = -1;

/** How often a pack of the welfare event can still be bought; -1 when it is not on sale. */
export function packsLeft(giftId = 0): number {
  const event = giftId > 0 && GameModules.ActivityModel.getFirstAvailableActivityByType(WELFARE_PACKS);
  if (!event) return NONE;
  const { ActivityShopConfig: offers, ShopConfig: shop } = GameModules.Config;
  const [pack, row] = [shop?.[giftId], event.getConfig()?.[giftId]];
  if (!offers?.[event.id]?.[giftId] || !pack || !row) return NONE;
  const isOffered = event.getBuyRecordCount(giftId) > 0 || GameModules.UnlockSystem.checkConditions(pack.showConds);
  return isOffered ? row.count - event.getRecordsCount(giftId) : NONE;
}
