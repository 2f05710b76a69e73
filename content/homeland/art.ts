/*
 * Groups the homeland pictures and draws one for each building design.
 */
import { group, type Picture, picture } from '../art/draw';
import { designs, frameOf } from './buildings';
import { parts } from './interface';
import { mists } from './mist';
import { bag } from './things';

const buildings = designs.map((design): Picture => {
  // Designs are drawn around the centre of their footprint, so moving them by the anchor puts that
  // point in the right place of the picture.
  const { width, height, anchor } = frameOf(design);
  return picture(`home_${design.id}`, width, height, group(`translate(${anchor.join(' ')})`, design.svg));
});

export const art: Record<string, Picture[]> = {
  homeBuildings: buildings,
  homeParts: parts,
  homeThings: bag,
  homeMist: mists.map(({ drawing }) => drawing),
};
