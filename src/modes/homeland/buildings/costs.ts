import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import type { Stack } from '../../../ui/rows';
import { openWindow } from '../../../ui/windows';
import { type BuildingType, HomelandConst } from '../HomelandConst';
import type { HomeBuildingRow } from '../tables';

const PACK = 37;

export const rowOf = (id: number): HomeBuildingRow | undefined => GameModules.Config.HomelandBuildingConfig?.[id];
export const buildingsOf = (...types: BuildingType[]): HomeBuildingRow[] =>
  records(GameModules.Config.HomelandBuildingConfig).filter(({ type }) => types.includes(type));

/** The table row of a decoration with this number of stars. Undefined above the maximum. */
export const starRow = (id: number, star: number) =>
  GameModules.Config.HomelandBuildingLevelConfig?.[rowOf(id)?.qualityId ?? -1]?.[star];

export const owns = (costs: readonly Stack[]): boolean => GameModules.ItemModel.checkItemsEnough(costs, false);

/** Cost of the next star. `usesAny` includes universal pieces of the same quality. */
export function starCost(id: number, usesAny: boolean): Stack[] {
  const building = rowOf(id);
  const row = starRow(id, GameModules.HomelandModel.getBuildingLevel(id));
  if (!building || !row) return [];
  const count = (item: number): number => GameModules.ItemModel.GetItemCount(item);
  const need = row.levelUpPieceCount;
  const own = count(building.levelUpPiece);
  const any = GameModules.Config.HomelandBaseConfig?.qualityPiece[building.qualityId] ?? 0;
  const isMixed = usesAny && any > 0 && own < need && own + count(any) >= need;
  const pieces = isMixed
    ? [
        { id: any, count: need - own },
        { id: building.levelUpPiece, count: own },
      ]
    : [{ id: building.levelUpPiece, count: need }];
  const materials = building.levelUpIds.map((item, i) => ({ id: item, count: row.levelUpCounts[i] ?? 0 }));
  return [...pieces, ...materials].filter((cost) => cost.count > 0);
}

/** Whether the player has enough pieces to get a decoration, or another star for it. */
export const canActivate = ({ id, consumes }: HomeBuildingRow): boolean =>
  !GameModules.HomelandModel.isBuildingUnlock(id) && consumes.length > 0 && owns(consumes);
export const canStarUp = ({ id }: Pick<HomeBuildingRow, 'id'>, usesAny = false): boolean => {
  const level = GameModules.HomelandModel.getBuildingLevel(id);
  return level >= 0 && !!starRow(id, level + 1) && owns(starCost(id, usesAny));
};

/** Offers a pack if it contains the first missing material. Returns whether a window was opened. */
export function offerPack(costs: readonly Stack[]): boolean {
  const { AssetsConfig, AssetsUseConfig } = GameModules.Config;
  const { ItemModel, FashionModel } = GameModules;
  const missing = costs.find(({ id, count }) => ItemModel.GetItemCount(id) < count);
  if (!missing || !HomelandConst.CAN_USE_PACK_RES_ITEM.includes(missing.id)) return false;
  const [pack] = FashionModel.GetSortItemList(PACK)
    .filter((id) => ItemModel.GetItemCount(id) > 0)
    .filter((id) => AssetsUseConfig?.[id]?.rewards?.some((reward) => reward.id === missing.id))
    .sort((a, b) => (AssetsConfig?.[a]?.param ?? 0) - (AssetsConfig?.[b]?.param ?? 0));
  if (!pack) return false;
  // Names the missing material, without a list of its sources.
  ItemModel.checkItemEnough(missing.id, missing.count, true, 1, 0, 0, false);
  return openWindow('ItemUseView', { id: pack, count: ItemModel.GetItemCount(pack) });
}
