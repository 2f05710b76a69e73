/*
 * Packs pictures into sheets and returns each sheet as a PNG with the positions of its pictures.
 * shelves decides the places without drawing, framesOf turns them into the data for the client,
 * and drawPage paints them. Since the places are known first, packSheets can build a cache key
 * from them before any painting.
 */
import { createCanvas, type Image, loadImage, type SKRSContext2D } from '@napi-rs/canvas';
import type { Picture } from '../../content/art/draw';
import { digest, kept, versionOf } from '../cache';
import { contentOf, rasterise } from './rasterise';

export interface Frame {
  x: number;
  y: number;
  w: number;
  h: number;
  /**
   * Pictures are not trimmed, so the offsets are 0 and the source size equals the size on the
   * sheet.
   */
  offX: number;
  offY: number;
  sourceW: number;
  sourceH: number;
  scale9grid?: string;
}

export interface Sheet {
  /** The format that the client reads. */
  json: { file: string; frames: Record<string, Frame> };
  png: Buffer;
}

/** The maximum width and height of a sheet. */
const MOST = 2048;
/** The space between two pictures in px. The edge pixels are repeated into it, so that pictures can be stretched. */
const GAP = 4;

interface Page {
  width: number;
  height: number;
  places: { x: number; y: number; picture: Picture }[];
}

/** Arranges the pictures in rows of similar height, the tallest first. */
function shelves(pictures: readonly Picture[]): Page[] {
  const pages: Page[] = [];
  const area = pictures.reduce((sum, { width, height }) => sum + (width + GAP) * (height + GAP), 0);
  const widest = Math.max(...pictures.map(({ width }) => width)) + 2 * GAP;
  // The width is a power of two that holds the widest picture and roughly the root of the total
  // area. One picture of 284 by 20 needs 292 px and gets 512. Pictures must not be wider than 2040
  // px, or they would stick out.
  const size = Math.min(MOST, 2 ** Math.ceil(Math.log2(Math.max(widest, Math.sqrt(area)))));
  let x = GAP;
  let y = GAP;
  let row = 0;
  // Sorts a copy, because sort would change the list of the caller. Pictures of equal height keep
  // their order.
  for (const picture of [...pictures].sort((a, b) => b.height - a.height)) {
    if (x + picture.width + GAP > size) {
      x = GAP;
      y += row + GAP;
      row = 0;
    }
    // Also opens the first page. An empty list never gets here and gives no pages.
    if (!pages.length || y + picture.height + GAP > MOST) {
      pages.push({ width: size, height: 0, places: [] });
      x = y = GAP;
      row = 0;
    }
    const page = pages[pages.length - 1];
    page.places.push({ x, y, picture });
    // Unlike the width, the height grows just as far as the rows need.
    page.height = Math.max(page.height, y + picture.height + GAP);
    x += picture.width + GAP;
    row = Math.max(row, picture.height);
  }
  return pages;
}

function draw(context: SKRSContext2D, image: Image, x: number, y: number): void {
  const { width: w, height: h } = image;
  context.drawImage(image, x, y);
  // The four thin copies repeat the top, bottom, left and right edges by one pixel. Of the gap of
  // 4 px between two neighbours, 2 px stay transparent.
  context.drawImage(image, 0, 0, w, 1, x, y - 1, w, 1);
  context.drawImage(image, 0, h - 1, w, 1, x, y + h, w, 1);
  context.drawImage(image, 0, 0, 1, h, x - 1, y, 1, h);
  context.drawImage(image, w - 1, 0, 1, h, x + w, y, 1, h);
}

async function drawPage({ width, height, places }: Page): Promise<Buffer> {
  const canvas = createCanvas(width, height);
  const context = canvas.getContext('2d');
  const images = await Promise.all(places.map(async ({ picture }) => loadImage(await rasterise(picture))));
  for (const [i, { x, y }] of places.entries()) draw(context, images[i], x, y);
  return canvas.encode('png');
}

function framesOf({ places }: Page): Sheet['json']['frames'] {
  const frames: Sheet['json']['frames'] = {};
  for (const { x, y, picture } of places) {
    const { name, width: w, height: h, scale9grid } = picture;
    const grid = scale9grid && { scale9grid: scale9grid.join(',') };
    frames[`${name}_png`] = { x, y, w, h, offX: 0, offY: 0, sourceW: w, sourceH: h, ...grid };
  }
  return frames;
}

/** Combines many small pictures into a few large ones. `name` is the file name without number and extension. */
export async function packSheets(name: string, pictures: readonly Picture[]): Promise<Sheet[]> {
  const version = versionOf('tools/art');
  const sheets: Sheet[] = [];
  for (const [index, page] of shelves(pictures).entries()) {
    const frames = framesOf(page);
    // Covers the positions as well as the drawings, so a moved picture changes the key even if no
    // drawing did.
    const key = digest(version, JSON.stringify(frames), ...page.places.map(({ picture }) => contentOf(picture.svg)));
    const png = await kept(`sheets/${name}_${index}`, key, () => drawPage(page));
    sheets.push({ json: { file: `${name}_${index}.png`, frames }, png });
  }
  return sheets;
}
