/*
 * Draws the scene behind a fight as one picture, from the sky down to the grass. Colours and the
 * mask are prepared first, then all shapes are listed from back to front inside a masked group.
 * Only the tufts of grass are scattered by random numbers, and these start from a fixed seed.
 */
import { box, circle, fade, group, oval, type Picture, path, picture, stroke, veil } from '../art/draw';
import { boulder, dice, pine } from '../art/scenes/land';
import { darker } from '../rigs/ink';

/**
 * Width and height of the picture. Sky, ground and mask all use them, but the mountains, rocks and
 * flags have fixed positions made for this width.
 */
const [STRIP, HIGH] = [1200, 760];
/** Height at which the ground begins. The fighters stand 120 px below it. */
const HORIZON = 295;

/** Background of a fight. It is a strip, so that the map stays visible above and below. */
export function battleGround(): Picture {
  const random = dice(61);
  const air = fade('#5f6f9a', '#c7a5a8', '#f3cf9a');
  const soil = fade('#b0a070', '#8d8358', '#6c6846');
  // Paint for the mask: the scene shows where it is opaque and disappears where it is transparent.
  const soft = veil('#ffffff', 0, 1, 1, 1, 1, 0);
  // The origin is the foot of the pole, so y is where the flag stands. At size 0.8 the pole is 152
  // high.
  const flag = (x: number, y: number, size: number, color: string): string =>
    group(
      `translate(${x} ${y}) scale(${size})`,
      stroke('M0 0 V-190', '#5c452f', 8),
      path('M2 -186 C30 -200 52 -172 92 -184 L80 -150 L94 -116 C56 -104 30 -132 2 -118 Z', {
        fill: color,
        stroke: darker(color, 0.4),
        strokeWidth: 4,
      }),
    );
  const tufts = Array.from({ length: 46 }, () => {
    // Keeps the tufts between 335 and 695, so below the horizon and above the lower edge.
    const [x, y] = [random() * STRIP, HORIZON + 40 + random() * 360];
    return stroke(`M${x} ${y} q-3 -12 -10 -17 m10 17 v-21 m0 21 q3 -11 10 -16`, '#5f6a3c', 3.5, { opacity: 0.7 });
  });
  // Later entries cover earlier ones. The group opened after the mask is closed by the last entry,
  // so shapes have to stay between these two.
  return picture('battle_crossRival_001', STRIP, HIGH, [
    air.def,
    soil.def,
    soft.def,
    `<mask id="strip">${box(0, 0, STRIP, HIGH, 0, { fill: soft.paint })}</mask><g mask="url(#strip)">`,
    box(0, 0, STRIP, HIGH, 0, { fill: air.paint }),
    circle(830, 150, 54, { fill: '#ffe9b8' }),
    circle(830, 150, 92, { fill: '#ffe9b8', opacity: 0.25 }),
    path(
      'M0 250 L120 130 L230 210 L330 90 L450 220 L560 150 L700 250 L820 130 L950 220 L1080 120 L1200 220 V400 H0 Z',
      {
        fill: '#8f83a0',
        opacity: 0.8,
      },
    ),
    boulder(40, HORIZON + 30, 280, 120, '#77708a'),
    boulder(900, HORIZON + 30, 280, 140, '#77708a'),
    pine(190, HORIZON + 30, 0.7, '#5d6f5a'),
    pine(1025, HORIZON + 32, 0.8, '#5d6f5a', undefined, -1),
    box(0, HORIZON, STRIP, HIGH, 0, { fill: soil.paint }),
    flag(400, HORIZON + 16, 0.8, '#e9b93c'),
    flag(585, HORIZON + 10, 0.68, '#3fb3c9'),
    flag(760, HORIZON + 16, 0.8, '#a678d8'),
    oval(600, HORIZON + 140, 460, 96, { fill: '#cdbb86', opacity: 0.55 }),
    oval(600, HORIZON + 140, 380, 74, { fill: 'none', stroke: '#e8d8a4', strokeWidth: 4, opacity: 0.6 }),
    ...tufts,
    '</g>',
  ]);
}
