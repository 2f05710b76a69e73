import { type BeastLooks, beast } from './beast';
import { box } from './box';
import { effect } from './effect';
import type { Figure } from './figure';
import { type Looks, person } from './person';

const beasts: Record<string, BeastLooks> = {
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
};

const people: Record<string, Looks> = {
  hero: {
    woman: false,
    skin: '#fbdcbf',
    hair: '#3a332f',
    style: 'bun',
    robe: '#4f9f8d',
    trim: '#f6e3b4',
    sash: '#c5523f',
    under: '#fff7e6',
    boots: '#5a4636',
    iris: '#3e6e6a',
    brows: 'bold',
  },
  heroine: {
    woman: true,
    skin: '#fce0c8',
    hair: '#4a3327',
    style: 'flower',
    robe: '#e9a89a',
    trim: '#fff3dc',
    sash: '#c5523f',
    under: '#fffaf0',
    boots: '#b4584a',
    iris: '#8a5a3a',
    brows: 'calm',
  },
};

const made: Record<string, () => Figure> = {
  ...Object.fromEntries(Object.entries(beasts).map(([name, looks]) => [name, () => beast(looks)])),
  ...Object.fromEntries(Object.entries(people).map(([name, looks]) => [name, () => person(looks)])),
  box: () => box({ wood: '#3f9484', metal: '#e9b84c' }),
  flash: () => effect({ colors: ['#ffe28a', '#fff2c4', '#ffd05a'] }),
};

export const figureNames = Object.keys(made);

/** The made figure that stands for a name. */
export function likeness(name: string): string {
  if (made[name]) return name;
  if (/^sp_(ui|skill|show|bf)/.test(name)) return 'flash';
  return 'hero';
}

export const figureFor = (name: string): Figure => made[likeness(name)]();
