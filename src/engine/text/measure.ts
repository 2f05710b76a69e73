import { makeCanvas } from '../display/canvas';
import { type FullStyle, fontOf } from './style';

/** So many words are kept measured; then the memory starts anew. */
const MOST = 20_000;

let context: CanvasRenderingContext2D | undefined;
let font = '';
const widths = new Map<string, number>();

/** The width of a text without an outline. */
export function textWidth(text: string, style: FullStyle): number {
  const wanted = fontOf(style);
  const key = `${wanted}\n${text}`;
  const known = widths.get(key);
  if (known !== undefined) return known;
  context ??= makeCanvas(1, 1).getContext('2d')!;
  if (font !== wanted) context.font = font = wanted;
  const width = context.measureText(text).width;
  if (widths.size >= MOST) widths.clear();
  widths.set(key, width);
  return width;
}

/** Forgets all widths: a font has arrived. */
export function forgetWidths(): void {
  widths.clear();
}
