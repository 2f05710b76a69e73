import { createCanvas, loadImage } from '@napi-rs/canvas';
import type { Picture } from '../../content/art/draw';
import { rasterise } from './rasterise';

export interface Sheet {
  /** As the client reads it. */
  json: { file: string; frames: Record<string, object> };
  png: Buffer;
}

const SIZE = 2048;
/** Clear pixels between two pictures, so that none bleeds into its neighbour when it is drawn smaller. */
const GAP = 3;

interface Page {
  height: number;
  places: { x: number; y: number; picture: Picture }[];
}

/** Rows of pictures of about the same height, the tallest first. */
function shelves(pictures: readonly Picture[]): Page[] {
  const pages: Page[] = [];
  let x = 0;
  let y = 0;
  let row = 0;
  for (const picture of [...pictures].sort((a, b) => b.height - a.height)) {
    if (x + picture.width > SIZE) {
      x = 0;
      y += row + GAP;
      row = 0;
    }
    if (!pages.length || y + picture.height > SIZE) {
      pages.push({ height: 0, places: [] });
      x = y = row = 0;
    }
    const page = pages[pages.length - 1];
    page.places.push({ x, y, picture });
    page.height = Math.max(page.height, y + picture.height);
    x += picture.width + GAP;
    row = Math.max(row, picture.height);
  }
  return pages;
}

/** Puts many small pictures on few large ones. `name` is the sheet's file name without its number and ending. */
export async function packSheets(name: string, pictures: readonly Picture[]): Promise<Sheet[]> {
  const sheets: Sheet[] = [];
  for (const [index, { height, places }] of shelves(pictures).entries()) {
    const canvas = createCanvas(SIZE, height);
    const context = canvas.getContext('2d');
    const frames: Sheet['json']['frames'] = {};
    for (const { x, y, picture } of places) {
      context.drawImage(await loadImage(await rasterise(picture)), x, y);
      const { width: w, height: h, scale9grid } = picture;
      frames[`${picture.name}_png`] = {
        x,
        y,
        w,
        h,
        offX: 0,
        offY: 0,
        sourceW: w,
        sourceH: h,
        ...(scale9grid && { scale9grid: scale9grid.join(',') }),
      };
    }
    sheets.push({ json: { file: `${name}_${index}.png`, frames }, png: canvas.toBuffer('image/png') });
  }
  return sheets;
}
