import { group, type Picture, picture } from '../art/draw';
import { qualityTones } from '../theme/palette';
import { curioDrawings, pieceDrawing, thingDrawings } from './drawings';
import { QUALITIES } from './kinds';

const SIZE = 88;
/** As windows show one alone. */
const LARGE = 2.5;

/** Curios as they lie in lists and as they stand alone, and what they grow on. */
export const curioArt: Picture[] = [
  ...Object.entries(curioDrawings).flatMap(([id, drawing]) => [
    picture(`curio_${id}`, SIZE, SIZE, drawing),
    picture(`curio_large_${id}`, SIZE * LARGE, SIZE * LARGE, group(`scale(${LARGE})`, ...drawing)),
  ]),
  ...Object.entries(thingDrawings).map(([name, drawing]) => picture(`item_curio_${name}`, SIZE, SIZE, drawing)),
  ...QUALITIES.map((quality) =>
    picture(`item_curio_piece_${quality}`, SIZE, SIZE, pieceDrawing(qualityTones[quality - 1])),
  ),
];
