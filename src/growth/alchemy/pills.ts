/*
 * Turns the item tables into the texts and limits that the alchemy screens show for pills and
 * formulas. describePill() picks the effect text by the item's subType and adds how often the pill
 * was and can be used. describeFormula() starts from the facts of the lowest quality and widens
 * the effect to a range over all its pills. The remaining functions tell a formula's kind and how
 * many more of its pills are worth making. Nothing is stored here: tables and item counts are read
 * anew on each call.
 */
import { CardPrivilege } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { LimitType } from '../../shop/shop/rows';
import type { Condition } from '../../ui/rows';
import type { Attributes } from '../../ui/values/attributes';
import { GameUtil } from '../../ui/values/GameUtil';
import { percent } from '../../ui/values/percent';
import { type FormulaRow, PillKind, pillsOf } from './rules';

/** Effect and limits of a pill. −1 and 0 mean no limit. */
export interface PillFacts {
  effValStr: string;
  useCnt: number;
  maxUseCnt: number;
  isPrivilege: boolean;
}

const EXPERIENCE = 30032417; // 获得{0}点修为
const ENERGY = 30032418; // 获得{0}枚演武令
const RATE = 30032419; // 突破境界的成功率提高{0}
const STAGE = 9;

const itemRow = (id: number) => GameModules.Config.AssetsConfig?.[id];
const useRow = (id: number) => GameModules.Config.AssetsUseConfig?.[id];
/**
 * Rounds down, so that the text does not promise more than the table gives.
 */
const whole = (share: number | undefined): string => percent(share, 0, Math.floor);
const usesOf = (id: number): number => GameModules.ItemModel.GetItemUseRecord(id);

/** Creates the description of a pill with a daily limit, including the player's privileges. */
function limited(id: number, effValStr: string, privilege: number, limit: number): PillFacts {
  // Without the shop model, the plain limit applies.
  const maxUseCnt = registry.get('ShopModel')?.getPrivilegeAddMaxNum(privilege, limit) ?? limit;
  // The privilege flag is set only if the limit really rises: 5 raised to 7 sets it, 5 left at 5
  // does not.
  return { effValStr, useCnt: usesOf(id), maxUseCnt, isPrivilege: maxUseCnt > limit };
}

/** Attributes with names; null if one is unknown. */
function attributesText(attributes: Attributes | undefined): string | null {
  const all = Object.entries(attributes ?? {});
  // One unknown attribute rejects the whole text, because a partial list would understate the
  // pill. An empty list counts as missing data too.
  if (!all.length || !all.every(([id]) => GameModules.Config.AttrConfig?.[id])) return null;
  return all.map(([id, value]) => `${Util.parseAttrName(Number(id))}+${GameUtil.formatAttrValue(id, value)}`).join(' ');
}

/** Null if the tables lack data. */
export function describePill(id: number): PillFacts | null {
  const row = itemRow(id);
  const use = useRow(id);
  const base = GameModules.Config.AlchemyBaseConfig;
  const amount = use?.rewards?.[0]?.count;
  switch (row?.subType) {
    case undefined:
      // An item without a subType gets empty facts, while an id that is not in the table gives
      // null.
      return row ? { effValStr: '', useCnt: -1, maxUseCnt: -1, isPrivilege: false } : null;
    case PillKind.Rate:
      return {
        effValStr: text(RATE, whole(row.param)),
        useCnt: -1,
        maxUseCnt: -1,
        isPrivilege: false,
      };
    case PillKind.Experience:
      return amount === undefined
        ? null
        : limited(id, text(EXPERIENCE, amount), CardPrivilege.ExperiencePillLimit, base?.expPillDailyCount ?? 0);
    case PillKind.Energy:
      return amount === undefined
        ? null
        : limited(id, text(ENERGY, amount), CardPrivilege.EnergyPillLimit, base?.energyPillDailyCount ?? 0);
    case PillKind.Elixir:
    case PillKind.Other: {
      const effect = attributesText(use?.attrs);
      if (effect === null) return null;
      // Elixirs without a limit still report their use count; the 0 as maximum marks them as
      // unlimited.
      if (!use?.limit) return { effValStr: effect, useCnt: usesOf(id), maxUseCnt: 0, isPrivilege: false };
      // For elixirs the privilege to look up is the subType in their own table, with 0 if they
      // have no row there.
      return limited(id, effect, GameModules.Config.AlchemyElixirConfig?.[id]?.subType ?? 0, use.limit);
    }
    default:
      return { effValStr: '', useCnt: -1, maxUseCnt: -1, isPrivilege: false };
  }
}

/** Stages at which a pill can be taken; null for no restriction. */
export function describeConditions(id: number): string | null {
  const stages = ((useRow(id)?.conditions ?? []) as Condition[]).filter(({ type }) => type === STAGE);
  return stages.length ? GameModules.UnlockSystem.getStageConditionTip(stages) : null;
}

/**
 * Needs at least one value. The Set merges equal ends: 3, 1, 5 gives "1~5", but 4, 4 gives just
 * "4".
 */
const span = (values: readonly number[], write: (value: number) => string | number): string =>
  [...new Set([Math.min(...values), Math.max(...values)])].map((value) => write(value)).join('~');

/** Effects of a formula's pills, from the lowest to the highest quality. */
export function describeFormula(formula: FormulaRow): PillFacts {
  const pills = pillsOf(formula);
  const [first] = pills;
  // Use count and limit come from the lowest quality and stand for the whole formula.
  const facts = describePill(first) ?? { effValStr: '', useCnt: -1, maxUseCnt: -1, isPrivilege: false };
  const amounts = pills.map((id) => useRow(id)?.rewards?.[0]?.count ?? 0);
  switch (itemRow(first)?.subType) {
    case PillKind.Rate: {
      const rates = pills.map((id) => itemRow(id)?.param ?? 0);
      return { ...facts, effValStr: text(RATE, span(rates, whole)) };
    }
    case PillKind.Experience:
      return { ...facts, effValStr: text(EXPERIENCE, span(amounts, String)) };
    case PillKind.Energy:
      return { ...facts, effValStr: text(ENERGY, span(amounts, String)) };
    default:
      // The other kinds show the effect of the lowest quality alone, as their attribute texts
      // cannot be joined into a range.
      return facts;
  }
}

/**
 * Judges by the lowest quality; 0 is outside PillKind and means that the kind is unknown.
 */
export const kindOf = (formula: FormulaRow): number => itemRow(pillsOf(formula)[0])?.subType ?? 0;

/** `subType` of formulas that can be used until the herbs run out. */
const AUTO = 3;
export const isAuto = ({ id }: FormulaRow): boolean => itemRow(id)?.subType === AUTO;

/** Number of its pills that the player can still take; undefined without a lifetime limit. Other limits allow brewing in advance. */
export function roomFor(formula: FormulaRow): number | undefined {
  // The last pill has the highest quality, and its limit is the one that counts.
  const pill = pillsOf(formula).at(-1)!;
  if (useRow(pill)?.limitType !== LimitType.Once) return undefined;
  const left = GameModules.ItemModel.getUsesLeft(pill);
  // Pills already in the bag use up room: with 5 uses left and 2 held, 3 remain; with 7 held the
  // result stops at 0. A negative number of uses left is treated as no limit.
  return left < 0 ? undefined : Math.max(0, left - GameModules.ItemModel.GetItemCount(pill));
}
