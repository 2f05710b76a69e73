import type { Picture } from '../art/draw';
import { buttons } from './buttons';
import { ground } from './ground';
import { places } from './places';
import { results } from './results';

export const art: Record<string, Picture[]> = {
  islandButtons: buttons,
  islandGround: ground,
  islandPlaces: places,
  islandResults: results,
};
