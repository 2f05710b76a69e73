import {
  BOXES,
  type BoxesRow,
  DRAWS,
  Found,
  levelsOf,
  MARKS_A_LEVEL,
  SLOTS,
  Step,
} from '../../../src/activity/boxes/rules';
import { mergeStacks } from '../../../src/ui/rows';
import { Refusal } from '../../core/Feature';
import { pick } from '../../core/pick';
import { give, type Stack, take } from '../../items/counts';
import { sendLetter } from '../../mail/letters';
import { findsIn } from '../finds';
import type { Kind, Run } from '../Kind';
import { isOpen, recordOf } from '../runs';
import { takeAllScores, takeScore } from '../scores';
import { DAILY, sendTaskRewards } from '../taskLetters';

/** A hidden box. Its content is drawn at the time of payment and sent to the client only when it is found. */
interface Hidden {
  level: number;
  draws: number;
  /** Contents of the next slots, in order, whichever slots the player picks. The second key ends the board. */
  left: Found[];
}

const TITLE = '气运宝匣';

const rowOf = ({ context, row }: Run): BoxesRow => context.row('Activity49Config', row.id)!;

/** Draws a box with the probabilities shown to the player. */
function newBox(run: Run, draws: number): Hidden {
  const { random } = run.context;
  const [level] = pick(random, levelsOf(rowOf(run)), ([, weight]) => weight);
  const marks = MARKS_A_LEVEL * (level - 1) + Math.floor(random() * MARKS_A_LEVEL);
  const left = Array.from({ length: marks }, () => Found.Mark);
  left.splice(Math.floor(random() * (marks + 1)), 0, Found.Key);
  return { level, draws, left: [...left, Found.Key] };
}

function contentsOf(run: Run, { level, draws }: Hidden): Stack[] {
  const { gift, rewardShow } = rowOf(run);
  const won = Array.from({ length: draws }, () => pick(run.context.random, rewardShow[level] ?? []));
  return [...won, { id: gift.id, count: gift.count * draws }].map(({ id, count }) => ({ id, count }));
}

/** Clears the board and returns the content of its box. */
function empty(run: Run): Stack[] {
  const { progress } = run;
  const box: Hidden | undefined = progress.extra;
  Object.assign(progress, { records: {}, record: 0, extra: undefined });
  return box ? contentsOf(run, box) : [];
}

function open(run: Run): void {
  const { level }: Hidden = run.progress.extra;
  const rewardInfo = give(run.context, empty(run));
  run.context.push('boxDrawReward', { data: { ...recordOf(run), extra: { index: level, list: [] } }, rewardInfo });
}

const checkTime = (run: Run): void => {
  if (!isOpen(run)) throw new Refusal('活动已结束');
};

/** The player searches a board for keys and marks. Upgrading the box improves its content. */
export const boxes: Kind = {
  type: BOXES,
  staysOpen: true,
  record: ({ progress }) => ({ extra: { index: 0, list: [], draws: progress.extra?.draws } }),
  tasks: (run) => rowOf(run).taskIds,
  operate: {
    [Step.Draw](run, draws, skips) {
      const { context, progress } = run;
      checkTime(run);
      if (!DRAWS.some((count) => count === draws)) throw new Refusal('参数错误');
      if (progress.extra) throw new Refusal('先打开眼前的宝匣吧');
      take(context, [{ id: rowOf(run).cost, count: draws }]);
      progress.score += draws;
      Object.assign(progress, { records: {}, record: SLOTS, extra: newBox(run, draws) });
      if (skips) open(run);
      return undefined;
    },
    [Step.Pick](run, slot) {
      const { progress } = run;
      checkTime(run);
      const box: Hidden | undefined = progress.extra;
      if (!box || slot < 0 || slot >= SLOTS || progress.records[slot]) throw new Refusal('参数错误');
      progress.records[slot] = box.left.shift()!;
      progress.record--;
      if (!box.left.length) open(run);
      return undefined;
    },
    [Step.Exchange](run, type) {
      const { context, row } = run;
      const box = context.row('Activity49RewardConfig', row.id)?.[type];
      if (!box) throw new Refusal('参数错误');
      take(context, [box.cost]);
      const { id, count } = pick(context.random, box.rewards, ({ weight }) => weight);
      return [{ id, count }];
    },
    [Step.Score](run, score) {
      checkTime(run);
      return takeScore(run, score);
    },
  },
  finds: (run, chests) => findsIn(run, chests, rowOf(run).finds),
  dayOver: (run) => sendTaskRewards(run, TITLE, DAILY),
  /** Opens a remaining box for the player and adds his unclaimed rewards. */
  over(run) {
    const goods = mergeStacks([...empty(run), ...takeAllScores(run)]);
    const text = '宝匣阁已经收起，你还没有打开的宝匣和没有领取的奖励都在信中。';
    if (goods.length) sendLetter(run.context, { title: TITLE, text, goods });
    sendTaskRewards(run, TITLE);
  },
};
