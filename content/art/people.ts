/*
 * Builds SVG portraits and portrait frames as a list of pictures, made when the module loads.
 * `head` takes the parts of a figure from the rigs, places them so that a chosen section fills a
 * 128 by 128 field, and clips them to rounded corners over a faded ground. `frame` draws a metal
 * rim with optional decoration and leaves its middle open. Fragments are painted in list order,
 * which decides what covers what.
 */
import { figureFor } from '../rigs';
import { box, circle, fade, group, type Picture, path, picture } from './draw';

type Ground = readonly [light: string, dark: string];

/** Position and size of the portrait within a figure. */
const FRAMES = {
  person: { x: 2, y: -226, size: 186 },
  beast: { x: 36, y: -112, size: 160 },
  tall: { x: 34, y: -128, size: 184 },
} as const;

/** The portrait of a figure of the game, in a round-cornered field. */
export function head(name: string, figure: string, ground: Ground, frame: keyof typeof FRAMES = 'person'): Picture {
  const air = fade(...ground);
  // The transform below works from right to left: the point x, y of the figure moves to 0, 0, is
  // scaled, and lands at 64, 66. For `beast`, 128 / 160 gives a scale of 0.8, so a point 10 units
  // right of x = 36 appears at 64 + 8 = 72. A smaller `size` gives a closer view.
  const { x, y, size } = FRAMES[frame];
  const drawing = figureFor(figure)
    .parts.filter((part) => !part.hidden)
    .map((part) => part.svg);
  return picture(`head_${name}`, 128, 128, [
    air.def,
    `<clipPath id="field0">${box(2, 2, 124, 124, 26)}</clipPath><g clip-path="url(#field0)">`,
    box(0, 0, 128, 128, 0, { fill: air.paint }),
    circle(92, 34, 30, { fill: '#fff', opacity: 0.35 }),
    group(`translate(64 66) scale(${128 / size}) translate(${-x} ${-y})`, ...drawing),
    '</g>',
  ]);
}

const jade: Ground = ['#dff0e8', '#a3d0c1'];
const rose: Ground = ['#fdeae2', '#f3bfb0'];
const sky: Ground = ['#e2eff8', '#a9cbe3'];
const lilac: Ground = ['#f1e8f9', '#cbb6e2'];
const sun: Ground = ['#fcf3d8', '#ecce82'];
const sand: Ground = ['#f4ead6', '#d9c39a'];

/** A portrait frame with its metal colours and decoration. */
export function frame(name: string, [light, main, deep]: readonly [string, string, string], jewel = ''): Picture {
  // The deep stroke is 10 wide and the metal stroke on the same outline 6, which leaves a dark
  // line of 2 on both sides of the metal.
  const metal = fade(light, main);
  return picture(name, 140, 140, [
    metal.def,
    box(6, 8, 128, 128, 30, { fill: 'none', stroke: '#2a1c3a', strokeWidth: 9, opacity: 0.14 }),
    box(6, 6, 128, 128, 30, { fill: 'none', stroke: deep, strokeWidth: 10 }),
    box(6, 6, 128, 128, 30, { fill: 'none', stroke: metal.paint, strokeWidth: 6 }),
    box(10.5, 10.5, 119, 119, 26, { fill: 'none', stroke: '#fff', strokeWidth: 1.2, opacity: 0.5 }),
    jewel,
  ]);
}

const gem = (x: number, y: number, color: string): string =>
  path(`M${x} ${y - 9} L${x + 9} ${y} L${x} ${y + 9} L${x - 9} ${y} Z`, {
    fill: color,
    stroke: '#3a332a',
    strokeWidth: 2.4,
    strokeLinejoin: 'round',
  });

/**
 * The leaves start 8 units beside 70, 129 and a gem at that point reaches 9, so the gem has to be
 * added after them to cover their inner tips.
 */
const leaves = [-1, 1]
  .map((side) =>
    group(
      `translate(70 129) scale(${side} 1)`,
      path('M8 0 Q20 -13 38 -5 Q26 7 8 0 Z M30 -4 Q44 -18 58 -16 Q52 -2 30 -4 Z', {
        fill: '#6fb59f',
        stroke: '#3a332a',
        strokeWidth: 2.2,
        strokeLinejoin: 'round',
      }),
    ),
  )
  .join('');

export const people: Picture[] = [
  head('1', 'hero', jade),
  head('2', 'heroine', rose),
  head('3', 'scholar', sky),
  head('4', 'archer', lilac),
  head('5', 'dancer', sun),
  head('6', 'hunter', sand),
  head('7', 'fisher', sky),
  head('8', 'monk', sun),
  /** The default portrait of all players. */
  head('11301', 'hero', sand),
  head('9', 'fox', sun, 'beast'),
  head('10', 'rabbit', sky, 'tall'),
  head('11', 'qilin', jade, 'tall'),
  head('12', 'panda', jade, 'beast'),
  head('boss', 'nian', sand, 'beast'),
  head('wolf', 'wolf', sky, 'beast'),
  head('tiger', 'tiger', sun, 'beast'),
  head('phoenix', 'phoenix', rose, 'beast'),
  frame('head_frame', ['#fbe3a0', '#dba544', '#8a5f1c']),
  frame('head_frame_jade', ['#a9dccb', '#4f9f8d', '#24564c'], leaves + gem(70, 129, '#f2c14e')),
  frame(
    'head_frame_fire',
    ['#f6a489', '#c5523f', '#7a2c20'],
    gem(70, 11, '#f2c14e') + gem(70, 129, '#f2c14e') + gem(11, 70, '#f2c14e') + gem(129, 70, '#f2c14e'),
  ),
];
