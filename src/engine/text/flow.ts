import { textWidth } from './measure';
import type { FullStyle } from './style';

export interface StyledText {
  text: string;
  style: FullStyle;
}

/** A stretch of one style at its place in a line. */
export interface Piece extends StyledText {
  x: number;
  width: number;
}

export interface Line {
  pieces: Piece[];
  width: number;
  height: number;
  /** From the top of the line to the baseline. */
  baseline: number;
}

export const LINE_HEIGHT = 1.2;
/** Puts the middle of a Chinese character into the middle of its line. */
const BASELINE = 0.98;

const WIDE = /[\u2e80-\u9fff\uac00-\ud7af\uf900-\ufaff\ufe30-\ufe4f\uff00-\uffef\u{20000}-\u{2ffff}]/u;
/** No line begins with these, and none ends with the others. */
const CLOSING = /^[，。、！？；：…—～」』】》〉）”’%,.!?;:)\]}·]/;
const OPENING = /[「『【《〈（“‘([{]$/;

const TOKEN = new RegExp(`\\n|[^\\S\\n]+|${WIDE.source}|(?:(?!${WIDE.source})\\S)+`, 'gu');

/** Cuts a text into the smallest parts that stay together in a line. */
export function tokens(text: string): string[] {
  const parts: string[] = [];
  for (const [part] of text.matchAll(TOKEN)) {
    const before = parts[parts.length - 1];
    const glued = before && before !== '\n' && part !== '\n' && !/^\s/.test(part) && !/\s$/.test(before);
    if (glued && (CLOSING.test(part) || OPENING.test(before))) parts[parts.length - 1] += part;
    else parts.push(part);
  }
  return parts;
}

/** Breaks styled text into lines no wider than `limit`; a word that is wider than a line is cut. */
export function flow(runs: readonly StyledText[], limit: number, lineSpacing = 0, emptySize = 0): Line[] {
  const lines: Line[] = [];
  let pieces: Piece[] = [];
  let width = 0;
  let tallest = 0;

  const finish = (last: boolean) => {
    const size = tallest || pieces[0]?.style.size || emptySize;
    lines.push({
      pieces,
      width,
      height: Math.ceil(size * LINE_HEIGHT) + (last ? 0 : lineSpacing),
      baseline: Math.round(size * BASELINE),
    });
    pieces = [];
    width = 0;
    tallest = 0;
  };

  const put = (text: string, style: FullStyle, wide: number) => {
    const before = pieces[pieces.length - 1];
    if (before?.style === style) {
      before.text += text;
      before.width += wide;
    } else pieces.push({ text, style, x: width, width: wide });
    width += wide;
    tallest = Math.max(tallest, style.size);
  };

  for (const { text, style } of runs) {
    for (const token of tokens(text)) {
      if (token === '\n') {
        tallest ||= style.size;
        finish(false);
        continue;
      }
      const wide = textWidth(token, style);
      if (width + wide <= limit + 0.01) {
        put(token, style, wide);
        continue;
      }
      if (/^\s/.test(token)) continue;
      if (pieces.length) finish(false);
      if (wide <= limit) {
        put(token, style, wide);
        continue;
      }
      for (const char of token) {
        const one = textWidth(char, style);
        if (width + one > limit && pieces.length) finish(false);
        put(char, style, one);
      }
    }
  }
  finish(true);
  return lines;
}

/** Keeps the first lines and ends the last of them with "…". */
export function cut(lines: Line[], most: number, limit: number): Line[] {
  if (lines.length <= most) return lines;
  const kept = lines.slice(0, most);
  const last = kept[most - 1];
  const piece = last.pieces[last.pieces.length - 1];
  if (!piece) return kept;
  const dots = textWidth('…', piece.style);
  let text = piece.text;
  let width = piece.width;
  while (text && piece.x + width + dots > limit) {
    text = [...text].slice(0, -1).join('');
    width = textWidth(text, piece.style);
  }
  piece.text = `${text}…`;
  piece.width = width + dots;
  last.width = piece.x + piece.width;
  return kept;
}
