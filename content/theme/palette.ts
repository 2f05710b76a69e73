/** The colours of the game: paper, ink, jade and gold. All pictures and skins use them. */
export const palette = {
  paper: 0xf6eedc,
  paperLight: 0xfcf7ea,
  paperDeep: 0xe9dcc0,
  paperEdge: 0xcdb98f,
  ink: 0x2f2a24,
  inkSoft: 0x6e6252,
  inkFaint: 0x9a8f7d,
  white: 0xffffff,
  jade: 0x3e8e7e,
  jadeDeep: 0x286257,
  jadeLight: 0x93c9b8,
  gold: 0xdba544,
  goldDeep: 0xa26f1d,
  goldLight: 0xf6da92,
  red: 0xc5523f,
  redDeep: 0x8c3427,
  redLight: 0xeda393,
  blue: 0x4c7fa8,
  blueDeep: 0x2f5677,
  blueLight: 0xa9cbe3,
  green: 0x5b9a4a,
  purple: 0x8a66b0,
  night: 0x1f2a33,
} as const;

export type ColorName = keyof typeof palette;

/** The ground of an item's plate by quality: light, middle and dark. */
export const qualityTones: readonly (readonly [string, string, string])[] = [
  ['#e4e2da', '#b9b8ad', '#7f7e73'],
  ['#e2efe0', '#a9c8a6', '#5c8a63'],
  ['#dcebf7', '#9cc0de', '#48779f'],
  ['#ebe0f6', '#bfa3dc', '#7a56a3'],
  ['#fbf3cf', '#e8cf76', '#a98a1f'],
  ['#fde6cd', '#f0ae68', '#b6641b'],
  ['#fbdcd5', '#e58672', '#a5392b'],
  ['#fbdff0', '#e592c3', '#a44583'],
  ['#dff4fa', '#8dd0e3', '#2e859e'],
  ['#fff4d6', '#ffd05a', '#b98200'],
];

export const hex = (color: number): string => `#${color.toString(16).padStart(6, '0')}`;
