import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import type { Attributes } from '../../../ui/values/attributes';
import { isLinkageSuit, suitRow, variantRow, variantsOf } from '../../looks/suits';

/** What something to wear adds to the player. */
export interface Gains {
  attrs?: Attributes;
  skillId?: number;
}

/** What a suit brings, at a level where it has some. */
export function suitGains(id: number, level = 0): Gains {
  if (!isLinkageSuit(id)) return { attrs: suitRow(id)?.attrs, skillId: suitRow(id)?.skillId };
  const row = variantRow(id, level);
  return { attrs: row?.attrs, skillId: row?.cpSkill || row?.skillId };
}

/** What a new colour of a suit adds: the first one brings what the suit itself has. */
export function colorGains(id: number, dyeing: number): Gains {
  const { skillId } = suitRow(id) ?? {};
  const { cpDressId = 0 } = (isLinkageSuit(id) && variantRow(id, dyeing)) || {};
  // A pair's skill comes with the partner only.
  if (cpDressId && GameModules.FashionModel.getFashionStarLevel(cpDressId) < 0)
    return { ...suitGains(id, dyeing), skillId: variantRow(id)?.skillId };
  if (suitRow(id)?.isSuit !== GameConst.ESuitType.changeColor) return dyeing === 0 ? suitGains(id) : { skillId };
  const { FashionModel: looks } = GameModules;
  const owned = Object.keys(variantsOf(id)).filter((color) => looks.IsSuitActive(id, Number(color)));
  return { skillId, attrs: owned.length === 1 ? suitRow(id)?.attrs : undefined };
}
