/*
 * Turns the modes and archives into the config rows of the honours window, with the ids that
 * texts.ts uses for its texts.
 */
import { fromLevel, numbered, System, words } from '../kit';
import { archives, modes } from './honours';

/**
 * A mode 7 would get honours 70 and 71 for its totals and 75 for its best. Deeds skip the first
 * rank, which needs no promotion, and count from 1, so the second rank has key 2.
 */
export const tables = {
  // The arena opens at the same level and fills the first page.
  SystemConfig: {
    [System.GamesGlory]: { id: System.GamesGlory, name: words('荣耀'), conditions: fromLevel(15) },
  },
  GloryBaseConfig: {
    funcInfo: Object.fromEntries(modes.map(({ mode, name }) => [mode, { name: words(name) }])),
  },
  GloryTotalConfig: numbered(
    modes.flatMap(({ mode, totals }) =>
      totals.map((total, i) => ({
        funcType: mode,
        gloryID: mode * 10 + i,
        text: words(total),
        info: i ? 'star_full' : 'entry_battle',
        tipText: 0,
      })),
    ),
  ),
  GloryAchievementConfig: numbered(
    modes.map(({ mode, best, ranks }) => ({
      funcType: mode,
      gloryID: mode * 10 + 5,
      text: words(best),
      subType: ranks ? 3 : 2,
      defaultIcon: 'star_empty',
      info: { star_full: [1, -1] },
      ...(ranks && {
        deeds: Object.fromEntries(ranks.flatMap((rank, at) => (at ? [[at + 1, words(`首次晋升至${rank}`)]] : []))),
      }),
    })),
  ),
  GloryArchiveConfig: numbered(archives.map(([archiveID, name], i) => ({ archiveID, name: words(name), sort: i + 1 }))),
};
