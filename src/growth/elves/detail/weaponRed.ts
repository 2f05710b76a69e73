import { GameModules } from '../../../core/modules/GameModules';

/** With the elf behind it: the player has looked at its weapon since he came. */
const SEEN = 'ElfExclusiveWeapon';

/** Only those who fight for him remind the player of their weapon, and only until he has looked at it. */
export function isWeaponRed(id: number): boolean {
  const { ElfModel: model, TemporaryRecordsModel: records } = GameModules;
  return (
    !!model.getElfDataById(id)?.awake &&
    model.IsElfEquiped(id) &&
    !records?.checkLoginRecord(SEEN + id) &&
    model.checkNextWaeponConsume(id)
  );
}

export const setWeaponSeen = (id: number): unknown =>
  GameModules.TemporaryRecordsModel?.setLoginRecord(SEEN + id, true);
