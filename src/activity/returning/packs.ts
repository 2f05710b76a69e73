import { GameModules } from '../../core/modules/GameModules';
import { canBuy, type PackRow, packRows } from '../../ui/shop/packs';
import type { ActivityBackOldData } from './data';
import { packLimit } from './rules';

export interface ReturnPack extends PackRow {
  /** Allows buying all with tokens at once. */
  isUseTianYanLing: boolean;
}

/** Packs of a page: those below the normal limit first, then additional ones for missed days, then sold-out ones. */
export function packsOf(data: ActivityBackOldData, page: number, isUseTianYanLing = false): ReturnPack[] {
  const offers = data.getGiftPackageConfig();
  const usual = Object.fromEntries(offers.map(({ shopId, limit }) => [shopId, limit]));
  const rank = (pack: PackRow): number => {
    if (!canBuy(pack)) return 2;
    return pack.buyRecord < usual[pack.shopId] ? 0 : 1;
  };
  return packRows(
    offers
      .filter(({ shopId }) => GameModules.Config.ShopConfig?.[shopId]?.tag === page)
      .map((offer) => ({ ...offer, limit: packLimit(offer, data.mutl) })),
    (shopId) => data.getBuyRecordCount(shopId),
    data.id,
  )
    .map((pack) => ({ ...pack, isUseTianYanLing }))
    .sort((a, b) => rank(a) - rank(b) || a.shopId - b.shopId);
}
