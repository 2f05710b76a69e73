import type { Piece } from '../notation';

/** Music of the small games. */
export const games: Record<string, Piece> = {
  // Blocks: wood on wood, with time to think.
  bgm_temple_arxh: {
    tempo: 82,
    beats: 4,
    one: 'C4',
    tunes: {
      a: '1 3 5 3 | 6 5 3 - | 2 3 5 3 | 2 - - .',
      b: '1 3 5 3 | 6 5 3 - | 2 3 2 5, | 1 - - .',
      c: "5 6 1' 6 | 5 3 2 - | 3 5 6 3 | 5 - - .",
    },
    roots: { a: '1 6, 2 5,', b: '1 6, 5, 1', c: '1 1 6, 5,' },
    parts: { bass: 'silk 0, - 3, .', wood: 'drums w . v .', drops: 'chimes . 5 . 3' },
    play: [
      'a: zither bass wood',
      'b: zither bass wood drops',
      'c: pipe bass drops wood',
      'a: chimes bass',
      'c: pipe zither bass wood',
      'b: zither bass drops',
    ],
  },
  // Search for treasure: on tiptoe.
  bgm_temple_mlgb: {
    tempo: 90,
    beats: 4,
    one: 'F4',
    tunes: {
      a: '6, . 1 . | 3 . 21 2 | 6, . 1 . | 5 . 3 .',
      b: '6, . 1 . | 3 . 21 2 | 1 . 5, . | 6, - . .',
      c: '3 56 5 . | 2 35 3 . | 1 23 2 . | 3 - . .',
    },
    roots: { a: '6, 1 6, 3,', b: '6, 1 5, 6,', c: '1 5, 1 3,' },
    parts: { bass: 'silk 0, . . 3,', steps: 'drums . v . w', figure: 'zither-8 . 3 . 5' },
    play: [
      'a: lute bass',
      'b: lute bass steps',
      'c: pipe bass steps figure',
      'a: lute zither bass steps',
      'c: flute bass figure',
      'b: lute pipe bass steps',
    ],
  },
  // Flight: wind under the wings.
  bgm_temple_yjcf: {
    tempo: 118,
    beats: 4,
    one: 'D4',
    tunes: {
      a: "1' - - 2' | 6 - 5 - | 1' - - 2' | 3' - - .",
      b: "1' - - 2' | 6 - 5 - | 3 5 6 2 | 1 - - .",
      c: "3' - 2' 1' | 2' - 6 - | 1' 6 5 3 | 5 - 6 -",
    },
    roots: { a: '1, 6,, 1, 1', b: '1, 6,, 5,, 1,', c: '1, 2, 6,, 5,,' },
    parts: { wings: 'zither 03 57 53 53', bass: 'silk 0 - 3 -', beat: 'drums . v d v' },
    play: [
      'a: flute wings',
      'b: flute wings bass',
      'c: flute wings bass beat',
      'b: flute lute wings bass beat',
      'a: pipe bass',
      'c: flute wings bass beat',
      'b: flute lute wings bass beat',
    ],
  },
  // Gold miner: a clumsy treasure hunter.
  hdmz_bgm: {
    tempo: 110,
    beats: 4,
    one: 'C4',
    tunes: {
      a: '1 5, 1 5, | 33 2 1 - | 2 6, 2 6, | 55 3 2 -',
      b: '1 5, 1 5, | 33 2 1 - | 22 3 2 5, | 1 - . .',
      c: "6 3 6 3 | 55 6 1' - | 6 5 3 5 | 2 - . .",
    },
    roots: { a: '1 1 2 5,', b: '1 1 5, 1', c: '6, 1 3, 5,' },
    parts: { bass: 'silk 0, . 3, .', step: 'drums d w v w', figure: 'zither-8 . 5 . 3' },
    play: [
      'a: lute step',
      'b: lute bass step',
      'c: flute bass step figure',
      'a: lute flute bass step',
      'c: zither bass step',
      'b: flute lute bass step',
    ],
  },
};
