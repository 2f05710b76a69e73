/** A damage level of a boss fight. */
export interface Gear {
  id: number;
  /** Total damage needed for it. */
  damage: number;
  rewards?: { id: number; count: number }[];
}

export interface GearState {
  /** Last level that was reached. */
  gears: number;
  /** Damage needed for the next level: remaining and in total. */
  surplusHp: number;
  maxHp: number;
  /** The next level is the last one. */
  isLast: boolean;
  /** Levels reached in this fight since the previous state. */
  passed: Gear[];
}

/**
 * Calculates the levels reached by an amount of damage. `before` is the previously known level, `earlier` the damage dealt before the fight.
 */
export function gearsAt(list: readonly Gear[], damage: number, before: number, earlier = 0): GearState {
  const reached = list.filter((gear) => gear.damage < damage);
  const next = list[reached.length] ?? list.at(-1);
  const from = list[list.indexOf(next) - 1]?.damage ?? 0;
  return {
    gears: reached.at(-1)?.id ?? 0,
    surplusHp: Math.max(0, next.damage - damage),
    maxHp: next.damage - from,
    isLast: next === list.at(-1),
    passed: reached.filter((gear) => gear.id > before && gear.damage >= earlier),
  };
}

/** The level reached before a fight by the damage of others. It is never above the last one. */
export const gearBefore = (list: readonly Gear[], damage: number): number =>
  ((list.find((gear) => gear.damage > damage) ?? list.at(-1))?.id ?? 1) - 1;
