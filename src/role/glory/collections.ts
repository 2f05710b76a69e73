/*
 * Counts how much of each collection the player owns, for the progress bars of the profile. An
 * archive number selects a function, which picks the config rows that belong to the collection and
 * asks the feature's model about each. Nothing is cached, so every call reflects the current
 * state. Where a model is accessed with `?.`, its absence makes items count as not owned instead
 * of failing.
 */
import { type Rows, records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import type { Condition } from '../../core/unlock/measures';
import { suitRow } from '../looks/suits';

/** Number of owned items, and total number. */
export type Count = readonly [owned: number, all: number];

declare module '../../core/config/rows' {
  interface TableColumns {
    'role/glory/collections': {
      FashionConfig: Rows<{ gloryDress?: number }>;
      CuriosConfig: Rows<{ id: number; materialType?: number; conditions?: Condition[] }>;
      PetConfig: Rows<{ id: number }>;
      PetSoulConfig: Rows<{ id: number }>;
      BloodlineConfig: Rows<{ id: number }>;
      FishConfig: Rows<{ id: number; type: number; isUnusual?: number }>;
      FishShipLogRewardConfig: Rows<{ id: number }>;
      HomelandBuildingConfig: Rows<{ id: number; type: number; isShow?: number }>;
    };
  }
}

/**
 * Both numbers come from the same list, so owned can't exceed the total. The test may return
 * anything; a truthy value counts as owned.
 */
const count = <Thing>(all: readonly Thing[], isOwned: (thing: Thing) => unknown): Count => [
  all.filter(isOwned).length,
  all.length,
];
/**
 * Also the answer for unknown archives.
 */
const NOTHING: Count = [0, 0];

function suits(): Count {
  const { FashionModel: looks } = GameModules;
  // Where isSuit is 1, dyed versions are left out, so such a suit counts once; other suits count
  // with each dyeing.
  const all = looks.getAllSuit(false).filter(({ suitId, dyeing }) => suitRow(suitId)?.isSuit !== 1 || !dyeing);
  return count(all, ({ suitId, dyeing }) => looks.IsSuitActive(suitId, dyeing));
}

function fashions(types: readonly number[], isListed: (row: { gloryDress?: number }) => boolean = () => true): Count {
  const { FashionModel: looks } = GameModules;
  // Whether an item is listed can depend on its being owned, so checkShowType gets that as well as
  // the opening day and area.
  const all = records(GameModules.Config.FashionConfig).filter(
    (row) =>
      types.includes(row!.type) &&
      isListed(row) &&
      looks.checkShowType(row!.showType, looks.IsFashionActive(row!.id), row!.openDay, row!.area),
  );
  return count(all, (row) => looks.IsFashionActive(row!.id));
}

/** Adds the default item that everyone has. */
function withDefault([owned, all]: Count): Count {
  // The default item raises both numbers: 3 of 10 becomes 4 of 11.
  return [owned + 1, all + 1];
}

function curios(): Count {
  const { CuriosModel: model, UnlockSystem: unlock } = GameModules;
  // A material type above 0 ties the item to a shop that must be unlocked; 0 or less skips that
  // test. The conditions must hold in both cases, and items that fail are missing from the total
  // too.
  const all = records(GameModules.Config.CuriosConfig).filter(
    ({ materialType = 0, conditions = [] }) =>
      (materialType <= 0 || model?.checkShopIsUnlock(materialType, false)) && unlock.checkConditions(conditions),
  );
  return count(all, ({ id }) => model?.isHave(id));
}

/**
 * Upper end of the range of types that count, which starts at 1.
 */
const COMMON_FISH = 10;
const RARE_FISH = 102;

/** The groups of the archive, by number. */
const FAMILIES: Record<number, () => Count> = {
  105001: suits,
  // Of these types, only rows marked with a positive gloryDress belong to the collection.
  105002: () => fashions([2, 5, 16, 17], ({ gloryDress = 0 }) => gloryDress > 0),
  105003: () => fashions([101]),
  105004: () => withDefault(fashions([103])),
  105005: () => withDefault(fashions([104])),
  105006: () => fashions([200]),
  // Without the unlock map the result is 0 of 0, not 0 of all pets.
  206001: () =>
    GameModules.PetModel?.petUnlockMap
      ? count(records(GameModules.Config.PetConfig), ({ id }) => GameModules.PetModel.CheckPetUnlock(id))
      : NOTHING,
  // Types 1 to 10 and 102 count, so 11 is left out, as is any fish marked unusual.
  215001: () => {
    const common = records(GameModules.Config.FishConfig).filter(
      ({ isUnusual = 0, type }) => isUnusual <= 0 && ((type >= 1 && type <= COMMON_FISH) || type === RARE_FISH),
    );
    return count(common, ({ id }) => GameModules.FishingModel?.fishInfo?.pics?.[id]);
  },
  215002: () => {
    const { FishingModel: fishing } = GameModules;
    // An entry is complete when its experience reaches its maximum. Without the model both sides
    // are undefined and the comparison is false.
    return count(
      records(GameModules.Config.FishShipLogRewardConfig),
      ({ id }) => fishing?.getShipLogExpById(id) >= fishing?.getShipLogMaxExpById(id),
    );
  },
  // Without the model the list is empty, so the check inside, which has no guard, is not called.
  216001: () =>
    count((GameModules.ValhallaModel?.GetValidListId() ?? []) as number[], (id) =>
      GameModules.ValhallaModel.CheckHeroUnlock(id),
    ),
  219001: () =>
    count(records(GameModules.Config.BloodlineConfig), ({ id }) =>
      GameModules.BloodlineModel?.checkBloodlineUnlock(id),
    ),
  220001: curios,
  // Works like 216001, with the ids from ElfModel.
  222001: () =>
    count((GameModules.ElfModel?.GetValidListId() ?? []) as number[], (id) => GameModules.ElfModel.CheckHeroUnlock(id)),
  230001: () => {
    const shown = records(GameModules.Config.HomelandBuildingConfig).filter(
      ({ type, isShow = 0 }) => type === 3 && isShow > 0,
    );
    return count(shown, ({ id }) => GameModules.HomelandModel?.isBuildingUnlock(id));
  },
  327001: () =>
    count(records(GameModules.Config.PetSoulConfig), ({ id }) => GameModules.PetSoulModel?.checkHavePetSoul(id)),
};

/**
 * The function runs on each call; an unknown number gives 0 of 0.
 */
export const collected = (archive: number): Count => FAMILIES[archive]?.() ?? NOTHING;
