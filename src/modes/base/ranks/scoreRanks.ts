/** The highest rank. Its best players are told apart by their position. */
export const TOP_RANK = 6;

/** The ranks of a mode that players reach by score. Badges, rewards and rankings read them. */
export interface ScoreRanks {
  /** Returns the rank for a score, or null if there is none. */
  rankOf(score: number): number | null;
  iconOf(rank: number | null): string;
  nameOf(rank: number | null): string;
  /** The score that players see, for example only the part above a limit. Values below 0 are shown as 0. */
  shownScore(score: number): number;
  ownScore(): number;
  /** Whether the player has reached a rank and can claim its first-time reward. */
  canClaim(rank: number): boolean;
  claim(rank: number): void;
}

export const scoreToShow = (ranks: ScoreRanks, score: number): number => Math.max(0, ranks.shownScore(score));
