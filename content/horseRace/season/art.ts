/*
 * Draws the season's pictures as SVG strings when the module loads and collects them in one
 * exported list. The evening scene is built once and reused: a helper puts it behind the given
 * shapes and clips both to a rounded rectangle. Horses come from the parts of the race rigs, so a
 * change to a rig shows up in the chat banner too. The two small icons are drawn directly, without
 * the scene.
 */
import { circle, group, type Picture, path, picture, stroke } from '../../art/draw';
import { hill, mist, range, sky } from '../../art/scenes/land';
import { figureFor } from '../../rigs';

/**
 * The origin is the top of the pole, which runs 84 down from there, so a pennant placed at y = 138
 * ends at 222, inside a picture 230 high.
 */
const pennant = (x: number, y: number, color: string): string =>
  group(
    `translate(${x} ${y})`,
    stroke('M0 0 V84', '#6a3f2c', 5),
    path('M2 2 L44 14 L2 28 Z', { fill: color, stroke: '#6a3f2c', strokeWidth: 2, strokeLinejoin: 'round' }),
  );

/** The racecourse in the evening, as a background of badges and cards. */
const course = group(
  'translate(0 -560) scale(0.61)',
  sky('#f2a65e', '#f9cf8d', '#fdebc3'),
  circle(480, 1030, 74, { fill: '#fff3cf', opacity: 0.95 }),
  range(7, 1180, 120, 5, '#c98a78', '#f4bf92'),
  mist(1130, 90, '#fff0cf', 0.7),
  hill(1190, '#b39a52', 26),
  hill(1240, '#d9a86a', 12, 80),
);

/**
 * Takes a still of the rig by stacking its parts in their listed order, without any movement.
 * Hidden parts must be left out, or they would show up in the still.
 */
const horse = (kind: number, x: number, y: number, size: number): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    ...figureFor(`sp_race_horse_${kind}`)
      .parts.filter(({ hidden }) => !hidden)
      .map(({ svg }) => svg),
  );

/**
 * The name doubles as the id of the clip path, so two pictures on the same page must not share
 * one. Things are drawn after the scene and therefore stand in front of it.
 */
const inEvening = (name: string, width: number, height: number, ...things: string[]): Picture =>
  picture(
    name,
    width,
    height,
    [
      `<clipPath id="${name}"><rect width="${width}" height="${height}" rx="18"/></clipPath>`,
      `<g clip-path="url(#${name})">${course}${things.join('')}</g>`,
    ],
    [40, 110, width - 80, 10],
  );

/**
 * Odd pennants hang 18 lower, at 138 instead of 120. The last one starts at x = 548 and its flag
 * reaches 592, so the clip trims it at the edge, 584.
 */
export const seasonArt: Picture[] = [
  inEvening(
    'race_sunset',
    584,
    230,
    ...[18, 74, 500, 548].map((x, i) =>
      pennant(x, 120 + 18 * (i % 2), ['#c5523f', '#3f86c4', '#58a04a', '#9a63c2'][i]),
    ),
  ),
  inEvening('chat_banner_saima', 460, 160, horse(1, 290, 160, 0.62), horse(2, 385, 166, 0.72)),
  picture('race_eye', 64, 64, [
    path('M6 32 C18 12 46 12 58 32 C46 52 18 52 6 32 Z', {
      fill: '#fffaf0',
      stroke: '#6a3f2c',
      strokeWidth: 5,
      strokeLinejoin: 'round',
    }),
    circle(32, 32, 10, { fill: '#6a3f2c' }),
    circle(36, 28, 3.5, { fill: '#fffaf0' }),
  ]),
  picture('race_way', 96, 44, [
    stroke('M8 22 H74', '#fff8e6', 8, { strokeDasharray: '14 12' }),
    stroke('M66 8 L84 22 L66 36', '#fff8e6', 8),
  ]),
];
