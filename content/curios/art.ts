/*
 * Assembles the pictures of the curios from the drawings in curios/drawings.ts. Each curio appears
 * twice with the same shapes, once at 88 and once enlarged to 220, so a correction to a drawing
 * reaches both. The shelf, the alcove, the market's pictures and the materials complete the list.
 * Qualities count from 1, their tones from 0.
 */
import { box, circle, fade, glow, group, type Picture, path, picture, stroke } from '../art/draw';
import { qualityTones } from '../theme/palette';
import { curioDrawings, pieceDrawing, thingDrawings } from './drawings';
import { QUALITIES } from './kinds';
import { marketArt } from './market';

/**
 * The drawings use coordinates for exactly this area and are not fitted to it, so another size
 * needs other drawings.
 */
const SIZE = 88;
/** The scale of a curio that is shown alone. */
const LARGE = 2.5;

const [WOOD, WOOD_LIGHT, WOOD_DARK] = ['#9a6a43', '#c99763', '#5e3d2a'];

/** The shelf for curios. Its ends do not stretch. */
const shelf = picture(
  'curio_shelf',
  120,
  26,
  [
    box(2, 6, 116, 18, 5, { fill: '#2a1c3a', opacity: 0.16 }),
    box(1, 1, 118, 17, 5, { fill: WOOD, stroke: WOOD_DARK, strokeWidth: 2 }),
    box(4, 3, 112, 4, 2, { fill: WOOD_LIGHT }),
    path('M14 12 H46 M62 14 H104', { stroke: WOOD_DARK, strokeWidth: 1.5, opacity: 0.4 }),
  ],
  [20, 8, 80, 8],
);

/** The background for a single curio: a niche of dark wood with a lamp and a stand. */
function alcove(): Picture {
  // Several paths below have fixed coordinates for 672 × 384, such as the beam around x = 336.
  // Changing these two numbers alone would move the frame away from them.
  const [width, height] = [672, 384];
  const wall = fade('#3b4a5c', '#26303f');
  const light = glow('#ffe9b0', '#ffe9b0');
  // The last two digits of the second colour are its opacity, so the beam fades to nothing.
  const beam = fade('#fff3cf', '#fff3cf00');
  // Seven lines each way, 22 apart, in a single path: verticals at x = 40 to 172, horizontals at y
  // = 22 to 154.
  const lattice = Array.from({ length: 7 }, (_, i) => `M${40 + i * 22} 0 V150 M0 ${22 + i * 22} H190`).join(' ');
  const corner = group('translate(14 14)', stroke(lattice, '#51647a', 3, { opacity: 0.35 }));
  // The clipped group is opened and closed by separate strings, so whatever must stay within the
  // rounded wall belongs between them. The frame follows later: its stroke of 8 around the same
  // rectangle covers the cut edge.
  return picture('curio_alcove', width, height, [
    wall.def,
    light.def,
    beam.def,
    `<clipPath id="alcove">${box(4, 4, width - 8, height - 8, 20)}</clipPath>`,
    '<g clip-path="url(#alcove)">',
    box(0, 0, width, height, 0, { fill: wall.paint }),
    corner,
    group(`translate(${width} 0) scale(-1 1)`, corner),
    path('M286 0 H386 L510 268 H162 Z', { fill: beam.paint, opacity: 0.16 }),
    circle(336, 130, 190, { fill: light.paint, opacity: 0.5 }),
    path('M0 262 H672 V384 H0 Z', { fill: '#1d2531', opacity: 0.55 }),
    '</g>',
    path('M196 244 H476 L456 268 H216 Z', { fill: WOOD, stroke: WOOD_DARK, strokeWidth: 3 }),
    path('M200 246 H472 L468 252 H205 Z', { fill: WOOD_LIGHT }),
    box(4, 4, width - 8, height - 8, 20, { fill: 'none', stroke: WOOD_DARK, strokeWidth: 8 }),
    box(10, 10, width - 20, height - 20, 15, { fill: 'none', stroke: '#d9a441', strokeWidth: 2.5, opacity: 0.8 }),
  ]);
}

/** Pictures of curios, as icons and large, and their upgrade materials. */
export const curioArt: Picture[] = [
  shelf,
  alcove(),
  ...marketArt,
  ...Object.entries(curioDrawings).flatMap(([id, drawing]) => [
    picture(`curio_${id}`, SIZE, SIZE, drawing),
    picture(`curio_large_${id}`, SIZE * LARGE, SIZE * LARGE, group(`scale(${LARGE})`, ...drawing)),
  ]),
  ...Object.entries(thingDrawings).map(([name, drawing]) => picture(`item_curio_${name}`, SIZE, SIZE, drawing)),
  ...QUALITIES.map((quality) =>
    picture(`item_curio_piece_${quality}`, SIZE, SIZE, pieceDrawing(qualityTones[quality - 1])),
  ),
];
