/*
 * Draws a gourd as SVG text and animates it. The belly and the stopper are separate strings in the
 * same coordinates, with the foot at 0, 0 and the neck at negative y. An icon simply joins them,
 * while the animated figure keeps them as two layers so that the stopper can fly off. Each clip is
 * a function from time to the pose of the layers, which it finds by name. The light behind the
 * gourd and the whirl are figures of their own.
 */
import { form, GOLD, GOLD_DARK, glint, pen } from '../art/forms';
import { eachOf, effect, many, once, out, round, share, sized } from '../rigs/effects/kit';
import { halo, puff, star } from '../rigs/effects/shapes';
import type { Figure } from '../rigs/figure';
import { darker, lighter, line, shade, shine, solid } from '../rigs/ink';
import { pulse, wave } from '../rigs/moments';

/** By quality: the colour, and the pattern on the belly. */
const looks: Record<number, [color: string, pattern: string]> = {
  3: ['#7fb98a', 'M-26 -50 q12 -20 26 -4 q14 16 28 -6 M-14 -30 q10 10 24 2'],
  4: ['#a58bd2', 'M-24 -44 q0 -16 14 -16 q12 0 10 12 q-2 8 -10 6 M6 -34 q18 8 22 -12'],
  5: ['#f0bb4e', 'M-30 -52 L-15 -36 L0 -52 L15 -36 L30 -52 M-26 -32 L-13 -18 L0 -32 L13 -18 L26 -32'],
  6: ['#4d5a8a', 'M-26 -54 L-6 -38 L14 -56 L30 -34 M-20 -26 L-6 -38 M14 -56 L18 -24'],
};

/**
 * Starts at the foot and runs up to the neck at y -141, so turning it around 0, 0 makes the gourd
 * rock on its foot.
 */
const BELLY =
  'M0 0 C38 0 58 -20 58 -46 C58 -70 38 -80 22 -90 C32 -96 35 -104 35 -114 C35 -128 24 -138 14 -141 H-14 C-24 -138 -35 -128 -35 -114 C-35 -104 -32 -96 -22 -90 C-38 -80 -58 -70 -58 -46 C-58 -20 -38 0 0 0 Z';

/** The gourd without its stopper, with its foot at 0, 0. */
function belly(quality: number): string {
  // Only qualities 3 to 6 have a look. Any other number fails here, because there is nothing to
  // unpack.
  const [color, pattern] = looks[quality];
  // The band, its ribbon and the gold disc lie over the waist, so they follow the body. Qualities
  // 5 and 6 get one more glint.
  return [
    solid(
      BELLY,
      color,
      shade('M16 -145 C44 -112 12 -98 26 -88 C62 -64 44 -6 -22 2 H74 V-145 Z', 0.16) +
        line(pattern, lighter(color, 0.55), 5) +
        shine(
          'M-46 -48 C-46 -66 -32 -74 -23 -78 L-16 -70 C-28 -63 -34 -56 -35 -44 Z M-24 -116 C-23 -126 -15 -132 -8 -133 L-6 -126 C-12 -124 -16 -120 -17 -112 Z',
          0.7,
        ),
      4,
    ),
    solid('M-25 -96 Q0 -85 25 -96 L26 -85 Q0 -74 -26 -85 Z', '#c9483a', '', 3),
    solid('M6 -83 L22 -66 L12 -66 L5 -58 L-2 -80 Z', '#dc5f4c', '', 2.6),
    form('M-8 -84 A8 8 0 1 1 8 -84 A8 8 0 1 1 -8 -84 Z', GOLD),
    solid('M-17 -148 H17 Q20 -142 17 -137 H-17 Q-20 -142 -17 -148 Z', darker(color, 0.2), '', 3),
    quality > 4 ? glint('M-50 -30 Q-47 -18 -38 -12', 4) : '',
  ].join('');
}

/**
 * Sits on the neck in the belly's coordinates. Its stem ends at y -186, and at the icon's scale of
 * 0.46 that is about 85.6 above the foot at 86, so it just fits into the 88.
 */
const stopper =
  form('M-11 -147 H11 L8 -166 H-8 Z', '#b98a54', 'M2 -166 H12 V-146 H2 Z') +
  pen('M0 -166 C-2 -178 8 -180 12 -186', GOLD_DARK, 4);

/** The whole gourd for an icon of 88 by 88. */
export const gourdIcon = (quality: number): string =>
  `<g transform="translate(44 86) scale(0.46)">${belly(quality)}${stopper}</g>`;

/**
 * The puffs spread around index 2, the middle one of five, so another count needs another middle
 * in the clip.
 */
const [SPARKS, PUFFS] = [8, 5];
/**
 * The distance from the foot to the stopper's own turning point, which its layer gives as y -147.
 */
const NECK = 147;

/** Keeps the stopper on the gourd when it tilts. */
const leaning = (turn: number) => {
  // The belly turns around the foot but the stopper around the neck, so the stopper must also move
  // along the arc of the neck. At 12 degrees that is about 30.6 sideways and 3.2 down.
  const angle = (turn * Math.PI) / 180;
  return { x: NECK * Math.sin(angle), y: NECK * (1 - Math.cos(angle)), turn };
};

/** The animations of a gourd: it sucks a soul in (1), trembles (2), bursts open again (3) or keeps the soul (4). */
export const soulGourd = (quality: number) => (): Figure =>
  effect(
    [
      { name: 'light', y: -76, svg: halo(lighter(looks[quality][0], 0.4), 120, 0, -76) },
      { name: 'stopper', y: -147, svg: stopper, steady: true },
      { name: 'belly', svg: belly(quality), steady: true },
      ...many(PUFFS, (i) => ({
        name: `puff${i}`,
        y: -150,
        svg: `<g transform="translate(0 -150)">${puff('#f4f1ff', '#cfc7e6')}</g>`,
      })),
      ...many(SPARKS, (i) => ({
        name: `spark${i}`,
        y: -76,
        svg: `<g transform="translate(0 -76)">${star(i % 2 ? '#fff6cf' : '#ffe08a', 17)}</g>`,
      })),
    ],
    {
      a_1: once(1.7, (time) => {
        // Rises from 0 to 1 between 0.2 and 0.45 seconds, holds, and falls back between 1.25 and
        // 1.4. The product of both ramps lets one number drive the light, the stopper and the
        // tilt.
        const isOpen = share(time, 0.2, 0.45) * (1 - share(time, 1.25, 1.4));
        // The swallow starts while the gourd is still open and overlaps the start of its closing.
        const gulp = pulse(time, 1, 1.3);
        return {
          light: sized(0.6 + 0.5 * isOpen, { alpha: 0.9 * isOpen }),
          stopper: { x: 46 * isOpen, y: -34 * isOpen, turn: 70 * isOpen, alpha: 1 },
          belly: { turn: -9 * isOpen + 2 * isOpen * wave(time * 3), wide: 1 + 0.14 * gulp, high: 1 - 0.08 * gulp },
        };
      }),
      a_2: once(0.6, (time) => {
        // At 32 radians a second this gives about three swings in the clip, and the pulse limits
        // their strength over its length.
        const shake = 12 * Math.sin(time * 32) * pulse(time, 0, 0.6);
        return { stopper: { ...leaning(shake), alpha: 1 }, belly: { turn: shake, alpha: 1 } };
      }),
      a_3: once(0.8, (time) => {
        const t = share(time, 0.12, 0.7);
        // The stopper has faded out by 0.72 seconds, before the clip ends, so the gourd is left
        // open. The puffs end between 88 to the left and 88 to the right, and those with odd
        // numbers stay 16 higher.
        return {
          stopper: { x: 60 * t, y: -190 * out(t), turn: 300 * t, alpha: 1 - share(time, 0.5, 0.72) },
          belly: { wide: 1 + 0.16 * pulse(time, 0, 0.3), turn: 8 * pulse(time, 0.1, 0.8), alpha: 1 },
          ...eachOf('puff', PUFFS, (i) =>
            sized(0.4 + 0.9 * out(t), {
              x: (i - 2) * 44 * out(t),
              y: -80 * out(t) - 16 * (i % 2),
              alpha: 0.9 * pulse(time, 0.08, 0.8),
            }),
          ),
        };
      }),
      a_4: once(0.9, (time) => {
        const t = share(time, 0.1, 0.7);
        // The stopper starts 18 above its seat and drops into place within 0.14 seconds, before
        // most of the burst of light.
        return {
          light: sized(0.5 + 0.9 * out(t), { alpha: pulse(time, 0, 0.9) }),
          stopper: { y: -18 * (1 - share(time, 0, 0.14)), alpha: 1 },
          belly: sized(1 + 0.1 * pulse(time, 0.1, 0.5), { alpha: 1 }),
          ...eachOf('spark', SPARKS, (i) => {
            // Eight sparks stand 45 degrees apart. The extra 0.3 turns the ring a little, so that
            // none flies exactly sideways or straight up.
            const angle = (i / SPARKS) * Math.PI * 2 + 0.3;
            return sized(1.3 - 0.7 * t, {
              x: Math.cos(angle) * 118 * out(t),
              y: Math.sin(angle) * 110 * out(t),
              turn: 120 * t,
              alpha: pulse(time, 0.08, 0.85),
            });
          }),
        };
      }),
    },
    { paper: [-150, -220, 300, 260] },
  );

/** The light behind the gourd, with a clip for each quality, starting with `a_1`. */
export const gourdLight = (): Figure =>
  effect(
    Object.entries(looks).map(([quality, [color]]) => ({
      name: `light${quality}`,
      svg: halo(lighter(color, 0.3), 170),
    })),
    Object.fromEntries(
      Object.keys(looks).map((quality, i) => [
        `a_${i + 1}`,
        round(2, (turn) => ({
          [`light${quality}`]: sized(0.95 + 0.06 * wave(turn), { alpha: 0.75 + 0.2 * wave(turn) }),
        })),
      ]),
    ),
    { paper: [-180, -180, 360, 360] },
  );

/** A whirl of light that pulls everything to its centre. */
export const absorbing = (): Figure =>
  effect(
    [
      { name: 'core', svg: halo('#d9c8ff', 110) },
      ...many(10, (i) => ({ name: `mote${i}`, svg: i % 2 ? star('#f2ecff', 18) : halo('#b9e6ff', 20) })),
    ],
    {
      a_1: once(1.1, (time) => ({
        core: sized(1 - 0.5 * share(time, 0.5, 1.1), { alpha: 0.85 * pulse(time, 0, 1.1) }),
        ...eachOf('mote', 10, (i) => {
          // Each mote starts 0.04 seconds after the one before and takes slightly longer. The
          // first runs from 0 to 0.55 and the last from 0.36 to 1, inside the clip of 1.1.
          const t = share(time, 0.04 * i, 0.55 + 0.05 * i);
          // Ten steps of 0.63 make nearly a full circle, and each mote turns by another 3.4
          // radians on its way in.
          const angle = i * 0.63 + 3.4 * t;
          // The fade follows the mote's own progress and not the clip time, so late motes are not
          // cut short.
          return sized(1 - 0.6 * t, {
            x: Math.cos(angle) * 210 * (1 - out(t)),
            y: Math.sin(angle) * 190 * (1 - out(t)),
            alpha: pulse(t, 0, 1),
          });
        }),
      })),
    },
    { paper: [-240, -220, 480, 440] },
  );
