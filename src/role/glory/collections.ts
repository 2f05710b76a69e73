import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { suitRow } from '../looks/suits';

/** How many there are of something, and how many of them the player has. */
export type Count = readonly [owned: number, all: number];

// biome-ignore lint/suspicious/noExplicitAny: GameModules and tables of features that may not be built yet
type Any = any;
const rows = (table: string): Any[] => Object.values((GameModules.Config as Any)[table] ?? {});

const count = <Thing>(all: readonly Thing[], isOwned: (thing: Thing) => unknown): Count => [
  all.filter(isOwned).length,
  all.length,
];
const NOTHING: Count = [0, 0];

function suits(): Count {
  const { FashionModel: looks } = GameModules;
  const all = looks.getAllSuit(false).filter(({ suitId, dyeing }) => suitRow(suitId)?.isSuit !== 1 || !dyeing);
  return count(all, ({ suitId, dyeing }) => looks.IsSuitActive(suitId, dyeing));
}

function fashions(types: readonly number[], isListed: (row: Any) => boolean = () => true): Count {
  const { FashionModel: looks } = GameModules;
  const all = records(GameModules.Config.FashionConfig).filter(
    (row) =>
      types.includes(row!.type) &&
      isListed(row) &&
      looks.checkShowType(row!.showType, looks.IsFashionActive(row!.id), row!.openDay, row!.area),
  );
  return count(all, (row) => looks.IsFashionActive(row!.id));
}

/** Frames and bubbles have one that everybody has. */
function withDefault([owned, all]: Count): Count {
  return [owned + 1, all + 1];
}

function curios(): Count {
  const { CuriosModel: model, UnlockSystem: unlock } = GameModules;
  const isOpen = ({ materialType = 0, conditions = [] }: Any) =>
    (materialType <= 0 || model?.checkShopIsUnlock(materialType, false)) && unlock.checkConditions(conditions);
  return count(rows('CuriosConfig').filter(isOpen), ({ id }) => model?.isHave(id));
}

const COMMON_FISH = 10;
const RARE_FISH = 102;

/** The families of the archive, by their number. */
const FAMILIES: Record<number, () => Count> = {
  105001: suits,
  105002: () => fashions([2, 5, 16, 17], ({ gloryDress = 0 }) => gloryDress > 0),
  105003: () => fashions([101]),
  105004: () => withDefault(fashions([103])),
  105005: () => withDefault(fashions([104])),
  105006: () => fashions([200]),
  206001: () =>
    GameModules.PetModel?.petUnlockMap
      ? count(rows('PetConfig'), ({ id }) => GameModules.PetModel.CheckPetUnlock(id))
      : NOTHING,
  215001: () => {
    const isCommon = ({ isUnusual = 0, type }: Any) =>
      isUnusual <= 0 && ((type >= 1 && type <= COMMON_FISH) || type === RARE_FISH);
    return count(rows('FishConfig').filter(isCommon), ({ id }) => GameModules.FishingModel?.fishInfo?.pics?.[id]);
  },
  215002: () => {
    const { FishingModel: fishing } = GameModules;
    const isFull = ({ id }: Any) => fishing?.getShipLogExpById(id) >= fishing?.getShipLogMaxExpById(id);
    return count(rows('FishShipLogRewardConfig'), isFull);
  },
  216001: () =>
    count((GameModules.ValhallaModel?.GetValidListId() ?? []) as number[], (id) =>
      GameModules.ValhallaModel.CheckHeroUnlock(id),
    ),
  219001: () => count(rows('BloodlineConfig'), ({ id }) => GameModules.BloodlineModel?.checkBloodlineUnlock(id)),
  220001: curios,
  222001: () =>
    count((GameModules.ElfModel?.GetValidListId() ?? []) as number[], (id) => GameModules.ElfModel.CheckHeroUnlock(id)),
  230001: () => {
    const isShown = ({ type, isShow = 0 }: Any) => type === 3 && isShow > 0;
    return count(rows('HomelandBuildingConfig').filter(isShown), ({ id }) =>
      GameModules.HomelandModel?.isBuildingUnlock(id),
    );
  },
  327001: () => count(rows('PetSoulConfig'), ({ id }) => GameModules.PetSoulModel?.checkHavePetSoul(id)),
};

export const collected = (archive: number): Count => FAMILIES[archive]?.() ?? NOTHING;
