/*
 * Builds the moving effects of the mine from small SVG parts and a function of time that places
 * them. Three effects run once, and their loose pieces all get their paths from flung(). The
 * effect around the rocket rider repeats every 0.16 seconds, with sine waves over a full turn so
 * that its end meets its start. In each effect the names in the list of parts must match the keys
 * that the time function returns.
 */
import { circle, path } from '../art/draw';
import { eachOf, effect, many, once, out, round, share, sized } from '../rigs/effects/kit';
import { halo, puff, ring, star } from '../rigs/effects/shapes';
import type { Figure } from '../rigs/figure';

/**
 * The paper is a square from -110 to 110 on both axes, which puts 0, 0, the point where flung()
 * starts its pieces, in the middle.
 */
const small = { fine: 0.8, paper: [-110, -110, 220, 220] } as const;

/**
 * Throws the pieces outwards from 0, 0 without any random numbers, so an effect looks the same
 * each time it plays. The name and count must repeat those of the parts, as with 'puff' and 9 for
 * puff0 to puff8. A positive fall pulls the pieces down, as for the chips; a negative one lets
 * them rise, as for the smoke.
 */
const flung = (name: string, count: number, time: number, seconds: number, far: number, fall: number) =>
  eachOf(name, count, (i) => {
    // A step of 2.399 radians, about 137.5 degrees, spreads any number of pieces evenly without
    // visible rows; 6.283 is a full turn.
    const [angle, done] = [(i * 2.399) % 6.283, share(time, 0, seconds)];
    // Each piece gets its own reach, between 0.65 and about 1.06 of far. Piece 0 gets 0.65, and
    // piece 1 gets 0.65 + 7 / 22, about 0.97.
    const way = out(done) * far * (0.65 + ((i * 37) % 10) / 22);
    // The fall grows with the square of the progress, like a drop under gravity. Pieces shrink
    // from 1.15 to 0.4 of their size, odd and even ones spin in opposite directions, and they
    // begin to fade after 60 percent of the time.
    return {
      x: Math.cos(angle) * way,
      y: Math.sin(angle) * way + fall * done * done,
      turn: 260 * done * (i % 2 ? 1 : -1),
      ...sized(1.15 - 0.75 * done),
      alpha: 1 - share(done, 0.6, 1),
    };
  });

/** A cloud that bursts. */
const burst = (): Figure =>
  effect(
    [
      { name: 'light', svg: halo('#fff6c8', 70) },
      ...many(9, (i) => ({ name: `puff${i}`, svg: puff('#ffffff', '#cfe0ec') })),
    ],
    {
      a_1: once(0.8, (time) => ({
        light: { ...sized(0.5 + out(time / 0.3)), alpha: 1 - share(time, 0.1, 0.5) },
        ...flung('puff', 9, time, 0.8, 72, 10),
      })),
    },
    small,
  );

/** Chips of white stone. */
const chips = (): Figure =>
  effect(
    [
      { name: 'flash', svg: star('#fffbe2', 60) },
      ...many(10, (i) => ({
        name: `chip${i}`,
        svg: path('M-13 6 L-6 -11 L10 -9 L14 5 L1 12 Z', {
          fill: ['#f3f6fa', '#cdd7e4', '#f2d27a'][i % 3],
          stroke: '#63718a',
          strokeWidth: 3,
        }),
      })),
    ],
    {
      a_1: once(0.6, (time) => ({
        flash: { ...sized(0.4 + 1.1 * out(time / 0.12)), turn: 90 * time, alpha: 1 - share(time, 0.08, 0.2) },
        ...flung('chip', 10, time, 0.6, 82, 110),
      })),
    },
    small,
  );

/** The explosion of a bomb, five cells wide. */
const boom = (): Figure =>
  effect(
    [
      { name: 'ring', svg: ring('#fff3b0', 150, 16) },
      { name: 'ball', svg: halo('#ffb84a', 170) + circle(0, 0, 80, { fill: '#fff4c2', opacity: 0.9 }) },
      ...many(14, (i) => ({ name: `smoke${i}`, svg: puff(i % 2 ? '#fff2dc' : '#ffd08a', '#e8a867') })),
    ],
    {
      a_1: once(1, (time) => ({
        ring: { ...sized(0.2 + 1.2 * out(time / 0.4)), alpha: 1 - share(time, 0.2, 0.5) },
        ball: { ...sized(0.3 + 0.9 * out(time / 0.2)), alpha: 1 - share(time, 0.2, 0.55) },
        ...flung('smoke', 14, time, 1, 190, -30),
      })),
    },
    { fine: 0.7, paper: [-220, -220, 440, 440] },
  );

/** Fire and wind around a player who rides a rocket. His feet are at 0, 0. */
const rush = (): Figure =>
  effect(
    [
      {
        name: 'wind',
        svg: path(
          'M0 -190 C70 -150 104 -60 110 70 C84 0 60 -50 0 -120 C-60 -50 -84 0 -110 70 C-104 -60 -70 -150 0 -190 Z',
          {
            fill: '#ffffff',
            opacity: 0.75,
          },
        ),
        steady: true,
      },
      {
        name: 'fire',
        svg:
          path('M-34 -6 C-46 50 -18 80 0 150 C18 80 46 50 34 -6 Z', { fill: '#ff9a3a' }) +
          path('M-18 -4 C-24 34 -8 54 0 96 C8 54 24 34 18 -4 Z', { fill: '#fff0a4' }),
        steady: true,
      },
    ],
    {
      a_1: round(0.16, (turn) => ({
        fire: { high: 0.9 + 0.25 * Math.sin(turn * 6.28), wide: 1 + 0.1 * Math.cos(turn * 6.28) },
        wind: { high: 1 + 0.04 * Math.sin(turn * 6.28), alpha: 0.85 },
      })),
    },
    { fine: 0.8, paper: [-200, -200, 400, 400] },
  );

/**
 * Holds functions and not finished figures, so an effect is built only when its entry is called.
 */
export const mineRigs: Record<string, () => Figure> = {
  sp_mine_burst: burst,
  sp_mine_chips: chips,
  sp_mine_boom: boom,
  sp_mine_rush: rush,
};
