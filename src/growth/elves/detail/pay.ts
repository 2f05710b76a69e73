import { GameModules } from '../../../core/modules/GameModules';
import { isRememberedTap } from '../../../core/records/PendingRequests';
import { text } from '../../../core/text/words';
import { askInTurn } from '../../../ui/popups/warn/questions';
import type { Stack } from '../../../ui/rows';
import { cover } from '../../../ui/values/costs';
import { openWindow } from '../../../ui/windows';
import { qualityOf, rowOf, substitutes } from '../rules';

const TAKES_GENERAL = 30095038; // 妖灵碎片不足，用同品质的灵印补足吗？

/** The available chain of gifts that contains pieces for this kind of elf. */
function chainFor(id: number): number | undefined {
  const { ShopModel: shop, Config: tables } = GameModules;
  const quality = qualityOf(tables, id);
  const pieces = [rowOf(tables, id)?.piece.id, tables.ElfBaseConfig?.generalPiece[quality]];
  return shop
    ?.GetChainPackList()
    .find(
      (chain) =>
        tables.ShopGiftCondConfig?.[chain]?.qualityShow === quality &&
        Object.values(tables.ShopGiftConfig?.[chain] ?? {}).some((step) =>
          step?.rewards.some((reward) => pieces.includes(reward.id)),
        ),
    );
}

/**
 * Asks before universal pieces are used for an elf. `key` stores the player's choice not to be asked again. If materials are missing, shows
 * their sources and a suitable offer.
 */
export function payForElf(id: number, costs: readonly Stack[], key: string, then: () => void): void {
  const { ItemModel: items, Config: tables } = GameModules;
  const general = substitutes(tables, id);
  const { missing, replaced } = cover(costs, (item) => items.GetItemCount(item), general);
  const [short] = missing;
  if (!short) {
    askInTurn([replaced > 0 && { text: text(TAKES_GENERAL), key }], then);
    return;
  }
  if (isRememberedTap()) return;
  const chain = chainFor(id);
  // Names the item of the price, and offers the universal pieces that can replace it.
  const named = costs.find((cost) => cost.id === short.id || general[cost.id]?.id === short.id) ?? short;
  items.tellMissing(named.id);
  const isSold = GameModules.ShopModel?.checkQuickBuyShopItem(short.id, short.count + items.GetItemCount(short.id), 1);
  if (!isSold && !chain && tables.AssetsConfig?.[short.id]?.itemWay?.length) openWindow('ItemWayView', short.id);
  if (chain) openWindow('ElfPathGiftView', chain);
}
