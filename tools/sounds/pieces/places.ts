import type { Piece } from '../notation';

/** Music of calm places. */
export const places: Record<string, Piece> = {
  // Fishing: still water, drops and a deep bamboo flute.
  fish_bgm: {
    tempo: 58,
    beats: 4,
    one: 'Eb4',
    tunes: {
      a: '5, - 1 2 | 3 - - 21 | 2 - 1 6, | 5, - - -',
      b: '1 - 2 3 | 5 - - 32 | 3 - 2 1 | 2 - - -',
      c: '5 - 3 2 | 1 - - 23 | 2 1 6, 5, | 1 - - -',
    },
    roots: { a: '1 3 2 5,', b: '6, 1 3 5,', c: '1 6, 5, 1' },
    parts: { water: 'zither 0, 3, 0 3', bass: 'silk 0, - - -', drops: 'chimes . . 8 7' },
    play: [
      'a: pipe water',
      'b: pipe water bass',
      'c: pipe water bass drops',
      'a: zither water drops bass',
      'c: pipe water bass',
    ],
  },
  // The fish tide: everything leaps.
  fish_yucaolaixi: {
    tempo: 126,
    beats: 3,
    one: 'G4',
    tunes: {
      a: "1 2 3 | 5 - 6 | 5 3 2 | 3 - - | 1 2 3 | 5 - 1' | 6 5 3 | 5 - -",
      b: "1' - 6 | 5 6 3 | 5 - 3 | 2 3 1 | 2 3 5 | 6 - 5 | 3 2 5, | 1 - -",
      c: "3' 2' 1' | 6 - 1' | 2' 1' 6 | 5 - - | 6 5 3 | 5 - 6 | 1' 6 5 | 6 - -",
    },
    roots: { a: '1 1 5, 6, 1 1 2 5,', b: '6, 3, 1 5, 2 6, 5, 1', c: '1 6, 2 1 6, 1 1 6,' },
    parts: { bass: 'silk 0, . .', leaps: 'zither-8 03 57 53', beat: 'drums d v v' },
    play: [
      'a: lute bass leaps',
      'b: flute bass leaps beat',
      'c: flute bass leaps beat',
      'a: flute lute bass beat',
      'b: flute bass leaps beat',
    ],
  },
  // Mine: hammers and drops in the dark.
  bgm_mine: {
    tempo: 86,
    beats: 4,
    one: 'C4',
    tunes: {
      a: '6, 6, 3 - | 2 1 2 - | 6, 6, 5 3 | 2 - - .',
      b: '6, 6, 3 - | 2 1 2 - | 3 21 6, 5, | 6, - - .',
      c: '6 - 5 3 | 5 - 2 - | 3 - 2 1 | 3 - - .',
    },
    roots: { a: '6, 2 1 5,', b: '6, 2 5, 6,', c: '6, 5, 1 3,' },
    parts: { bass: 'silk 0, . 0, 3,', hammer: 'drums w . vv .', drops: 'chimes . 5 . 3' },
    play: [
      'a: lute bass hammer',
      'b: lute bass hammer drops',
      'c: pipe bass drops hammer',
      'b: lute bass drops',
      'c: pipe zither bass hammer',
      'b: lute pipe bass hammer',
    ],
  },
  // Homeland: a lullaby at the own hearth.
  effect_homeland_bgm: {
    tempo: 78,
    beats: 3,
    one: 'F4',
    tunes: {
      a: '3 - 5 | 3 - 2 | 1 - 2 | 3 - -',
      b: '3 - 5 | 6 - 5 | 3 2 5, | 1 - -',
      c: "6 - 1' | 5 - 3 | 6 5 3 | 2 - -",
      d: "6 - 1' | 5 - 3 | 2 1 2 | 1 - -",
    },
    roots: { a: '1 3, 6, 1', b: '1 1, 5, 1', c: '1 1 6, 5,', d: '1 1 5, 1' },
    parts: { bass: 'silk 0, - .', figure: 'zither-8 . 35 3' },
    play: [
      'a: zither bass figure',
      'b: zither bass figure',
      'c: flute bass figure',
      'd: flute bass figure',
      'a: pipe bass figure',
      'b: flute zither bass figure',
    ],
  },
  // Market of curios: bargains and gossip.
  bgm_curios_market: {
    tempo: 108,
    beats: 4,
    one: 'G4',
    tunes: {
      a: '33 5 33 2 | 11 2 3 - | 22 3 55 3 | 2 - . .',
      b: '33 5 33 2 | 11 2 3 - | 22 35 21 6, | 1 - . .',
      c: "55 6 1' 6 | 55 3 5 - | 66 5 33 5 | 6 - . .",
      d: "1'1' 6 55 3 | 22 3 5 - | 33 2 11 2 | 1 - . .",
    },
    roots: { a: '1 6, 2 5,', b: '1 6, 5, 1', c: '1 3 6, 6,', d: '6, 5, 2 1' },
    parts: { bass: 'silk 0, . 3, .', figure: 'lute-8 . 5 . 53', step: 'drums w v w vv' },
    play: [
      'a: lute bass',
      'b: lute bass step',
      'c: flute bass figure step',
      'd: flute bass figure step',
      'a: lute zither bass',
      'b: flute lute bass step',
    ],
  },
  // Rivals' land by day: an unknown coast.
  bgm_crossRival_1: {
    tempo: 94,
    beats: 4,
    one: 'D4',
    tunes: {
      a: "2 - 56 5 | 3 2 5 - | 6 - 56 1' | 5 - - .",
      b: '2 - 56 5 | 3 2 5 - | 3 - 21 6, | 2 - - .',
      c: "1' - 2'1' 6 | 5 6 2' - | 1' 6 56 3 | 5 - - .",
    },
    roots: { a: '2, 5,, 6,, 5,,', b: '2, 5,, 6,, 2,', c: '6,, 2, 1, 5,,' },
    parts: { bass: 'silk 0 . 03 .', figure: 'lute 0 35 3 5', beat: 'drums D . d d' },
    play: [
      'a: zither bass',
      'b: flute bass beat',
      'c: flute bass figure beat',
      'a: lute bass figure',
      'c: flute zither bass beat',
      'b: flute lute bass beat',
    ],
  },
  // Rivals' land at dusk: a fiddle in the mist.
  bgm_crossRival_2: {
    tempo: 69,
    beats: 4,
    one: 'C4',
    tunes: {
      a: "6 - 53 5 | 6 - - . | 1' - 65 3 | 5 - - .",
      b: '3 - 56 5 | 3 - 2 . | 1 2 35 2 | 6, - - .',
      c: "6, 1 2 3 | 2 - - . | 3 5 61' 5 | 3 - - .",
    },
    roots: { a: '6,, 6,, 1, 3,', b: '1, 6,, 5,, 6,,', c: '6,, 2, 1, 3,' },
    parts: { bass: 'silk 0 - 3 .', air: 'reeds 0 - - -', beat: 'drums D . . .' },
    play: [
      'c: silk+8 air',
      'a: fiddle bass air',
      'b: fiddle bass air beat',
      'c: zither bass beat',
      'b: fiddle zither bass',
    ],
  },
  // Racecourse between the races: guessing and waiting.
  horseRace_revealCard: {
    tempo: 100,
    beats: 4,
    one: 'F4',
    tunes: {
      a: '5, . 5,6, 1 | 2 . 3 - | 2 . 21 2 | 5, - . .',
      b: '5, . 5,6, 1 | 2 . 3 - | 5 . 32 1 | 1 - . .',
      c: '6 . 65 3 | 5 . 2 - | 3 . 32 1 | 2 - . .',
    },
    roots: { a: '1 2 5, 5,', b: '1 2 5, 1', c: '6, 5, 1 5,' },
    parts: { bass: 'silk 0, . 3, .', hooves: 'drums v wv . wv', figure: 'zither-8 . 3 . 5' },
    play: [
      'a: lute bass',
      'b: lute bass hooves',
      'c: flute bass hooves figure',
      'b: lute flute bass hooves',
      'c: flute bass figure',
      'b: lute bass hooves',
    ],
  },
};
