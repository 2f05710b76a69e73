import { figureFor } from '../rigs';
import { group, type Picture, picture } from './draw';
import { itemDrawing } from './items';

/** The visible part of a figure: its centre and size. */
type View = readonly [x: number, y: number, size: number];

const SIZE = 88;

const [WINGS, MOUNT, SPIRIT]: View[] = [
  [0, -172, 300],
  [0, -12, 270],
  [-6, -84, 210],
];

/** A figure as large as an item. */
function small(figure: string, [x, y, size]: View): string {
  const drawing = figureFor(figure)
    .parts.filter(({ hidden }) => !hidden)
    .map(({ svg }) => svg);
  return group(`translate(${SIZE / 2} ${SIZE / 2}) scale(${SIZE / size}) translate(${-x} ${-y})`, ...drawing);
}

export const wingsDrawing = (id: number): string => small(`sp_wing_${id}`, WINGS);
export const mountDrawing = (id: number): string => small(`sp_sword_${id}`, MOUNT);
export const spiritDrawing = (id: number): string => small(`sp_spirit_${id}`, SPIRIT);

const row = (kind: string, drawing: (id: number) => string, first: number, count: number): Picture[] =>
  Array.from({ length: count }, (_, i) => picture(`${kind}_${first + i}`, SIZE, SIZE, drawing(first + i)));

/** Icons of wings, mounts and spirits. */
export const companions: Picture[] = [
  ...row('wings', wingsDrawing, 21001, 3),
  ...row('mount', mountDrawing, 22101, 4),
  // The symbols on the wings.
  ...['red', 'yellow', 'blue', 'purple', 'green'].map((color, i) =>
    picture(`ui_xy_icon${i + 1}`, SIZE, SIZE, itemDrawing(`gem_${color}`)),
  ),
  ...row('spirit', spiritDrawing, 24001, 6),
];
