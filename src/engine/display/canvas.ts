import { CanvasSource, DOMAdapter, Texture as PixelView } from 'pixi.js';

/** Creates an empty canvas, in a page or in Node.js. */
export function makeCanvas(width: number, height: number): HTMLCanvasElement {
  return DOMAdapter.get().createCanvas(width, height) as unknown as HTMLCanvasElement;
}

/** A canvas that can be shown as a picture. */
export type Paper = PixelView<CanvasSource>;

/** Sizes in device pixels. */
export interface PaperSize {
  width: number;
  height: number;
  resolution: number;
}

/** Canvas sizes are rounded up to multiples of these, so that canvases can be reused. */
const [STEP_X, STEP_Y] = [32, 8];
const MOST_SPARE = 100;
const LARGEST_SPARE = 512 * 256;

const spare = new Map<string, Paper[]>();
let spares = 0;

const stepped = ({ width, height, resolution }: PaperSize): PaperSize => ({
  width: Math.ceil(width / STEP_X) * STEP_X,
  height: Math.ceil(height / STEP_Y) * STEP_Y,
  resolution,
});
const kindOf = ({ width, height, resolution }: PaperSize): string => `${width} ${height} ${resolution}`;
const sizeOf = ({ source: { pixelWidth, pixelHeight, resolution } }: Paper): PaperSize => ({
  width: pixelWidth,
  height: pixelHeight,
  resolution,
});

/** Whether a canvas has the size that `borrowPaper` would choose. */
export const suits = (paper: Paper, size: PaperSize): boolean => kindOf(sizeOf(paper)) === kindOf(stepped(size));

/**
 * Returns a canvas for temporary use, a little larger than requested. Returned canvases are reused, because creating or resizing them is
 * slow and uses memory in PixiJS.
 */
export function borrowPaper(wanted: PaperSize): Paper {
  const size = stepped(wanted);
  const paper = spare.get(kindOf(size))?.pop();
  if (paper) {
    spares--;
    return paper;
  }
  const source = new CanvasSource({ resource: makeCanvas(size.width, size.height), resolution: size.resolution });
  return new PixelView({ source });
}

export function returnPaper(paper: Paper): void {
  const size = sizeOf(paper);
  if (spares >= MOST_SPARE || size.width * size.height > LARGEST_SPARE) {
    paper.destroy(true);
    return;
  }
  const same = spare.get(kindOf(size)) ?? [];
  spare.set(kindOf(size), same);
  same.push(paper);
  spares++;
}
