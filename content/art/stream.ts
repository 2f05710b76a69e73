/*
 * Draws lotus flowers, path lines and a strip of water as SVG pictures; one list collects the
 * results of the two builders and the plain boxes.
 */
import { box, circle, fade, group, type Picture, path, picture } from './draw';

const petal = (turn: number, fill: string): string =>
  group(
    `translate(44 52) rotate(${turn})`,
    path('M0 0 C-15 -14 -13 -36 0 -46 C13 -36 15 -14 0 0 Z', { fill, stroke: '#c9708c', strokeWidth: 2 }),
  );

/** A lotus on its leaf. The last one is open. */
function lotus(name: string, isOpen: boolean): Picture {
  // The outer petals come first, so the upright one lies on top. Its turn of 0 counts as false,
  // which gives it the paler fill.
  const turns = isOpen ? [-72, 72, -38, 38, 0] : [-22, 22, 0];
  return picture(name, 88, 72, [
    `<ellipse cx="44" cy="56" rx="40" ry="13" fill="#5b9a6a"/><ellipse cx="44" cy="53" rx="36" ry="10" fill="#7fc08a"/>`,
    ...turns.map((turn) => petal(turn, turn ? '#f6c3d2' : '#fde4ea')),
    isOpen ? circle(44, 46, 6, { fill: '#f2c14e' }) : '',
  ]);
}

function wave(): Picture {
  const water = fade('#a8dbe6', '#6fb7cc');
  // Each `T` mirrors the previous control point, so crests and troughs alternate every 90 units.
  // Four full periods of 180 fill the 720, and both ends meet at height 18 with the same slope.
  const crest = 'M0 18 Q45 2 90 18 T180 18 T270 18 T360 18 T450 18 T540 18 T630 18 T720 18 V64 H0 Z';
  return picture('xb_bm_wave', 720, 64, [water.def, path(crest, { fill: water.paint })]);
}

/** The pictures of the ascent screen. */
export const stream: Picture[] = [
  lotus('xb_bm_lotus_3', true),
  lotus('xb_bm_lotus_1', false),
  picture('xb_bm_line', 12, 24, box(2, 0, 8, 24, 4, { fill: '#3e8e7e' })),
  picture('xb_bm_line_grey', 12, 24, box(2, 0, 8, 24, 4, { fill: '#b9b2a2' })),
  wave(),
];
