import { DOMAdapter, getTestContext, WebGLRenderer } from 'pixi.js';
import 'pixi.js/filters';
import 'pixi.js/graphics';
import 'pixi.js/mesh';
import 'pixi.js/sprite-nine-slice';
import 'pixi.js/sprite-tiling';

export interface RendererSize {
  width: number;
  height: number;
  resolution: number;
}

/** Creates the canvas's WebGL context, and lets PixiJS use it for its tests too. Otherwise it creates a second one, which takes long. */
function createContext(canvas: HTMLCanvasElement, antialias: boolean): void {
  const wanted = { alpha: false, stencil: true, antialias, powerPreference: 'high-performance' } as const;
  const context = canvas.getContext('webgl2', wanted) ?? canvas.getContext('webgl', wanted);
  const page = DOMAdapter.get();
  DOMAdapter.set({ ...page, createCanvas: () => ({ getContext: () => context }) as never });
  getTestContext();
  DOMAdapter.set(page);
}

/** Creates the renderer for a canvas. PixiJS's own touch, accessibility and page features are left out, because the game has its own. */
export async function makeRenderer(canvas: HTMLCanvasElement, size?: RendererSize): Promise<WebGLRenderer> {
  // On screens with a high resolution, edges look smooth without antialiasing.
  createContext(canvas, (globalThis.devicePixelRatio ?? 1) < 2);
  const renderer = new WebGLRenderer();
  await renderer.init({ canvas, ...size, skipExtensionImports: true, backgroundColor: 0x1b1a17 });
  return renderer;
}
