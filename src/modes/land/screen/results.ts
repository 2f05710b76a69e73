/** Look of the animation for a planted seed. */
interface SeedResult {
  image?: string;
  animation?: string;
}

const RESULTS: Record<number, SeedResult | undefined> = {
  39: { image: 'ltzz_txt_lingzhihanlu', animation: 'a_1' },
  40: { image: 'ltzz_txt_longlingxianshi', animation: 'a_2' },
  2: { image: 'ltzz_txt_tongqian', animation: 'a_2' },
  1: { image: 'ltzz_txt_xianyu', animation: 'a_2' },
  4: { image: 'ltzz_txt_baozi', animation: 'a_2' },
  101: { image: 'ltzz_txt_yumi' },
};

/**
 * An unlisted crop gives an empty object, so callers can destructure the result without a check.
 * Crop 101 has a picture but no animation, so its picture sets the waiting time.
 */
export const resultOf = (crop: number): SeedResult => RESULTS[crop] ?? {};
