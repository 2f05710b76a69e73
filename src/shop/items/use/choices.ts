/*
 * Builds and orders the options of a box, and turns the numbers chosen for them into the form used
 * for sending. choicesOf drops rewards that are not available, asks the models for facts by item
 * type and lays these over default marks. selectsOf and totalOf work on the options once numbers
 * have been entered. Each option carries its index in the box, since filtering and sorting change
 * the positions.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { GameServer } from '../../../net/clock/GameServer';
import type { AssetsRow, Stack } from '../../../ui/rows';
import { UseKind } from '../rows';
import { itemRow } from '../tables';

/** Option of a box. */
export interface Choice {
  itemData: Stack;
  /** Index in the box. */
  oriIndex: number;
  orderIndex: number;
  /** The maximum number that can be selected. */
  maxNum: number;
  canChange: boolean;
  isShowHave: boolean;
  /** A curio with all its stars, and a building at its highest level. */
  isShowAwake: boolean;
  isShowMaxStar: boolean;
  /**
   * Absent until ItemUseView stores an entered number, and read as 0 until then.
   */
  nowNum?: number;
}

type Facts = Partial<Pick<Choice, 'maxNum' | 'canChange' | 'isShowHave' | 'isShowAwake' | 'isShowMaxStar'>>;

declare module '../../../core/config/rows' {
  interface TableColumns {
    'shop/items/use/choices': {
      SpecialSwordConfig?: Record<number, { showId: number } | undefined>;
      HomelandBuildingConfig?: Record<number, { qualityId: number } | undefined>;
      HomelandBuildingLevelConfig?: Record<number, Record<number, object | undefined> | undefined>;
    };
  }
}

const [MOUNT, PET, FASHION, ARTIFACT, HERO, BLOODLINE, CURIO] = [5, 6, 10, 16, 21, 22, 24];
const [ELF, DRESS_PIECE, BUILDING, SWORD, SUIT] = [29, 33, 36, 94, 100];

/** For fashion, only the first copy is useful. */
const wornOnce = (isHis: boolean): Facts => ({ isShowHave: isHis, canChange: !isHis, maxNum: isHis ? 0 : 1 });

/**
 * The two marks exclude each other: a curio with all its stars shows as awake and no longer as
 * owned.
 */
function curio({ id }: AssetsRow): Facts {
  const { CuriosModel: curios } = GameModules;
  const prop: { star: number; maxStar: number } | undefined = curios?.getProp(id);
  const isShowAwake = !!prop && prop.star >= prop.maxStar;
  return { isShowAwake, isShowHave: !isShowAwake && !!curios?.isHave(id) };
}

/**
 * A building is complete when the level table has no row after its current level: at level 9, row
 * 10 is looked up. A missing level counts as 0.
 */
function building({ param = 0 }: AssetsRow): Facts {
  const { HomelandModel: homeland } = GameModules;
  const quality = GameModules.Config.HomelandBuildingConfig?.[param]?.qualityId ?? 0;
  const next = (homeland?.getBuildingLevel(param) ?? 0) + 1;
  const isShowMaxStar = !!homeland && !GameModules.Config.HomelandBuildingLevelConfig?.[quality]?.[next];
  return { isShowMaxStar, isShowHave: !!homeland?.isBuildingUnlock(param) };
}

/** Additional data for any viewer of the box. */
const FACTS: Record<number, (row: AssetsRow) => Facts> = {
  [FASHION]: ({ id }) => wornOnce(GameModules.FashionModel.IsFashionActive(id)),
  [SUIT]: ({ id, useType }) => (useType === UseKind.Suit ? wornOnce(GameModules.FashionModel.IsSuitActive(id)) : {}),
  [ARTIFACT]: ({ id }) => ({ isShowHave: !!GameModules.ArtifactModel?.isHaveById(id) }),
  [MOUNT]: ({ id }) => ({ isShowHave: !!GameModules.MountModel?.isHaveById(id) }),
  [PET]: ({ id }) => ({ isShowHave: !!GameModules.PetModel?.isHaveById(id) }),
  [HERO]: ({ id }) => ({ isShowHave: !!GameModules.ValhallaModel?.isHaveById(id) }),
  [BLOODLINE]: ({ id }) => ({ isShowHave: !!GameModules.BloodlineModel?.isHaveById(id) }),
  [CURIO]: curio,
  [BUILDING]: building,
};

/** Additional data for the owner of the box only. */
const OWNER_FACTS: Record<number, (row: AssetsRow) => Facts> = {
  [ELF]: ({ id }) => ({ isShowHave: !!GameModules.ElfModel?.CheckHeroUnlock(id) }),
  [SWORD]: ({ id }) => ({
    isShowHave: !!GameModules.MountModel?.isHaveById(GameModules.Config.SpecialSwordConfig?.[id]?.showId),
  }),
  // Limits the option to the pieces still lacking: a piece count of 30 with 12 in the bag allows
  // 18. With nothing lacking, the option is marked as owned and locked.
  [DRESS_PIECE]({ id, param = 0 }) {
    const { FashionModel: looks, ItemModel: items } = GameModules;
    const missing = looks.getFashionPieceCount(param, id) - items.GetItemCount(id);
    if (!Number.isFinite(missing)) return {};
    return missing > 0 ? { maxNum: missing } : { maxNum: 0, isShowHave: true, canChange: false };
  },
  // Shows whether a building is complete.
  [BUILDING](row) {
    const facts = building(row);
    return { ...facts, isShowHave: !facts.isShowMaxStar && facts.isShowHave };
  },
};

/** Options available today. Only the owner can change the numbers. */
export function choicesOf(box: number, owned: number, isPreview: boolean): Choice[] {
  const { rewards = [], priority = [] } = GameModules.Config.AssetsUseConfig?.[box] ?? {};
  const choices = rewards.flatMap((itemData, oriIndex): Choice[] => {
    const row = itemRow(itemData.id);
    // The index passed by flatMap still counts dropped entries, so oriIndex refers to the full
    // reward list.
    if (!row || GameServer.serverOpenDay < (row.canGetDay ?? 0)) return [];
    // Owner facts replace the general ones for a type instead of adding to them.
    const ask = (!isPreview && OWNER_FACTS[row.type]) || FACTS[row.type];
    const { canChange = true, ...facts } = ask?.(row) ?? {};
    // Each point of priority lowers the order by 100: index 3 with priority 1 gives -97. byUse
    // puts larger values first, so with equal marks this option follows one at index 0 without
    // priority.
    const orderIndex = oriIndex - 100 * (priority[oriIndex] ?? 0);
    const marks = { isShowHave: false, isShowAwake: false, isShowMaxStar: false, maxNum: owned };
    // The order of the spreads matters: a maxNum from the facts replaces the owned count. A
    // preview locks the option whatever the facts say.
    return [{ itemData, oriIndex, orderIndex, ...marks, ...facts, canChange: !isPreview && canChange }];
  });
  return choices.sort(isPreview ? byUse : (a, b) => byCompletion(a, b) || byUse(a, b));
}

/**
 * Moves complete options to the end, curios with all their stars last.
 */
const byCompletion = (a: Choice, b: Choice): number =>
  Number(a.isShowAwake) - Number(b.isShowAwake) || Number(a.isShowMaxStar) - Number(b.isShowMaxStar);

const byUse = (a: Choice, b: Choice): number =>
  Number(a.isShowHave) - Number(b.isShowHave) || b.orderIndex - a.orderIndex;

/** Chosen numbers. Options with the same item are combined under the first one. */
export function selectsOf(choices: readonly Choice[]): Record<number, number> {
  const selects: Record<number, number> = {};
  for (const { itemData, nowNum = 0 } of choices) {
    if (!nowNum) continue;
    const same = choices.filter((choice) => choice.itemData.id === itemData.id);
    // The minimum covers unchosen options too, so callers must pass the whole list. If an item
    // stands at 1 and 4 with 2 and 3 chosen, the result is {1: 5}.
    const first = Math.min(...same.map(({ oriIndex }) => oriIndex));
    selects[first] = (selects[first] ?? 0) + nowNum;
  }
  return selects;
}

export const totalOf = (selects: Record<number, number>): number =>
  Object.values(selects).reduce((sum, count) => sum + count, 0);
