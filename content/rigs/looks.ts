/*
 * Holds the looks of figures as tables keyed by name, and derives recoloured outfits from the
 * basic people. The figure index turns each entry into a figure under its key, and the likeness
 * rules choose from the lists of keys by remainder. The order and number of entries therefore
 * matter as much as their values: adding, removing or moving one can change which figure a name
 * without a drawing gets. `outfits` joins the basic, recoloured and couple tables in a fixed
 * order, and that order ties each set number to its clothes.
 */
import type { BeastLooks } from './beast';
import type { BirdLooks } from './bird';
import { dyed } from './dyes';
import type { FloaterLooks } from './floater';
import type { WeaponLooks } from './gear/weapon';
import type { Looks } from './person';

/**
 * The beasts other than `nian` and `steed` form, with two birds, the list of eleven from which
 * pets and monsters are chosen by number. Number 13 leaves 13 % 11 = 2, which is `boar`; with one
 * more beast added at the end it would leave 1, which is `rabbit`.
 */
export const beasts: Record<string, BeastLooks> = {
  fox: {
    fur: '#e8935a',
    belly: '#fff1dc',
    mark: '#5a3d33',
    ears: 'pointed',
    tail: 'bushy',
    face: 'muzzle',
    extras: ['cheeks', 'scarf'],
  },
  rabbit: {
    fur: '#f4efe6',
    belly: '#ffffff',
    mark: '#f2a9a0',
    ears: 'long',
    tail: 'round',
    face: 'muzzle',
    extras: ['cheeks'],
    iris: '#b4584a',
  },
  boar: {
    fur: '#8a6a58',
    belly: '#c9a88f',
    mark: '#5a4036',
    ears: 'drooping',
    tail: 'thin',
    face: 'snout',
    extras: ['tusks'],
    eyes: 'fierce',
  },
  tiger: {
    fur: '#f2b04c',
    belly: '#fff4de',
    mark: '#5a3d33',
    ears: 'round',
    tail: 'thin',
    face: 'muzzle',
    coat: 'stripes',
    eyes: 'fierce',
    iris: '#3e8e7e',
  },
  panda: {
    fur: '#f7f4ec',
    belly: '#ffffff',
    mark: '#4a464e',
    ears: 'round',
    tail: 'round',
    face: 'muzzle',
    coat: 'mask',
    extras: ['cheeks'],
  },
  turtle: {
    fur: '#8fc0a0',
    belly: '#e6f2d8',
    mark: '#5b8a5a',
    ears: 'none',
    tail: 'none',
    face: 'flat',
    extras: ['shell', 'cheeks'],
    eyes: 'sleepy',
  },
  wolf: {
    fur: '#8996a6',
    belly: '#e9edf0',
    mark: '#4c5664',
    ears: 'pointed',
    tail: 'bushy',
    face: 'muzzle',
    eyes: 'fierce',
    iris: '#d9a03a',
  },
  deer: {
    fur: '#d9a878',
    belly: '#fff3e0',
    mark: '#fff3e0',
    ears: 'drooping',
    tail: 'round',
    face: 'muzzle',
    coat: 'spots',
    extras: ['antlers', 'cheeks'],
  },
  qilin: {
    fur: '#5fa7b5',
    belly: '#e4f3ee',
    mark: '#e9b84c',
    ears: 'pointed',
    tail: 'flame',
    face: 'muzzle',
    extras: ['mane', 'antlers'],
    eyes: 'fierce',
  },
  /** The monster from which the others flee. */
  nian: {
    fur: '#c5523f',
    belly: '#f6d9a8',
    mark: '#f0b43c',
    ears: 'round',
    tail: 'flame',
    face: 'snout',
    coat: 'stripes',
    extras: ['mane', 'tusks', 'horns'],
    eyes: 'fierce',
    iris: '#f0b43c',
    size: 2.3,
  },
  steed: {
    fur: '#fbf7ee',
    belly: '#ffffff',
    mark: '#e8a23c',
    ears: 'pointed',
    tail: 'flame',
    face: 'muzzle',
    extras: ['saddle', 'horn', 'cheeks'],
    size: 1.3,
  },
};

/**
 * Only the first two birds join the animals chosen by number, so a new bird placed before
 * `phoenix` would push it out of that list. `messenger` has its own rule, for names with `_niao`.
 */
export const birds: Record<string, BirdLooks> = {
  crane: { feathers: '#fbf8f0', belly: '#ffffff', mark: '#3f4650', beak: '#e0a23c', crest: 'red' },
  phoenix: { feathers: '#ef8a4c', belly: '#ffe2a8', mark: '#c5523f', beak: '#f2c14e', crest: 'plume' },
  messenger: {
    feathers: '#8fc7d6',
    belly: '#f2fbfd',
    mark: '#4c7fa8',
    beak: '#f2b04c',
    crest: 'plume',
    parcel: true,
  },
};

/**
 * Each entry is drawn under three names: its own, one as an elf and one as a companion. Spirit
 * number 8 gives 8 % 6 = 2, which is `emberling`. For elves the number is first divided by 100 and
 * rounded down, so 200 to 299 share that same look.
 */
export const floaters: Record<string, FloaterLooks> = {
  leafling: { color: '#9fd08a', belly: '#eef8d8', hat: 'leaf', trim: '#5b9a4a' },
  lotusling: { color: '#f6d7dc', belly: '#fffafa', hat: 'lotus', trim: '#e58fa4', wings: true },
  emberling: { color: '#f6b06a', belly: '#fff0cf', hat: 'flame', trim: '#d9583c', iris: '#8c3427' },
  bellling: { color: '#f1dc9a', belly: '#fffaf0', hat: 'bell', trim: '#dba544' },
  moonling: { color: '#b9b3e6', belly: '#f0eeff', hat: 'moon', trim: '#f2d06b', wings: true },
  tideling: { color: '#9fd3e8', belly: '#f0fbff', hat: 'horns', trim: '#f6e3b4', iris: '#2f5677' },
};

/**
 * The weapon has a field of its own: a separate figure such as `hero_weapon` is made from it, and
 * `inColors` takes it out to give it another hilt.
 */
export interface Outfit extends Looks {
  weapon: WeaponLooks;
}

/**
 * These shared values are spread first in each person, so a field written after them wins:
 * `hunter` has his own skin, and `demoness` has bold brows in place of the calm ones. `as const`
 * keeps `bold` and `calm` as literal types and not plain strings.
 */
const man = { woman: false, skin: '#fbdcbf', under: '#fff7e6', brows: 'bold' } as const;
const woman = { woman: true, skin: '#fce0c8', under: '#fffaf0', brows: 'calm' } as const;
/**
 * Only the blades of `hero` and `guard` use this; the other weapons name their own colours.
 */
const steel = '#dfe8ee';

/** The clothes, hair and weapon of each person, alternately of men and women. */
export const people: Record<string, Outfit> = {
  hero: {
    ...man,
    hair: '#3a332f',
    style: 'bun',
    robe: '#4f9f8d',
    trim: '#f6e3b4',
    sash: '#c5523f',
    boots: '#5a4636',
    iris: '#3e6e6a',
    weapon: { kind: 'sword', blade: steel, hilt: '#3e8e7e' },
  },
  heroine: {
    ...woman,
    hair: '#4a3327',
    style: 'flower',
    robe: '#e9a89a',
    trim: '#fff3dc',
    sash: '#c5523f',
    boots: '#b4584a',
    iris: '#8a5a3a',
    weapon: { kind: 'sword', blade: '#f6e4ea', hilt: '#c5523f' },
  },
  scholar: {
    ...man,
    hair: '#2f2c34',
    style: 'crown',
    robe: '#f2eadb',
    trim: '#4c7fa8',
    sash: '#4c7fa8',
    boots: '#3f4a5a',
    iris: '#4c6a9a',
    weapon: { kind: 'fan', blade: '#fbf3dc', hilt: '#4c7fa8' },
  },
  dancer: {
    ...woman,
    hair: '#33303a',
    style: 'buns',
    robe: '#d9583c',
    trim: '#f6da92',
    sash: '#f0b43c',
    boots: '#8c3427',
    iris: '#8c3a2a',
    weapon: { kind: 'fan', blade: '#fff4de', hilt: '#c5523f' },
  },
  hunter: {
    ...man,
    skin: '#eec19a',
    hair: '#4a2f28',
    style: 'band',
    robe: '#a8643c',
    trim: '#e9c98a',
    sash: '#3f3a36',
    boots: '#3f3a36',
    iris: '#6a3a2a',
    weapon: { kind: 'bow', blade: '#b9783c', hilt: '#8c3427' },
  },
  archer: {
    ...woman,
    hair: '#6a4560',
    style: 'tail',
    robe: '#9a84c8',
    trim: '#f6e3b4',
    sash: '#5a4a8a',
    boots: '#5a4a6a',
    iris: '#6a4a9a',
    weapon: { kind: 'bow', blade: '#d9a0b4', hilt: '#6a4560' },
  },
  monk: {
    ...man,
    hair: '#3a332f',
    style: 'bald',
    robe: '#e0a23c',
    trim: '#8c3427',
    sash: '#8c3427',
    boots: '#8a6a4a',
    iris: '#6a4a2a',
    weapon: { kind: 'staff', blade: '#e9b84c', hilt: '#8a5a33' },
  },
  fisher: {
    ...woman,
    hair: '#8a5a3a',
    style: 'hat',
    robe: '#7fb5c9',
    trim: '#fffaf0',
    sash: '#e0a24a',
    boots: '#8a6a4a',
    iris: '#3e6e8e',
    weapon: { kind: 'staff', blade: '#93c9b8', hilt: '#8a5a33' },
  },
  guard: {
    ...man,
    hair: '#3a332f',
    style: 'helmet',
    robe: '#8a93a2',
    trim: '#e9b84c',
    sash: '#c5523f',
    boots: '#4a4f5a',
    iris: '#4a5a6a',
    weapon: { kind: 'spear', blade: steel, hilt: '#5a4636' },
  },
  demoness: {
    ...woman,
    skin: '#f4d6d0',
    hair: '#6d3a4c',
    style: 'horns',
    robe: '#4a3f5c',
    trim: '#e58fa4',
    sash: '#c5523f',
    boots: '#33303a',
    iris: '#b8405a',
    brows: 'bold',
    weapon: { kind: 'saber', blade: '#e6d6f4', hilt: '#6d3a4c' },
  },
};

/** Two couples with their own clothes. */
const lovers: Record<string, Outfit> = {
  groom: {
    ...man,
    hair: '#2f2a2c',
    style: 'crown',
    robe: '#c9403a',
    trim: '#f6d287',
    sash: '#7a2430',
    boots: '#4a2a30',
    iris: '#6a3030',
    weapon: { kind: 'staff', blade: '#f2c765', hilt: '#8c3427' },
  },
  bride: {
    ...woman,
    hair: '#2f2630',
    style: 'flower',
    robe: '#dc5550',
    trim: '#ffe3a0',
    sash: '#f0b43c',
    boots: '#8c3427',
    iris: '#7a3434',
    weapon: { kind: 'staff', blade: '#f9c7c0', hilt: '#c5523f' },
  },
  swain: {
    ...man,
    hair: '#34405c',
    style: 'bun',
    robe: '#f4f1e6',
    trim: '#6fb3a4',
    sash: '#3e8e7e',
    boots: '#4a6a6a',
    iris: '#3e6e8e',
    weapon: { kind: 'sword', blade: '#d9f0ea', hilt: '#3e8e7e' },
  },
  maid: {
    ...woman,
    hair: '#5a3f6a',
    style: 'buns',
    robe: '#b5ddd0',
    trim: '#fffaf0',
    sash: '#e58fa4',
    boots: '#6a8a86',
    iris: '#6a4a9a',
    weapon: { kind: 'sword', blade: '#f6e4ea', hilt: '#e58fa4' },
  },
};

/** The colours of the suit that changes its colour. */
export const dyeColors = ['#5cb27a', '#d2503c', '#4c7fa8'];
/** The colours of the other clothes, which match the names of their styles: red, ink, scarlet, purple and black. */
const otherColors = ['#dd6f78', '#4d5873', '#b8412f', '#8f72c4', '#474c57'];

/** The clothes of the first people in other colours. Each colour has a version for men and one for women. */
const inColors = (colors: string[], turn: number, mark: number): Record<string, Outfit> =>
  Object.fromEntries(
    Object.entries(people)
      .slice(0, 2 * colors.length)
      .map(([name, outfit], i) => {
        // `dyed` gets the whole outfit, and the weapon is then split off because its hilt lies one
        // level deeper. The robe and the hilt are replaced below; the other fields stay as `dyed`
        // returned them.
        const { weapon, ...clothes } = dyed(outfit, turn);
        // Two neighbours share a colour: i = 2 and i = 3 both give index 1, so `scholar1` and
        // `dancer1` have the same robe. A pair is a man and a woman only while `people` alternates
        // between them. The slice above takes two people for each colour, so with ten people a
        // sixth colour would stay unused.
        const robe = colors[i >> 1];
        // The mark keeps `hero`, `hero1` and `hero2` apart; with equal keys, one would replace
        // another in `outfits`. The robe stands after the spread so that it overrides the dyed
        // one. The joined table has 10 + 10 + 6 + 4 = 30 entries: sets 304 to 313 are the basic
        // people, 314 to 323 the copies with mark 1, 324 to 329 those with mark 2, and 330 to 333
        // the couples. Set 334 starts again at `hero`.
        return [`${name}${mark}`, { ...clothes, robe, weapon: { ...weapon, hilt: robe } }];
      }),
  );

/**
 * All people in their own clothes, then in another colour, then the suit that changes its colour, then the couples. The sets of clothes are
 * numbered in this order.
 */
export const outfits: Record<string, Outfit> = {
  ...people,
  ...inColors(otherColors, 130, 1),
  ...inColors(dyeColors, 230, 2),
  ...lovers,
};
