type Three = readonly [string, string, string];
type Two = readonly [string, string];

/** The colours of a season. */
export interface Landscape {
  /** The large flower: back petals, front petals and leaves. */
  bloom: Three;
  jar: string;
  /** From top to bottom. */
  sky: Three;
  hills: Two;
  meadow: Two;
  stream: string;
  /** The leaves or blossoms of the left and right tree. */
  trees: readonly [Three, Three];
  /** Flowers on the ground. */
  flowers: Three;
  garden: { sky: Three; wall: Two; floor: Two; hills: Two; path: Two; flowers: Three };
}

const ROSE = ['#f2a9bb', '#f8c4cf', '#fde3e8'] as const;

const spring: Landscape = {
  bloom: ['#f6b3c2', '#e98aa3', '#7db58a'],
  jar: '#8fc7b8',
  sky: ['#a8d8de', '#d6ecdf', '#fbeed6'],
  hills: ['#b7d9cf', '#a3cdb0'],
  meadow: ['#a9cf94', '#7fb27c'],
  stream: '#cfeaea',
  trees: [ROSE, ['#dfe8d2', '#eff4e4', '#ffffff']],
  flowers: ['#fff6da', '#f8c4cf', '#f6d98a'],
  garden: {
    sky: ['#f9dfe2', '#fdf1dd', '#e4f0dc'],
    wall: ['#fbf5e6', '#e8dcc2'],
    floor: ['#b9d8a8', '#8dbd8b'],
    hills: ['#c3dfc0', '#a8cf9f'],
    path: ['#f1e6cc', '#dccca6'],
    flowers: ['#fff6da', '#f8c4cf', '#f2a9bb'],
  },
};

const summer: Landscape = {
  bloom: ['#c8b9f2', '#9c88dc', '#4f9f78'],
  jar: '#f0c48a',
  sky: ['#7cc7e6', '#bfe9ec', '#eefbe4'],
  hills: ['#a5d9cf', '#83c4a4'],
  meadow: ['#86c47c', '#4f9e68'],
  stream: '#a9e2ec',
  trees: [
    ['#5aa56a', '#7cbf78', '#a9d98f'],
    ['#4c9a78', '#6fb890', '#9fd6ae'],
  ],
  flowers: ['#ffffff', '#d9cdf8', '#ffe48a'],
  garden: {
    sky: ['#a9def0', '#d8f3ee', '#eaf8dc'],
    wall: ['#f6f6ea', '#dce0c8'],
    floor: ['#9ed08e', '#5fab70'],
    hills: ['#a9dabb', '#83c48f'],
    path: ['#ece8d2', '#cfcba6'],
    flowers: ['#ffffff', '#d9cdf8', '#b9a6ee'],
  },
};

const autumn: Landscape = {
  bloom: ['#f9cf74', '#e99a3f', '#9c9a4c'],
  jar: '#b9808c',
  sky: ['#f3b98a', '#fbdcae', '#fff2d8'],
  hills: ['#e3c7a4', '#d9ad7c'],
  meadow: ['#dfb766', '#b9863f'],
  stream: '#d3e4dc',
  trees: [
    ['#d56a3c', '#e88f55', '#f6be82'],
    ['#dca93a', '#efc75c', '#fbe29c'],
  ],
  flowers: ['#fff0c2', '#e8823f', '#c9542f'],
  garden: {
    sky: ['#fbd3a4', '#fde9c4', '#f9efcf'],
    wall: ['#fbf0dc', '#ecd3ae'],
    floor: ['#dcc07a', '#b9914c'],
    hills: ['#e6c998', '#d8b273'],
    path: ['#f4e3c0', '#dcc194'],
    flowers: ['#fff0c2', '#e8823f', '#d9622f'],
  },
};

const winter: Landscape = {
  bloom: ['#ee8290', '#cc4a60', '#7fa99c'],
  jar: '#a3c0dc',
  sky: ['#9fb9d4', '#d0deeb', '#f4f1ee'],
  hills: ['#c9d8e6', '#d8e4ee'],
  meadow: ['#f6fafc', '#cfdfeb'],
  stream: '#a9cbe0',
  trees: [
    ['#d0566d', '#e58a9a', '#fbe6ea'],
    ['#cfdde9', '#e6eff6', '#ffffff'],
  ],
  flowers: ['#ffffff', '#e58a9a', '#b9cfe2'],
  garden: {
    sky: ['#b9cde2', '#dfe8f1', '#f6f1ee'],
    wall: ['#f7f8fa', '#d9e1ea'],
    floor: ['#f3f8fb', '#c9dbe8'],
    hills: ['#dbe6ef', '#eaf1f6'],
    path: ['#e4e6ea', '#c5ccd6'],
    flowers: ['#ffffff', '#e58a9a', '#d0566d'],
  },
};

/** The fair shows another season each time. Names of pictures end with the number of the season, starting at 1. */
export const landscapes: readonly Landscape[] = [spring, summer, autumn, winter];

/** Part of the wheel that each season takes, in percent. */
export const shares: readonly number[] = [16, 24, 28, 32];
