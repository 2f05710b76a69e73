import type { Stack } from '../items/counts';

/** The reward of a gift code. Each player can use one code of a batch. */
export interface Gift {
  batch: number;
  /** End of validity in ms; unlimited if missing. */
  until?: number;
  rewards: Stack[];
}

const welcome: Gift = {
  batch: 1,
  rewards: [
    { id: 1, count: 100 },
    { id: 4, count: 50 },
    { id: 5001, count: 1 },
  ],
};

/** Gift codes for tests. */
export const codes: Record<string, Gift> = {
  YUNYOU666: welcome,
  YUNYOU888: welcome,
  LANTERN2025: { batch: 2, until: Date.parse('2025-02-13T00:00:00+08:00'), rewards: [{ id: 227, count: 3 }] },
};
