/** Bonus per star above the first in team fights, as a fraction of the base values. */
const PER_STAR = 0.05;

/** The factor for an elf's values in team fights, depending on its stars. */
export const starRate = (star: number): number => 1 + PER_STAR * (Math.max(1, star) - 1);

/** Attribute → its column in `TeamFightHeroConfig`. */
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
