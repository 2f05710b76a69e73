import { feeds, isGrown, originOf, starsFrom } from '../heroes/growing';
import { type Hero, type LegendRow, PROMOTED_FROM, qualityOf, rowOf, SEAL, type ValhallaTables } from '../heroes/rules';

/** Material for an upgrade: a card, or a seal as its replacement. */
export interface Material {
  /** Uid of the card. Seals have negative numbers from −1. */
  uid: number;
  id: number;
  star: number;
  level: number;
  /** Used in a preset. */
  isEquip: boolean;
  /** Upgraded cards must be reset before they can be consumed. */
  isLock: boolean;
}

/** The maximum number of seals shown at a time. */
const SEALS = 10;

type IsPlanned = (uid: number) => boolean;

const cardOf = ({ uid, id, star, level }: Hero, isPlanned: IsPlanned): Material => ({
  ...{ uid, id, star, level, isEquip: isPlanned(uid) },
  isLock: false,
});

/** Other cards of the same kind, unused ones first. */
export const twinsOf = (hero: Hero, heroes: readonly Hero[], isPlanned: IsPlanned): Material[] =>
  heroes
    .filter((one) => feeds(hero, one))
    .map((one) => cardOf(one, isPlanned))
    .sort((a, b) => Number(a.isEquip) - Number(b.isEquip));

/** Cards that can be dismantled, least useful first. */
export const spares = (tables: ValhallaTables, heroes: readonly Hero[], equipped: ReadonlySet<number>): Material[] =>
  heroes
    .map((one) => ({ ...cardOf(one, (uid) => equipped.has(uid)), quality: qualityOf(tables, one.id) }))
    .sort(
      (a, b) =>
        Number(a.isEquip) - Number(b.isEquip) ||
        a.quality - b.quality ||
        a.id - b.id ||
        a.star - b.star ||
        a.level - b.level,
    );

/** Materials for a legendary upgrade, own kind first. */
export function offered(
  tables: ValhallaTables,
  hero: Hero,
  step: LegendRow,
  heroes: readonly Hero[],
  seals: number,
  isPlanned: IsPlanned,
): Material[] {
  const origin = originOf(tables, hero.id);
  const fits = ({ uid, id, lock }: Hero): boolean =>
    !lock && uid !== hero.uid && qualityOf(tables, id) === PROMOTED_FROM && (step.randomCosts > 0 || id === origin);
  const cards = heroes.filter(fits).map((one) => ({ ...cardOf(one, isPlanned), isLock: isGrown(one) }));
  const places = Array.from(
    { length: step.randomCosts ? Math.min(seals, Math.max(SEALS, step.randomCosts)) : 0 },
    (_, i) => ({
      ...{ uid: -1 - i, id: SEAL, star: 0, level: 0 },
      ...{ isEquip: false, isLock: false },
    }),
  );
  return [...cards, ...places].sort(
    (a, b) =>
      Number(a.isLock) - Number(b.isLock) ||
      Number(b.id === origin) - Number(a.id === origin) ||
      b.id - a.id ||
      Number(a.isEquip) - Number(b.isEquip) ||
      b.star - a.star,
  );
}

/** Splits the selected cards into the required ones of the same hero and the others. */
export function shares(step: LegendRow, origin: number, chosen: readonly Material[]) {
  const [main, any]: [Material[], Material[]] = [[], []];
  for (const one of chosen) (one.id === origin && main.length < step.mainCosts ? main : any).push(one);
  return { main, any };
}

export function isComplete(step: LegendRow, origin: number, chosen: readonly Material[]): boolean {
  const { main, any } = shares(step, origin, chosen);
  return main.length >= step.mainCosts && any.length >= step.randomCosts;
}

/** Whether another material can be selected. */
export function takes(step: LegendRow, origin: number, chosen: readonly Material[], one: Material): boolean {
  const { main, any } = shares(step, origin, [...chosen, one]);
  return main.length <= step.mainCosts && any.length <= step.randomCosts;
}

/**
 * Completes the selection automatically: required cards of the same hero first, then seals, other cards, and further
 * ones of the same hero. Cards used in presets come last.
 */
export function completed(
  step: LegendRow,
  origin: number,
  materials: readonly Material[],
  chosen: readonly Material[],
): Material[] {
  const all = [...chosen];
  const { main, any } = shares(step, origin, chosen);
  let own = step.mainCosts - main.length;
  let others = step.randomCosts - any.length;
  const free = materials.filter((one) => !one.isLock && !chosen.some(({ uid }) => uid === one.uid));
  const take = (isMeant: (one: Material) => boolean, isOwn = false): void => {
    for (const one of [...free.filter(({ isEquip }) => !isEquip), ...free.filter(({ isEquip }) => isEquip)]) {
      if ((isOwn ? own : others) <= 0 || all.includes(one) || !isMeant(one)) continue;
      all.push(one);
      if (isOwn) own--;
      else others--;
    }
  };
  take(({ id }) => id === origin, true);
  take(({ id }) => id === SEAL);
  take(({ id }) => id !== origin);
  take(() => true);
  return all;
}

/** Number of stars gained, even beyond the maximum. */
export const starsBy = (tables: ValhallaTables, chosen: readonly Material[]): number =>
  chosen.reduce((sum, one) => sum + starsFrom(tables, one), 0);

export const starsAfter = (tables: ValhallaTables, { id, star }: Hero, more: number): number =>
  Math.min(rowOf(tables, id)?.maxStar ?? 0, star + more);

/** The player's selection of materials. */
export class Picked {
  /** Card → whether it was used in a preset when it was selected. */
  private readonly picked = new Map<number, boolean>();

  has = ({ uid }: { uid: number }): boolean => this.picked.has(uid);

  toggle({ uid, isEquip }: Pick<Material, 'uid' | 'isEquip'>): void {
    if (!this.picked.delete(uid)) this.picked.set(uid, isEquip);
  }

  set(materials: readonly Material[]): void {
    this.clear();
    for (const one of materials) this.toggle(one);
  }

  clear(): void {
    this.picked.clear();
  }

  /** Returns the selected materials in their current state. Deselects consumed, locked and newly equipped cards. */
  among(materials: readonly Material[]): Material[] {
    const byUid = new Map(materials.map((one) => [one.uid, one]));
    return [...this.picked].flatMap(([uid, wasEquip]) => {
      const one = byUid.get(uid);
      if (one && !one.isLock && (wasEquip || !one.isEquip)) return one;
      this.picked.delete(uid);
      return [];
    });
  }
}
