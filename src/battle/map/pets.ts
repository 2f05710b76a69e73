/*
 * Derives a pet's entity data from its owner's, placing it to the left at the owner's height.
 */
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { type BattleEntityData, EntityType } from '../entity/BattleEntityData';
import { GetEntityData } from '../entity/figures';
import type { MapEntity } from '../entity/MapEntity';

const SPIRIT = 40;
/** Minimum quality of large pets, which keep more distance. */
const LARGE = { [EntityType.Pet]: 8, [EntityType.PetSoul]: 7 };

const petOf = (owner: string): string => `pet_${owner}`;

/** Data of a character's pet, and its distance in px. Undefined without a pet. */
export function petData({ m_Info, x, y }: MapEntity): { data: BattleEntityData; apart: number } | undefined {
  const { followPetID: id = 0, handle, mSpeedBuff } = m_Info;
  // A missing or '0' hidePet converts to a falsy number, so the pet stays visible.
  if (id <= 0 || Number(AppInfo.params.hidePet)) return undefined;
  const row = GameModules.Config.AssetsConfig?.[id];
  const type = row?.type === SPIRIT ? EntityType.PetSoul : EntityType.Pet;
  // Only a soul passes its id as second argument; other pets pass -1.
  const figure = GameModules.FashionModel.getPetOrPetSoulShowRes(id, type === EntityType.PetSoul ? id : -1);
  if (!figure) return undefined;
  // Without a config row the quality is 0, giving 100 px. Quality 7 gives 140 px for a soul but
  // 100 for a pet.
  const apart = (row?.quality ?? 0) >= LARGE[type] ? 140 : 100;
  const data = { ...GetEntityData({ handler: petOf(handle), type, id }), x: x - apart, y, mSpeedBuff, figure };
  return { data, apart };
}
