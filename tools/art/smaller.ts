import { losslessCompressPng, pngQuantize } from '@napi-rs/image';
import { digest, kept } from '../cache';

/** If the reduced picture would be below the minimum quality (0 to 100), all colours are kept. */
const QUALITY = { minQuality: 70, maxQuality: 95 };

/**
 * Reduces a picture to 256 colours, which is a third of the size. Suitable for the flat colours of figures, but not for the soft gradients
 * of sheets and landscapes.
 */
export const smaller = (name: string, png: Buffer): Promise<Buffer> =>
  kept(`small/${name}`, digest(JSON.stringify(QUALITY), png), () => pngQuantize(png, QUALITY).catch(() => png));

/** Compresses a picture better without changing it, which saves a quarter. Takes up to a second. */
export const repacked = (name: string, png: Buffer): Promise<Buffer> =>
  kept(`repacked/${name}`, digest(png), () => losslessCompressPng(png));
