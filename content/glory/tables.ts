import { numbered, words } from '../kit';
import { archives, modes } from './honours';

export const tables = {
  GloryBaseConfig: {
    funcInfo: Object.fromEntries(modes.map(({ mode, name }) => [mode, { name: words(name) }])),
  },
  GloryTotalConfig: numbered(
    modes.flatMap(({ mode, totals }) =>
      totals.map((total, i) => ({
        funcType: mode,
        gloryID: mode * 10 + i,
        text: words(total),
        info: 'item_token',
        tipText: 0,
      })),
    ),
  ),
  GloryAchievementConfig: numbered(
    modes.map(({ mode, best }) => ({
      funcType: mode,
      gloryID: mode * 10 + 5,
      text: words(best),
      subType: 1,
      defaultIcon: 'star_empty',
      info: { star_full: [1, -1] },
    })),
  ),
  GloryArchiveConfig: numbered(archives.map(([archiveID, name], i) => ({ archiveID, name: words(name), sort: i + 1 }))),
};
