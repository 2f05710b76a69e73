/*
 * Holds the colour table from which the fish are painted. The outer index is the kind of fish
 * counted from 0, in the order of `kinds`, and the inner index is the quality step from 0 to 5, as
 * in `QUALITIES`. Callers hand one entry to the shape of the same kind: `shapes[1](coats[1][3],
 * 3)` draws the fourth quality of the second kind. Only position links the lists, so adding or
 * moving a kind means changing `kinds`, `shapes` and this table together.
 */
import type { Coat } from './shapes';

/**
 * Exactly six coats, one for each quality, so the compiler rejects a row that is too short or too
 * long. The number of rows is not checked in this way. Within a coat the position gives the
 * meaning: the set banners take the first colour for the body and the third for the fin. The
 * values are lower-case hex, the form that `flat` in pages.ts can replace.
 */
type Coats = readonly [Coat, Coat, Coat, Coat, Coat, Coat];

/** Colours of the fish by kind and quality. Neighbouring entries differ. */
export const coats: readonly Coats[] = [
  [
    ['#8f9a78', '#dfdcb8', '#76806a', '#5e6a50'],
    ['#b9c8d2', '#f2f6f6', '#93a8b6', '#7f96a6'],
    ['#dfe9f6', '#ffffff', '#a9c0ea', '#90acdf'],
    ['#6fcbe0', '#e6fbff', '#3fa3c8', '#ffffff'],
    ['#f08ab0', '#ffe3ec', '#d65a8c', '#ffd27a'],
    ['#3f7be0', '#cfe4ff', '#f5b93c', '#ffe07a'],
  ],
  [
    ['#a07a52', '#e6cfa2', '#80603f', '#6d5138'],
    ['#e2604a', '#ffd2b0', '#c3432f', '#9c3123'],
    ['#fbf5e6', '#ffffff', '#f0b23c', '#f0b23c'],
    ['#d8372c', '#ffb35a', '#ff8a2a', '#ffcf3c'],
    ['#ffffff', '#f3f3ee', '#ee5340', '#e5452f'],
    ['#f7c23a', '#fff1b8', '#e2552f', '#ea6a2c'],
  ],
  [
    ['#a39d8c', '#dcd6c4', '#7f7a6b', '#6a6559'],
    ['#d8b04e', '#f7e6ae', '#a97f2c', '#7d5a24'],
    ['#8fae5c', '#e9f0c2', '#5f8240', '#3c5a30'],
    ['#5a5aa0', '#c4c4ea', '#3d3d7c', '#2c2c5c'],
    ['#2f8f6e', '#b8f0d2', '#176450', '#0f4a3c'],
    ['#2f3440', '#8a93a8', '#e8b33a', '#f7cf5a'],
  ],
  [
    ['#c9d2ca', '#ffffff', '#9fb0a6', '#8a9b92'],
    ['#86bd62', '#eaf7cc', '#5b9442', '#4a7d36'],
    ['#4f9fd8', '#d6f0ff', '#2f78b4', '#ffffff'],
    ['#d3dcec', '#ffffff', '#7f8fc0', '#5f70aa'],
    ['#9a68dc', '#ead8ff', '#6f40b6', '#ffe85a'],
    ['#ffd76a', '#fffbe0', '#4fc4dc', '#ff9a3c'],
  ],
  [
    ['#b9c9a2', '#f0f4dc', '#8ba074', '#8ba074'],
    ['#5f9aa8', '#cfe9ec', '#3f7684', '#3f7684'],
    ['#86e0d6', '#f2fffd', '#4cbcb6', '#c9a6f0'],
    ['#d4473a', '#ffb9a0', '#a62d28', '#f08a5a'],
    ['#ff9a3a', '#fff0b0', '#e0602a', '#ffd84e'],
    ['#7a4cc0', '#dcc0ff', '#f2b93a', '#f7cf5a'],
  ],
  [
    ['#a58a68', '#dcc8a4', '#836b4e', '#836b4e'],
    ['#6f7f52', '#cdd6a2', '#54613c', '#54613c'],
    ['#3fa58c', '#bdf0de', '#26786a', '#bdf0de'],
    ['#d86a3c', '#ffd2a2', '#a84a28', '#ffcf4a'],
    ['#56607a', '#aab4cc', '#39415a', '#7fd4ff'],
    ['#e23c3c', '#ffc9a0', '#a42030', '#ffd24a'],
  ],
  [
    ['#c79a4a', '#f5e0a0', '#96702e', '#96702e'],
    ['#a98a5c', '#efe0ba', '#7a5f3a', '#5c4528'],
    ['#8a5cb0', '#e2ccf4', '#653e8c', '#d6a8f4'],
    ['#3c8ec8', '#c6ecff', '#20629a', '#b4f0ff'],
    ['#3f4a8c', '#b4c0ff', '#f5d63a', '#ffe64a'],
    ['#26a890', '#d0fff0', '#ffb83a', '#fff08a'],
  ],
  [
    ['#86705a', '#d8c6a8', '#6a5644', '#6a5644'],
    ['#6f8796', '#d4e2ea', '#4f6674', '#4f6674'],
    ['#e0a04a', '#fff0c4', '#9c6428', '#7a4820'],
    ['#6f78b8', '#d8dcff', '#48508c', '#fff0a0'],
    ['#3a2f68', '#8a7ac4', '#5a48a0', '#ffe88a'],
    ['#b8304a', '#ffc0b0', '#f0b03a', '#ffcf5a'],
  ],
  [
    ['#8a9a5c', '#e2d8a0', '#b0aa70', '#6f7d48'],
    ['#b8804a', '#f2d49c', '#a8b068', '#dca868'],
    ['#4f9a5c', '#dcf0b4', '#8fc07a', '#86cf7a'],
    ['#8c8f96', '#d8dade', '#a8a294', '#b9bdc4'],
    ['#5cd0a4', '#e6fff2', '#a6e8cc', '#c0ffe4'],
    ['#c88a2c', '#ffe8a0', '#5c9a8c', '#f7cf5a'],
  ],
  [
    ['#98a4a8', '#e6ecec', '#74828a', '#74828a'],
    ['#7a8f6c', '#dfe8cc', '#586c4c', '#586c4c'],
    ['#c6d2e2', '#ffffff', '#8094b4', '#8094b4'],
    ['#58b4e4', '#e4f8ff', '#2c80b8', '#ffffff'],
    ['#4a48a8', '#c4c2ff', '#7a5cdc', '#fff09a'],
    ['#1f6a8c', '#b0e8f4', '#f2b63a', '#ffd75a'],
  ],
];
