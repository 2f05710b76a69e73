/**
 * Texts by number; {0} leaves room for the rank.
 */
export const texts: Record<number, string> = {
  30035500: '{0}阶培养进度',
  30035501: '灵伴',
  30035502: '对方还没有灵伴',
};
