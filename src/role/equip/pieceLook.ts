import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { ShowDataKey } from '../../ui/spine';
import type { Equip } from './EquipModel';

/** The part of the player's appearance that a piece changes; 0 for none. */
export function showTypeOfPiece({ id }: Equip): number {
  const look = GameModules.Config.FashionConfig?.[GameModules.Config.AssetsConfig?.[id]?.param ?? 0];
  const part = look && GameConst.FashionTypeToShowType[look.type];
  return part ? ShowDataKey[part as keyof typeof ShowDataKey] : 0;
}
