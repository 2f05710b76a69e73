import { Compare, Measure } from '../../../core/ids';
import {
  elementOf,
  type Hero,
  MOST_SLOTS,
  MOST_STARS,
  NOBODY,
  type Plan,
  qualityOf,
  rowOf,
  type ValhallaInfo,
  type ValhallaTables,
  valuesOf,
} from './rules';

type Owned = Pick<ValhallaInfo, 'valhalla' | 'planInfo'>;

/** Total number of slots. */
export const slotCount = ({ ValhallaFieldConfig }: ValhallaTables): number =>
  Math.min(MOST_SLOTS, valuesOf(ValhallaFieldConfig).length);

export const fieldOf = ({ ValhallaFieldConfig }: ValhallaTables, slot: number) => ValhallaFieldConfig?.[slot + 1];

/** Unlock conditions of a slot; undefined if it does not exist. */
export function slotConditions(tables: ValhallaTables, slot: number) {
  const field = fieldOf(tables, slot);
  return (
    field && [
      { type: Measure.Level, value: field.playerLevel, cond: Compare.AtLeast },
      { type: Measure.ServerDay, value: field.openDay, cond: Compare.AtLeast },
    ]
  );
}

export const newPlan = ({ ValhallaBaseConfig }: ValhallaTables, id: number): Plan => ({
  id,
  equippedMap: {},
  skillHeroIds: Array.from({ length: ValhallaBaseConfig?.skillCountLimit ?? 0 }, () => NOBODY),
});

export const planOf = ({ planInfo }: Pick<ValhallaInfo, 'planInfo'>, id: number): Plan | undefined =>
  planInfo.find((plan) => plan.id === id);

/** The slot of a card in a preset; −1 if it has none. */
export const slotOf = (plan: Plan | undefined | null, uid: number): number =>
  Number(Object.entries(plan?.equippedMap ?? {}).find(([, standing]) => standing === uid)?.[0] ?? NOBODY);

export const isPlanned = ({ planInfo }: Pick<ValhallaInfo, 'planInfo'>, uid: number): boolean =>
  planInfo.some((plan) => slotOf(plan, uid) !== NOBODY);

/** Cards of a plan by slot. */
export function standing(heroes: readonly Hero[], plan: Plan | undefined | null): Hero[] {
  const byUid = new Map(heroes.map((hero) => [hero.uid, hero]));
  return Object.values(plan?.equippedMap ?? {}).flatMap((uid) => byUid.get(uid) ?? []);
}

/** Cards that can be added to a plan, considering the maximum per kind. */
export function fitting(
  tables: ValhallaTables,
  heroes: readonly Hero[],
  plan: Plan | undefined,
  uids: Iterable<number>,
) {
  const most = tables.ValhallaBaseConfig?.fightLimit ?? 0;
  const byUid = new Map(heroes.map((hero) => [hero.uid, hero]));
  const counts = new Map<number, number>();
  const joins = ({ id }: Hero): boolean => {
    const count = (counts.get(id) ?? 0) + 1;
    if (count <= most) counts.set(id, count);
    return count <= most;
  };
  for (const hero of standing(heroes, plan)) joins(hero);
  return [...uids].filter((uid) => byUid.has(uid) && joins(byUid.get(uid)!));
}

/** Puts a card into a slot; −1 empties it. The previous card moves to the other one's old slot. */
export function placed(plan: Plan, uid: number, slot: number): Plan {
  const from = slotOf(plan, uid);
  const equippedMap = { ...plan.equippedMap };
  if (from !== NOBODY) delete equippedMap[from];
  if (slot >= 0) {
    const other = plan.equippedMap[slot];
    if (from !== NOBODY && other && other !== uid) equippedMap[from] = other;
    equippedMap[slot] = uid;
  }
  return { ...plan, equippedMap };
}

/** Removes fight skills of hero kinds that are no longer in the preset. */
export function withoutLost(heroes: readonly Hero[], plan: Plan, kinds: readonly number[]): Plan {
  const there = new Set(standing(heroes, plan).map(({ id }) => id));
  const isLost = (id: number): boolean => kinds.includes(id) && !there.has(id);
  return { ...plan, skillHeroIds: plan.skillHeroIds.map((id) => (isLost(id) ? NOBODY : id)) };
}

/** Removes consumed cards from the player and from all plans. */
export function remove(info: Owned, uids: Iterable<number>): void {
  const gone = new Set(uids);
  const kinds = info.valhalla.flatMap(({ uid, id }) => (gone.has(uid) ? [id] : []));
  info.valhalla = info.valhalla.filter(({ uid }) => !gone.has(uid));
  info.planInfo = info.planInfo.map((plan) => {
    const left = Object.entries(plan.equippedMap).filter(([, uid]) => !gone.has(uid));
    return withoutLost(info.valhalla, { ...plan, equippedMap: Object.fromEntries(left) }, kinds);
  });
}

/** Called when a card has changed its kind. Updates its skill, and removes it from presets that contain too many of the new kind. */
export function changeKind(tables: ValhallaTables, info: Owned, hero: Hero, before: number): void {
  info.planInfo = info.planInfo.map((plan) => {
    const slot = slotOf(plan, hero.uid);
    if (slot === NOBODY) return plan;
    const others = placed(plan, hero.uid, NOBODY);
    if (!fitting(tables, info.valhalla, others, [hero.uid]).length) return withoutLost(info.valhalla, others, [before]);
    const isOther = standing(info.valhalla, others).some(({ id }) => id === before);
    const isKnown = plan.skillHeroIds.includes(hero.id);
    const learn = (id: number): number => (id === before && !isOther ? (isKnown ? NOBODY : hero.id) : id);
    return { ...plan, skillHeroIds: plan.skillHeroIds.map(learn) };
  });
}

// ---- additional skills

export interface CarriedSkill {
  /** Hero kind. */
  id: number;
  skill: number;
  level: number;
  quality: number;
  element: number;
}

/** The skills of a preset's heroes. If there are several cards of a kind, the one with the most stars counts. */
export function skillsOf(tables: ValhallaTables, heroes: readonly Hero[], plan: Plan | undefined | null, element = 0) {
  const best = new Map<number, Hero>();
  for (const hero of standing(heroes, plan))
    if (hero.star > (best.get(hero.id)?.star ?? NOBODY)) best.set(hero.id, hero);
  return [...best.values()]
    .flatMap(({ id, star }): CarriedSkill[] => {
      const skill = rowOf(tables, id)?.skills[star];
      const type = elementOf(tables, id);
      if (!skill || (element && type !== element)) return [];
      return [{ id, skill, level: star + 1, quality: qualityOf(tables, id), element: type }];
    })
    .sort((a, b) => a.element - b.element || b.quality - a.quality);
}

/** Skills used in fights, by position. */
export function carried(
  tables: ValhallaTables,
  heroes: readonly Hero[],
  plan: Plan | undefined | null,
): CarriedSkill[] {
  const known = skillsOf(tables, heroes, plan);
  return (plan?.skillHeroIds ?? []).flatMap((id) => known.find((skill) => skill.id === id) ?? []);
}

/** A hero's skill at a raised level. Stars alone cannot exceed the last level. */
export const raisedSkill = (tables: ValhallaTables, id: number, level: number): number | undefined =>
  rowOf(tables, id)?.skills[Math.min(MOST_STARS + 1, level) - 1];

/** Adds the skill of a new hero to the fight skills if there is a free position. */
export function withNews(tables: ValhallaTables, heroes: readonly Hero[], plan: Plan, kinds: readonly number[]): Plan {
  const news = skillsOf(tables, heroes, plan)
    .filter(({ id }) => kinds.includes(id) && !plan.skillHeroIds.includes(id))
    .sort((a, b) => b.quality - a.quality || b.level - a.level);
  return { ...plan, skillHeroIds: plan.skillHeroIds.map((id) => (id === NOBODY ? (news.shift()?.id ?? NOBODY) : id)) };
}
