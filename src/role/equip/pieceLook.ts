import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { ShowDataKey } from '../../ui/spine';
import type { Equip } from './EquipModel';

export const HELMET = 2;

/** The part of the player's appearance that a piece changes; 0 for none. */
export function showTypeOfPiece({ id }: Equip): number {
  const look = GameModules.Config.FashionConfig?.[GameModules.Config.AssetsConfig?.[id]?.param ?? 0];
  const part = look && GameConst.FashionTypeToShowType[look.type];
  return part ? ShowDataKey[part as keyof typeof ShowDataKey] : 0;
}

/** Whether the worn helmet leads to news in the wardrobe. Details of a helmet without its own look have no way there. */
export function hasHelmetNews(): boolean {
  const helmet = GameModules.EquipModel?.getMapEquipInfo(HELMET);
  return !!helmet && showTypeOfPiece(helmet) > 0 && !!registry.get('DisguiseMainView')?.CheckToukuiEquipRed();
}
