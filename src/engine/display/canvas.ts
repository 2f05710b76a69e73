import { DOMAdapter } from 'pixi.js';

/** An empty canvas, in a page as in Node. */
export function makeCanvas(width: number, height: number): HTMLCanvasElement {
  return DOMAdapter.get().createCanvas(width, height) as unknown as HTMLCanvasElement;
}

const spare: HTMLCanvasElement[] = [];
const MOST_SPARE = 100;
const LARGEST_SPARE = 512 * 256;

/** A canvas to draw on for a while. Making one is slow, so that those that were given back are used again. */
export function borrowCanvas(width: number, height: number): HTMLCanvasElement {
  const canvas = spare.pop();
  if (!canvas) return makeCanvas(width, height);
  canvas.width = width;
  canvas.height = height;
  return canvas;
}

export function returnCanvas(canvas: HTMLCanvasElement): void {
  if (spare.length < MOST_SPARE && canvas.width * canvas.height <= LARGEST_SPARE) spare.push(canvas);
}
