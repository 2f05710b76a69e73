/*
 * Draws three stamps, each a word inside two outlined frames, tilted six degrees anticlockwise
 * about the centre of the 132 × 72 picture.
 */
import { box, brushed, group, type Picture, picture } from '../art/draw';

/** The result of a revenge fight, as a stamp on the record. */
const stamp = (name: string, word: string, color: string): Picture =>
  picture(name, 132, 72, [
    group(
      'rotate(-6 66 36)',
      box(8, 12, 116, 48, 8, { fill: 'none', stroke: color, strokeWidth: 4, opacity: 0.85 }),
      box(14, 18, 104, 36, 5, { fill: 'none', stroke: color, strokeWidth: 1.5, opacity: 0.7 }),
      brushed(word, 66, 46, 27, { fill: color }),
    ),
  ]);

/**
 * Each entry gives resource name, lettering and one colour for frames and word.
 */
export const arenaArt: Picture[] = [
  stamp('ywsl_bm_yjb', '已雪耻', '#3b8f6b'),
  stamp('ywsl_bm_fcsb', '再败', '#b9513c'),
  stamp('common_bm_bfcjb', '恩怨已了', '#8a7a5c'),
];
