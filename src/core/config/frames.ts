/*
 * Reads a count and then that many named frames from the current position, so fields must be read
 * in their stored order.
 */
import type { ByteArray } from '../../engine/bytes/ByteArray';
import type { TextureFrame } from '../../engine/display/Texture';

/** Frames of a sprite sheet, or glyphs of a bitmap font, by name. */
export type Frames = Record<string, TextureFrame>;

export function readFrames(bytes: ByteArray): Frames {
  // Without a prototype, a name such as "constructor" finds only a real frame.
  const frames: Frames = Object.create(null);
  // The name in brackets is evaluated first, so it is read before its frame.
  for (let left = bytes.readAutoNumber(false); left > 0; left--) frames[bytes.readSizedText()] = readFrame(bytes);
  return frames;
}

function readFrame(bytes: ByteArray): TextureFrame {
  const read = (): number => bytes.readAutoNumber(false);
  const frame: TextureFrame = { x: read(), y: read(), w: read(), h: read() };
  if (!bytes.readBoolean()) return frame;
  frame.offX = bytes.readAutoNumber(true);
  frame.offY = bytes.readAutoNumber(true);
  frame.sourceW = read();
  frame.sourceH = read();
  return frame;
}
