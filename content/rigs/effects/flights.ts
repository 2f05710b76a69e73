/*
 * Builds looping effects for things in flight or on the way: a missile, a ray and a footprint.
 * Shapes that must keep showing are marked `steady`, while the motes are not and appear through
 * the pose. All clips are made with `round`, so a pose gets its place in the loop from 0 to 1 and
 * should look the same at both ends. The motes manage this by wrapping their own progress, each
 * with a different head start.
 */
import type { Figure } from '../figure';
import { pulse, wave } from '../moments';
import type { Colors } from './flashes';
import { eachOf, effect, many, round, sized } from './kit';
import { halo, petal, star } from './shapes';

/**
 * Serves as the number of motes and as the divisor of their head starts, which keeps them evenly
 * spaced in time when it changes.
 */
const MOTES = 6;
/** The width of a ray in px. The game stretches it to the distance between two fighters. */
const RAY = 320;

/**
 * Draws a flame with a round head at x 20 and a tip at `-far`; the lower and upper edge mirror
 * each other. Only the tip moves with `far`, since the curve points up to -80 are fixed. Both
 * calls stay beyond that, with 122 and 84.
 */
const flame = (color: string, far: number, half: number): string =>
  `<path d="M20 0 C20 ${half} -10 ${half} -34 ${half * 0.72} C-60 ${half * 0.5} -80 ${half * 0.6} ${-far} 0 C-80 ${-half * 0.6} -60 ${-half * 0.5} -34 ${-half * 0.72} C-10 ${-half} 20 ${-half} 20 0 Z" fill="${color}"/>`;

/** A ball of energy that flies to the right, with a tail. */
export const missile = ({ light, rim, spark }: Colors): Figure =>
  effect(
    [
      { name: 'glow', svg: halo(light, 62), steady: true },
      ...many(MOTES, (i) => ({ name: `mote${i}`, svg: star(i % 2 ? rim : spark, 13) })),
      { name: 'tail', svg: flame(rim, 122, 27), steady: true },
      { name: 'core', svg: flame(light, 84, 18), steady: true },
      { name: 'heart', svg: halo('#ffffff', 17), steady: true },
    ],
    {
      a_1: round(0.4, (turn) => ({
        glow: sized(1 + 0.08 * wave(turn), { alpha: 0.75 }),
        tail: { wide: 1 + 0.12 * wave(turn), high: 1 - 0.07 * wave(turn, 0.1) },
        core: { wide: 1 + 0.14 * wave(turn, 0.4), high: 1 + 0.06 * wave(turn, 0.2) },
        heart: sized(1 + 0.1 * wave(turn, 0.5)),
        ...eachOf('mote', MOTES, (i) => {
          // With six motes in a loop of 0.4 s, a new one leaves the core about every 0.07 s.
          const t = (turn + i / MOTES) % 1;
          // Motes trail from -20 to -145 and spread as they go: the factor `0.6 + t` takes the
          // second one from about 11 px off the axis to about 29, at half its first size.
          return sized(1 - 0.5 * t, {
            x: -20 - 125 * t,
            y: 24 * Math.sin(i * 2.3) * (0.6 + t),
            turn: 90 * t,
            alpha: pulse(t, 0, 1),
          });
        }),
      })),
    },
    { paper: [-140, -80, 240, 160] },
  );

/** A ray of energy from the origin to the right. */
export const ray = ({ light, rim, spark }: Colors): Figure => {
  // Draws a bar with rounded ends, from 0 to `RAY`. Because it begins at the origin, stretching it
  // in width moves only the far end.
  const stream = (color: string, half: number): string =>
    `<path d="M0 0 Q6 ${-half} 34 ${-half} H${RAY - 22} Q${RAY} ${-half} ${RAY} 0 Q${RAY} ${half} ${RAY - 22} ${half} H34 Q6 ${half} 0 0 Z" fill="${color}"/>`;
  // Three bars of falling thickness lie on top of each other, so their order in the list matters:
  // the white one has to come last to be seen. The glow at the far end has both its joint and its
  // drawing at `RAY`, so it pulses around that end and not around the origin.
  return effect(
    [
      { name: 'rim', svg: stream(rim, 19), steady: true },
      { name: 'light', svg: stream(light, 12), steady: true },
      { name: 'white', svg: stream('#ffffff', 5), steady: true },
      { name: 'start', svg: halo(light, 44), steady: true },
      { name: 'end', x: RAY, svg: halo(light, 56, RAY), steady: true },
      ...many(MOTES, (i) => ({ name: `mote${i}`, svg: star(spark, 12) })),
    ],
    {
      a_1: round(0.5, (turn) => ({
        rim: { high: 1 + 0.16 * wave(turn * 2) },
        light: { high: 1 + 0.2 * wave(turn * 2, 0.3) },
        white: { high: 1 + 0.3 * wave(turn * 2, 0.6) },
        start: sized(1 + 0.1 * wave(turn)),
        end: sized(1 + 0.14 * wave(turn * 2, 0.2)),
        ...eachOf('mote', MOTES, (i) => {
          // Progress along the whole ray, with a sixth of the loop between neighbours.
          const t = (turn + i / MOTES) % 1;
          // The `t * 4` inside the sine makes each mote weave by up to 22 px while it travels, and
          // `i * 2.1` starts each at another point of that wave.
          return { x: RAY * t, y: 22 * Math.sin(i * 2.1 + t * 4), turn: 120 * t, alpha: pulse(t, 0, 1) };
        }),
      })),
    },
    { paper: [-60, -70, RAY + 130, 140] },
  );
};

/** A footprint: a lotus that opens flat on the ground. */
export const footprint = (color: string): Figure =>
  effect(
    [
      {
        name: 'flower',
        steady: true,
        svg: `<g transform="scale(1 .42)">${[0, 1, 2, 3, 4, 5, 6, 7]
          .map((i) => `<g transform="rotate(${i * 45}) translate(0 -25) scale(1.25)">${petal(color)}</g>`)
          .join('')}${halo('#ffe08a', 15)}</g>`,
      },
    ],
    { a_1: round(1, (turn) => ({ flower: sized(1 + 0.03 * wave(turn)) })) },
    { paper: [-70, -40, 140, 80] },
  );
