/*
 * Maps each figure name to a function that builds it: six falling gourds, one banner per pattern,
 * and one for the first words. A pattern's place in the list sets its name.
 */
import { banner } from '../rigs/effects/scenes';
import type { Figure } from '../rigs/figure';
import { fallingGourd } from './gourd';
import { FIRST_WORDS, patterns, tones } from './patterns';

/**
 * Nothing is drawn until the returned function runs.
 */
const called = (text: string, prize: number) => (): Figure => {
  const [cloth, color] = tones[prize];
  return banner({ text, color, cloth, glad: true, size: 80 });
};

/** The gourds by number, and the messages above them. */
export const gourdFigures: Record<string, () => Figure> = {
  ...Object.fromEntries([1, 2, 3, 4, 5, 6].map((number) => [`sp_ui_hulu_0${number}`, fallingGourd(number)])),
  ...Object.fromEntries(patterns.map(({ name, prize }, i) => [`sp_ui_tianjiangfulu_${i + 1}`, called(name, prize)])),
  sp_ui_tianjiangfulu_clfm: called(FIRST_WORDS, 5),
};

/** Used in tables and code. */
export const figures = Object.keys(gourdFigures);
