import type { Picture } from '../art/draw';
import { barracks } from './barracks';
import { buttons } from './buttons';
import { ground } from './ground';
import { places } from './places';
import { results } from './results';

export const art: Record<string, Picture[]> = {
  islandBarracks: barracks,
  islandButtons: buttons,
  islandGround: ground,
  islandPlaces: places,
  islandResults: results,
};
