import { createMp3Encoder } from 'wasm-media-encoders';
import { RATE, type Wave } from './wave';

/** From 0 (best quality, largest file) to 9. */
export enum Quality {
  Effect = 5,
  Music = 9,
}
const SAMPLES = 576;
/** The number of samples of silence that the encoder adds at the start. */
const DELAY = 576;
/** Bit rates in kbit/s, by their number in the frame header. */
const BITRATES = [0, 8, 16, 24, 32, 40, 48, 56, 64, 80, 96, 112, 128, 144, 160];
const bytesOf = (bitrate: number): number => Math.floor((72_000 * bitrate) / RATE);

const encoder = createMp3Encoder();
/** Only one sound can be encoded at a time, because there is a single encoder. */
let queue: Promise<unknown> = Promise.resolve();

function frames(mp3: Buffer): number {
  let count = 0;
  for (let at = 0; at + 4 <= mp3.length; count++) at += bytesOf(BITRATES[mp3[at + 2] >> 4]) + ((mp3[at + 2] >> 1) & 1);
  return count;
}

/** Creates an initial frame that tells players which samples to skip. Without it, loops would have gaps and short sounds a delay. */
function limits(mp3: Buffer, samples: number): Buffer {
  const count = frames(mp3);
  const frame = Buffer.alloc(bytesOf(64));
  frame.set([0xff, 0xf3, 0x80, 0xc4]);
  frame.write('Info', 13);
  frame.writeUInt32BE(1, 17);
  frame.writeUInt32BE(count, 21);
  frame.write('LAME3.100', 25);
  frame.writeUIntBE((DELAY << 12) | (count * SAMPLES - DELAY - samples), 46, 3);
  return frame;
}

export function toMp3(wave: Wave, vbrQuality = Quality.Effect): Promise<Buffer> {
  const made = queue.then(async () => {
    const mp3 = await encoder;
    mp3.configure({ sampleRate: RATE, channels: 1, vbrQuality });
    // Copy the result, because the encoder reuses its memory.
    const body = Buffer.from(mp3.encode([wave]));
    const file = Buffer.concat([body, Buffer.from(mp3.finalize())]);
    return Buffer.concat([limits(file, wave.length), file]);
  });
  queue = made;
  return made;
}
