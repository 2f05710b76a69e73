import { pointsOf } from '../../src/modes/blockMaster/board';
import { MiniGame } from '../../src/modes/temple/messages';
import { type Feature, Refusal } from '../core/Feature';
import { fieldsOf, whole } from '../core/fields';

const MOST = 100_000;

/** Counts by number. A count for something that does not exist is worth nothing. */
const countsOf = (told: unknown, exists: (id: number) => boolean): Record<number, number> =>
  Object.fromEntries(
    Object.entries(fieldsOf(told)).flatMap(([id, count]) =>
      exists(Number(id)) ? [[Number(id), whole(count, 0, MOST)]] : [],
    ),
  );

/** The block puzzle: the score must be exactly what the placed blocks and cleared lines bring. */
export const blockMaster: Feature = {
  miniGames: {
    [MiniGame.BlockMaster]: {
      start: () => ({ totalRefresh: 0, score: 0 }),
      check({ tables }, run, report) {
        const blocks = countsOf(report.blocks, (id) => !!tables.BlockMasterBlockConfig?.[id]);
        const lines = countsOf(report.lines, (id) => !!tables.BlockMasterScoreConfig?.[id]);
        const { score, totalRefresh } = report;
        const placed = Object.values(blocks).reduce((sum, count) => sum + count, 0);
        // The number of placed blocks cannot exceed that of the dealt ones.
        const isPossible = score === pointsOf(tables, blocks, lines) && placed <= 3 * Number(totalRefresh);
        if (!isPossible || Number(score) < Number(run.extra.score)) throw new Refusal({ result: 1 });
        Object.assign(run.extra, { totalRefresh, score });
        return undefined;
      },
      score: ({ extra }) => Number(extra.score),
      scoreAt: (level) => 260 + 45 * level,
    },
  },
};
