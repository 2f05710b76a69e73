/*
 * Draws the ladder's entry icon from four path shapes joined into one string, and makes its poster
 * from a named scene. The order of the shapes matters, because later ones are painted over earlier
 * ones.
 */
import type { Picture } from '../art/draw';
import { plate } from '../art/entries';
import { form, GOLD, group, PAPER, RED } from '../art/forms';
import { view } from '../art/posters';
import { sky } from '../art/signs';

/** A staircase to a cloud, with a flag at its end. */
const stairs = [
  form(
    'M10 80 V66 H24 V54 H38 V42 H52 V30 H78 V80 Z',
    GOLD,
    'M52 30 H78 V80 H40 Z M24 54 H38 V60 H24 Z M38 42 H52 V48 H38 Z',
  ),
  form('M62 30 V6 H66 V30 Z', '#8a5a34'),
  form('M66 6 L86 12 L66 20 Z', RED, 'M66 13 L86 12 L66 20 Z'),
  form('M4 40 C0 30 10 24 16 28 C18 18 34 18 36 28 C44 26 48 36 40 40 Z', PAPER, 'M4 36 H44 V42 H4 Z'),
].join('');

/**
 * The shift and scale apply to the staircase as a whole, so its right edge at 86 lands at 19 +
 * 0.66 * 86, about 76.
 */
export const ladderArt: Picture[] = [
  plate('entry_ladder', sky, group('translate(19 18) scale(0.66)', stairs)),
  view('poster_ladder', 'scene_snow', 120, 640, 560),
];
