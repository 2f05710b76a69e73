/*
 * Builds the farm's animated effects: falling seeds and dung, rising light, the board on closed
 * land, sparks over magic plots and steam. An effect lists its named SVG parts and then its
 * motions, which compute the state of those parts from the time or the phase of a loop. The two
 * are tied together by name, so a part such as grain3 must be called the same in both. The
 * exported record maps effect names to functions, and a figure is built when its function is
 * called.
 */
import { type Colors, rise } from '../rigs/effects/flashes';
import { eachOf, effect, many, once, out, round, share, sized } from '../rigs/effects/kit';
import { halo, puff, star } from '../rigs/effects/shapes';
import type { Figure } from '../rigs/figure';
import { round as circle, line, solid } from '../rigs/ink';
import { pulse } from '../rigs/moments';

/**
 * Passed to rise for the growing effect, as GOLD is for the ripe crop.
 */
const GREEN: Colors = { light: '#d9f59a', rim: '#8fcf5a', spark: '#f6ffd0' };
const GOLD: Colors = { light: '#ffe08a', rim: '#f0b43c', spark: '#fff3c4' };
/**
 * Sets how many grains are drawn and how many are moved, so both stay equal. It must be above 1,
 * since the spread divides by FALLING - 1.
 */
const FALLING = 9;
/**
 * The height at which grains land; y grows downwards, so this is below the figure's origin. Light,
 * dust and stars are placed from it too.
 */
const SOIL = 34;

/** Objects fall on the ground and cause dust or sparks. */
const strewn = (grain: (i: number) => string, spark: string) => (): Figure =>
  effect(
    [
      { name: 'light', svg: halo(spark, 76, 0, SOIL) },
      ...many(FALLING, (i) => ({ name: `grain${i}`, svg: grain(i) })),
      ...many(4, (i) => ({ name: `puff${i}`, svg: puff('#d9b48a', '#b98a5c') })),
      ...many(6, (i) => ({ name: `star${i}`, svg: star(spark, 13) })),
    ],
    {
      a_1: once(1.5, (time) => ({
        light: sized(0.5 + out(share(time, 0.4, 1.2)), { alpha: 0.7 * pulse(time, 0.35, 1.5) }),
        ...eachOf('grain', FALLING, (i) => {
          // Grains start 0.05 apart and fall for 0.42 each, so the ninth falls from 0.4 to 0.82.
          // Squaring t in y speeds up the fall from -96 to 34.
          const t = share(time, i * 0.05, 0.42 + i * 0.05);
          // Spreads the landing points evenly from -58 to 58, 14.5 apart. The factor on x below
          // starts at 0.35, so the first grain leaves at about -20 and drifts out to -58.
          const x = -58 + (i * 116) / (FALLING - 1);
          return {
            x: x * (0.35 + 0.65 * t),
            y: -96 + (96 + SOIL) * t * t,
            turn: 200 * t + 50 * i,
            alpha: t > 0 && t < 1 ? 1 : 0,
          };
        }),
        ...eachOf('puff', 4, (i) => {
          // The first puff starts at 0.42, just when the first grain lands.
          const t = share(time, 0.42 + i * 0.08, 0.95 + i * 0.08);
          return sized(0.3 + 0.4 * out(t), { x: -54 + 36 * i, y: SOIL - 12 * t, alpha: 0.8 * pulse(t, 0, 1) });
        }),
        ...eachOf('star', 6, (i) => {
          // Stars start one after another but all end at 1.4, so later ones rise faster, from y 14
          // to -48.
          const t = share(time, 0.7 + i * 0.06, 1.4);
          return sized(0.5 + t, { x: -62 + 25 * i, y: SOIL - 20 - 62 * out(t), turn: 90 * t, alpha: pulse(t, 0, 1) });
        }),
      })),
    },
    { paper: [-130, -130, 260, 260] },
  );

/**
 * Picked by i % 3, so nine seeds show each colour three times.
 */
const grains = ['#8fc05a', '#f0cf6a', '#c98f58'];
const seed = (i: number): string => solid('M0 -9 C8 -3 8 6 0 9 C-8 6 -8 -3 0 -9 Z', grains[i % 3], '', 2.4);
/**
 * The radius cycles through 4, 5 and 6 while the shade alternates, so neighbouring lumps differ.
 */
const dung = (i: number): string => solid(circle(0, 0, 4 + (i % 3)), i % 2 ? '#8a6450' : '#6d4c3c', '', 2);

/**
 * Each post and the lock's shackle is drawn twice, a wide dark line under a narrower coloured one,
 * which leaves an outline. The lock's body comes after its shackle and hides the lower ends.
 */
const board =
  line('M-44 38 V-6 M44 38 V-6', '#3a332a', 12) +
  line('M-44 38 V-6 M44 38 V-6', '#a9713f', 7) +
  solid('M-62 -30 L60 -34 L64 12 L-60 14 Z', '#d6a66c', line('M-58 -10 L60 -12', '#b98a4c', 3)) +
  line('M-9 -14 v-8 q9 -14 18 0 v8', '#3a332a', 8) +
  line('M-9 -14 v-8 q9 -14 18 0 v8', '#e9d9b0', 3.4) +
  solid('M-15 -14 H15 V6 H-15 Z', '#f2c75c', solid(circle(0, -5, 3.4), '#8a5f2c', '', 1));

/** The board on land that is not cultivated yet. */
const lock = (): Figure =>
  effect(
    [
      { name: 'light', svg: halo('#fff0b0', 96) },
      { name: 'board', svg: board, steady: true },
      ...many(8, (i) => ({ name: `star${i}`, svg: star(i % 2 ? '#ffe27a' : '#d9f59a', 14) })),
    ],
    {
      a_1: round(3, () => ({ board: sized(1) })),
      a_2: once(1, (time) => ({
        light: sized(0.4 + out(share(time, 0.1, 0.7)), { alpha: pulse(time, 0.05, 1) }),
        board: {
          y: -70 * out(share(time, 0.12, 0.7)),
          turn: 34 * share(time, 0.12, 0.8),
          alpha: 1 - share(time, 0.3, 0.75),
        },
        ...eachOf('star', 8, (i) => {
          // The index serves as an angle in radians, so stars fly out about 57 degrees apart on an
          // ellipse 92 wide and 56 high from its centre.
          const t = out(share(time, 0.15, 0.9));
          return sized(1, {
            x: 92 * t * Math.cos(i),
            y: 56 * t * Math.sin(i),
            turn: 140 * t,
            alpha: pulse(time, 0.1, 0.95),
          });
        }),
      })),
    },
    { paper: [-130, -130, 260, 260] },
  );

/** Sparks that rise continuously from a magic plot. */
const spirits = (): Figure =>
  effect(
    many(6, (i) => ({ name: `star${i}`, svg: star(i % 2 ? '#d9ccff' : '#fff3c4', 12) })),
    {
      a_1: round(4, (turn) =>
        eachOf('star', 6, (i) => {
          // Shifts each star by a sixth of the loop and wraps at 1: with turn 0.75, star 3 gets
          // 1.25 and so 0.25. The jump back to the bottom falls at the ends of the pulse that sets
          // alpha.
          const t = (turn + i / 6) % 1;
          return sized(0.5 + 0.4 * pulse(t, 0, 1), {
            x: -80 + 32 * i,
            y: 20 - 74 * t,
            turn: 120 * t,
            alpha: 0.8 * pulse(t, 0, 1),
          });
        }),
      ),
    },
    { paper: [-110, -90, 220, 130] },
  );

/** Steam over buns that are ready. */
const steam = (): Figure =>
  effect(
    many(4, (i) => ({ name: `puff${i}`, svg: puff('#ffffff', '#e9e2d6') })),
    {
      a_1: round(2.4, (turn) =>
        eachOf('puff', 4, (i) => {
          // The four puffs are a quarter of the loop apart. Each grows from 0.18 to 0.4 while it
          // rises 46 and sways by up to 6 to either side.
          const t = (turn + i / 4) % 1;
          return sized(0.18 + 0.22 * t, {
            x: -26 + 17 * i + 6 * Math.sin(6 * t),
            y: -46 * t,
            alpha: 0.7 * pulse(t, 0, 1),
          });
        }),
      ),
    },
    { paper: [-60, -90, 120, 110] },
  );

/**
 * Values must be functions. strewn already returns one, while rise gives a figure and is therefore
 * wrapped.
 */
export const farmFigures: Record<string, () => Figure> = {
  sp_ui_lingtian_bozhong: strewn(seed, '#fff0b0'),
  sp_ui_lingtian_shifei: strewn(dung, '#c9f08a'),
  sp_ui_lingtian_zuowu: () => rise(GOLD),
  sp_ui_lingtian_shengzhang: () => rise(GREEN),
  sp_ui_lingtian_suo: lock,
  sp_ui_lingtian_lingqi: spirits,
  sp_ui_lingtian_reqi: steam,
};
