/*
 * Builds the animated treasure bowls and the gleam of a progress bar. A bowl consists of a halo,
 * coins, a heap and the body, and only the metal and one jewel colour differ between bowls. Its
 * a_1 is an idle round and its a_2 a single burst; both send the coins along the same arc
 * function, with different timing and height. The record at the end maps effect names to
 * functions, so a figure is built only when its function is called.
 */
import { group } from '../art/draw';
import { eachOf, effect, many, once, out, pop, round, share, sized } from '../rigs/effects/kit';
import { star } from '../rigs/effects/shapes';
import type { Figure } from '../rigs/figure';
import { darker, round as disc, INK, lighter, line, shade, shine, solid } from '../rigs/ink';
import { pulse, wave } from '../rigs/moments';

const GOLD = '#f2c14e';
const COINS = 9;

/**
 * The square hole is painted on in dark brown and not cut out, so nothing shows through it.
 */
const coin =
  solid(disc(0, 0, 21), GOLD, shade('M-4 -24 H26 V24 H-4 C14 14 14 -14 -4 -24 Z', 0.12), 4) +
  solid('M-7 -7 H7 V7 H-7 Z', '#a9741f', '', 3);

const ingot = (x: number, y: number, size: number): string =>
  `<g transform="translate(${x} ${y}) scale(${size})">${solid(
    'M-44 -8 C-34 14 34 14 44 -8 C38 34 -38 34 -44 -8 Z',
    lighter(GOLD, 0.15),
    shade('M6 -10 H50 V40 H-10 C20 28 22 8 6 -10 Z', 0.14),
    4,
  )}${solid('M-22 -2 C-20 -22 20 -22 22 -2 C12 8 -12 8 -22 -2 Z', lighter(GOLD, 0.4), '', 4)}</g>`;

const gem = (x: number, y: number, color: string): string =>
  `<g transform="translate(${x} ${y})">${solid(
    'M-18 -6 L-10 -18 H10 L18 -6 L0 18 Z',
    color,
    shine('M-18 -6 L-10 -18 L0 -6 L0 18 Z', 0.35),
    3.5,
  )}</g>`;

/** A bowl with three feet in the colour of its metal. */
export function bowl(metal: string, jewel: string): Figure {
  // The order matters: the basin covers the tops of the feet, and the rim, drawn last, covers the
  // upper edge of the basin.
  const body =
    solid(
      'M-70 62 L-84 108 H-58 L-44 74 Z M70 62 L84 108 H58 L44 74 Z M-13 78 V112 H13 V78 Z',
      darker(metal, 0.15),
      '',
      5,
    ) +
    solid(
      'M-122 -28 C-120 44 -64 84 0 84 C64 84 120 44 122 -28 Z',
      metal,
      shade('M40 -40 H130 V90 H-30 C50 74 72 20 40 -40 Z', 0.16) +
        shine('M-104 -18 C-100 20 -80 46 -58 58 C-80 30 -88 8 -88 -18 Z', 0.4) +
        line('M-116 6 Q0 34 116 6 M-100 34 Q0 62 100 34', lighter(metal, 0.45), 5),
      5,
    ) +
    solid(disc(0, 34, 25), lighter(metal, 0.5), '', 4) +
    line('M0 18 V50 M-14 26 H14 M-17 38 H17', INK, 4) +
    solid(
      'M-136 -46 H136 Q142 -36 136 -24 H-136 Q-142 -36 -136 -46 Z',
      lighter(metal, 0.2),
      shade('M0 -36 H150 V-20 H0 Z', 0.1),
      5,
    );

  // For the halo and the coins, y repeats the offset inside their drawing, so both numbers have to
  // change together.
  const pieces = [
    {
      name: 'halo',
      y: -70,
      steady: true,
      svg: `<g transform="translate(0 -70)" opacity="0.8">${Array.from({ length: 14 }, (_, i) => `<path transform="rotate(${(i * 360) / 14})" d="M-15 0 L0 -168 L15 0 Z" fill="#fff0b0" opacity="0.45"/>`).join('')}<circle r="92" fill="#fff6d0" opacity="0.6"/></g>`,
    },
    ...many(COINS, (i) => ({ name: `coin${i}`, y: -80, svg: group('translate(0 -80)', coin) })),
    {
      name: 'heap',
      y: -72,
      steady: true,
      svg: group(
        'translate(0 -44)',
        gem(-80, -14, jewel),
        ingot(-40, -20, 0.95),
        ingot(44, -20, 0.95),
        gem(88, -10, '#e58fc0'),
        ingot(2, -42, 1.1),
        gem(0, -6, jewel),
      ),
    },
    { name: 'bowl', steady: true, svg: body },
  ];
  /** Coins jump out in arcs, one after another. */
  const leap = (i: number, time: number, height: number) => {
    // Runs from -1 for the first coin through 0 for the fifth to 1 for the last, so the coins fan
    // out to both sides.
    const side = (i - (COINS - 1) / 2) / ((COINS - 1) / 2);
    // The product 4 * time * (1 - time) is 0 at both ends and 1 halfway, which makes height the
    // top of the arc. The added 30 lets coins land lower than they started.
    return { x: side * 150 * time, y: -height * 4 * time * (1 - time) + 30 * time, turn: 200 * side * time };
  };
  // In a round the halo turns by just one of its 14 ray spacings, about 25.7 degrees. The rays
  // then cover each other's places, so the repeat shows no jump.
  return effect(
    pieces,
    {
      a_1: round(3, (turn) => ({
        halo: { turn: 360 * (turn / 14), ...sized(1 + 0.04 * wave(turn)) },
        heap: { y: 2.5 * wave(turn) },
        bowl: { high: 1 + 0.008 * wave(turn) },
        ...eachOf('coin', COINS, (i) => {
          // A few at a time.
          const time = (turn * 2 + (i * 4) / COINS) % 2;
          // The time above runs from 0 to 2 and a coin flies only in the first half, so four or
          // five of the nine are in the air at once. Coin 3 starts at 1.33, waits for a third of
          // the round and then leaps.
          return time < 1 ? { ...leap(i, time, 56), alpha: pulse(time, 0.05, 0.95) } : { alpha: 0 };
        }),
      })),
      a_2: once(1.2, (time) => ({
        halo: sized(1 + 0.5 * pulse(time, 0.1, 1.1)),
        heap: { y: -26 * pulse(time, 0.12, 0.6), ...sized(0.92 + 0.08 * pop(share(time, 0.1, 0.6))) },
        bowl: { wide: 1 + 0.07 * pulse(time, 0, 0.4), high: 1 - 0.1 * pulse(time, 0, 0.3) },
        ...eachOf('coin', COINS, (i) => {
          // Coins start 0.02 apart, from 0.15 to 0.31, but all arrive at 1.15.
          const way = out(share(time, 0.15 + 0.02 * i, 1.15));
          // As 4 and 9 share no divisor, each coin gets its own height between 110 and 238, and
          // neighbours differ clearly: 110, 174, 238, 158. A coin that has not started has way 0
          // and stays hidden.
          return { ...leap(i, way, 110 + 16 * ((i * 4) % COINS)), alpha: way ? 1 - share(time, 0.9, 1.15) : 0 };
        }),
      })),
    },
    { paper: [-240, -260, 480, 400] },
  );
}

const BAR = { long: 480, high: 20 };
const TWINKLES = 5;

/** A light that moves repeatedly over a full progress bar. */
export function barGleam(): Figure {
  const { long, high } = BAR;
  // The gradient is clear at both ends, so the slanted strip has no hard edge as it passes.
  const gleam = `<linearGradient id="full"><stop offset="0" stop-color="#fff" stop-opacity="0"/><stop offset=".5" stop-color="#fffbe0" stop-opacity=".85"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></linearGradient><path d="M-38 ${-high / 2} H52 L38 ${high / 2} H-52 Z" fill="url(#full)"/>`;
  return effect(
    [{ name: 'gleam', svg: gleam }, ...many(TWINKLES, (i) => ({ name: `twinkle${i}`, svg: star('#fffdf2', 13) }))],
    {
      a_1: round(1.8, (turn) => ({
        gleam: { x: (long - 110) * (share(turn, 0, 0.6) - 0.5), alpha: pulse(turn, 0, 0.6) },
        ...eachOf('twinkle', TWINKLES, (i) => {
          // The twinkles light up from left to right, following the gleam. The last is seen from
          // 0.48 to 0.88, so all are dark when the round repeats.
          const seen = pulse(turn, 0.12 * i, 0.12 * i + 0.4);
          return sized(seen, { x: (long - 60) * (i / (TWINKLES - 1) - 0.5), y: i % 2 ? 6 : -7, alpha: seen });
        }),
      })),
    },
    { paper: [-60, -20, 120, 40] },
  );
}

/** Each line of the event has its own bowl. */
export const bowls: Record<string, () => Figure> = {
  sp_ui_jubaopen_jdt: barGleam,
  // The number at the end must match the position of the line in tables.ts, which builds the same
  // name.
  sp_treasure_bowl_1: () => bowl('#b98a5a', '#7fc4e8'),
  sp_treasure_bowl_2: () => bowl('#5fae98', '#9fd0f2'),
  sp_treasure_bowl_3: () => bowl('#7d78c8', '#8fe0c0'),
  sp_treasure_bowl_4: () => bowl('#d9604b', '#8fc8f2'),
};
