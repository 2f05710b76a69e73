import { archives, modes, TEXT } from './honours';

const byNumber = <Row>(rows: readonly Row[]): Record<number, Row> =>
  Object.fromEntries(rows.map((row, i) => [i + 1, row]));

export const tables = {
  GloryBaseConfig: {
    funcInfo: Object.fromEntries(modes.map(({ mode }) => [mode, { name: TEXT + mode }])),
  },
  GloryTotalConfig: byNumber(
    modes.flatMap(({ mode, totals }) =>
      totals.map((_, i) => ({
        funcType: mode,
        gloryID: mode * 10 + i,
        text: TEXT + mode * 10 + i,
        info: 'item_token',
        tipText: 0,
      })),
    ),
  ),
  GloryAchievementConfig: byNumber(
    modes.map(({ mode }) => ({
      funcType: mode,
      gloryID: mode * 10 + 5,
      text: TEXT + mode * 10 + 5,
      subType: 1,
      defaultIcon: 'star_empty',
      info: { star_full: [1, -1] },
    })),
  ),
  GloryArchiveConfig: byNumber(archives.map(([archiveID], i) => ({ archiveID, name: TEXT + archiveID, sort: i + 1 }))),
};
