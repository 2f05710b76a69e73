import { afterAll } from 'vitest';
import { Image } from '../../src/engine';

/** Until the end of the test file, pictures arrive at once, so that windows with a landscape appear in the step in which they open. */
export function skipLoading(): void {
  const { getAsset } = Image;
  Image.getAsset = (_source, done) => done(null);
  afterAll(() => {
    Image.getAsset = getAsset;
  });
}
