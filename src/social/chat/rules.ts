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

/** What players show each other, by the number under which it is shared. */
export enum Share {
  Card = 1,
  Artifact = 2,
  Fight = 3,
  Pet = 4,
  Fish = 5,
  Mount = 6,
  Bloodline = 7,
  Lineup = 8,
  Guild = 9,
  Firework = 10,
  Elf = 11,
  ShipLog = 12,
  Glory = 13,
  Homeland = 14,
  HomelandCode = 15,
  LoveMessage = 16,
  PetSoul = 17,
  HorseRace = 18,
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
