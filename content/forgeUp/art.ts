/*
 * Draws a single festival picture of a glowing blade on an anvil before a furnace. The shapes are
 * listed from back to front: cave, furnace with its fire, floor, anvil, blade and finally the
 * sparks. Anvil and blade are drawn around their own origin and moved into place by a group, so
 * each can be shifted as a whole.
 */
import { box, circle, fade, glow, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { form, glint } from '../art/forms';

/**
 * Both gradients need their def in the picture's list next to the shapes that use their paint.
 */
const cave = fade('#2a1a2e', '#5a2a34', '#a84a34');
const fire = glow('#ffe08a', '#ff8a3c');
const INK = '#3a332a';

const spark = (x: number, y: number, r: number): string => circle(x, y, r, { fill: '#ffe9a0', opacity: 0.9 });
/**
 * Positions in picture coordinates. The radius follows from the index as 3 + i % 3, so the sparks
 * have sizes 3, 4, 5, 3 and so on; inserting one changes the size of those after it.
 */
const sparks = [
  [180, 120],
  [214, 84],
  [252, 62],
  [330, 58],
  [372, 90],
  [410, 128],
  [150, 170],
  [440, 176],
] as const;

/** A glowing blade on the anvil, in front of the furnace. */
export const forgeArt: Picture[] = [
  picture('forge_festival', 584, 360, [
    cave.def,
    fire.def,
    box(0, 0, 584, 360, 18, { fill: cave.paint }),
    // The furnace.
    path('M152 300 V170 Q152 70 292 70 Q432 70 432 170 V300 Z', { fill: '#4a3a44', stroke: INK, strokeWidth: 5 }),
    path('M190 300 V182 Q190 108 292 108 Q394 108 394 182 V300 Z', { fill: '#ff9a4c' }),
    circle(292, 210, 150, { fill: fire.paint, opacity: 0.85 }),
    path(
      'M232 300 C210 240 252 232 248 190 C276 214 276 176 292 142 C312 180 318 214 338 192 C336 236 372 244 352 300 Z',
      {
        fill: '#ffe08a',
      },
    ),
    box(0, 292, 584, 40, 0, { fill: '#3a2430' }),
    path('M0 318 H584 V342 Q584 360 566 360 H18 Q0 360 0 342 Z', { fill: '#2c1a26' }),
    oval(292, 330, 150, 14, { fill: '#000000', opacity: 0.3 }),
    group(
      'translate(292 268)',
      form(
        'M-104 -16 H92 Q126 -14 140 2 Q108 20 62 20 L40 40 L48 62 H-52 L-44 40 L-66 20 H-90 Q-108 18 -104 -16 Z',
        '#7d8a96',
        'M0 -20 H150 V70 H-10 Z',
      ),
      glint('M-92 -8 H60'),
    ),
    // The blade.
    group(
      'translate(282 238) rotate(-7)',
      form('M-96 -9 H70 L104 0 L70 9 H-96 Z', '#ffb45c', 'M-96 0 H104 V12 H-96 Z'),
      form('M-108 -22 H-94 V22 H-108 Z', '#e9b84c'),
      form('M-150 -7 H-108 V7 H-150 Z', '#8c3f3a'),
      stroke('M-88 0 H78', '#fff1c8', 4),
    ),
    ...sparks.map(([x, y], i) => spark(x, y, 3 + (i % 3))),
  ]),
];
