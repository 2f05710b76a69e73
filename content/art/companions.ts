import { figureFor } from '../rigs';
import { group, type Picture, picture } from './draw';
import { itemDrawing } from './items';

/** What a picture of a figure shows: its middle, and how much of it. */
type View = readonly [x: number, y: number, size: number];

const SIZE = 88;

/** A figure in small, as an icon of the bag. */
function portrait(name: string, figure: string, [x, y, size]: View): Picture {
  const drawing = figureFor(figure)
    .parts.filter(({ hidden }) => !hidden)
    .map(({ svg }) => svg);
  const place = `translate(${SIZE / 2} ${SIZE / 2}) scale(${SIZE / size}) translate(${-x} ${-y})`;
  return picture(name, SIZE, SIZE, group(place, ...drawing));
}

const row = (kind: string, figure: string, first: number, count: number, view: View): Picture[] =>
  Array.from({ length: count }, (_, i) => portrait(`${kind}_${first + i}`, `${figure}_${first + i}`, view));

/** Wings, mounts and spirits, as they lie in lists. */
export const companions: Picture[] = [
  ...row('wings', 'sp_wing', 21001, 3, [0, -172, 300]),
  ...row('mount', 'sp_sword', 22101, 4, [0, -12, 270]),
  // The signs that are written on wings.
  ...['red', 'yellow', 'blue', 'purple', 'green'].map((color, i) =>
    picture(`ui_xy_icon${i + 1}`, SIZE, SIZE, itemDrawing(`gem_${color}`)),
  ),
  ...row('spirit', 'sp_spirit', 24001, 6, [-6, -84, 210]),
];
