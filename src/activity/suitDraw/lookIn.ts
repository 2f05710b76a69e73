import { GameModules } from '../../core/modules/GameModules';
import type { ShowData } from '../../ui/spine';

/** The player in a suit, at one of its levels, and in nothing else. */
export function lookIn(suit: number, level = 0): ShowData {
  const { FashionModel: looks, RoleModel: role } = GameModules;
  const info = looks.CreateEmptyShowInfo(role.kungfuId, role.subJob);
  info.fashionMap = looks.CreateSuitFashionData(suit, level);
  return looks.CreteShowDataByInfo(info);
}
