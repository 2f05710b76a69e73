import { GameModules } from '../../../core/modules/GameModules';

/** Key, completed by the elf id, for weapons viewed since login. */
const SEEN = 'ElfExclusiveWeapon';

/** Red dot only for elves in the line-up whose weapon the player has not viewed. */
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
