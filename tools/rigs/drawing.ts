import { type Canvas, createCanvas, loadImage } from '@napi-rs/canvas';
import type { Figure, Part } from '../../content/rigs/figure';
import '../art/fonts';

/** The picture of a part without its transparent border, and its position on the figure. */
export interface Drawn {
  part: Part;
  /** The name of the picture. Parts with the same drawing share one. */
  picture: string;
  canvas: Canvas;
  x: number;
  y: number;
  width: number;
  height: number;
}

const PAPER = [-300, -440, 600, 520] as const;
const FINE = 1.25;
/** Transparent pixels around each part, which keep its edges smooth when it is rotated. */
const RIM = 2;
/** The number of pixels that one pixel of the first, coarse picture of a part covers. */
const COARSE = 10;

/** Returns the visible rectangle of a picture, or undefined if it is empty. */
function seenOf(canvas: Canvas): { x: number; y: number; width: number; height: number } | undefined {
  const { width, height } = canvas;
  const pixels = new Uint32Array(canvas.getContext('2d').getImageData(0, 0, width, height).data.buffer);
  const row = (y: number): boolean => pixels.subarray(y * width, (y + 1) * width).some(Boolean);
  let [top, bottom] = [0, height - 1];
  while (top <= bottom && !row(top)) top++;
  while (bottom > top && !row(bottom)) bottom--;
  if (top > bottom) return undefined;
  const column = (x: number): boolean => {
    for (let y = top; y <= bottom; y++) if (pixels[y * width + x]) return true;
    return false;
  };
  let [left, right] = [0, width - 1];
  while (!column(left)) left++;
  while (!column(right)) right--;
  return { x: left, y: top, width: right - left + 1, height: bottom - top + 1 };
}

/** Draws the parts of a figure. Figures that look left are mirrored. */
export async function drawParts(figure: Figure): Promise<Drawn[]> {
  const drawings = new Map<string, Promise<Drawn>>();
  return Promise.all(
    figure.parts.map(async (part) => {
      if (!drawings.has(part.svg)) drawings.set(part.svg, drawPart(figure, part));
      return { ...(await drawings.get(part.svg)!), part };
    }),
  );
}

async function drawPart(figure: Figure, part: Part): Promise<Drawn> {
  const [left, top, width, height] = figure.paper ?? PAPER;
  const fine = figure.fine ?? FINE;
  const size = [Math.round(width * fine), Math.round(height * fine)] as const;
  const image = await loadImage(
    Buffer.from(
      `<svg xmlns="http://www.w3.org/2000/svg" width="${size[0]}" height="${size[1]}" viewBox="${left} ${top} ${width} ${height}">${part.svg}</svg>`,
    ),
  );
  const draw = (canvas: Canvas, scale: number, x = 0, y = 0): Canvas => {
    const context = canvas.getContext('2d');
    context.translate(-x, -y);
    if (figure.looksLeft) {
      context.translate(size[0] * scale, 0);
      context.scale(-1, 1);
    }
    context.drawImage(image, 0, 0, size[0] * scale, size[1] * scale);
    return canvas;
  };
  // Most of the area is transparent. A coarse picture shows which part must be drawn in detail.
  const rough = seenOf(draw(createCanvas(Math.ceil(size[0] / COARSE), Math.ceil(size[1] / COARSE)), 1 / COARSE));
  if (!rough) throw new Error(`The part ${part.name} shows nothing`);
  const [roughX, roughY] = [(rough.x - 1) * COARSE, (rough.y - 1) * COARSE];
  const paper = draw(createCanvas((rough.width + 2) * COARSE, (rough.height + 2) * COARSE), 1, roughX, roughY);
  const seen = seenOf(paper)!;
  const [x, y, w, h] = [roughX + seen.x - RIM, roughY + seen.y - RIM, seen.width + 2 * RIM, seen.height + 2 * RIM];
  const canvas = createCanvas(w, h);
  canvas.getContext('2d').drawImage(paper, RIM - seen.x, RIM - seen.y);
  const originX = figure.looksLeft ? -left - width : left;
  return {
    part,
    picture: part.name,
    canvas,
    x: originX + x / fine,
    y: top + y / fine,
    width: w / fine,
    height: h / fine,
  };
}

export interface Page {
  png: Buffer;
  atlas: string;
}

/** Puts the parts on one picture and writes their positions into the atlas. */
export function packPage(file: string, drawn: readonly Drawn[]): Page {
  const parts = drawn.filter(({ part, picture }) => part.name === picture);
  const GAP = 4;
  const area = parts.reduce((sum, { canvas }) => sum + (canvas.width + GAP) * (canvas.height + GAP), 0);
  const widest = Math.max(4, ...parts.map((p) => p.canvas.width));
  const width = Math.max(widest, Math.ceil(Math.sqrt(area) * 1.08));
  const places = new Map<Drawn, { x: number; y: number }>();
  let [x, y, row] = [0, 0, 0];
  for (const part of [...parts].sort((a, b) => b.canvas.height - a.canvas.height)) {
    if (x + part.canvas.width > width) {
      x = 0;
      y += row + GAP;
      row = 0;
    }
    places.set(part, { x, y });
    x += part.canvas.width + GAP;
    row = Math.max(row, part.canvas.height);
  }
  const page = createCanvas(width, Math.max(4, y + row));
  const context = page.getContext('2d');
  const lines = [file, `size: ${page.width}, ${page.height}`, 'filter: MipMapLinearLinear, Linear'];
  for (const part of parts) {
    const at = places.get(part)!;
    context.drawImage(part.canvas, at.x, at.y);
    lines.push(part.picture, `bounds: ${at.x}, ${at.y}, ${part.canvas.width}, ${part.canvas.height}`);
  }
  return { png: page.toBuffer('image/png'), atlas: `${lines.join('\n')}\n` };
}
