/*
 * Builds the tables of the block puzzle: shapes, scores for cleared lines, starting supplies and a
 * help page. Shapes are written as text and converted to flat lists of 25 cells; their position in
 * `drawn` determines their number.
 */
import { helpPages, joined, numbered } from '../kit';

const SIZE = 5;
/** Shapes row by row. The first 19 have fixed places in the deals: small ones, large ones and the square. */
const drawn = [
  ['#'],
  ['##'],
  ['####'],
  ['#', '#', '#', '#'],
  ['#####'],
  ['#', '#'],
  ['#', '#', '#', '#', '#'],
  ['#..', '#..', '###'],
  ['###', '..#', '..#'],
  ['###'],
  ['#', '#', '#'],
  ['#.', '##'],
  ['##', '.#'],
  ['###', '###'],
  ['###', '.#.'],
  ['.##', '##.'],
  ['#.', '##', '.#'],
  ['##', '##'],
  ['###', '###', '###'],
];

const shapes = drawn.map((rows) => {
  // Row is `i / 5` rounded down, column is the remainder. Missing rows and short rows give
  // `undefined`, which counts as empty. For '#.' over '##', cells 0, 5 and 6 are filled, so the
  // score is 3.
  const shape = Array.from({ length: SIZE * SIZE }, (_, i) => (rows[Math.floor(i / SIZE)]?.[i % SIZE] === '#' ? 1 : 0));
  return { shape, score: shape.filter(Boolean).length };
});

/** By the number of lines that a drop clears. */
const clears = [
  [10, ''],
  [30, 'hyaxc_word_1_png'],
  [60, 'hyaxc_word_2_png'],
  [100, 'hyaxc_word_3_png'],
  [150, 'hyaxc_word_4_png'],
  [210, 'hyaxc_word_4_png'],
] as const;

/**
 * Three or more lines share the sound `wood_clear_3`. A single line has an empty word and
 * therefore no praise sound.
 */
export const tables = joined(
  {
    BlockMasterBlockConfig: numbered(shapes, 0),
    BlockMasterScoreConfig: numbered(
      clears.map(([score, word], i) => ({
        score,
        word,
        effect: 'sp_hyaxc_line',
        scoreAudio: `wood_clear_${Math.min(3, i + 1)}`,
        audio: word ? 'wood_praise' : '',
      })),
    ),
    BlockMasterBaseConfig: {
      refreshAdsTime: 2,
      storeAdsTime: 2,
      refreshAdsReward: 1,
      storeAdsReward: 1,
      initRefresh: 1,
      initStore: 1,
      reviveReward: [1, 1],
    },
    AdvertisementConfig: { 1001: { count: 20 }, 1002: { count: 20 }, 1003: { count: 20 } },
  },
  helpPages({
    87: [
      '红叶木棋',
      '从下方拖一块木块放到棋盘上，放好后不能再移动。',
      '铺满一整行或一整列就会消除并得分，一次消除得越多，得分越高。',
      '暂时放不下的木块可以收进收纳盒，每次消耗一个收纳道具。',
      '所有木块都放不下时，这一局就结束了。',
    ],
  }),
);
