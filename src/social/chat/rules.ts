// What client and local server both go by.

export const MOST_LETTERS = 40;
export const MOST_LINES = 50;
export const MOST_NOTICES = MOST_LINES / 2;
export const MOST_BLOCKED = 100;

/** What is said to one world, and what is said to all. */
export enum Channel {
  World = 0,
  AllWorlds = 1,
}

/** What somebody writes: words or a face, and whom he means. */
export interface Written {
  content: string;
  playerId?: string;
  name?: string;
  emoji?: number;
}

/** The record in a text; nothing when it holds anything else. */
export function recordIn(text: unknown): Record<string, unknown> | undefined {
  try {
    const value = typeof text === 'string' ? JSON.parse(text) : undefined;
    return typeof value === 'object' && value && !Array.isArray(value) ? value : undefined;
  } catch {
    return undefined;
  }
}

/** Breaks, and signs that turn a line around. */
const UNRULY = /[\p{Cc}\p{Zl}\p{Zp}\u061c\u200e\u200f\u202a-\u202e\u2066-\u2069]+/gu;
/** More marks than a letter has, which would grow over its neighbours. */
const TOWERS = /(\p{M}{2})\p{M}+/gu;

/** Somebody's words as one line that keeps to its place. */
export const oneLine = (words: unknown): string =>
  typeof words === 'string' || typeof words === 'number'
    ? String(words).replace(UNRULY, ' ').replace(TOWERS, '$1')
    : '';
