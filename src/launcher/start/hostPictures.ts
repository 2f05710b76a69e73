import { Image, system } from '../../engine';

/** Douyin requires its own logo on buttons that play a video. */
const DOUYIN: Record<string, string> = {
  common_bm_shipin: 'common_bm_dyshipin',
  common_bm_shipin2: 'common_bm_dyshipin',
  common_bm_shipin2_L: 'common_bm_dyshipin',
};

/** Replaces some pictures with those required by the host. */
export function useHostPictures(): void {
  if (system.runtime !== 'douyin') return;
  const { getAsset } = Image;
  Image.getAsset = (source, done) => getAsset(DOUYIN[source] ?? source, done);
}
