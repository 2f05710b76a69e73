/*
 * Defines the animated figures of the miner game. Each entry is a function that builds a figure
 * from a list of drawn parts and a set of named animations; an animation returns, for a moment in
 * time, the poses of parts by their names. Loops get a turn that runs through the cycle, one-time
 * animations get the time elapsed. art.ts calls the same functions to draw still figures for the
 * banner, and figures.ts exports their names.
 */
import { circle, oval, path, stroke } from '../art/draw';
import { eachOf, effect, many, once, out, round, share, sized } from '../rigs/effects/kit';
import { halo, rays, star } from '../rigs/effects/shapes';
import type { Figure } from '../rigs/figure';
import { wave } from '../rigs/moments';

const INK = '#173a52';
const edge = { stroke: INK, strokeWidth: 4, strokeLinejoin: 'round' } as const;
/**
 * The paper is a square from -90 to 90 around the origin, so parts are drawn around (0, 0) and
 * have to fit in there, movement included.
 */
const small = { fine: 1, paper: [-90, -90, 180, 180] } as const;
/**
 * x is the centre of the left eye and gap the distance to the right one: eyes(-4, -6, 20) puts
 * them at -4 and 16. The pupils sit 1 to the right and 1 down, which gives the figures their look
 * to the right. As part of the body's drawing, the eyes move with it.
 */
const eyes = (x: number, y: number, gap: number): string =>
  [x, x + gap]
    .map(
      (at) =>
        oval(at, y, 5, 7, { fill: '#fff', ...edge, strokeWidth: 2.5 }) + circle(at + 1, y + 1, 2.6, { fill: INK }),
    )
    .join('');

/**
 * The keys in a pose must equal the names of the parts. Parts listed first lie behind, which is
 * why arms, spikes and tail come before the bodies. In the jellyfish the bell gets wider as it
 * gets lower, so it seems to pump.
 */
export const minerRigs: Record<string, () => Figure> = {
  /** A golden jellyfish. */
  sp_ui_shuimu: () =>
    effect(
      [
        {
          name: 'arms',
          svg: stroke('M-24 8 Q-34 26 -22 46 M-8 12 Q-16 32 -4 48 M10 12 Q2 32 14 48 M26 8 Q16 28 28 44', '#f0a83a', 7),
          steady: true,
        },
        {
          name: 'bell',
          svg:
            path(
              'M-46 14 C-50 -30 -26 -48 0 -48 C26 -48 50 -30 46 14 C34 20 26 10 16 16 C8 20 -4 20 -12 16 C-22 10 -34 20 -46 14 Z',
              { fill: '#ffd45e', ...edge },
            ) +
            path('M-30 -18 C-24 -34 -10 -38 0 -38', {
              stroke: '#fff7d0',
              strokeWidth: 7,
              fill: 'none',
              strokeLinecap: 'round',
            }) +
            eyes(-4, -6, 20),
          steady: true,
        },
      ],
      {
        a_1: round(1.4, (turn) => ({
          bell: { wide: 1 + 0.05 * wave(turn), high: 1 - 0.06 * wave(turn) },
          arms: { high: 1 + 0.14 * wave(turn, 0.2) },
        })),
      },
      small,
    ),
  /** A sea urchin full of powder. */
  sp_ui_haidanzhadan: () =>
    effect(
      [
        { name: 'spikes', svg: rays('#5a2f6a', 16, 18, 42, 5), steady: true },
        {
          name: 'body',
          svg:
            circle(0, 0, 26, { fill: '#8a4f9c', ...edge }) +
            eyes(-7, -4, 16) +
            stroke('M-8 10 Q0 5 9 10', INK, 3.5) +
            circle(0, -28, 5, { fill: '#ff7a4a' }),
          steady: true,
        },
      ],
      { a_1: round(1.2, (turn) => ({ spikes: { turn: 10 * wave(turn) }, body: sized(1 + 0.05 * wave(turn)) })) },
      small,
    ),
  /** A tadpole that hurries to the right. */
  sp_ui_kedou: () =>
    effect(
      [
        {
          name: 'tail',
          svg: path('M0 -5 C-20 -14 -34 8 -48 -4 C-36 16 -18 12 0 6 Z', { fill: '#5fb4a8', ...edge }),
          x: -4,
          steady: true,
        },
        { name: 'body', svg: oval(14, 0, 23, 17, { fill: '#7fd0c0', ...edge }) + eyes(18, -4, 12), steady: true },
      ],
      {
        a_1: round(0.4, (turn) => ({
          tail: { high: 1 + 0.4 * wave(turn), turn: 9 * wave(turn, 0.2) },
          body: { y: 2 * wave(turn) },
        })),
      },
      small,
    ),
  sp_hdmz_sparkle: () =>
    effect(
      many(3, (i) => ({ name: `star${i}`, svg: star('#ffffff', 12) })),
      {
        a_1: round(1.5, (turn) =>
          eachOf('star', 3, (i) => {
            // The stars run a third of a cycle apart. At turn 0 they stand at 0, 1/3 and 2/3,
            // which gives the sizes 0, 0.87 and 0.87.
            const at = (turn + i / 3) % 1;
            // Half a sine wave is 0 at both ends, so the jump from 1 back to 0 happens while the
            // star has no size and cannot be seen.
            return sized(Math.sin(at * Math.PI), {
              x: [-14, 12, 2][i],
              y: [-10, -4, 14][i],
              alpha: Math.sin(at * Math.PI),
            });
          }),
        ),
      },
      small,
    ),
  /** A fish basket that swallows the treasure. */
  sp_hdmz_basket: () =>
    effect(
      [
        {
          name: 'basket',
          svg:
            path('M-44 -30 H44 L34 34 H-34 Z', { fill: '#d9a05a', ...edge }) +
            stroke('M-40 -10 H40 M-37 10 H37 M-20 -28 L-16 32 M0 -28 V32 M20 -28 L16 32', '#9a6530', 4) +
            oval(0, -30, 46, 11, { fill: '#f0c27e', ...edge }) +
            oval(0, -30, 34, 6, { fill: '#6e4420' }),
          steady: true,
        },
      ],
      {
        a_1: round(2, (turn) => ({ basket: { turn: 2 * wave(turn) } })),
        a_2: once(0.5, (time) => {
          // Three half swings that die away: wide, tall, wide. At a sixth of the time the sine is
          // 1 and the damping 0.83, so the basket is 1.13 wide and 0.87 high. At 0.5 the damping
          // reaches 0 and the basket is back in its own shape, ready for the loop.
          const bounce = Math.sin(Math.min(1, time / 0.5) * Math.PI * 3) * (1 - time / 0.5);
          return { basket: { wide: 1 + 0.16 * bounce, high: 1 - 0.16 * bounce } };
        }),
      },
      small,
    ),
  /** Explosion: of an urchin, and of a firecracker. */
  sp_ui_haidimizang_bz: () => {
    // Seven bubbles fly off 0.9 radians apart, the last at 5.4, which nearly fills the circle of
    // 6.28. The term -50 * time lets them drift up by 30 until the end, while their size grows
    // from 0.6 to 1.2. Light, rays and bubbles fade one after another, the bubbles last.
    const burst = once(0.6, (time) => ({
      light: sized(0.3 + 1.1 * out(time / 0.25), { alpha: 1 - share(time, 0.2, 0.6) }),
      rays: sized(0.3 + 1.2 * out(time / 0.3), { turn: 40 * time, alpha: 1 - share(time, 0.15, 0.5) }),
      ...eachOf('bubble', 7, (i) => ({
        x: Math.cos(i * 0.9) * 150 * out(time / 0.6),
        y: Math.sin(i * 0.9) * 150 * out(time / 0.6) - 50 * time,
        ...sized(0.6 + time),
        alpha: 1 - share(time, 0.3, 0.6),
      })),
    }));
    // The prefix and the count of the bubbles must agree with the poses above. The paper is larger
    // than for the other figures because the burst flies 150 from the centre.
    return effect(
      [
        { name: 'rays', svg: rays('#ffd98a', 14, 20, 150, 12) },
        { name: 'light', svg: halo('#ff9a4a', 130) },
        ...many(7, (i) => ({
          name: `bubble${i}`,
          svg: circle(0, 0, 12, { fill: '#bfeaff', opacity: 0.8, stroke: '#fff', strokeWidth: 3 }),
        })),
      ],
      { a_1: burst, a_2: burst },
      { fine: 0.8, paper: [-170, -170, 340, 340] },
    );
  },
};
