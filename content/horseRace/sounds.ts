/** Cards that are chosen, played and drawn, and horses that get faster or slower. */
export const sounds = ['cardUp', 'cardDown', 'deal', 'gainCard', 'speedUpNormal', 'whipSpeedup', 'slowdown'].map(
  (name) => `horseRace_${name}_mp3`,
);
