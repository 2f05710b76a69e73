/*
 * Paints the same four characters three times: a faint shadow 7 lower, a wide cream outline, then
 * the gradient fill. The outline keeps the letters readable on dark and light grounds. The gold
 * swash lies between shadow and outline, and the red tag comes last.
 */
import { brushed, fade, group, type Picture, path, picture } from './draw';

const NAME: [letter: string, x: number, y: number, size: number][] = [
  ['云', 100, 168, 172],
  ['游', 248, 184, 150],
  ['问', 384, 170, 142],
  ['道', 522, 186, 174],
];

/**
 * One layer of all the letters; `more` holds what differs between layers, so their positions
 * always match.
 */
const letters = (more: Parameters<typeof brushed>[4]): string =>
  NAME.map(([letter, x, y, size]) => brushed(letter, x, y, size, more)).join('');

const ink = fade('#2f6d61', '#1f3f3b');
const gold = fade('#fbe3a0', '#dba544');

/** The game's name, readable on any background. */
export const logo: Picture = picture('logo', 660, 260, [
  ink.def,
  gold.def,
  letters({ fill: '#20302e', stroke: '#20302e', strokeWidth: 26, strokeLinejoin: 'round', opacity: 0.16, dy: 7 }),
  path('M34 226 Q170 196 330 214 Q470 230 604 204 Q478 246 326 229 Q170 212 34 226 Z', { fill: gold.paint }),
  letters({ fill: '#fffaf0', stroke: '#fffaf0', strokeWidth: 22, strokeLinejoin: 'round' }),
  letters({ fill: ink.paint }),
  group(
    'translate(628 66) rotate(3)',
    path('M-23 -36 Q-24 -40 -19 -40 L19 -41 Q24 -41 24 -36 L23 36 Q24 41 18 40 L-18 41 Q-24 41 -24 36 Z', {
      fill: '#c5523f',
    }),
    brushed('修', 0, -3, 36, { fill: '#fff3df' }),
    brushed('仙', 0, 32, 36, { fill: '#fff3df' }),
  ),
]);
