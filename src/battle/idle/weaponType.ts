import { GameModules } from '../../core/modules/GameModules';
import { type ShowData, ShowDataKey } from '../../ui/spine';
import { WeaponAnimType, type WeaponRow } from './attackRows';

declare module '../../core/config/rows' {
  interface TableColumns {
    'battle/idle/weaponType': { FashionDressConfig?: Record<number, { atkEffectid?: number }> };
  }
}

/** How a person holds the weapon. Suits with their own attack do not use it. */
export function weaponTypeOf(look: ShowData | undefined, weapon: WeaponRow | undefined): WeaponAnimType {
  const suit = GameModules.Config.FashionDressConfig?.[look?.[ShowDataKey.suitId] ?? 0];
  return suit?.atkEffectid ? WeaponAnimType.none : (weapon?.wuqiType ?? WeaponAnimType.dao);
}
