/** What each star after the first one adds to an elf that fights in a team: a share of what it has at first. */
const PER_STAR = 0.08;

/** An elf's stars multiply what it does in the fights of teams. */
export const starRate = (star: number): number => 1 + PER_STAR * (Math.max(1, star) - 1);
