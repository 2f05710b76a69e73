// Rules shared by the client and the local server.

export const MOST_LETTERS = 40;
export const MOST_LINES = 50;
export const MOST_NOTICES = MOST_LINES / 2;
export const MOST_BLOCKED = 100;

/** Channels of one server and of all servers. */
export enum Channel {
  World = 0,
  AllWorlds = 1,
}

/** Message of a player: text or emoji, with an optional mention. */
export interface Written {
  content: string;
  playerId?: string;
  name?: string;
  emoji?: number;
}

/** Parses a JSON object. Returns undefined for anything else. */
export function recordIn(text: unknown): Record<string, unknown> | undefined {
  try {
    const value = typeof text === 'string' ? JSON.parse(text) : undefined;
    return typeof value === 'object' && value && !Array.isArray(value) ? value : undefined;
  } catch {
    return undefined;
  }
}

/** Line breaks, and characters that change the text direction. */
const UNRULY = /[\p{Cc}\p{Zl}\p{Zp}\u061c\u200e\u200f\u202a-\u202e\u2066-\u2069]+/gu;
/** Excessive combining marks, which would cover neighbouring lines. */
const TOWERS = /(\p{M}{2})\p{M}+/gu;

/** Cleans a text and converts it to a single line. */
export const oneLine = (words: unknown): string =>
  typeof words === 'string' || typeof words === 'number'
    ? String(words).replace(UNRULY, ' ').replace(TOWERS, '$1')
    : '';

const WISH = /^<font color=["']?#([\da-f]{1,6})["']?>(.*)<\/font>$/i;

/** Writes a wish over fireworks in its colour. */
export const writeWish = (words: string, color: number): string =>
  `<font color=#${color.toString(16).padStart(6, '0')}>${words}</font>`;

/** Reads a wish. Everything between its tags is plain text. */
export function readWish(wish: unknown): { words: unknown; color?: number } {
  const [, code, words] = WISH.exec(String(wish)) ?? [];
  return code ? { words, color: Number.parseInt(code, 16) } : { words: wish };
}
