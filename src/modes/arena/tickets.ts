import { GameModules } from '../../core/modules/GameModules';
import type { CurrencyItemData } from '../../ui/currency/CurrencyItem';
import { type Arena, priceOf } from './arenas';

/** Maximum up to which an item regenerates. */
export const limitOf = (item: number): number => GameModules.Config.AssetsRefreshConfig?.[item]?.countMax ?? 0;

/** The player's tickets, with data about their regeneration. */
export const ticketsOf = (arena: Arena): CurrencyItemData => {
  const { id } = priceOf(arena, GameModules.Config);
  return { itemId: id, limit: limitOf(id) || undefined, isShowTimeLabel: true };
};

/** Whether the player can pay for a fight. If not, shows where to get tickets. */
export const canPay = (arena: Arena): boolean => {
  const { id, count } = priceOf(arena, GameModules.Config);
  return GameModules.ItemModel.checkItemEnough(id, count);
};
