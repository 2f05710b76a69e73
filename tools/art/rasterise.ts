import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { createCanvas, loadImage } from '@napi-rs/canvas';
import type { Picture } from '../../content/art/draw';
import { root } from '../files';
import './fonts';

const CACHE = join(root, '.cache/art');

/** Gradients and clips are numbered while they are drawn; within one picture they count from 0. */
function content(svg: string): string {
  const ids = [...new Set(Array.from(svg.matchAll(/ id="(\w+\d)"/g), ([, id]) => id))];
  return svg.replaceAll(/\b[a-z]+\d+\b/g, (word) => (ids.includes(word) ? `id${ids.indexOf(word)}` : word));
}

/** Turns a drawing into a PNG file. What was drawn once is kept by its content. */
export async function rasterise({ svg, width, height }: Picture): Promise<Buffer> {
  const key = createHash('sha1').update(content(svg)).digest('hex');
  const kept = join(CACHE, `${key}.png`);
  if (existsSync(kept)) return readFileSync(kept);
  const image = await loadImage(Buffer.from(svg));
  const canvas = createCanvas(width, height);
  canvas.getContext('2d').drawImage(image, 0, 0, width, height);
  const png = canvas.toBuffer('image/png');
  mkdirSync(CACHE, { recursive: true });
  writeFileSync(kept, png);
  return png;
}
