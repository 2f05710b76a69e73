/**
 * Holds the two fixed texts of the packs, by text id.
 */
export const HELP = 30_091_831;

export const texts: Record<number, string> = {
  30033577: '请先选好礼包中的奖励',
  30033714: '特惠',
};
