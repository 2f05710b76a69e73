/*
 * Groups the pictures of the mode by name; the ladder's groups are spread last and would replace
 * equal names.
 */
import type { Picture } from '../art/draw';
import { cardPictures } from './cardPictures';
import { towerLadderArt } from './ladder/art';
import { ground, scenery } from './scenery';
import { soldierPictures } from './soldiers';

export const art: Record<string, Picture[]> = {
  doubleTowerGround: ground,
  doubleTower: [...scenery, ...soldierPictures, ...cardPictures],
  ...towerLadderArt,
};
