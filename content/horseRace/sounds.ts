/** Sounds of selected, played and drawn cards, and of horses that change their speed. */
export const sounds = ['cardUp', 'cardDown', 'deal', 'gainCard', 'speedUpNormal', 'whipSpeedup', 'slowdown'].map(
  (name) => `horseRace_${name}_mp3`,
);
