/*
 * Draws a flower in a jar for each season and animates it from bud to full bloom. piecesOf
 * supplies the named parts, and pose and sparks return the state of those parts by the same names,
 * so a renamed part must be changed in both places. All movements go through pose, where a single
 * number opens the petals. a_1 rests as a bud, a_2 opens it, b_1 rests in bloom and b_2 closes and
 * reopens it. The keys of buds have to match the list in figures.ts.
 */
import { effect, many, once, out, round, share, sized } from '../rigs/effects/kit';
import type { Figure } from '../rigs/figure';
import { darker, round as disc, lighter, line, shade, shine, solid } from '../rigs/ink';
import { pulse, wave } from '../rigs/moments';
import { type Landscape, landscapes } from './landscapes';

const SPARKS = 8;

/** A petal with its foot at 0, 0. */
const petal = (length: number, half: number, color: string): string =>
  solid(
    `M0 0 C${-half} ${-length * 0.22} ${-half} ${-length * 0.72} 0 ${-length} C${half} ${-length * 0.72} ${half} ${-length * 0.22} 0 0 Z`,
    color,
    shade(`M0 0 C${half * 0.4} ${-length * 0.3} ${half * 0.4} ${-length * 0.7} 0 ${-length} H${half} V0 Z`, 0.1) +
      shine(
        `M${-half * 0.6} ${-length * 0.36} Q${-half * 0.66} ${-length * 0.66} ${-half * 0.2} ${-length * 0.86} Q${-half * 0.36} ${-length * 0.6} ${-half * 0.36} ${-length * 0.34} Z`,
        0.5,
      ) +
      line(`M0 -14 V${-length * 0.6}`, darker(color, 0.12), 3, { opacity: 0.4 }),
    4.5,
  );

/** The angle of each petal in the open flower, from back to front. */
const BACK = [-84, 84, -56, 56, -26, 26, 0];
/**
 * pose does not use these angles as they stand: it multiplies them by 0.35 in a closed bud and by
 * 1.25 in full bloom, so 46 becomes 16.1 and then 57.5 degrees before any sway.
 */
const FRONT = [-46, 46, 0];

/**
 * The lip is a second shape after the body, so that it overlaps the body's upper edge.
 */
const jarOf = (color: string): string =>
  solid(
    'M-74 2 H74 C70 20 92 34 92 66 C92 102 58 118 0 118 C-58 118 -92 102 -92 66 C-92 34 -70 20 -74 2 Z',
    color,
    shade('M30 0 H100 V124 H-30 C60 112 70 40 30 0 Z', 0.16) +
      shine(
        'M-78 62 C-78 42 -66 30 -62 20 L-48 20 C-54 34 -62 46 -62 66 C-62 80 -56 90 -48 98 C-68 92 -78 78 -78 62 Z',
        0.5,
      ) +
      line('M-92 72 Q0 94 92 72', '#f2d28a', 8),
    5,
  ) + solid('M-84 -10 H84 V8 H-84 Z', lighter(color, 0.2), shade('M-84 0 H84 V10 H-84 Z', 0.14), 5);

/**
 * Grows to the left from its foot at 0, 0. The right leaf is the same drawing mirrored, which
 * works only while the foot stays at that point.
 */
const leafOf = (color: string): string =>
  solid(
    'M0 0 C-40 -34 -104 -40 -136 -8 C-104 14 -44 20 0 0 Z',
    color,
    shade('M0 0 Q-70 -6 -136 -8 L-136 20 H0 Z', 0.14),
    4.5,
  );

/**
 * The order is that of the layers, from back to front: the halo lies behind everything, the heart
 * between the two rows of petals, and the jar after the petals, so that it hides their feet.
 */
const piecesOf = ({ bloom: [petals, deep, leaves], jar }: Landscape) => [
  {
    name: 'halo',
    y: -110,
    svg: `<g opacity="0.9">${Array.from({ length: 12 }, (_, i) => `<path transform="rotate(${i * 30})" d="M-16 0 L0 -190 L16 0 Z" fill="#fff0b8" opacity="0.4"/>`).join('')}<circle r="96" fill="#fff6d6" opacity="0.75"/></g>`,
  },
  { name: 'leafL', x: -30, y: -6, svg: leafOf(leaves), steady: true },
  { name: 'leafR', x: 30, y: -6, svg: `<g transform="scale(-1 1)">${leafOf(leaves)}</g>`, steady: true },
  ...BACK.map((_, i) => ({
    name: `back${i}`,
    y: -8,
    svg: petal(190, 52, i % 2 ? petals : lighter(petals, 0.18)),
    steady: true,
  })),
  { name: 'heart', y: -64, svg: solid(disc(0, 0, 34, 26), '#ffd873', shade('M-34 4 H34 V30 H-34 Z', 0.12), 4) },
  ...FRONT.map((_, i) => ({ name: `front${i}`, y: -4, svg: petal(168, 56, i === 2 ? petals : deep), steady: true })),
  { name: 'jar', y: 0, svg: jarOf(jar), steady: true },
  ...many(SPARKS, (i) => ({
    name: `spark${i}`,
    y: -90,
    svg: `<path d="M0 -16 C-12 -8 -10 8 0 14 C10 8 12 -8 0 -16 Z" fill="${i % 2 ? petals : '#fff0b8'}"/>`,
  })),
];

/** The pose of the flower. `open` is 0 for a bud and 1 for full bloom. */
const pose = (open: number, sway = 0, light = open) => ({
  leafL: { turn: 4 * sway, alpha: 1 },
  leafR: { turn: -4 * sway, alpha: 1 },
  jar: { alpha: 1 },
  halo: sized(0.6 + 0.5 * light, { alpha: Math.max(0, light) * 0.9, turn: 20 * sway }),
  heart: sized(open, { alpha: open > 0.25 ? 1 : 0 }),
  ...Object.fromEntries(
    BACK.map((angle, i) => [
      `back${i}`,
      { turn: angle * (0.2 + 0.8 * open) + 2 * sway, high: 1 - 0.1 * open, alpha: 1 },
    ]),
  ),
  ...Object.fromEntries(
    FRONT.map((angle, i) => [
      `front${i}`,
      { turn: angle * (0.35 + 0.9 * open) + 2 * sway, high: 1 - (i === 2 ? 0.62 : 0.4) * open, alpha: 1 },
    ]),
  ),
});

/** Petals of light that rise when the flower opens. */
const sparks = (time: number, from: number) =>
  Object.fromEntries(
    Array.from({ length: SPARKS }, (_, i) => {
      // Runs from 0 to 1 within 0.7 after the start. a_2 starts the sparks at 0.5 and lasts 1.4,
      // b_2 starts them at 0.6 and lasts 1.5, so both have time to finish.
      const t = share(time, from, from + 0.7);
      // Spreads the sparks evenly to both sides: the eight values go from -0.4375 to 0.4375, which
      // takes the outer ones about 184 away from the middle.
      const side = (i - (SPARKS - 1) / 2) / SPARKS;
      return [
        `spark${i}`,
        sized(1.2 - 0.5 * t, {
          x: 420 * side * out(t),
          y: -190 * out(t) - 30 * (i % 3),
          turn: 240 * t * (i % 2 ? 1 : -1),
          alpha: pulse(time, from, from + 0.7),
        }),
      ];
    }),
  );

/** A closed bud that opens and stays open. */
const bud = (look: Landscape): Figure =>
  effect(
    piecesOf(look),
    {
      a_1: round(3.2, (turn) => pose(0.04 + 0.04 * wave(turn), wave(turn, 0.2), 0)),
      a_2: once(1.4, (time) => ({
        ...pose(out(share(time, 0.4, 0.9)), time < 0.45 ? Math.sin(time * 46) * 1.6 : 0, out(share(time, 0.45, 0.8))),
        ...sparks(time, 0.5),
      })),
      b_1: round(3.2, (turn) => pose(0.97 + 0.03 * wave(turn), wave(turn, 0.2), 0.55 + 0.1 * wave(turn * 2))),
      b_2: once(1.5, (time) => {
        // Rises to 1 by 0.4, stays there until 0.55 and is back at 0 by 1. While it is 1 the
        // flower is open by just 0.1, below the 0.25 from which pose shows the heart, and its halo
        // is dark. The trembling between 0.35 and 0.6 covers this closed moment.
        const shut = out(share(time, 0, 0.4)) * (1 - out(share(time, 0.55, 1)));
        return {
          ...pose(
            1 - 0.9 * shut,
            time > 0.35 && time < 0.6 ? Math.sin(time * 46) * 1.6 : 0,
            0.7 - 0.7 * shut + 0.4 * pulse(time, 0.6, 1.2),
          ),
          ...sparks(time, 0.6),
        };
      }),
    },
    { paper: [-240, -240, 480, 380] },
  );

/** A bud for each season. */
export const buds = Object.fromEntries(
  landscapes.map((look, i) => [`sp_ui_huazhaoqingdian_${i + 1}`, (): Figure => bud(look)]),
);
