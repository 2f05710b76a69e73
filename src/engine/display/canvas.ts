import { CanvasSource, DOMAdapter, Texture as PixelView } from 'pixi.js';

/** An empty canvas, in a page as in Node. */
export function makeCanvas(width: number, height: number): HTMLCanvasElement {
  return DOMAdapter.get().createCanvas(width, height) as unknown as HTMLCanvasElement;
}

/** A canvas that is shown as a picture. */
export type Paper = PixelView<CanvasSource>;

/** In real pixels. */
export interface PaperSize {
  width: number;
  height: number;
  resolution: number;
}

/** Sizes go in such steps, so that there are many of one size. */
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

/** Whether paper is what one would get for a size. */
export const suits = (paper: Paper, size: PaperSize): boolean => kindOf(sizeOf(paper)) === kindOf(stepped(size));

/**
 * Paper to draw on for a while, a little larger than asked for. Making it or giving it another size is slow and leaves traces in
 * PixiJS, so that what was given back is used again as it is.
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
