import type { Picture } from '../art/draw';
import { buttons } from './buttons';
import { ground } from './ground';
import { places } from './places';

export const art: Record<string, Picture[]> = {
  islandButtons: buttons,
  islandGround: ground,
  islandPlaces: places,
};
