import type { Rows } from '../../core/config/rows';
import { type Stack, TalentKind } from '../../ui/rows';
import { type Attributes, addAttributes } from '../../ui/values/attributes';

/** A preset with its active talents. */
export interface FatePlan {
  id: number;
  skills: number[];
}

export interface FateInfo {
  plans: FatePlan[];
  /** The active preset. */
  planId: number;
}

/** Effect of a talent, for one kung-fu type or for all. */
export interface TalentGift {
  skillAttrs?: Attributes;
  skillId?: number;
}

export interface TalentRow extends TalentGift {
  id: number;
  round: number;
  /** Rows and positions start at 1. */
  row: number;
  position: number;
  /** One of these talents must be active. */
  pre: number[];
  fatePointCost: number;
  skillType: number;
  /** 1: different effects by kung-fu type. */
  kungfuId?: number;
}

export interface FateLevelRow {
  level: number;
  playerLevel: number;
  /** Additional talent points. */
  showCount: number;
}

export interface FateTables {
  FateSkillConfig?: Rows<TalentRow>;
  /** By talent, then by kung-fu type. */
  FateKungfuSkillConfig?: Rows<Rows<TalentGift>>;
  FateLevelConfig?: Rows<FateLevelRow>;
  FateBaseConfig?: {
    resetCost: Stack;
    /** The maximum number of points in a preset, by round. */
    pointMax?: number[];
  };
}

export const PLANS = 2;
/** The system that unlocks the second preset, and the item for it. */
export const [SECOND_PLAN, PLAN_ITEM] = [214, 1201];

const values = <Row>(table: Rows<Row> | undefined): Row[] => Object.values(table ?? {}) as Row[];

export const talents = ({ FateSkillConfig }: FateTables): TalentRow[] => values(FateSkillConfig);

// ---- points

export const pointsAt = ({ FateLevelConfig }: FateTables, playerLevel: number): number =>
  values(FateLevelConfig).reduce((sum, row) => (row.playerLevel <= playerLevel ? sum + row.showCount : sum), 0);

export const pointsIn = ({ FateSkillConfig }: FateTables, skills: readonly number[] = []): number =>
  skills.reduce((sum, id) => sum + (FateSkillConfig?.[id]?.fatePointCost ?? 0), 0);

/** Infinite without a maximum in the tables. */
export function mostPoints({ FateBaseConfig }: FateTables, round: number): number {
  if (FateBaseConfig && !FateBaseConfig.pointMax) return Number.POSITIVE_INFINITY;
  return FateBaseConfig?.pointMax?.[round - 1] ?? 0;
}

/** Reason why a talent cannot be activated. */
export enum Hindrance {
  Points = 1,
  Most = 2,
  Before = 3,
}

export const isReached = ({ pre }: TalentRow, skills: readonly number[]): boolean =>
  !pre.length || pre.some((id) => skills.includes(id));

export function hindranceOf(
  tables: FateTables,
  talent: TalentRow,
  skills: readonly number[],
  playerLevel: number,
): Hindrance | undefined {
  const used = pointsIn(tables, skills);
  if (pointsAt(tables, playerLevel) - used < talent.fatePointCost) return Hindrance.Points;
  if (used + talent.fatePointCost > mostPoints(tables, talent.round)) return Hindrance.Most;
  return isReached(talent, skills) ? undefined : Hindrance.Before;
}

// ---- effects

/** The effect of a talent for a kung-fu type. */
export const giftOf = (tables: FateTables, id: number, kungfu: number): TalentGift | undefined => {
  const talent = tables.FateSkillConfig?.[id];
  return talent?.kungfuId === 1 ? tables.FateKungfuSkillConfig?.[id]?.[kungfu] : talent;
};

export const talentAttributes = (tables: FateTables, skills: readonly number[], kungfu: number): Attributes =>
  skills.reduce<Attributes>((sum, id) => {
    const isOfAttributes = tables.FateSkillConfig?.[id]?.skillType === TalentKind.Attributes;
    return isOfAttributes ? addAttributes(sum, giftOf(tables, id, kungfu)?.skillAttrs) : sum;
  }, {});

/** The fight skills given by talents. */
export const talentSkills = (tables: FateTables, skills: readonly number[], kungfu: number): number[] =>
  skills.flatMap((id) => {
    const isSkill = tables.FateSkillConfig?.[id]?.skillType === TalentKind.Skill;
    return (isSkill && giftOf(tables, id, kungfu)?.skillId) || [];
  });
