// The names of a browser that the drawing library reads, for Node.js. A file of its own: it must run before that library is loaded.
import { createCanvas, Image } from '@napi-rs/canvas';

if (typeof document === 'undefined') {
  const missing: Record<string, unknown> = {
    navigator: { userAgent: 'node', platform: 'node' },
    // PixiJS uses these classes to recognize kinds of images.
    HTMLCanvasElement: createCanvas(1, 1).constructor,
    HTMLImageElement: Image,
  };
  for (const [name, value] of Object.entries(missing))
    if (!(name in globalThis)) Object.defineProperty(globalThis, name, { value, configurable: true });
}
