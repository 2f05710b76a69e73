import { textWidth } from './measure';
import { type FullStyle, fontOf } from './style';
import { isBlank, tokens } from './tokens';

export interface StyledText {
  text: string;
  style: FullStyle;
}

/** A stretch of one style at its place in a line. */
export interface Piece extends StyledText {
  x: number;
  width: number;
  /** Where it begins in the whole text. */
  start: number;
}

export interface Line {
  pieces: Piece[];
  width: number;
  /** From the top of the text. */
  top: number;
  height: number;
  /** From the top of the line to the baseline. */
  baseline: number;
  /** Where it begins in the whole text. The blanks at which it ends belong to it, and are not shown. */
  start: number;
}

const LINE_HEIGHT = 1.2;
/** Puts the middle of a Chinese character into the middle of its line. */
const BASELINE = 0.98;
/** Widths are sums, and not quite exact. */
const SLACK = 0.01;

/** What stays together in a line, in as many stretches as it has styles. */
interface Part {
  text: string;
  start: number;
  width: number;
  stretches: Omit<Piece, 'x'>[];
}

function partsOf(runs: readonly StyledText[]): Part[] {
  const fonts = runs.map(({ style }) => fontOf(style));
  let run = 0;
  /** Where the current run ends. */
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

/** Fills one line after the other. */
class Lines {
  readonly done: Line[] = [];
  private height = 0;
  private line = this.begin(0);
  private tallest = 0;
  /** The line's width without the blanks at its end. */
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

  /** Ends the line because it is full. */
  wrap(next: number): void {
    this.line.width = this.inked;
    this.end(next);
  }

  /** Ends the line; an empty one is as high as the text that could stand there. */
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

/** Breaks styled text into lines no wider than `limit`; a word that is wider than a line is cut. */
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

/** Keeps the first lines. Where something is left out, "…" stands for it. */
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
