import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import type { Attributes } from '../../../ui/values/attributes';
import { isLinkageSuit, suitRow, variantRow, variantsOf } from '../../looks/suits';

/** Effects of a fashion on the player. */
export interface Gains {
  attrs?: Attributes;
  skillId?: number;
}

/** Effects of an outfit, at a level if it has any. */
export function suitGains(id: number, level = 0): Gains {
  if (!isLinkageSuit(id)) return { attrs: suitRow(id)?.attrs, skillId: suitRow(id)?.skillId };
  const row = variantRow(id, level);
  return { attrs: row?.attrs, skillId: row?.cpSkill || row?.skillId };
}

/** Effects of a new colour. The first one includes those of the outfit itself. */
export function colorGains(id: number, dyeing: number): Gains {
  const { isSuit, skillId } = suitRow(id) ?? {};
  if (isSuit === GameConst.ESuitType.changeColor) {
    const { FashionModel: looks } = GameModules;
    const owned = Object.keys(variantsOf(id)).filter((color) => looks.IsSuitActive(id, Number(color)));
    return { skillId, attrs: owned.length === 1 ? suitRow(id)?.attrs : undefined };
  }
  if (dyeing !== 0) return { skillId };
  const { cpDressId = 0, skillId: ownSkill } = (isLinkageSuit(id) && variantRow(id)) || {};
  // The combined skill requires the partner outfit.
  const isAlone = cpDressId > 0 && GameModules.FashionModel.getFashionStarLevel(cpDressId) < 0;
  return isAlone ? { ...suitGains(id), skillId: ownSkill } : suitGains(id);
}
