import { egg } from '../rigs/egg';

/** By quality, starting at 1: the colours of the shell and of its spots. */
const shells = [
  ['#f3ead8', '#cdbf9d'],
  ['#d3ecbd', '#84b76c'],
  ['#c2dcf7', '#5b8fd0'],
  ['#dcc8f2', '#9a6fd0'],
  ['#ffe6a6', '#e2a63c'],
  ['#ffcf9e', '#e2793c'],
  ['#ffb7a8', '#d8503f'],
  ['#ffc2dc', '#d8609a'],
  ['#b9eef4', '#3fa9bd'],
] as const;

/** By the names used in the game. */
export const nestEggs = Object.fromEntries(
  shells.map(([shell, spots], i) => [`sp_ui_lingchong_dan${i}`, () => egg({ shell, spots })]),
);
