import { GameModules } from '../../core/modules/GameModules';
import type { ShowData } from '../../ui/spine';

/** The appearance of the player in a suit of the given level, without anything else. */
export function lookIn(suit: number, level = 0): ShowData {
  const { FashionModel: looks, RoleModel: role } = GameModules;
  const info = looks.CreateEmptyShowInfo(role.kungfuId, role.subJob);
  info.fashionMap = looks.CreateSuitFashionData(suit, level);
  return looks.CreteShowDataByInfo(info);
}
