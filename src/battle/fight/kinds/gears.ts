/** A step of the damage that is done to a boss. */
export interface Gear {
  id: number;
  /** Reached with so much damage in all. */
  damage: number;
  rewards?: { id: number; count: number }[];
}

export interface GearState {
  /** The step that was passed last. */
  gears: number;
  /** What is left until the next one, and how much that is in all. */
  surplusHp: number;
  maxHp: number;
  /** There is none after the next one. */
  isLast: boolean;
  /** Those that were passed since the step before. */
  passed: Gear[];
}

/** How far some damage leads; `before` is the last step that was known. */
export function gearsAt(list: readonly Gear[], damage: number, before: number): GearState {
  const reached = list.filter((gear) => gear.damage < damage);
  const next = list[reached.length] ?? list.at(-1);
  const from = list[list.indexOf(next) - 1]?.damage ?? 0;
  return {
    gears: reached.at(-1)?.id ?? 0,
    surplusHp: Math.max(0, next.damage - damage),
    maxHp: next.damage - from,
    isLast: next === list.at(-1),
    passed: reached.filter(({ id }) => id > before),
  };
}

/** The step before a fight, after the damage of others; the last one is never passed then. */
export const gearBefore = (list: readonly Gear[], damage: number): number =>
  ((list.find((gear) => gear.damage > damage) ?? list.at(-1))?.id ?? 1) - 1;
