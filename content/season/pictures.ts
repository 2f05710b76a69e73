import { landscapes } from './landscapes';

/** Pictures whose names end with the number of the season. */
export const pictures = landscapes.flatMap((_, i) =>
  ['crhd_rk_bg1', 'crhd_sgbh_bg1', 'season_petal'].map((name) => `${name}_${i + 1}`),
);
