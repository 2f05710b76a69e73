/*
 * Draws the item pictures of the island war, each on an 88 × 88 area. Logs and sacks are built by
 * functions, so their variants differ only in colour and in an extra drawing that is put on last,
 * over the rest. The other items are fixed strings or come from itemDrawing with a star added.
 */
import { circle, group, type Picture, path, picture, stroke } from '../art/draw';
import { itemDrawing } from '../art/items';
import { darker, INK, lighter, round, shade, shine, solid } from '../rigs/ink';

/** Two logs with a third on top. */
function logs(bark: string, core: string, more = ''): string {
  // The log lies along the x axis and is turned about its own origin before it is moved, so x and
  // y don't depend on the tilt. The cut face comes after the bark and hides its straight left end.
  const log = (x: number, y: number): string =>
    group(
      `translate(${x} ${y}) rotate(-14)`,
      solid('M12 -12 H54 Q62 0 54 12 H12 Z', bark, shade('M8 2 H64 V16 H8 Z', 0.2), 3.4) +
        stroke('M24 -5 H42 M30 4 H50', darker(bark), 2.4),
      solid(round(12, 0, 9, 12), core, '', 3.2) +
        circle(12, 0, 4, { fill: 'none', stroke: darker(core), strokeWidth: 2 }),
    );
  return log(2, 68) + log(22, 76) + log(14, 46) + more;
}
const leaf = (x: number, y: number, color: string): string =>
  group(`translate(${x} ${y})`, solid('M0 0 C2 -16 16 -20 24 -18 C24 -6 14 4 0 0 Z', color, '', 2.6));
/**
 * Four tips at distance r, with notches r / 4 away on both axes between them. For 20, 24, 12 the
 * top tip is 20,12 and the next notch 23,21.
 */
const star = (x: number, y: number, r: number): string =>
  path(
    `M${x} ${y - r} L${x + r / 4} ${y - r / 4} L${x + r} ${y} L${x + r / 4} ${y + r / 4} L${x} ${y + r} L${x - r / 4} ${y + r / 4} L${x - r} ${y} L${x - r / 4} ${y - r / 4} Z`,
    { fill: '#fffbe0', stroke: INK, strokeWidth: 1.6 },
  );

const sack = (cloth: string, sign: string): string =>
  solid(
    'M28 24 C6 36 2 84 18 84 H70 C86 84 82 36 60 24 Z',
    cloth,
    shine('M28 24 C10 40 8 70 14 84 H26 C20 60 26 40 36 26 Z', 0.35) +
      shade('M60 24 C78 40 80 70 76 86 H62 C70 60 64 40 54 26 Z'),
  ) +
  solid('M22 8 C30 14 36 4 44 8 C52 4 58 14 66 8 L58 26 H30 Z', lighter(cloth), '', 3.2) +
  stroke('M27 26 H61', '#b5482f', 6) +
  sign;
/**
 * Nine grains: three in the middle at y 46, 57 and 68, then three pairs at x 34 and 54 whose tops
 * lean outward by 30 degrees.
 */
const grain = [0, 1, 2]
  .map((i) => solid(round(44, 46 + 11 * i, 5, 6.5), '#ffdc6a', '', 2.2))
  .join('')
  .concat(
    [0, 1, 2]
      .flatMap((i) =>
        [-1, 1].map((side) =>
          group(
            `translate(${44 + 10 * side} ${49 + 10 * i}) rotate(${30 * side})`,
            solid(round(0, 0, 4.5, 7), '#ffdc6a', '', 2.2),
          ),
        ),
      )
      .join(''),
  );

/**
 * The ribbons come first: they reach down to y = 40, and the coin, whose top is at 28, covers
 * their ends.
 */
const credit =
  solid('M20 4 H40 L48 40 H32 Z', '#d24b3c', '', 3) +
  solid('M68 4 H48 L40 40 H56 Z', '#3f7fc0', '', 3) +
  solid(round(44, 56, 28, 28), '#f4c44a', shine(round(34, 46, 14, 10), 0.5), 3.6) +
  circle(44, 56, 20, { fill: 'none', stroke: '#a8741c', strokeWidth: 2.6 }) +
  stroke('M34 46 L54 68 M54 46 L34 68', '#8a4a1c', 5.5);

const token =
  solid('M22 14 H66 V70 L44 86 L22 70 Z', '#4f9f8d', shine('M22 14 H36 V80 L22 70 Z', 0.3), 3.6) +
  solid('M32 4 H56 V14 H32 Z', '#e9b54a', '', 3) +
  [34, 54].map((x) => solid(round(x, 36, 6.5), '#fdf3d8', '', 2.4)).join('') +
  solid('M24 58 C24 42 44 42 44 58 Z M44 58 C44 42 64 42 64 58 Z', '#fdf3d8', '', 2.4);

const item = (name: string, drawing: string): Picture => picture(`item_island_${name}`, 88, 88, drawing);

/** Items of the war. */
export const goods: Picture[] = [
  item('wood1', logs('#9a7048', '#ecd0a0', leaf(52, 34, '#5fae5a'))),
  item('wood2', logs('#b3543a', '#f3b992', leaf(52, 34, '#8cae4a'))),
  item('wood3', logs('#74416e', '#d9a6cf', leaf(52, 34, '#a779c9'))),
  item('wood4', logs('#2f8a84', '#ffe9a0', leaf(52, 34, '#ffd24a') + star(20, 24, 12) + star(74, 52, 9))),
  item('supply', sack('#d9b578', grain)),
  item('pack', sack('#c9574a', grain + star(74, 22, 11))),
  item('ore', itemDrawing('ore') + star(70, 20, 12)),
  item('credit', credit),
  item('token', token),
];
