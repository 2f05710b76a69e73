import { Image, system } from '../../engine';

/** One host wants its own mark on whatever plays a film. */
const DOUYIN: Record<string, string> = {
  common_bm_shipin: 'common_bm_dyshipin',
  common_bm_shipin2: 'common_bm_dyshipin',
};

/** Shows the host's own pictures where it has some. */
export function useHostPictures(): void {
  if (system.runtime !== 'douyin') return;
  const { getAsset } = Image;
  Image.getAsset = (source, done) => getAsset(DOUYIN[source] ?? source, done);
}
