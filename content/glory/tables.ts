import { numbered, words } from '../kit';
import { archives, modes, TEXT } from './honours';

export const tables = {
  GloryBaseConfig: {
    funcInfo: Object.fromEntries(modes.map(({ mode, name }) => [mode, { name: words(name) }])),
  },
  GloryTotalConfig: numbered(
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
  GloryAchievementConfig: numbered(
    modes.map(({ mode }) => ({
      funcType: mode,
      gloryID: mode * 10 + 5,
      text: TEXT + mode * 10 + 5,
      subType: 1,
      defaultIcon: 'star_empty',
      info: { star_full: [1, -1] },
    })),
  ),
  GloryArchiveConfig: numbered(archives.map(([archiveID], i) => ({ archiveID, name: TEXT + archiveID, sort: i + 1 }))),
};
