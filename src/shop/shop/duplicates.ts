import { GameModules } from '../../core/modules/GameModules';
import type { ShopRow } from './rows';
import { assetsRow } from './tables';

// Types of goods that are useless if the player already owns them.

const [FASHION, OPENABLE, SKIN_CARD] = [10, 100, 97];

/** The looks that an entry contains; empty if it contains anything else. */
function looksOf({ rewards, extraRewards = [], firstRewards = [] }: ShopRow): number[] {
  const found: number[] = [];
  for (const { id } of [...rewards, ...extraRewards, ...firstRewards]) {
    const type = assetsRow(id)?.type;
    if (type === FASHION) found.push(id);
    else if (type === OPENABLE)
      found.push(...(GameModules.Config.AssetsUseConfig?.[id]?.rewards ?? []).map((one) => one.id));
    else return [];
  }
  return found;
}

export function duplicateItems(row: ShopRow): number[] {
  row.duplicateCheckItems ??= looksOf(row);
  return row.duplicateCheckItems;
}

/** Whether an entry contains something that the player does not own. */
export function bringsNews(row: ShopRow): boolean {
  const items = duplicateItems(row);
  const isNew = (id: number): boolean => {
    const item = assetsRow(id);
    const look = item?.type === FASHION ? id : item?.type === SKIN_CARD ? item.param : undefined;
    return look !== undefined && !GameModules.FashionModel.IsFashionActive(look);
  };
  return !items.length || items.some(isNew);
}
