/*
 * Maps ids to the texts of the honours. The offsets mode * 10 + i and + 5 must match gloryID in
 * tables.ts.
 */
import { archives, modes, TEXT } from './honours';

export const texts: Record<number, string> = {
  30099189: '{0}',
  30105202: '快来看看我的{0}战绩！',
  30105204: '荣耀战绩',
  30031348: '分享了自己的荣耀',
  ...Object.fromEntries(archives.map(([id, name]) => [TEXT + id, name])),
  ...Object.fromEntries(
    modes.flatMap(({ mode, name, totals, best }) => [
      [TEXT + mode, name],
      ...totals.map((total, i) => [TEXT + mode * 10 + i, total]),
      [TEXT + mode * 10 + 5, best],
    ]),
  ),
};
