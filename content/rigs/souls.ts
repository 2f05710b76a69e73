/*
 * Expands five lines of colours into 25 looks of souls, keyed by figure name. Each line keeps its
 * hat and iris, while the position in QUALITIES picks colour and trim and sets the size, which
 * grows from 0.86 to 1.14.
 */
import type { FloaterLooks } from './floater';

/** The souls of metal, wood, water, fire and earth, from the lowest to the highest quality. */
const lines: readonly (Pick<FloaterLooks, 'hat' | 'iris'> & { colors: readonly string[]; trims: readonly string[] })[] =
  [
    {
      hat: 'bell',
      iris: '#8a6a1e',
      colors: ['#e6dfc8', '#efe2b0', '#f4dc8e', '#f7e8c2', '#fff3cf'],
      trims: ['#b9a46a', '#d3a83e', '#dba544', '#c5523f', '#e0962a'],
    },
    {
      hat: 'leaf',
      iris: '#2f6a45',
      colors: ['#cfe0b8', '#b2d69c', '#93cba0', '#7fc4a8', '#a8ecc0'],
      trims: ['#7fa060', '#5b9a4a', '#3e8e5e', '#dba544', '#f2c14e'],
    },
    {
      hat: 'horns',
      iris: '#2f5677',
      colors: ['#c8dfe6', '#a9d2e6', '#8cc0e6', '#8fa8e4', '#b4dcff'],
      trims: ['#7f9fae', '#5b8fb8', '#4c7fa8', '#6a5fb0', '#f2d06b'],
    },
    {
      hat: 'flame',
      iris: '#8c3427',
      colors: ['#f3d0b0', '#f4b98a', '#f49a6c', '#ee7f62', '#ffb27a'],
      trims: ['#d98a5a', '#e2793c', '#d9583c', '#f2b04c', '#fff0a0'],
    },
    {
      hat: 'moon',
      iris: '#5a3d2a',
      colors: ['#dccbb0', '#d3b98e', '#cfa873', '#b99ad0', '#e8cf9a'],
      trims: ['#a08a62', '#8f6f42', '#dba544', '#f2d06b', '#c5523f'],
    },
  ];

/**
 * Needs as many entries as colors and trims have, because all three are read with the same index.
 * Quality 3 of the first line gives 64000 + 30 + 0 + 1, so sp_shouhun_64031. Wings begin at
 * quality 5, the third entry.
 */
const QUALITIES = [3, 4, 5, 6, 7];

/** By the names of their figures, which end with quality and element. */
export const souls: Record<string, FloaterLooks> = Object.fromEntries(
  lines.flatMap(({ colors, trims, ...line }, race) =>
    QUALITIES.map((quality, step): [string, FloaterLooks] => [
      `sp_shouhun_${64_000 + quality * 10 + race + 1}`,
      {
        ...line,
        color: colors[step],
        belly: '#fffdf4',
        trim: trims[step],
        wings: quality > 4,
        size: 0.86 + step * 0.07,
      },
    ]),
  ),
);
