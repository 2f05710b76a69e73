import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { createCanvas, loadImage } from '@napi-rs/canvas';
import type { Picture } from '../../content/art/draw';
import { CACHE, digest } from '../cache';
import { writeChanged } from '../files';
import './fonts';

/** Renumbers the ids of gradients and clips, so that they do not depend on the order in which the pictures were drawn. */
export function contentOf(svg: string): string {
  const ids = [...new Set(Array.from(svg.matchAll(/ id="(\w+\d)"/g), ([, id]) => id))];
  return svg.replaceAll(/\b[a-z]+\d+\b/g, (word) => (ids.includes(word) ? `id${ids.indexOf(word)}` : word));
}

/** Runs a task for each item, several at a time to save memory. Returns the results in order. */
export async function fewAtOnce<T, R>(items: readonly T[], task: (item: T) => Promise<R>, most = 6): Promise<R[]> {
  const results: R[] = [];
  const rest = items.entries();
  const worker = async (): Promise<void> => {
    for (const [i, item] of rest) results[i] = await task(item);
  };
  await Promise.all(Array.from({ length: most }, worker));
  return results;
}

/** Converts a drawing to a PNG file. The results are cached by content. */
export async function rasterise({ svg, width, height }: Picture): Promise<Buffer> {
  const kept = join(CACHE, 'art', `${digest(contentOf(svg))}.png`);
  if (existsSync(kept)) return readFileSync(kept);
  const image = await loadImage(Buffer.from(svg));
  const canvas = createCanvas(width, height);
  canvas.getContext('2d').drawImage(image, 0, 0, width, height);
  const png = await canvas.encode('png');
  writeChanged(kept, png);
  return png;
}
