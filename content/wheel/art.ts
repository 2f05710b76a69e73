/*
 * Builds SVG pictures for a wheel of eight fields: the disc, a highlight, a hub with a pointer,
 * heaps of jade and a banner. The disc computes its fields and lamps from the constants below,
 * while the other pictures use fixed coordinates. A change to `CELLS` or `RADIUS` therefore does
 * not reach the highlight, whose path must be redrawn to match. The pictures are built once, when
 * the module loads.
 */
import { box, brushed, circle, fade, glow, group, type Picture, path, picture, stroke } from '../art/draw';
import { form } from '../art/forms';
import { itemDrawing } from '../art/items';

const [CELLS, RADIUS, MIDDLE] = [8, 250, 280];
const HALF = Math.PI / CELLS;

/**
 * Angle 0 points up and angles grow clockwise, so `at(0, 250)` gives "280.0 30.0".
 */
const at = (angle: number, far: number): string =>
  `${(MIDDLE + far * Math.sin(angle)).toFixed(1)} ${(MIDDLE - far * Math.cos(angle)).toFixed(1)}`;

/** A disc with eight fields, the first one at the top. */
function disc(): Picture {
  const [red, dark, rim] = [fade('#b8443a', '#8c2f34'), fade('#7a2c4c', '#551f42'), fade('#ffe6a0', '#d9982f')];
  const fields = Array.from({ length: CELLS }, (_, i) => {
    const angle = 2 * HALF * i;
    // A wedge around its own angle: field 1 is centred at 45° and spans 22.5° to 67.5°. The arc
    // flags 0 1 choose the short way, clockwise.
    const d = `M${MIDDLE} ${MIDDLE} L${at(angle - HALF, RADIUS)} A${RADIUS} ${RADIUS} 0 0 1 ${at(angle + HALF, RADIUS)} Z`;
    return path(d, { fill: (i % 2 ? dark : red).paint, stroke: '#f2c765', strokeWidth: 4 });
  });
  // Lamps with an even index stand over the middle of a field, those with an odd one over a
  // border. Their distance of 264 lies between the fields' edge at 250 and the rim at 275.
  const lamps = Array.from({ length: 2 * CELLS }, (_, i) => {
    const [x, y] = at(HALF * i, RADIUS + 14)
      .split(' ')
      .map(Number);
    return circle(x, y, 6, { fill: i % 2 ? '#fffbe6' : '#ff8f6a' });
  });
  return picture('wheel_disc', 560, 560, [
    red.def,
    dark.def,
    rim.def,
    circle(MIDDLE, MIDDLE + 4, 275, { fill: '#2a1c3a', opacity: 0.25 }),
    circle(MIDDLE, MIDDLE, 275, { fill: rim.paint, stroke: '#8a5a1a', strokeWidth: 4 }),
    ...lamps,
    ...fields,
  ]);
}

/** The highlight of the field at which the wheel has stopped. Its centre is 168 px from that of the wheel. */
const lit = picture('wheel_lit', 200, 180, [
  (() => {
    const light = fade('#fffbe0', '#ffe28a');
    return (
      light.def +
      path('M4 20 A250 250 0 0 1 196 20 L134 168 Q100 178 66 168 Z', {
        fill: light.paint,
        stroke: '#f2b93a',
        strokeWidth: 5,
      })
    );
  })(),
]);

const hub = picture('wheel_hub', 168, 190, [
  (() => {
    // The round part is centred at y = 107, 12 px below the middle of the picture, because the
    // pointer takes up the top.
    const gold = fade('#fff0b8', '#f0b343');
    return (
      gold.def +
      form('M84 2 L112 50 H56 Z', '#f6c64d', 'M84 2 L112 50 H88 Z') +
      circle(84, 110, 78, { fill: '#8a5a1a' }) +
      circle(84, 107, 76, { fill: gold.paint }) +
      circle(84, 107, 62, { fill: '#b8443a', stroke: '#8c2f34', strokeWidth: 3 })
    );
  })(),
  stroke('M40 84 Q52 58 84 54', '#ffffff', 5, { opacity: 0.5 }),
]);

/** One, several and many pieces of jade. */
const heaps = [
  [[18, 12, 0.68]],
  [
    [2, 28, 0.5],
    [40, 28, 0.5],
    [20, 0, 0.56],
  ],
  [
    [0, 4, 0.42],
    [46, 4, 0.42],
    [-4, 36, 0.5],
    [46, 36, 0.5],
    [18, 16, 0.62],
  ],
].map((pieces, i) =>
  picture(
    `ui_qlnf_bm_yuanbao${i + 1}`,
    88,
    88,
    pieces.map(([x, y, size]) => group(`translate(${x} ${y}) scale(${size})`, itemDrawing('diamond'))),
  ),
);

function banner(): Picture {
  const ground = fade('#7a2c4c', '#b8443a', '#f0a050');
  const sun = glow('#fff3c4', '#ffc862');
  const coin = (x: number, y: number, size: number): string =>
    group(`translate(${x} ${y}) scale(${size})`, itemDrawing('coin'));
  // The clip path rounds the corners of all that follows, up to the closing `</g>`, so new parts
  // belong before that.
  return picture('wheel_banner', 584, 120, [
    '<clipPath id="wheelField">',
    box(0, 0, 584, 120, 16),
    '</clipPath><g clip-path="url(#wheelField)">',
    ground.def,
    sun.def,
    box(0, 0, 584, 120, 0, { fill: ground.paint }),
    circle(490, 60, 130, { fill: sun.paint }),
    group('translate(432 10) scale(1.15)', itemDrawing('ingot')),
    coin(386, 60, 0.5),
    coin(528, 66, 0.46),
    coin(536, 4, 0.36),
    brushed('聚宝', 70, 74, 56, { fill: '#fff3cf' }),
    '</g>',
  ]);
}

/** A wheel of jade. */
export const wheelArt: Picture[] = [disc(), lit, hub, ...heaps, banner()];
