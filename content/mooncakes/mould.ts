/*
 * Builds two animated figures from SVG strings that are joined once when the module loads. Both
 * figures list the shared puffs first and their own parts after them, and both have a state a_1
 * made with round and a state a_2 made with once over LASTS seconds. The a_2 callbacks turn a time
 * in seconds into offsets per layer, keyed by layer name, and spread the result of blown into the
 * same object. DOWN and UP tie the puffs to the moments of contact and opening.
 */
import { brushed, oval } from '../art/draw';
import { eachOf, effect, many, once, out, round, share, sized } from '../rigs/effects/kit';
import { puff } from '../rigs/effects/shapes';
import type { Figure } from '../rigs/figure';
import { darker, round as disc, line, shade, shine, solid } from '../rigs/ink';
import { pulse, wave } from '../rigs/moments';

const WOOD = '#c08a50';
const PUFFS = 6;

/** In seconds: when the mould touches the dough, when it has left it, and the total duration. */
const [DOWN, UP, LASTS] = [0.34, 0.6, 0.9];

/** A carved mould with a handle. */
const wood =
  solid('M74 -16 H176 Q190 -16 190 0 Q190 16 176 16 H74 Z', WOOD, shade('M70 2 H194 V20 H70 Z', 0.18), 4) +
  solid(
    disc(0, 0, 94, 66),
    WOOD,
    shade('M20 -70 H100 V70 H-30 Q60 30 20 -70 Z', 0.14) + shine('M-80 -6 Q-74 -44 -30 -56 Q-60 -36 -66 -4 Z', 0.4),
    4.5,
  ) +
  oval(0, 0, 66, 44, { fill: darker(WOOD, 0.22), stroke: '#6d4424', strokeWidth: 4 }) +
  line('M-66 0 H66 M0 -44 V44 M-46 -31 L46 31 M46 -31 L-46 31', '#6d4424', 3, { opacity: 0.35 }) +
  brushed('月', 0, 22, 58, { fill: '#f6dfae' });

/** A pot on a fire, with a moving lid. */
const pot =
  solid(
    'M-104 -20 H104 C104 50 66 74 0 74 C-66 74 -104 50 -104 -20 Z',
    '#5f8a8c',
    shade('M30 -24 H110 V80 H-20 C60 60 70 10 30 -24 Z', 0.2) +
      shine('M-88 -8 C-84 30 -66 50 -46 58 C-64 34 -70 14 -70 -8 Z', 0.4),
    4.5,
  ) + solid('M-126 -30 H126 V-12 H-126 Z', '#e9b84c', shade('M-126 -20 H126 V-10 H-126 Z', 0.2), 4);
const lid =
  solid(
    'M-104 -30 C-84 -66 -40 -78 0 -78 C40 -78 84 -66 104 -30 Z',
    '#76a3a4',
    shade('M20 -80 H110 V-28 H60 C60 -56 46 -70 20 -80 Z', 0.18),
    4.5,
  ) + solid('M-14 -76 Q-16 -98 0 -98 Q16 -98 14 -76 Z', '#e9b84c', '', 4);

/**
 * The names run from puff0 to puff5. The function blown addresses the layers by the same prefix
 * and the same PUFFS, so change both together.
 */
const clouds = many(PUFFS, (i) => ({
  name: `puff${i}`,
  y: 30,
  svg: `<g transform="translate(0 30)">${puff('#fdf6e6', '#e3d3b4')}</g>`,
}));
/**
 * Odd puffs drift right and even ones left, each further than the one before: at full travel puff
 * 0 is at x -50 and puff 5 at 180. The rise depends on i % 3, so puffs 0 and 3 stay level while 2
 * and 5 climb by 32.
 */
const blown = (time: number, from: number) =>
  eachOf('puff', PUFFS, (i) => {
    const t = share(time, from, from + 0.45);
    const side = i % 2 ? 1 : -1;
    return sized(0.3 + 0.8 * t, {
      x: side * (50 + 26 * i) * out(t),
      y: -16 * t * (i % 3),
      alpha: 0.9 * pulse(time, from, from + 0.45),
    });
  });

/** Floats above the table, comes down and presses the dough. */
export const mould = (): Figure =>
  effect(
    [...clouds, { name: 'wood', svg: wood, steady: true }],
    {
      a_1: round(3, (turn) => ({ wood: { y: -96 + 6 * wave(turn), turn: -8 + 2 * wave(turn, 0.2), alpha: 1 } })),
      a_2: once(LASTS, (time) => {
        // The first factor brings the mould down until DOWN and the second takes it back from UP
        // on, so the product stays at its peak in between. There y is -96 + 110 = 14 plus a
        // tremble of at most 3. At the end press is 0 again, which restores the pose that a_1
        // sways around.
        const press = out(share(time, 0.12, DOWN)) * (1 - out(share(time, UP, LASTS)));
        return {
          wood: {
            y: -96 - 40 * pulse(time, 0, 0.2) + 110 * press + (time > DOWN && time < UP ? 3 * Math.sin(time * 70) : 0),
            turn: -8 * (1 - press),
            high: 1 - 0.12 * pulse(time, DOWN - 0.04, DOWN + 0.1),
            alpha: 1,
          },
          ...blown(time, DOWN - 0.04),
        };
      }),
    },
    { paper: [-220, -220, 440, 440] },
  );

/** Simmers, boils and shows the result. */
export const kettle = (): Figure =>
  effect(
    [...clouds, { name: 'lid', svg: lid, steady: true }, { name: 'pot', svg: pot, steady: true }],
    {
      a_1: round(2.4, (turn) => ({
        lid: { y: -60 - 3 * Math.max(0, wave(turn * 3)), alpha: 1 },
        pot: { y: -60, alpha: 1 },
      })),
      a_2: once(LASTS, (time) => {
        // Stays 0 until UP, while shake becomes 0 from UP on, so rattling and opening don't
        // overlap. Fully open, the lid is at x 60 and y -150 with alpha 0.4. Math.abs lets the
        // rattling lid hop only upwards, not down into the pot.
        const open = out(share(time, UP, LASTS));
        const shake = time < UP ? Math.sin(time * 60) : 0;
        return {
          pot: { y: -60, turn: 1.5 * shake, alpha: 1 },
          lid: {
            y: -60 - 10 * Math.abs(shake) - 90 * open,
            x: 60 * open,
            turn: 22 * open + 3 * shake,
            alpha: 1 - 0.6 * open,
          },
          ...blown(time, UP - 0.1),
        };
      }),
    },
    { paper: [-220, -220, 440, 440] },
  );
