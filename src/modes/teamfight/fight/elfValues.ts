/** Bonus per star above the first in team fights, as a fraction of the base values. */
const PER_STAR = 0.05;

/** The factor for an elf's values in team fights, depending on its stars. */
export const starRate = (star: number): number => 1 + PER_STAR * (Math.max(1, star) - 1);

/** Attribute → its column in `TeamFightHeroConfig`. Only `hp` exists in the tables of other clients. */
export const TeamFightAttrMap: Record<number, string> = {
  2: 'hp',
  3: 'atk',
  4: 'def',
  5: 'mdef',
  6: 'speed',
  7: 'range',
  8: 'move',
  10: 'energy',
  11: 'crit',
  14: 'steal',
  15: 'atkSteal',
  16: 'skillSteal',
  111: 'critRes',
  201: 'power',
  202: 'damage',
  204: 'critDamage',
};

/** Values of a hero without the columns. His attack depends on his health. */
const DEFAULTS: Record<string, number> = { speed: 100, range: 1, move: 2, energy: 90, power: 100 };
const ATTACK_SHARE = 0.3;

/** A hero's value without stars, from his table row. */
export function heroValue(row: object | undefined, attribute: number): number {
  const column = TeamFightAttrMap[attribute];
  const { hp = 0, [column]: value } = (row ?? {}) as Record<string, number | undefined>;
  return value ?? (column === 'atk' ? hp * ATTACK_SHARE : (DEFAULTS[column] ?? 0));
}
