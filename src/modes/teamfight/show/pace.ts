/** How fast a fight is shown, and how its bars are divided; the board's figures and steps read it. */
export const pace = {
  /** 1 is the usual speed. */
  speed: 1,
  /** Health between two marks of a bar. */
  hpCell: 100,
};

/** Real milliseconds for a time of the show. */
export const soon = (time: number): number => time / pace.speed;
