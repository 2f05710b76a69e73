/*
 * Draws the characters of a font as separate pictures and joins them into one row with a frame for
 * each. glyph builds a picture from the look, and drawFont rasterises the pictures and places
 * them. Measuring needs the brush font, which is registered through the import of rasterise.
 */
import { createCanvas, loadImage } from '@napi-rs/canvas';
import { BRUSH, fade, type Picture, picture } from '../../content/art/draw';
import { withTraditionalBrush } from '../build/lettering';
import { rasterise } from './rasterise';

/** The appearance of a font. */
export interface FontLook {
  characters: string;
  size: number;
  /** From top to bottom. */
  colors: readonly [light: string, deep: string];
  rim: string;
}

interface Frame {
  x: number;
  y: number;
  w: number;
  h: number;
}

const GAP = 2;
const measure = createCanvas(1, 1).getContext('2d');

function glyph(char: string, { size, colors, rim }: FontLook): Picture {
  // All lengths follow from the size. At size 40 the edge is 5.2 and the height is 42.4 + 10.4,
  // rounded up to 53.
  const edge = size * 0.13;
  measure.font = `bold ${size * 1.1}px ${BRUSH}`;
  const width = Math.ceil(measure.measureText(char).width + 1.6 * edge);
  const height = Math.ceil(size * 1.06 + 2 * edge);
  const face = fade(...colors);
  const common = `x="${width / 2}" y="${edge + size * 0.9}" text-anchor="middle" font-family="${BRUSH}" font-size="${size * 1.1}" font-weight="bold"`;
  return picture(char, width, height, [
    face.def,
    `<text ${common} fill="${rim}" stroke="${rim}" stroke-width="${2 * edge}" stroke-linejoin="round">${char}</text>`,
    `<text ${common} fill="${face.paint}" stroke="${colors[0]}" stroke-width="${size * 0.02}">${char}</text>`,
  ]);
}

/** Draws the characters of a font and their traditional forms in one row, and returns their positions. */
export async function drawFont(
  look: FontLook,
  traditional: (text: string) => string,
): Promise<{ png: Buffer; frames: Record<string, Frame> }> {
  const usual = new Set(look.characters);
  const others = [...new Set(traditional(look.characters))].filter((char) => !usual.has(char));
  const glyphs = [...usual, ...others].map((char) => glyph(char, look));
  // The usual characters come first in the row, so the rest from usual.size on are the added
  // traditional ones. Their font must be changed before they are rasterised below.
  for (const each of glyphs.slice(usual.size)) each.svg = withTraditionalBrush(each.svg);
  const frames: Record<string, Frame> = {};
  let x = GAP;
  for (const { name, width, height } of glyphs) {
    frames[name] = { x, y: GAP, w: width, h: height };
    x += width + GAP;
  }
  // The height depends on the look alone, so the first glyph stands for the whole row. The font
  // needs at least one character.
  const canvas = createCanvas(x, glyphs[0].height + 2 * GAP);
  const context = canvas.getContext('2d');
  for (const each of glyphs) context.drawImage(await loadImage(await rasterise(each)), frames[each.name].x, GAP);
  return { png: canvas.toBuffer('image/png'), frames };
}
