import { soulId } from '../petSouls/kinds';
import { maps } from './maps';
import { placesOn } from './places';

const [METAL, WOOD, WATER, FIRE, EARTH] = [1, 2, 3, 4, 5];
const FIRST = 30_120_100;
const [, abyss] = maps;
/** In front of the well, where the strongest soul appears. */
export const lair = { x: 1152, y: 840 };

interface Roamer {
  id: number;
  soul: number;
  level: number;
  /** The skill besides an ordinary bite. */
  skill: number;
  places: { x: number; y: number }[];
}

const roamers: [quality: number, race: number, level: number, skill: number, count: number][] = [
  [3, METAL, 26, 2003, 5],
  [3, WATER, 28, 2005, 5],
  [4, WOOD, 33, 2002, 4],
  [4, FIRE, 38, 2004, 4],
  [5, EARTH, 45, 2005, 3],
  [5, METAL, 52, 2003, 3],
  [6, WATER, 62, 2002, 2],
];
/** Special souls, of which one appears from time to time. */
const lords: [quality: number, race: number, level: number, skill: number][] = [
  [6, FIRE, 34, 2004],
  [6, WOOD, 46, 2002],
  [7, EARTH, 60, 2005],
  [7, METAL, 74, 2003],
];

const homes = placesOn(
  abyss,
  9,
  roamers.reduce((sum, [, , , , count]) => sum + count, 0),
  200,
  [lair],
);

/** The souls of the second floor, which can be caught after a victory. */
export const souls: Roamer[] = roamers.map(([quality, race, level, skill, count], i) => ({
  id: FIRST + i,
  soul: soulId(quality, race),
  level,
  skill,
  places: homes.splice(0, count),
}));

export const soulLords: Roamer[] = lords.map(([quality, race, level, skill], i) => ({
  id: FIRST + 50 + i,
  soul: soulId(quality, race),
  level,
  skill,
  places: [lair],
}));

export const boxPlaces = placesOn(abyss, 23, 12, 300, [lair]);
