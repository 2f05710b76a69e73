import { GameModules } from '../../core/modules/GameModules';
import type { Stack } from '../../ui/rows';
import type { ShopRow } from './rows';
import { assetsRow } from './tables';

// Types of goods that are useless if the player already owns them.

const [FASHION, OPENABLE, SKIN_CARD] = [10, 100, 97];

const contentOf = ({ rewards, extraRewards = [], firstRewards = [] }: ShopRow): Stack[] => [
  ...rewards,
  ...extraRewards,
  ...firstRewards,
];

/** The looks that an entry contains; empty if it contains anything else. */
function looksOf(row: ShopRow): number[] {
  const found: number[] = [];
  for (const { id } of contentOf(row)) {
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

/** Whether the player would pay only for pet souls that he has, and for materials of which he needs no more. */
export function isWaste(row: ShopRow): boolean {
  const { PetSoulModel, FormationModel, SpiritModel } = GameModules;
  const isSpare = ({ id }: Stack): boolean =>
    !!PetSoulModel?.checkHavePetSoul(id) || !!FormationModel?.isSated(id) || !!SpiritModel?.isSated(id);
  const content = contentOf(row);
  return !!(row.payId || row.cost.length) && content.length > 0 && content.every(isSpare);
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
