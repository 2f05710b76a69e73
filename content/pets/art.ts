/*
 * Draws square pictures by shrinking the figures of pets and eggs, and by painting one character
 * per skill on a coloured tile. The names are built from the same ids as in kinds.ts and
 * tables.ts, so both sides have to change together.
 */
import { box, brushed, fade, group, type Picture, picture } from '../art/draw';
import { figureFor } from '../rigs';
import { kinds } from './kinds';

const SIZE = 88;

/** A figure as large as an item. */
function small(figure: string, size = 190): string {
  const drawing = figureFor(figure)
    .parts.filter(({ hidden }) => !hidden)
    .map(({ svg }) => svg);
  // Transforms apply from right to left: the figure moves down 94, shrinks, then goes to the
  // centre. A larger size gives a smaller figure. The eggs replace the text "translate(0 94)"
  // afterwards, so its spelling matters.
  return group(`translate(${SIZE / 2} ${SIZE / 2}) scale(${SIZE / size}) translate(0 94)`, ...drawing);
}

/**
 * The first five follow the order of the elements, for attacks and element gifts alike; the last
 * three belong to the general gifts.
 */
const COLORS = ['#dba544', '#5fa05a', '#4c8fc4', '#d9583c', '#a87f4a', '#8a66b0', '#5f9f8d', '#c07a9a'];

const skill = (name: string, word: string, color: string): Picture => {
  const air = fade('#fff6dc', color);
  return picture(name, SIZE, SIZE, [
    air.def,
    box(2, 2, SIZE - 4, SIZE - 4, 14, { fill: air.paint, stroke: '#2a2f3a', strokeWidth: 3 }),
    brushed(word, 46, 64, 52, { fill: '#2a2f3a', opacity: 0.5 }),
    brushed(word, 44, 62, 52, { fill: '#fffaf0' }),
  ]);
};

/** Pictures of pets, their eggs and their skills. */
export const petArt: Picture[] = [
  ...kinds.flatMap(({ id, type }) => {
    const drawing = small(`sp_pet_${id}`, type ? 218 : 200);
    return ['pet', 'head'].map((kind) => picture(`${kind}_${id}`, SIZE, SIZE, drawing));
  }),
  ...['jade', 'blue', 'gold'].map((color, i) =>
    picture(
      `item_egg_${color}`,
      SIZE,
      SIZE,
      small(`sp_ui_pet_egg${i + 1}`, 140).replace('translate(0 94)', 'translate(0 62)'),
    ),
  ),
  ...[...'爪藤潮火土'].map((word, i) => skill(`skill_pet_${2111 + i}`, word, COLORS[i])),
  ...[...'利春护金木水火土'].map((word, i) =>
    skill(`skill_pet_gift_${i}`, word, i < 3 ? COLORS[5 + i] : COLORS[i - 3]),
  ),
];
