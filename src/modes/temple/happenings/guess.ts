/** Total width in px of the bar with the bets. */
const WHOLE = 572;
const [LEAST, MOST] = [48, 524];
const ROUND = 565;
/** Minimum share in percent that is displayed as a number. */
const WRITTEN = 20;

interface Half {
  width: number;
  picture: string;
  label: string;
}

const half = (side: 2 | 3, width: number, label: string, isWhole = false): Half => ({
  width,
  picture: `zjm_bm_jindut${side}${isWhole ? '_2' : ''}`,
  label,
});

/** The shares of the bets on the blue and on the red fighter. */
export function betShares(blue = 0, red = 0): { blue: Half; red: Half } {
  const all = blue + red;
  if (!all) return { blue: half(2, WHOLE / 2, '50%'), red: half(3, WHOLE / 2, '50%') };
  if (!red) return { blue: half(2, ROUND, '100%', true), red: half(3, 0, '', true) };
  if (!blue) return { blue: half(2, 0, '', true), red: half(3, ROUND, '100%', true) };
  const share = Math.ceil((blue / all) * 10_000);
  const width = Math.min(MOST, Math.max(LEAST, Math.floor((share / 10_000) * WHOLE)));
  const label = (percent: number): string => (percent >= WRITTEN ? `${percent.toFixed(1)}%` : '');
  return { blue: half(2, width, label(share / 100)), red: half(3, WHOLE - width, label(100 - share / 100)) };
}
