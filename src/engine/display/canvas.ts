import { DOMAdapter } from 'pixi.js';

/** An empty canvas, in a page as in Node. */
export function makeCanvas(width: number, height: number): HTMLCanvasElement {
  return DOMAdapter.get().createCanvas(width, height) as unknown as HTMLCanvasElement;
}
