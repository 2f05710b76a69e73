import { WebGLRenderer } from 'pixi.js';
import 'pixi.js/filters';
import 'pixi.js/graphics';
import 'pixi.js/mesh';
import 'pixi.js/sprite-nine-slice';
import 'pixi.js/sprite-tiling';

/**
 * Makes what draws on a canvas. PixiJS's own touches, keyboard helpers and page elements stay out of it: the game has its
 * own.
 */
export async function makeRenderer(canvas: HTMLCanvasElement): Promise<WebGLRenderer> {
  const renderer = new WebGLRenderer();
  await renderer.init({
    canvas,
    skipExtensionImports: true,
    // On a fine screen nobody sees the steps of an edge.
    antialias: (globalThis.devicePixelRatio ?? 1) < 2,
    backgroundColor: 0x1b1a17,
    powerPreference: 'high-performance',
  });
  return renderer;
}
