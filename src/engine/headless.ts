// Runs the engine in Node.js, with a canvas library in place of the page's canvas. Must be imported before the engine.
import './host/browserNames';
import { createCanvas } from '@napi-rs/canvas';
import { DOMAdapter } from 'pixi.js';

/** Widths of the characters of Arial, in thousandths of the font size. All others, such as Chinese ones, are as wide as the font size. */
const ARIAL = {
  191: "'",
  222: 'ijl',
  260: '|',
  278: ' !,./:;I[\\]ft',
  333: '()-`r',
  334: '{}',
  355: '"',
  389: '*',
  469: '^',
  500: 'Jcksvxyz',
  556: '#$0123456789?L_abdeghnopqu',
  584: '+<=>~',
  611: 'FTZ',
  667: '&ABEKPSVXY',
  722: 'CDHNRUw',
  778: 'GOQ',
  833: 'Mm',
  889: '%',
  944: 'W',
  1015: '@',
};
const widths = new Map(
  Object.entries(ARIAL).flatMap(([width, characters]) => [...characters].map((one) => [one, Number(width) / 1000])),
);

/** Measures a text without the fonts of the machine, so that tests have the same results everywhere. */
function measureText(this: { font: string }, text: string): { width: number } {
  const size = Number(/([\d.]+)px/.exec(this.font)![1]);
  return { width: [...text].reduce((sum, character) => sum + size * (widths.get(character) ?? 1), 0) };
}

if (typeof document === 'undefined')
  DOMAdapter.set({
    ...DOMAdapter.get(),
    createCanvas: ((width = 1, height = 1) => {
      const canvas = createCanvas(width, height);
      Object.assign(canvas.getContext('2d'), { measureText });
      return canvas;
    }) as never,
    getCanvasRenderingContext2D: () => createCanvas(1, 1).getContext('2d').constructor as never,
    getNavigator: () => ({ userAgent: 'node', gpu: null }),
    getBaseUrl: () => 'http://localhost/',
  });
