import { records, type Tables } from '../../core/config/rows';
import { GameConst } from '../../core/constants/GameConst';
import { type Attributes, addAttributes } from '../../ui/values/attributes';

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
