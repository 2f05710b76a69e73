/*
 * Builds the appearance for a preset by taking the player's current show data and overwriting
 * equipment, artifact and companions with the preset's selections. A suit, if the result has one,
 * is applied last, because it is worked out from the finished data.
 */
import { GameModules } from '../../core/modules/GameModules';
import type { ShowInfo } from '../looks/showInfo';

const [FORMATION, MOUNT, SPIRIT] = [2, 5, 17];
/** Visible equipment slots. */
const SHOWN = [3, 1, 2, 9];

/** Appearance of the player with a preset. */
export function lookOfPlan(plan: number): ShowInfo {
  const { FashionModel: looks, EquipModel: equips, PresetModel: presets } = GameModules;
  const info = looks.GetShowServerData();
  const set = presets.getEffectiveSet(plan);
  // A slot without equipment gets id 0 rather than staying out of the map.
  info.equipMap = Object.fromEntries(SHOWN.map((type) => [type, equips.getMapEquipInfo(type, plan)?.id ?? 0]));
  info.artifactId = GameModules.ArtifactModel?.getArtifactDataByUId(set?.artifact?.[1])?.id ?? 0;
  const companions: Record<number, number | undefined> = {
    [MOUNT]: GameModules.MountModel?.getMountDataByUid(set?.sword)?.id,
    // Ignore selections of locked systems.
    [FORMATION]: GameModules.FormationModel?.formationInfo ? set?.formation : undefined,
    [SPIRIT]: GameModules.SpiritModel?.GetInfo() ? set?.spirit : undefined,
  };
  // The preset's companion is used only where the current skin is -1; otherwise the existing entry
  // stays.
  for (const [type, id] of Object.entries(companions))
    if (looks.GetCurFashionSkin(Number(type)) === -1 && id) info.fashionMap![Number(type)] = id;
  const { suitId, dyeing } = looks.getShowInfoSuit(info);
  if (suitId <= 0) return info;
  // Banned types are blanked first, so that the suit's own entries can still overwrite them.
  for (const type of looks.getSuitBanTypes(suitId, dyeing)) info.fashionMap![type] = -1;
  Object.assign(info.fashionMap!, looks.CreateSuitFashionData(suitId, dyeing, info.kungfuId, info.subJob));
  return info;
}
