import { records, type Tables } from '../../core/config/rows';
import { GameConst } from '../../core/constants/GameConst';
import { type Attributes, addAttributes } from '../../ui/values/attributes';

/** Types whose skins cover the player's own wings, mount and companion. */
const COMPANIONS = [2, 5, 17];
/** What is worn after a skin has expired: −1 shows the player's own companion again, 0 is nothing. */
export const wornAfter = (type: number): number => (COMPANIONS.includes(type) ? -1 : 0);

interface Suits {
  /** −1 if the player does not own it. */
  levelOf(id: number): number;
  isOwned(id: number): boolean;
  hasColor(id: number): boolean;
}

/** Attribute bonus of owned fashion. */
export function fashionAttributes(tables: Tables, owned: readonly number[], stars: number, suits: Suits): Attributes {
  const sum: Attributes = {};
  for (const id of owned) addAttributes(sum, tables.FashionConfig?.[id]?.attrs);
  for (const { id, isSuit, attrs } of records(tables.FashionDressConfig)) {
    if (isSuit === GameConst.ESuitType.linkage)
      addAttributes(sum, tables.FashionDressLevelConfig?.[id]?.[suits.levelOf(id)]?.attrs);
    else {
      const byColor = id === GameConst.COMMON_ROLE_SUIT || isSuit === GameConst.ESuitType.changeColor;
      if (byColor ? suits.hasColor(id) : suits.isOwned(id)) addAttributes(sum, attrs);
    }
  }
  return addAttributes(sum, tables.FashionColorAttrConfig?.[stars]?.attrs);
}
