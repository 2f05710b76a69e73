import { COL_COUNT, cellsOf, pointsOf, ROW_COUNT } from '../../src/modes/blockMaster/board';
import { MiniGame } from '../../src/modes/temple/messages';
import { type Feature, Refusal } from '../core/Feature';
import { fieldsOf, whole } from '../core/fields';
import { spendTime } from '../temple/miniGames';

const MOST = 100_000;
/** Minimum time in ms for placing a block. */
const FASTEST = 300;

/** Minimum number of filled cells for clearing some rows and columns at once. They share the cells in which they cross. */
function cellsIn(lines: number): number {
  const rows = Math.min(ROW_COUNT, Math.floor(lines / 2));
  const columns = Math.min(COL_COUNT, lines - rows);
  return rows * COL_COUNT + columns * ROW_COUNT - rows * columns;
}

/** Counts by number. A count for something that does not exist is worth nothing. */
const countsOf = (told: unknown, exists: (id: number) => boolean): Record<number, number> =>
  Object.fromEntries(
    Object.entries(fieldsOf(told)).flatMap(([id, count]) =>
      exists(Number(id)) ? [[Number(id), whole(count, 0, MOST)]] : [],
    ),
  );

const sumOf = (counts: Record<number, number>, worth: (id: number) => number): number =>
  Object.entries(counts).reduce((sum, [id, count]) => sum + count * worth(Number(id)), 0);

/** The block puzzle: the score must be exactly what the placed blocks and cleared lines bring. */
export const blockMaster: Feature = {
  miniGames: {
    [MiniGame.BlockMaster]: {
      start: () => ({ totalRefresh: 0, score: 0 }),
      check(context, run, report) {
        const { tables } = context;
        const blocks = countsOf(report.blocks, (id) => !!tables.BlockMasterBlockConfig?.[id]);
        const lines = countsOf(report.lines, (id) => !!tables.BlockMasterScoreConfig?.[id]);
        const { score, totalRefresh } = report;
        const placed = sumOf(blocks, () => 1);
        const filled = sumOf(blocks, (id) => cellsOf(tables, id).length);
        const isPossible = score === pointsOf(tables, blocks, lines) && filled >= sumOf(lines, cellsIn);
        const { score: before, placed: known = 0 } = run.extra;
        if (!isPossible || Number(score) < Number(before) || placed < Number(known)) throw new Refusal({ result: 1 });
        spendTime(context, run, FASTEST * (placed - Number(known)));
        Object.assign(run.extra, { totalRefresh, score, placed });
        return undefined;
      },
      score: ({ extra }) => Number(extra.score),
      scoreAt: (level) => 260 + 32 * level,
    },
  },
};
