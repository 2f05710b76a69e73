// Runs the engine in Node.js, with a canvas library in place of the page's canvas. Must be imported before the engine.
import { createCanvas, Image, loadImage } from '@napi-rs/canvas';

if (typeof document === 'undefined') {
  const canvas = createCanvas(1, 1);
  const missing: Record<string, unknown> = {
    navigator: { userAgent: 'node', platform: 'node' },
    // PixiJS uses these classes to recognize kinds of images.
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

/** Decodes an image file without a page. */
export const decodeImage = (bytes: Uint8Array): Promise<Image> => loadImage(Buffer.from(bytes));
