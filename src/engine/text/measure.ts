import { makeCanvas } from '../display/canvas';

/** The number of cached text widths. When it is reached, the cache is cleared. */
const MOST = 20_000;

let context: CanvasRenderingContext2D | undefined;
let current = '';
let count = 0;
const known = new Map<string, Map<string, number>>();

function widthsOf(font: string): Map<string, number> {
  const widths = known.get(font) ?? new Map();
  if (!widths.size) known.set(font, widths);
  return widths;
}

/** Returns the width of a text without outline. */
export function textWidth(text: string, font: string): number {
  const before = known.get(font)?.get(text);
  if (before !== undefined) return before;
  if (++count > MOST) {
    known.clear();
    count = 1;
  }
  context ??= makeCanvas(1, 1).getContext('2d')!;
  if (current !== font) context.font = current = font;
  const { width } = context.measureText(text);
  widthsOf(font).set(text, width);
  return width;
}
