// Makes the engine run in Node: a canvas with real text metrics stands in for the page's. Import it before the engine.
import { createCanvas, type Image, loadImage } from '@napi-rs/canvas';

const page = globalThis as unknown as Record<string, unknown>;

if (typeof document === 'undefined') {
  if (!page.navigator)
    Object.defineProperty(globalThis, 'navigator', {
      value: { userAgent: 'node', platform: 'node' },
      configurable: true,
    });

  const { DOMAdapter } = await import('pixi.js');
  const context = createCanvas(1, 1).getContext('2d');
  DOMAdapter.set({
    ...DOMAdapter.get(),
    createCanvas: ((width = 1, height = 1) => createCanvas(width, height)) as never,
    getCanvasRenderingContext2D: () => context.constructor as never,
    getNavigator: () => ({ userAgent: 'node', gpu: null }),
    getBaseUrl: () => 'http://localhost/',
  });
}

/** Decodes a picture file, for loaders that have no page to do it. */
export const decodeImage = (bytes: Uint8Array): Promise<Image> => loadImage(Buffer.from(bytes));
