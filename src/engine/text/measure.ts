import { makeCanvas } from '../display/canvas';

/** So many texts are kept measured; then the memory starts anew. */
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

/** The width of a text without an outline. */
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
