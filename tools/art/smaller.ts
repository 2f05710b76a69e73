import { pngQuantize } from '@napi-rs/image';
import { digest, kept } from '../cache';

/** Below the first quality, of 100, a picture keeps all its colours. */
const QUALITY = { minQuality: 70, maxQuality: 95 };

/**
 * The same picture with 256 colours, in a third of the bytes. Nobody sees it in the flat colours of a figure; in the soft shades
 * of a sheet or a landscape it would show.
 */
export const smaller = (name: string, png: Buffer): Promise<Buffer> =>
  kept(`small/${name}`, digest(JSON.stringify(QUALITY), png), () => pngQuantize(png, QUALITY).catch(() => png));
