// Runs the engine in Node.js, with a canvas library in place of the page's canvas. Must be imported before the engine.
import './host/browserNames';
import { createCanvas, type Image, loadImage } from '@napi-rs/canvas';
import { DOMAdapter } from 'pixi.js';

if (typeof document === 'undefined')
  DOMAdapter.set({
    ...DOMAdapter.get(),
    createCanvas: ((width = 1, height = 1) => createCanvas(width, height)) as never,
    getCanvasRenderingContext2D: () => createCanvas(1, 1).getContext('2d').constructor as never,
    getNavigator: () => ({ userAgent: 'node', gpu: null }),
    getBaseUrl: () => 'http://localhost/',
  });

/** Decodes an image file without a page. */
export const decodeImage = (bytes: Uint8Array): Promise<Image> => loadImage(Buffer.from(bytes));
