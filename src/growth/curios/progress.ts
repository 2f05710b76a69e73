/*
 * Turns the player's state in other systems into plain numbers for curio effects. `progress` picks
 * a source by task type, and `taskTimes` in the rules divides its result by `taskValue` and rounds
 * down. `fishOf` instead supplies the fish attributes of which a special attribute takes a share.
 * Nothing is stored here, so each call reads the models anew.
 */
import { GameModules } from '../../core/modules/GameModules';
import type { Attributes } from '../../ui/values/attributes';

declare module '../../core/config/rows' {
  interface TableColumns {
    'growth/curios/progress': {
      AlchemyRoleConfig?: Record<number, { stage: number } | undefined>;
      ValhallaConfig?: Record<number, { quality: number } | undefined>;
      AttrConfig?: Record<number | string, { appearanceID?: number } | undefined>;
    };
  }
}

interface Member {
  id: number;
  star: number;
  level: number;
}

const FINE = 9;
const sum = (counts: readonly number[]): number => counts.reduce((all, count) => all + count, 0);

/** Heroes in the Valhalla line-up. */
function members(): Member[] {
  const { ValhallaModel: hall } = GameModules;
  // Without a model or plan the list is empty, so `hall` is not used below.
  const placed: number[] = Object.values(hall?.GetCurrentPlanData()?.equippedMap ?? {});
  return placed.map((uid) => hall.GetValhallaData(uid)).filter((member) => member !== null);
}

/**
 * Members of quality `FINE` or higher count whatever their star or level; others must reach
 * `least`. With `least` 5, members of quality 9, 8 and 8 with stars 1, 5 and 4 give 2.
 */
const outstanding = (which: 'star' | 'level', least: number): number =>
  members().filter(
    (member) => (GameModules.Config.ValhallaConfig?.[member.id]?.quality ?? 0) >= FINE || member[which] >= least,
  ).length;

/** By type: the player's progress that curio tasks count. Undefined for removed features. */
const COUNTS: Record<number, (least: number) => number | undefined> = {
  1: () => GameModules.PlayerInfoModel?.playerInfo?.level,
  2: () => GameModules.BoxLayerModel?.getBoxLevel(),
  3: () => {
    const { PetModel: pets } = GameModules;
    return sum((pets?.getPetEquips() ?? []).map((uid) => pets.getPetDataByUid(uid)?.level ?? 0));
  },
  4: () => {
    const { ArtifactModel: artifacts } = GameModules;
    const worn: number[] = Object.values(artifacts?.getCurEquipUidMap() ?? {});
    return sum(worn.map((uid) => artifacts.getArtifactDataByUId(uid)?.attr.level ?? 0));
  },
  5: () => GameModules.LandModel?.getSelfLandLv(),
  6: () => GameModules.Config.AlchemyRoleConfig?.[GameModules.AlchemyModel?.getLv()]?.stage,
  7: () => GameModules.FormationModel?.formationInfo?.grade,
  8: () => GameModules.SpiritModel?.GetInfo()?.rank,
  9: () => members().length,
  10: () => {
    const { BloodlineModel: bloodlines } = GameModules;
    return bloodlines?.getBloodlineDataByUid(bloodlines.getCurWearUId())?.tierLv;
  },
  11: () => GameModules.MountModel?.getWearData()?.level,
  12: () => GameModules.FishingModel?.getFishLv(),
  23: (least) => outstanding('star', least),
  24: (least) => outstanding('level', least),
  25: (least) => {
    const elves = GameModules.ElfModel?.getInfo()?.elfData ?? [];
    return elves.filter(({ star }) => star >= least).length;
  },
};
/**
 * For these types `least` is a fish slot, not a minimum, so they bypass `COUNTS`.
 */
const [FIRST_FISH, LAST_FISH] = [13, 22];

/**
 * An unknown type or absent source gives 0, so the task's multiplier is 0 too.
 */
export const progress = (type: number, least: number): number =>
  (type >= FIRST_FISH && type <= LAST_FISH
    ? GameModules.FishingModel?.getFishMaxQualityAddByType(least)
    : COUNTS[type]?.(least)) ?? 0;

const OF_A_FISH = 1001;

/** Attributes of the fish in a slot, for special attributes that represent a share of it; null for an empty slot. */
export function fishOf(attribute: number): Attributes | null | undefined {
  // `curiosAttributes` treats the two empty results differently: undefined adds the special
  // attribute itself, null adds nothing. With a fish, a value of 200 counted 3 times turns a fish
  // attribute of 1000 into 1000 × 200 × 3 / 10000 = 60.
  const row = GameModules.Config.AttrConfig?.[attribute];
  if (row?.type !== OF_A_FISH) return undefined;
  const { FishingModel: fishing } = GameModules;
  const fish = fishing?.getFishInfoByType(row.appearanceID ?? 0);
  return fish ? fishing.getOneFishAttr(fish) : null;
}
