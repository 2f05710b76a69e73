import type { ByteArray } from '../../engine/bytes/ByteArray';

/** A texture page of a skeleton atlas. Filters and wraps are OpenGL constants. */
export interface AtlasPage {
  /** File name of the texture without its extension. */
  name: string;
  minFilter: number;
  magFilter: number;
  uWrap: number;
  vWrap: number;
  regions: AtlasRegion[];
}

/** Position of an image on its page, and its original size before transparent borders were trimmed. */
export interface AtlasRegion {
  name: string;
  /** The image is stored rotated by 90 degrees. Width and height are those of the unrotated image. */
  rotated: boolean;
  x: number;
  y: number;
  width: number;
  height: number;
  offsetX: number;
  offsetY: number;
  originalWidth: number;
  originalHeight: number;
}

export const FIRST_FILTER = 9728;
export const REPEAT = 10497;
const CLAMP = 33071;

export function readAtlas(bytes: ByteArray): AtlasPage[] {
  const read = (): number => bytes.readAutoNumber(false);

  const readRegion = (name: string, trimmed: boolean): AtlasRegion => {
    const rotated = bytes.readUint8() === 1;
    const [x, y, width, height] = [read(), read(), read(), read()];
    const [moreWidth, moreHeight, offsetX, offsetY] = trimmed ? [read(), read(), read(), read()] : [0, 0, 0, 0];
    const originalWidth = width + moreWidth;
    const originalHeight = height + moreHeight;
    return { name, rotated, x, y, width, height, offsetX, offsetY, originalWidth, originalHeight };
  };

  const pages: AtlasPage[] = [];
  for (let name = bytes.readSizedText(); name; name = bytes.readSizedText()) {
    const [minFilter, magFilter] = [read() + FIRST_FILTER, read() + FIRST_FILTER];
    const wraps = bytes.readUint8();
    const [uWrap, vWrap] = [wraps & 1 ? REPEAT : CLAMP, wraps & 2 ? REPEAT : CLAMP];
    const trimmed = read();
    const regions: AtlasRegion[] = [];
    for (let part = bytes.readSizedText(); part; part = bytes.readSizedText())
      regions.push(readRegion(part, regions.length < trimmed));
    pages.push({ name, minFilter, magFilter, uWrap, vWrap, regions });
  }
  return pages;
}
