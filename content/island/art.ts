/*
 * Gathers the picture lists of the neighbouring modules into one record, where each list gets a
 * key of its own; the drawing itself happens in those modules and nothing is changed here.
 */
import type { Picture } from '../art/draw';
import { barracks } from './barracks';
import { buttons } from './buttons';
import { goods } from './goods';
import { ground } from './ground';
import { lessons } from './lessons';
import { places } from './places';
import { results } from './results';
import { ships } from './ships';
import { smallMap } from './smallMap';

export const art: Record<string, Picture[]> = {
  islandBarracks: barracks,
  islandButtons: buttons,
  islandGoods: goods,
  islandGround: ground,
  islandLessons: lessons,
  islandPlaces: places,
  islandResults: results,
  islandShips: ships,
  islandSmallMap: smallMap,
};
