import { CanvasSource, DOMAdapter, Texture as PixelView } from 'pixi.js';

/** An empty canvas, in a page as in Node. */
export function makeCanvas(width: number, height: number): HTMLCanvasElement {
  return DOMAdapter.get().createCanvas(width, height) as unknown as HTMLCanvasElement;
}

/** A canvas that is shown as a picture. */
export type Paper = PixelView<CanvasSource>;

const spare: Paper[] = [];
const MOST_SPARE = 100;
const LARGEST_SPARE = 512 * 256;

/**
 * Paper to draw on for a while, in a size of real pixels. Making it is slow and leaves traces in PixiJS, so that what was
 * given back is used again.
 */
export function borrowPaper(width: number, height: number, resolution: number): Paper {
  const paper = spare.pop();
  if (!paper) {
    const source = new CanvasSource({ resource: makeCanvas(width, height), resolution });
    return new PixelView({ source, dynamic: true });
  }
  paper.source.resize(width / resolution, height / resolution, resolution);
  return paper;
}

export function returnPaper(paper: Paper): void {
  const { pixelWidth, pixelHeight } = paper.source;
  if (spare.length >= MOST_SPARE || pixelWidth * pixelHeight > LARGEST_SPARE) {
    paper.destroy(true);
    return;
  }
  paper.source.unload();
  spare.push(paper);
}
