/** Bonus per star above the first in team fights, as a fraction of the base values. */
const PER_STAR = 0.05;

/** An elf's stars multiply what it does in the fights of teams. */
export const starRate = (star: number): number => 1 + PER_STAR * (Math.max(1, star) - 1);

/** Attribute → the column of `TeamFightHeroConfig` that has it. */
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
