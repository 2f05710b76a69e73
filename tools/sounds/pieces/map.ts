import type { Piece } from '../notation';

/** Music of the login and of the home map, which players hear for hours. The login and `mapBgm001` load first and must stay short. */
export const map: Record<string, Piece> = {
  // Login: the gate opens. A calm theme that climbs and returns.
  bgm_loading_1: {
    tempo: 68,
    beats: 4,
    one: 'D4',
    tunes: {
      a: "/3 - 5 6 | 1' - 65 3 | 5 - 32 1 | 2 - - -",
      b: "/3 - 5 6 | 1' - 2'1' 6 | 5 6 32 5, | 1 - - -",
      c: '6, - 1 2 | 1 - - -',
    },
    roots: { a: '1 6, 1 5,', b: '1 6, 25, 1', c: '1 1' },
    parts: { bass: 'silk 0, - 3, -', figure: 'zither-8 . 35 75 3' },
    play: ['a: zither bass', 'b: flute figure bass', 'c: zither bass'],
  },
  // Login on festive days: bells in the clouds.
  bgm_loading_ethereal: {
    tempo: 54,
    beats: 4,
    one: 'G4',
    tunes: {
      a: "5 - 3 5 | 6 - - 1' | 5 - 3 2 | 3 - - -",
      b: "1' - 6 5 | 3 - - 5 | 2 3 1 6, | 1 - - -",
    },
    roots: { a: '1 6, 5, 1', b: '6, 1 5, 1' },
    parts: { air: 'reeds 0, - - -', high: 'reeds 3, - - -', drops: 'chimes 5 . 8 7' },
    play: ['a: pipe air', 'b: flute air high drops'],
  },
  // Home, first piece: morning in the village.
  mapBgm001: {
    tempo: 76,
    beats: 4,
    one: 'C4',
    tunes: {
      a: "3 5 6 53 | 5 - - - | 6 1' 6 53 | 2 - - -",
      b: "3 5 6 53 | 5 - 6 1' | 5 3 2 1 | 2 - - -",
      c: "1' 2' 3' - | 2'1' 6 1' - | 65 3 2 3 | 1 - - -",
    },
    roots: { a: '1 3, 6, 5,', b: '1 1 1 5,', c: '6, 1 5, 1' },
    parts: { bass: 'silk 0, - 3, .', figure: 'zither-8 0 53 75 3' },
    play: ['a: zither bass', 'b: flute bass figure', 'c: flute zither bass'],
  },
  // Home: wind in the bamboo. Minor, with much air.
  mapBgm002: {
    tempo: 58,
    beats: 3,
    one: 'F4',
    tunes: {
      a: '6, - 1 | 2 - 3 | 5 - 32 | 3 - -',
      b: '6, - 1 | 2 - 3 | 21 6, 5, | 6, - -',
      c: "6 - 5 | 3 - 56 | 1' - 65 | 6 - -",
      d: '5 3 2 | 3 - 1 | 2 1 6, | 6, - -',
    },
    roots: { a: '6, 2 1 3', b: '6, 2 2, 6,', c: '6, 1 1 6,', d: '1 3, 2, 6,' },
    parts: { bass: 'silk 0, - 3,', figure: 'zither-8 0 3 5', air: 'reeds 0 - -' },
    play: [
      'a: pipe',
      'b: pipe air bass',
      'c: pipe bass figure',
      'd: pipe bass figure',
      'a: zither air bass',
      'b: pipe zither bass',
    ],
  },
  // Home: on the road with a light step.
  mapBgm003: {
    tempo: 92,
    beats: 4,
    one: 'G4',
    tunes: {
      a: '5, 5,6, 1 2 | 3 23 1 - | 2 23 5 3 | 2 - - .',
      b: '5, 5,6, 1 2 | 3 23 1 - | 2 35 21 6, | 5, - - .',
      c: "5 53 5 6 | 1' 65 3 - | 5 53 2 3 | 5 - - .",
      d: "6 61' 6 5 | 3 56 5 - | 3 21 6, 2 | 5, - - .",
    },
    roots: { a: '1, 1, 2, 5,', b: '1, 1, 2, 5,', c: '1, 6,, 3, 5,', d: '6,, 1, 6,, 5,' },
    parts: { bass: 'silk 0 . 3 .', figure: 'lute 0 53 5 3', step: 'drums w . v v' },
    play: [
      'a: lute bass',
      'b: lute bass step',
      'c: flute bass figure step',
      'd: flute bass figure step',
      'a: zither flute bass',
      'b: flute lute bass step',
    ],
  },
  // Home: the river, in waves of the zither.
  mapBgm004: {
    tempo: 84,
    beats: 3,
    one: 'D4',
    tunes: {
      a: "1' - - | 6 5 3 | 5 - - | 3 - -",
      b: "1' - - | 6 5 3 | 2 3 6, | 1 - -",
      c: "2' - 3' | 1' - 6 | 5 6 1' | 6 - -",
      d: '5 - 6 | 3 - 2 | 1 2 5, | 1 - -',
    },
    roots: { a: '1, 6,, 1, 3,', b: '1, 6,, 5,, 1,', c: '2, 6,, 1, 6,,', d: '1, 3, 5,, 1,' },
    parts: { waves: 'zither 03 57 53', soft: 'zither 0 3 5', bass: 'silk 0 - -' },
    play: [
      'a: pipe soft',
      'b: pipe waves',
      'c: flute waves bass',
      'd: flute waves bass',
      'c: zither soft bass',
      'a: flute waves bass',
      'b: flute soft bass',
    ],
  },
  // Home: evening, an old zither alone, then a fiddle far away.
  mapBgm005: {
    tempo: 56,
    beats: 4,
    one: 'Bb3',
    tunes: {
      a: '/2 - 35 2 | 1 - 6, - | /2 - 35 6 | 5 - - -',
      b: '/2 - 35 2 | 1 - 6, - | 1 2 32 1 | 2 - - -',
      c: "6 - 5 3 | 5 - 2 - | 3 56 1' 6 | 5 - - -",
    },
    roots: { a: '2, 6,, 2, 5,,', b: '2, 6,, 5,, 2,', c: '6,, 5,, 1, 5,,' },
    parts: { bass: 'silk 0 - - 3', figure: 'zither . 3 5 .' },
    play: ['a: silk+8 bass', 'b: silk+8 bass figure', 'c: fiddle bass figure', 'b: fiddle silk+8 bass'],
  },
  // Home: cranes above the pines. High flute and small bells.
  mapBgm006: {
    tempo: 70,
    beats: 4,
    one: 'Eb4',
    tunes: {
      a: "3 - 2 35 | 6 - 5 - | 1' - 6 53 | 5 - - .",
      b: '3 - 2 35 | 6 - 5 - | 3 2 15, 6, | 1 - - .',
      c: "5' - 3' 2' | 1' - 2'1' 6 | 5 - 6 1' | 2' - - .",
    },
    roots: { a: '1 6, 1 5,', b: '1 6, 5, 1', c: '1 6, 2 5,' },
    parts: { bass: 'silk 0, - 3, -', drops: 'chimes . 5 . 8', figure: 'zither-8 0 3 57 5' },
    play: [
      'a: flute drops',
      'b: flute bass figure',
      'c: zither bass drops',
      'a: flute bass figure',
      'b: flute zither bass',
    ],
  },
  // Choice of the first character: a hero's song, played once.
  bgm_role: {
    tempo: 80,
    beats: 4,
    one: 'D4',
    tunes: {
      a: '6, - 3 5 | 6 - 5 3 | 2 3 51 2 | 3 - - -',
      b: "6 - 1' 2' | 3' - 2' 1' | 6 1' 56 3 | 6 - - -",
      c: "6, - 3 5 | 6 - 1' 6 | 5 3 21 2 | 6, - - -",
    },
    roots: { a: '6, 1 2 3', b: '6, 1 1 6,', c: '6, 1 2, 6,' },
    parts: { bass: 'silk 0, . 3, 0,', figure: 'lute-8 0 35 7 53', beat: 'drums D . d .' },
    play: ['a: lute bass', 'b: flute bass figure beat', 'c: flute lute bass beat'],
  },
  // Variant of `bgm_role`: slower and quieter.
  bgm_role_a: {
    tempo: 66,
    beats: 4,
    one: 'F4',
    tunes: {
      a: '6, - 3 5 | 6, - 1 2 | 3 5 32 1 | 2 - - -',
      b: '3 - 5 6 | 5 - 3 2 | 1 2 32 5, | 6, - - -',
    },
    roots: { a: '6, 1, 1, 2,', b: '1, 3, 5,, 6,,' },
    parts: { bass: 'silk 0 - 3 -', figure: 'zither 0 3 57 5' },
    play: ['a: zither bass', 'b: fiddle bass figure', 'b: fiddle zither bass'],
  },
};
