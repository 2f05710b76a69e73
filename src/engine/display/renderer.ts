import { WebGLRenderer } from 'pixi.js';
import 'pixi.js/filters';
import 'pixi.js/graphics';
import 'pixi.js/mesh';
import 'pixi.js/sprite-nine-slice';
import 'pixi.js/sprite-tiling';

/** Creates the renderer for a canvas. PixiJS's own touch, accessibility and page features are left out, because the game has its own. */
export async function makeRenderer(canvas: HTMLCanvasElement): Promise<WebGLRenderer> {
  const renderer = new WebGLRenderer();
  await renderer.init({
    canvas,
    skipExtensionImports: true,
    // On screens with a high resolution, edges look smooth without antialiasing.
    antialias: (globalThis.devicePixelRatio ?? 1) < 2,
    backgroundColor: 0x1b1a17,
    powerPreference: 'high-performance',
  });
  return renderer;
}
