/*
 * Fills two tables of looks, one for beasts and one for birds, keyed by an id made from quality
 * and element. Each element supplies lists of colours, and for beasts also extras, with one entry
 * per quality step. A line function turns these into a maker of looks, and named calls that maker
 * once for each quality.
 */
import type { BeastLooks } from './beast';
import type { BirdLooks } from './bird';

type Extra = NonNullable<BeastLooks['extras']>[number];

/**
 * The position in this list is the step, so quality 9 is step 5. Each list of colours or extras
 * needs six entries in this order.
 */
const QUALITIES = [3, 4, 5, 6, 7, 9];
const [METAL, WOOD, WATER, FIRE, EARTH] = [1, 2, 3, 4, 5];

/**
 * Quality 3 with METAL gives the number 28031, quality 9 with EARTH gives 28095. The element in
 * the last digit keeps merged tables from overwriting each other.
 */
const named = <Looks>(element: number, make: (step: number) => Looks): Record<string, Looks> =>
  Object.fromEntries(
    QUALITIES.map((quality, step) => [`sp_bloodvessel_${28_000 + quality * 10 + element}`, make(step)]),
  );

/** Creates a line of ancestors, from the lowest to the highest quality. Better ones have richer colours and more features. */
function beastLine(
  look: Omit<BeastLooks, 'fur' | 'mark'>,
  furs: readonly string[],
  marks: readonly string[],
  grows: readonly Extra[][],
): (step: number) => BeastLooks {
  // Keys after the spread win over the base look. From step 2 the tail is a flame; at steps 4 and
  // 5 the face is a muzzle and drooping ears turn pointed, while 'none' stays. Below that the
  // condition is false, and spreading false adds nothing. Size grows from 0.92 to 1.12.
  return (step) => ({
    ...look,
    fur: furs[step],
    mark: marks[step],
    tail: step > 1 ? 'flame' : look.tail,
    // The higher qualities have the face of a qilin.
    ...(step > 3 && { face: 'muzzle', ears: look.ears === 'drooping' ? 'pointed' : look.ears }),
    extras: grows[step],
    size: 0.92 + step * 0.04,
  });
}

/**
 * Belly and beak stay the same along a line; the plume appears from step 2, which is quality 5.
 */
const birdLine =
  (feathers: readonly string[], marks: readonly string[], belly: string, beak: string) =>
  (step: number): BirdLooks => ({
    feathers: feathers[step],
    mark: marks[step],
    belly,
    beak,
    crest: step > 1 ? 'plume' : 'none',
  });

/** Wolves of gold, dragons of water and the great beasts of earth. */
export const ancestors: Record<string, BeastLooks> = {
  ...named(
    METAL,
    beastLine(
      { belly: '#f4f6f8', ears: 'pointed', tail: 'bushy', face: 'muzzle', eyes: 'fierce', iris: '#d9a03a' },
      ['#b9c2cc', '#8f9db0', '#c9b98a', '#6f7890', '#e6dcc0', '#fbf2d8'],
      ['#6f7a88', '#4c5f86', '#a2641d', '#d9a03a', '#d9883a', '#e2a52e'],
      [[], ['mane'], ['mane'], ['mane', 'scarf'], ['mane', 'horn'], ['mane', 'horn', 'scarf']],
    ),
  ),
  ...named(
    WATER,
    beastLine(
      { belly: '#e8f6f8', ears: 'none', tail: 'thin', face: 'muzzle', eyes: 'fierce', iris: '#2f5677' },
      ['#8fc8cf', '#6aa6c6', '#4f9fb8', '#4a78b4', '#5b6fc0', '#9adcf0'],
      ['#4f8f9a', '#3f6fa0', '#e2c05a', '#bfe6f2', '#f2d06b', '#f2c14e'],
      [['horn'], ['horns'], ['horns', 'mane'], ['antlers', 'mane'], ['antlers', 'mane'], ['antlers', 'mane', 'scarf']],
    ),
  ),
  ...named(
    EARTH,
    beastLine(
      { belly: '#f4e6cc', ears: 'drooping', tail: 'thin', face: 'snout', eyes: 'fierce', iris: '#7a4f1e' },
      ['#c9ad84', '#a8967c', '#b58a5a', '#8f7256', '#d9a85a', '#f2cf7a'],
      ['#8a6f4a', '#6f5f4a', '#7a4f2a', '#e2a03a', '#c5523f', '#d9523f'],
      [
        ['horn'],
        ['horn', 'tusks'],
        ['horn', 'tusks'],
        ['horn', 'shell'],
        ['antlers', 'mane'],
        ['antlers', 'mane', 'shell'],
      ],
    ),
  ),
};

/** Phoenixes of wood and fire. */
export const ancestorBirds: Record<string, BirdLooks> = {
  ...named(
    WOOD,
    birdLine(
      ['#a8cf8a', '#7fc08f', '#5fae8a', '#4aa58f', '#6fc4a4', '#b6ecc0'],
      ['#5b9a4a', '#3e8e7e', '#dba544', '#2f6a78', '#e9b84c', '#f2c14e'],
      '#f6fbe4',
      '#e0a23c',
    ),
  ),
  ...named(
    FIRE,
    birdLine(
      ['#e8a07a', '#e8835a', '#e0603f', '#d9452f', '#f2934c', '#ffc24e'],
      ['#b4584a', '#f2b04c', '#f2c14e', '#5a2a3a', '#d9402f', '#e8483a'],
      '#fff0d0',
      '#f2c14e',
    ),
  ),
};
