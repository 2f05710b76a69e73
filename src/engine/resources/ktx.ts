import { CompressedSource } from 'pixi.js';
import type { Stage } from '../display/Stage';
import { BitmapData } from '../display/Texture';

const MARK = [0xab, 0x4b, 0x54, 0x58, 0x20, 0x31, 0x31, 0xbb, 0x0d, 0x0a, 0x1a, 0x0a];
/** Offsets of the header fields that are used. */
const FORMAT = 28;
const WIDTH = 36;
const HEIGHT = 40;
const NOTES = 60;
const HEADER = 64;
/** Format number of ASTC with 6 × 6 blocks (16 bytes each), which phones decode in hardware. */
const ASTC_6X6 = 0x93b4;

/** Whether the graphics card supports compressed pictures. They need only a ninth of the memory. */
export const takesCompressed = (stage: Stage | null): boolean =>
  !!stage?.renderer?.gl.getExtension('WEBGL_compressed_texture_astc');

/** Reads a compressed picture. */
export function readKtx(file: ArrayBuffer): BitmapData {
  const bytes = new Uint8Array(file);
  const view = new DataView(file);
  if (bytes.length < HEADER || MARK.some((byte, i) => bytes[i] !== byte)) throw new Error('not a KTX file');
  if (view.getUint32(FORMAT, true) !== ASTC_6X6) throw new Error('a KTX file of another kind');
  const [width, height] = [view.getUint32(WIDTH, true), view.getUint32(HEIGHT, true)];
  const start = HEADER + view.getUint32(NOTES, true) + 4;
  const size = Math.ceil(width / 6) * Math.ceil(height / 6) * 16;
  if (start + size > bytes.length) throw new Error('a KTX file that ends early');
  const resource = [bytes.subarray(start, start + size)];
  return new BitmapData(
    new CompressedSource({ resource, width, height, format: 'astc-6x6-unorm', alphaMode: 'no-premultiply-alpha' }),
  );
}
