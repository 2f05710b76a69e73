// Makes the engine run in Node: a canvas with real text metrics stands in for the page's. Import it before the engine.
import { createCanvas, Image, loadImage } from '@napi-rs/canvas';

if (typeof document === 'undefined') {
  const canvas = createCanvas(1, 1);
  const missing: Record<string, unknown> = {
    navigator: { userAgent: 'node', platform: 'node' },
    // PixiJS tells by these what a picture is made of.
    HTMLCanvasElement: canvas.constructor,
    HTMLImageElement: Image,
  };
  for (const [name, value] of Object.entries(missing))
    if (!(name in globalThis)) Object.defineProperty(globalThis, name, { value, configurable: true });

  const { DOMAdapter } = await import('pixi.js');
  DOMAdapter.set({
    ...DOMAdapter.get(),
    createCanvas: ((width = 1, height = 1) => createCanvas(width, height)) as never,
    getCanvasRenderingContext2D: () => canvas.getContext('2d').constructor as never,
    getNavigator: () => ({ userAgent: 'node', gpu: null }),
    getBaseUrl: () => 'http://localhost/',
  });
}

/** Decodes a picture file, for loaders that have no page to do it. */
export const decodeImage = (bytes: Uint8Array): Promise<Image> => loadImage(Buffer.from(bytes));
