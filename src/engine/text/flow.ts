import { textWidth } from './measure';
import { type FullStyle, fontOf } from './style';
import { isBlank, tokens } from './tokens';

export interface StyledText {
  text: string;
  style: FullStyle;
}

/** A piece of text in one style, with its position in the line. */
export interface Piece extends StyledText {
  x: number;
  width: number;
  /** Index of the first character in the whole text. */
  start: number;
}

export interface Line {
  pieces: Piece[];
  width: number;
  /** Distance from the top of the text. */
  top: number;
  height: number;
  /** Distance from the top of the line to the baseline. */
  baseline: number;
  /** Index of the first character in the whole text. Spaces at the end of a line belong to it but are not shown. */
  start: number;
}

const LINE_HEIGHT = 1.2;
/** Position of the baseline that centres Chinese characters vertically in their line. */
const BASELINE = 0.98;
/** Tolerance for rounding errors in the sum of widths. */
const SLACK = 0.01;

/** A part of the text that must not be split between lines, in one piece for each style. */
interface Part {
  text: string;
  start: number;
  width: number;
  stretches: Omit<Piece, 'x'>[];
}

function partsOf(runs: readonly StyledText[]): Part[] {
  const fonts = runs.map(({ style }) => fontOf(style));
  let run = 0;
  /** The end of the current run. */
  let until = runs[0]?.text.length ?? 0;
  let at = 0;
  return tokens(runs.map(({ text }) => text).join('')).map((text) => {
    const part: Part = { text, start: at, width: 0, stretches: [] };
    const end = at + text.length;
    while (at < end) {
      while (at >= until) until += runs[++run].text.length;
      const next = Math.min(end, until);
      const piece = text.slice(at - part.start, next - part.start);
      const width = text === '\n' ? 0 : textWidth(piece, fonts[run]);
      part.stretches.push({ text: piece, style: runs[run].style, start: at, width });
      part.width += width;
      at = next;
    }
    return part;
  });
}

/** Builds the lines one after another. */
class Lines {
  readonly done: Line[] = [];
  private height = 0;
  private line = this.begin(0);
  private tallest = 0;
  /** The width of the line without spaces at its end. */
  private inked = 0;

  constructor(
    private readonly limit: number,
    private readonly spacing: number,
    private readonly emptySize: number,
  ) {}

  private begin(start: number): Line {
    return { pieces: [], width: 0, top: this.height, height: 0, baseline: 0, start };
  }

  get empty(): boolean {
    return !this.line.pieces.length;
  }

  hasRoom(width: number): boolean {
    return this.line.width + width <= this.limit + SLACK;
  }

  put({ text, style, start, width }: Omit<Piece, 'x'>): void {
    const { line } = this;
    const before = line.pieces.at(-1);
    if (before?.style === style) {
      before.text += text;
      before.width += width;
    } else line.pieces.push({ text, style, start, x: line.width, width });
    line.width += width;
    if (!isBlank(text)) this.inked = line.width;
    this.tallest = Math.max(this.tallest, style.size);
  }

  /** Ends the line because the next part does not fit. */
  wrap(next: number): void {
    this.line.width = this.inked;
    this.end(next);
  }

  /** Ends the line. An empty line is as high as text of the current size. */
  end(next: number, size = this.emptySize): void {
    const high = this.tallest || size;
    this.line.height = Math.ceil(high * LINE_HEIGHT) + this.spacing;
    this.line.baseline = Math.round(high * BASELINE);
    this.height += this.line.height;
    this.done.push(this.line);
    this.line = this.begin(next);
    this.tallest = this.inked = 0;
  }
}

/** Breaks styled text into lines with a width of at most `limit`. Longer words are split. */
export function flow(runs: readonly StyledText[], limit: number, lineSpacing = 0, emptySize = 0): Line[] {
  const lines = new Lines(limit, lineSpacing, emptySize);
  let full = false;
  for (const { text, start, width, stretches } of partsOf(runs)) {
    if (text === '\n') {
      lines.end(start + 1, stretches[0].style.size);
      full = false;
      continue;
    }
    if (full || !lines.hasRoom(width)) {
      full = isBlank(text);
      if (full) continue;
      if (!lines.empty) lines.wrap(start);
    }
    const put = lines.hasRoom(width) ? putWhole : putByCharacter;
    for (const stretch of stretches) put(lines, stretch);
  }
  lines.end(0);
  lines.done.at(-1)!.height -= lineSpacing;
  return lines.done;
}

const putWhole = (lines: Lines, stretch: Omit<Piece, 'x'>): void => lines.put(stretch);

function putByCharacter(lines: Lines, { text, style, start }: Omit<Piece, 'x'>): void {
  const font = fontOf(style);
  let at = start;
  for (const char of text) {
    const width = textWidth(char, font);
    if (!lines.empty && !lines.hasRoom(width)) lines.wrap(at);
    lines.put({ text: char, style, start: at, width });
    at += char.length;
  }
}

/** Keeps the first `most` lines. If text is left out, the last line ends with "…". */
export function cut(lines: Line[], most: number, limit: number): Line[] {
  const kept = lines.slice(0, most);
  for (const [i, line] of kept.entries())
    if (line.width > limit + SLACK || (i === most - 1 && lines.length > most)) shorten(line, limit);
  return kept;
}

function shorten(line: Line, limit: number): void {
  for (let piece = line.pieces.at(-1); piece; piece = line.pieces.at(-1)) {
    const font = fontOf(piece.style);
    const characters = [...piece.text];
    const dots = textWidth('…', font);
    let width = piece.width;
    while (characters.length && piece.x + width + dots > limit) width -= textWidth(characters.pop()!, font);
    if (characters.length || line.pieces.length === 1) {
      piece.text = `${characters.join('')}…`;
      piece.width = Math.max(0, width) + dots;
      line.width = piece.x + piece.width;
      return;
    }
    line.pieces.pop();
  }
}
