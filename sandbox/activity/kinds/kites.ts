/*
 * Turns completed tasks into wind, pays the rewards reached with it and runs a shop in layers.
 * `score` is the wind of the whole run and `record` the part earned today. `records` has two uses,
 * kept apart by sign: a positive key is a reward's score and counts how often it was claimed, a
 * negative one is an offer's `sort` and counts its exchanges.
 */
import { taskListOf } from '../../../src/activity/base/tables';
import { exchangesOf, KITES, layerBonus, openLayer, Step, trackOf } from '../../../src/activity/kites/rules';
import { mergeStacks } from '../../../src/ui/rows';
import { Refusal } from '../../core/Feature';
import { type Stack, take } from '../../items/counts';
import { sendLetter } from '../../mail/letters';
import { endTasks } from '../../tasks';
import { orRefuse } from '../claims';
import type { Kind, Run } from '../Kind';
import { takeDoneTasks } from '../taskPoints';

/** Adds wind for completed tasks, up to a daily maximum. `records` holds today's amount. */
function earn({ context, row, progress }: Run, tasks: readonly number[]): boolean {
  const scores = context.row('Activity26ScoreConfig', row.id) ?? {};
  const most = context.row('Activity26TypeConfig', row.id)?.scoreMax ?? 0;
  const sum = tasks.reduce((all, id) => all + (scores[id]?.score ?? 0), 0);
  // With a maximum of 100 and 80 earned today, tasks worth 30 add 20. Without a configured maximum
  // nothing is added.
  const points = Math.min(sum, Math.max(0, most - progress.record));
  progress.score += points;
  progress.record += points;
  return points > 0;
}

const earnDone = (run: Run): void =>
  void earn(
    run,
    takeDoneTasks(run).map(({ id }) => id),
  );

/** Claims all rewards reached with the wind of this run. */
function claim({ context, row, progress }: Run): Stack[] {
  const { due } = trackOf(context.tables, row.id, progress);
  // One call counts each entry of `due` once; rewards of a further round need another call.
  for (const { score } of due) progress.records[score] = (progress.records[score] ?? 0) + 1;
  return due.flatMap(({ rewards }) => rewards);
}

/** Kites that rise with the wind. Each height has its own shop. */
export const kites: Kind = {
  type: KITES,
  tasks: ({ context, row }) => Object.keys(context.row('Activity26ScoreConfig', row.id) ?? {}).map(Number),
  answered: (run, name, { ids }) => name === 'taskReward' && earn(run, ids ?? []),
  operate: {
    [Step.Claim]: (run) => orRefuse(claim(run)),
    [Step.Exchange]({ context, row, progress }, sort) {
      const rows = exchangesOf(context.tables, row.id);
      const offer = rows.find((one) => one.sort === sort);
      const done = progress.records[-sort] ?? 0;
      if (!offer || offer.index > openLayer(rows, progress)) throw new Refusal('风筝还没飞到这么高');
      if (offer.limitType && done >= offer.limit) throw new Refusal('兑换次数不足');
      // Worked out before the exchange is counted, so `layerBonus` sees the state without it.
      const bonus = layerBonus(rows, offer.index, progress);
      take(context, [offer.cost]);
      progress.records[-sort] = done + 1;
      return [...offer.rewards, ...bonus];
    },
  },
  dayOver: earnDone,
  newDay({ progress }) {
    progress.record = 0;
  },
  /** Sends unclaimed rewards by mail, including those of later rounds. */
  over(run) {
    // The last completed tasks must add their wind before the claims below.
    earnDone(run);
    endTasks(run.context, taskListOf(run.row.id));
    const goods: Stack[] = [];
    // Claiming raises the counts in `records`, which can make the next round due, so this repeats
    // until a claim gives nothing.
    for (let won = claim(run); won.length; won = claim(run)) goods.push(...won);
    const words = { title: '纸鸢节', text: '风停了，纸鸢收线。你尚未领取的奖励都在信中。' };
    if (goods.length) sendLetter(run.context, { ...words, goods: mergeStacks(goods) });
  },
};
