import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { createCanvas, loadImage } from '@napi-rs/canvas';
import type { Picture } from '../../content/art/draw';
import { CACHE, digest } from '../cache';
import { writeChanged } from '../files';
import './fonts';

/** Gradients and clips are numbered while they are drawn; within one picture they count from 0. */
export function contentOf(svg: string): string {
  const ids = [...new Set(Array.from(svg.matchAll(/ id="(\w+\d)"/g), ([, id]) => id))];
  return svg.replaceAll(/\b[a-z]+\d+\b/g, (word) => (ids.includes(word) ? `id${ids.indexOf(word)}` : word));
}

/** Turns a drawing into a PNG file. What was drawn once is kept by its content. */
export async function rasterise({ svg, width, height }: Picture): Promise<Buffer> {
  const kept = join(CACHE, 'art', `${digest(contentOf(svg))}.png`);
  if (existsSync(kept)) return readFileSync(kept);
  const image = await loadImage(Buffer.from(svg));
  const canvas = createCanvas(width, height);
  canvas.getContext('2d').drawImage(image, 0, 0, width, height);
  const png = canvas.toBuffer('image/png');
  writeChanged(kept, png);
  return png;
}
