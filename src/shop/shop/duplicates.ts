import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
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

/** Why the player can use nothing in an entry; undefined if he can use a part of it, or if it is free. Looks have a check of their own. */
export function uselessness(row: ShopRow): string | undefined {
  const { PetSoulModel, FormationModel, SpiritModel } = GameModules;
  const isOwned = ({ id }: Stack): boolean => !!PetSoulModel?.checkHavePetSoul(id);
  const isSpare = ({ id }: Stack): boolean => !!FormationModel?.isSated(id) || !!SpiritModel?.isSated(id);
  const isFree = !row.payId && !row.cost.length;
  const content = contentOf(row);
  if (isFree || !content.length || !content.every((one) => isOwned(one) || isSpare(one))) return undefined;
  return content.some(isSpare) ? say('已臻圆满，用不上这些材料了') : say('已经拥有');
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
