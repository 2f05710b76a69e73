/*
 * Builds the animated shells of the hunt in three colours, and the sparkles for the best ones.
 * Calling shell with two colours returns a function that makes the figure later, so the exported
 * table holds only makers. A figure is a list of named parts plus animations that turn a time into
 * changes by part name, so the names in both must agree. Opening ends with the lid fully up, which
 * is where closing begins.
 */
import { circle } from '../art/draw';
import { eachOf, effect, round as loop, many, once, out, share, sized } from '../rigs/effects/kit';
import { halo, star } from '../rigs/effects/shapes';
import type { Figure } from '../rigs/figure';
import { darker, lighter, line, shade, shine, solid } from '../rigs/ink';
import { pulse, wave } from '../rigs/moments';

/**
 * Used for the parts as well as for their movement, so there is a drawn spark for each moved one.
 */
const SPARKS = 5;
/**
 * Upper ends of the ribs on the lid. They start at 0.28 of this x and end lower the further out
 * they are: 8 ends at about -87, 40 at about -76, which follows the curved rim.
 */
const FAN = [-40, -24, -8, 8, 24, 40];

/** A large shell on the sea floor, which opens and closes. */
const shell = (color: string, light: string) => (): Figure => {
  const dark = darker(color, 0.35);
  // The lid in its closed place. Its lower edge dips behind the lower half, which is listed after
  // it.
  const upper = solid(
    'M-54 -30 C-66 -62 -50 -74 -44 -76 C-40 -90 -26 -94 -18 -92 C-10 -100 10 -100 18 -92 C26 -94 40 -90 44 -76 C50 -74 66 -62 54 -30 Q0 -14 -54 -30 Z',
    color,
    shade('M24 -110 H80 V0 H12 C34 -30 36 -70 24 -110 Z', 0.13) +
      shine('M-44 -66 C-38 -80 -24 -86 -10 -88 L-12 -78 C-24 -76 -34 -70 -38 -60 Z', 0.5) +
      line(FAN.map((x) => `M${x * 0.28} -24 Q${x * 0.8} -50 ${x} ${-90 + Math.abs(x) * 0.36}`).join(' '), dark, 3),
    3.4,
  );
  const lower = solid(
    'M-56 -32 Q0 -12 56 -32 C56 -10 32 0 0 0 C-32 0 -56 -10 -56 -32 Z',
    lighter(color, 0.16),
    shade('M16 -40 H70 V10 H-10 C22 2 26 -16 16 -40 Z', 0.14) + line('M-44 -18 Q0 0 44 -18', dark, 2.6),
    3.4,
  );
  // Lies within the outline of the closed lid, so the pearl only comes into view once the lid
  // rises.
  const inside =
    solid(
      'M-50 -34 C-44 -70 44 -70 50 -34 Q0 -14 -50 -34 Z',
      '#7a3f5c',
      shine('M-40 -40 Q0 -66 40 -40 Q0 -52 -40 -40 Z', 0.25),
    ) +
    circle(0, -42, 13, { fill: '#fffaf0' }) +
    circle(-4, -46, 4, { fill: '#ffffff' });
  // Maps 0 for closed to 1 for open. Fully open, the lid is 38 higher, squeezed to 0.76 of its
  // height and 1.04 wide, which looks like tilting back. At 0 it stays exactly as drawn.
  const lid = (open: number, more = {}) => ({ y: -38 * open, high: 1 - 0.24 * open, wide: 1 + 0.04 * open, ...more });
  // Sparks fly out from (0, -50) into a fan. They end 30 apart, from -60 to 60; even ones rise by
  // 76 to -126 and odd ones by 56 to -106. The same window drives their fading, so they vanish as
  // they arrive.
  const sparks = (time: number, from: number, lasts: number) =>
    eachOf('spark', SPARKS, (i) => ({
      x: (i - 2) * 30 * out(share(time, from, from + lasts)),
      y: -50 - (i % 2 ? 56 : 76) * out(share(time, from, from + lasts)),
      turn: 90 * time,
      alpha: pulse(time, from, from + lasts),
    }));
  // Parts are listed from back to front: the inside has to come before the lid that hides it, and
  // the lower half after the lid.
  return effect(
    [
      { name: 'glow', svg: halo(light, 88, 0, -48), y: -48 },
      { name: 'inside', svg: inside, steady: true },
      { name: 'lid', svg: upper, steady: true },
      { name: 'lower', svg: lower, steady: true },
      ...many(SPARKS, (i) => ({ name: `spark${i}`, svg: star(i % 2 ? '#fffdf2' : light, 13) })),
    ],
    {
      // The shell closes.
      a_1: once(
        0.5,
        (time) => {
          // Runs from 1 to 0 within the first 0.22 seconds. The event is set for the moment the
          // lid is shut, and around it the whole shell is squashed by up to a tenth, as if from
          // the impact.
          const open = 1 - out(share(time, 0, 0.22));
          return {
            lid: lid(open),
            glow: sized(open, { alpha: open }),
            all: { high: 1 - 0.1 * pulse(time, 0.2, 0.45) },
          };
        },
        [[0.22, 'e_gj']],
      ),
      a_2: loop(2.6, (turn) => ({ lid: lid(0.05 + 0.05 * wave(turn)), all: { high: 1 + 0.012 * wave(turn) } })),
      a_3: once(
        0.8,
        (time) => {
          // The shell shakes until 0.26 and the lid moves from 0.24 to 0.44, so the two barely
          // overlap. The event at 0.4 comes just before the lid is fully up. Sparks start at 0.3
          // and last until the animation ends at 0.8.
          const open = out(share(time, 0.24, 0.44));
          const shake = pulse(time, 0, 0.26);
          return {
            all: { turn: 7 * shake * wave(time * 9), high: 1 - 0.08 * shake },
            lid: lid(open),
            glow: sized(0.5 + 0.7 * open, { alpha: open }),
            ...sparks(time, 0.3, 0.5),
          };
        },
        [[0.4, 'e_gj']],
      ),
    },
    { paper: [-110, -170, 220, 212], fine: 1.4 },
  );
};

/** Sparkles around the best shells. */
const twinkle = (): Figure =>
  effect(
    many(4, (i) => ({ name: `spark${i}`, svg: star(i % 2 ? '#ffffff' : '#ffe28a', 15) })),
    {
      a_1: loop(2.4, (turn) =>
        eachOf('spark', 4, (i) => {
          // Shifts each star by a quarter of the loop, or 0.6 seconds, and wraps around: at turn
          // 0.5 the last star is at 1.25, hence 0.25. A star shows during the first 0.7 of its own
          // loop and rests afterwards.
          const t = (turn + i / 4) % 1;
          return sized(0.4 + 0.8 * pulse(t, 0, 0.7), {
            x: [-52, 44, -30, 58][i],
            y: [-66, -84, -18, -30][i],
            alpha: pulse(t, 0, 0.7),
          });
        }),
      ),
    },
    { paper: [-90, -120, 180, 140] },
  );

/** By the names used in the game. */
export const huntShells = {
  sp_ui_longgongtanbao_1: shell('#6fa9d8', '#bfe8ff'),
  sp_ui_longgongtanbao_2: shell('#a884d6', '#e4c6ff'),
  sp_ui_longgongtanbao_3: shell('#f0b64a', '#ffe79a'),
  sp_ui_longgongtanbao_star: twinkle,
};
