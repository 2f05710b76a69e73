import { DRAWS, HUNT, type HuntRow, Step, type Times } from '../../../src/activity/hunt/rows';
import { doubleRate, entryOf, itemAt, poolsOf, refreshCost } from '../../../src/activity/hunt/rules';
import { wornTier } from '../../bloodlines';
import { Refusal } from '../../core/Feature';
import { pick } from '../../core/pick';
import { type Stack, take } from '../../items/counts';
import { findsIn } from '../finds';
import type { Kind, Run } from '../Kind';
import { DAILY, sendTaskRewards } from '../taskLetters';

const ALL = 10_000;
const TITLE = '龙宫探宝';

const rowOf = ({ context, row }: Run): HuntRow => context.row('Activity41Config', row.id)!;

/** Returns the items in random order. */
function shuffled<Item>(random: () => number, items: readonly Item[]): Item[] {
  const left = [...items];
  return items.map(() => left.splice(Math.floor(random() * left.length), 1)[0]);
}

/** Fills the board with shells from each pool. A reward repeats only if there are more shells than rewards. */
export function layBoard(random: () => number, row: HuntRow): number[] {
  const shells = poolsOf(row).flatMap(({ pool, count, things }) => {
    const order = shuffled(random, [...things.keys()]);
    return Array.from({ length: count }, (_, i) => entryOf(pool, order[i % order.length]));
  });
  return shuffled(random, shells);
}

/** Opens a shell: first draws a pool, with the probabilities shown to the player, then any of its shells. */
export function openShell(random: () => number, row: HuntRow, board: readonly number[]): number {
  const { pool } = pick(random, poolsOf(row), ({ weight }) => weight);
  const shells = [...board.keys()].filter((slot) => Math.floor(board[slot] / entryOf(1, 0)) === pool);
  return pick(random, shells);
}

function draw(run: Run, times: number): Stack[] {
  const { context, progress } = run;
  const row = rowOf(run);
  const cost = row.cost[times];
  if (!cost || !(times in DRAWS)) throw new Refusal('参数错误');
  take(context, [cost]);
  const rate = doubleRate(context.tables, wornTier(context));
  const slots = Array.from({ length: DRAWS[times as Times] }, () =>
    openShell(context.random, row, progress.recordList),
  );
  run.more = { slots };
  return slots.flatMap((slot) => {
    const { id, count } = itemAt(row, progress.recordList[slot])!;
    return context.random() * ALL < rate
      ? [
          { id, count },
          { id, count },
        ]
      : [{ id, count }];
  });
}

function refresh(run: Run): undefined {
  const { context, progress } = run;
  const row = rowOf(run);
  const cost = refreshCost(row, progress.score);
  if (cost) take(context, [cost]);
  progress.score++;
  progress.recordList = layBoard(context.random, row);
}

/** Shells of the dragon palace. Remaining pearls and coral are kept for the next run. */
export const hunt: Kind = {
  type: HUNT,
  start: (run) => ({ recordList: layBoard(run.context.random, rowOf(run)) }),
  operate: { [Step.Draw]: draw, [Step.Refresh]: refresh },
  tasks: (run) => rowOf(run).taskIds,
  finds: (run, boxes) => findsIn(run, boxes, rowOf(run).finds),
  dayOver: (run) => sendTaskRewards(run, TITLE, DAILY),
  newDay({ progress }) {
    progress.score = 0;
  },
  over: (run) => sendTaskRewards(run, TITLE),
};
