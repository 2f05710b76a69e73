/*
 * Draws a gourd as SVG text and turns it into a figure with three movements: a gentle sway, a
 * short squash, and a swell that ends in a flash. The vine uses the plain drawing too, so a change
 * to the gourd shows in both places. In the figure, light and sparks are separate layers beside
 * the gourd, and the movements address the layers by name.
 */
import { brushed, circle, form, glint, pen } from '../art/forms';
import { eachOf, effect, many, once, out, round, share, sized } from '../rigs/effects/kit';
import { halo, star } from '../rigs/effects/shapes';
import type { Figure } from '../rigs/figure';
import { darker, round as disc, lighter, shade, shine, solid } from '../rigs/ink';
import { pulse, wave } from '../rigs/moments';

/** The colour and the blessing of each gourd. The last one hides both. */
const gourds: Record<number, [color: string, word: string]> = {
  1: ['#74b98a', '寿'],
  2: ['#6fa9d8', '喜'],
  3: ['#a98bd0', '财'],
  4: ['#f0b84a', '禄'],
  5: ['#e06a50', '福'],
  6: ['#e9dfca', '谜'],
};

/**
 * The outline starts and ends at the foot, is widest near y -45 with 52 on each side, and narrows
 * to 20 at y -86, where the ribbon covers the neck.
 */
const SHAPE =
  'M0 0 C34 0 52 -20 52 -45 C52 -67 33 -77 20 -86 C29 -92 33 -100 33 -110 C33 -126 18 -137 0 -137 C-18 -137 -33 -126 -33 -110 C-33 -100 -29 -92 -20 -86 C-33 -77 -52 -67 -52 -45 C-52 -20 -34 0 0 0 Z';

/** A gourd with its foot at 0, 0, about 110 px wide and 165 px high. */
export function gourd(number: number): string {
  // Only 1 to 6 have an entry; another number makes this line throw.
  const [color, word] = gourds[number];
  return [
    pen('M2 -134 C-2 -150 10 -154 18 -162', '#3a332a', 12),
    pen('M2 -134 C-2 -150 10 -154 18 -162', '#7d9a52', 6.5),
    form(
      'M12 -150 C26 -166 48 -160 54 -146 C40 -134 22 -136 12 -150 Z',
      '#8dbb62',
      'M14 -148 Q36 -140 54 -146 L40 -130 Z',
    ),
    solid(
      SHAPE,
      color,
      shade('M18 -140 C40 -110 10 -96 22 -84 C56 -62 40 -6 -20 2 H70 V-140 Z', 0.14) +
        shine(
          'M-40 -46 C-40 -62 -28 -70 -20 -74 L-14 -66 C-24 -60 -29 -54 -30 -42 Z M-22 -112 C-21 -122 -12 -127 -6 -128 L-4 -121 C-10 -119 -14 -116 -15 -109 Z',
          0.75,
        ),
      4,
    ),
    circle(0, -42, 25, { fill: lighter(color, 0.62), stroke: darker(color, 0.24), strokeWidth: 3 }),
    brushed(word, 0, -29, 37, { fill: number === 6 ? '#a9741f' : darker(color, 0.5) }),
    solid('M-23 -92 Q0 -82 23 -92 L24 -82 Q0 -71 -24 -82 Z', '#c9483a', '', 3),
    solid('M6 -80 L20 -64 L11 -64 L5 -57 L-2 -78 Z', '#dc5f4c', '', 2.6),
    form(disc(3, -81, 7), '#f0c25a'),
    glint('M-44 -30 Q-42 -20 -34 -14', 3.4),
  ].join('');
}

/**
 * Used for the layers, the movement and the angles, so all three stay in step.
 */
const SPARKS = 8;
const sparks = many(SPARKS, (i) => ({
  name: `spark${i}`,
  y: -70,
  svg: `<g transform="translate(0 -70)">${star('#fff6cf', 15)}</g>`,
}));

/** A falling gourd. Gourds that hide their colour reveal it with a flash of light. */
export const fallingGourd = (number: number) => (): Figure =>
  effect(
    [
      { name: 'light', y: -70, svg: halo('#ffe49a', 104, 0, -70) },
      { name: 'gourd', svg: gourd(number), steady: true },
      ...sparks,
    ],
    {
      a_1: round(2.8, (turn) => ({
        gourd: { turn: 2.4 * wave(turn), high: 1 + 0.012 * wave(turn, 0.3), alpha: 1 },
      })),
      a_2: once(0.7, (time) => {
        // A squash of 1 gives a height of 0.8 and a width of 1.14. The middle pulse is negative,
        // so it stretches instead: -0.45 gives a height of 1.09 and a width of 0.937.
        const squash = pulse(time, 0.15, 0.3) - 0.45 * pulse(time, 0.3, 0.46) + 0.2 * pulse(time, 0.46, 0.6);
        return {
          gourd: { high: 1 - 0.2 * squash, wide: 1 + 0.14 * squash, turn: 5 * pulse(time, 0.32, 0.7), alpha: 1 },
        };
      }),
      a_3: once(
        1,
        (time) => {
          // The gourd grows to 1.12 at most. Its trembling stops at 0.66, while it is already
          // fading.
          const swells = 1 + 0.12 * share(time, 0.3, 0.66);
          return {
            light: sized(0.4 + 1.1 * out(share(time, 0.1, 0.74)), { alpha: pulse(time, 0.05, 1) }),
            gourd: sized(swells, {
              turn: time < 0.66 ? 11 * share(time, 0, 0.6) * Math.sin(time * 46) : 0,
              alpha: 1 - share(time, 0.62, 0.74),
            }),
            ...eachOf('spark', SPARKS, (i) => {
              const t = share(time, 0.6, 1);
              // Steps of 45 degrees, turned by about 17, so no spark flies exactly level or
              // upright.
              const angle = (i / SPARKS) * Math.PI * 2 + 0.3;
              return sized(1.2 - 0.6 * t, {
                x: Math.cos(angle) * 96 * out(t),
                y: Math.sin(angle) * 96 * out(t),
                alpha: pulse(time, 0.58, 1),
              });
            }),
          };
        },
        [[0.64, 'e_bs']],
      ),
    },
    { paper: [-130, -190, 260, 230] },
  );
