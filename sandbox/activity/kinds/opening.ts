/*
 * Turns finished tasks into points and points into rewards. `progress.score` is the lifetime total
 * that unlocks the reward steps, and `progress.record` is the balance that exchanges spend;
 * `records` counts the exchanges and `recordList` the claimed steps. Points arrive when the player
 * claims a task, or through `earnDone` at the end of a day or of the event.
 */
import { taskListOf } from '../../../src/activity/base/tables';
import { OPENING, Step } from '../../../src/activity/opening/rules';
import { records } from '../../../src/core/config/rows';
import { Compare, Item, Measure } from '../../../src/core/ids';
import { mergeStacks } from '../../../src/ui/rows';
import { Refusal } from '../../core/Feature';
import type { Stack } from '../../items/counts';
import { sendLetter } from '../../mail/letters';
import { endTasks } from '../../tasks';
import { conditionsHold } from '../../unlock';
import type { Kind, Run } from '../Kind';
import { turnOf } from '../schedule';
import { takeDoneTasks } from '../taskPoints';

/** Coins per remaining point at the end. */
const COINS_A_POINT = 100;

/** Adds points for tasks, both to the lifetime total and to the spendable amount. */
function earn({ context, row, progress }: Run, tasks: readonly number[]): boolean {
  const scores = context.row('Activity5ScoreConfig', row.id) ?? {};
  const points = tasks.reduce((sum, id) => sum + (scores[id]?.score ?? 0), 0);
  progress.score += points;
  progress.record += points;
  return points > 0;
}

/**
 * Collects the tasks that are done but unclaimed and credits their points, so a player who forgets
 * to claim doesn't lose them.
 */
const earnDone = (run: Run): void =>
  void earn(
    run,
    takeDoneTasks(run).map(({ id }) => id),
  );

/** Tasks give points, which unlock rewards and buy goods; also daily gifts during the first days. */
export const opening: Kind = {
  type: OPENING,
  /** For players who join the world later, the event starts with their own first day. */
  turn: ({ player, now }, { when }) => turnOf(when, player.createTime, now),
  tasks: (run) => records(run.context.row('Activity5ScoreConfig', run.row.id)).map(({ taskId }) => taskId),
  answered: (run, name, { ids }) => name === 'taskReward' && earn(run, ids ?? []),
  checkOffer(run, shopId) {
    const gift = records(run.context.row('Activity5GiftConfig', run.row.id)).find((one) => one.shopId === shopId);
    // Only goods listed in the gift table have to wait for their day; other offers pass this
    // check.
    if (gift && !conditionsHold(run.context, [{ type: Measure.ServerDay, value: gift.day, cond: Compare.AtLeast }]))
      throw new Refusal('这份贺礼还没到日子');
  },
  operate: {
    [Step.Exchange]({ context, row, progress }, index, count) {
      const offer = context.row('Activity5Config', row.id)?.[index];
      const done = progress.records[index] ?? 0;
      // Checks the total including earlier exchanges: with a limit of 5 and 3 already made, a
      // request for 3 is refused. Counts below 1 are refused too, since a negative one would raise
      // the balance below.
      if (!offer || count < 1 || done + count > offer.count) throw new Refusal('兑换次数不足');
      if (offer.cost * count > progress.record) throw new Refusal('庆典值不足');
      progress.record -= offer.cost * count;
      progress.records[index] = done + count;
      return offer.rewards.map((one) => ({ id: one.id, count: one.count * count }));
    },
    [Step.Claim]({ context, row, progress }, place) {
      const step = context.row('Activity5RewardConfig', row.id)?.[place];
      // Compares with the lifetime total, so spending points doesn't lock a step again.
      if (!step || step.score > progress.score || progress.recordList.includes(place))
        throw new Refusal('暂时无法领取');
      progress.recordList.push(place);
      return step.rewards;
    },
  },
  dayOver: earnDone,
  /** Sends unclaimed rewards by mail, and coins for the remaining points. */
  over(run) {
    const { context, row, progress } = run;
    // Must come before the steps are checked, because the last points can unlock one more step and
    // are also exchanged for coins.
    earnDone(run);
    endTasks(context, taskListOf(row.id));
    const steps = Object.entries(context.row('Activity5RewardConfig', row.id) ?? {});
    const due = steps.filter(([place, step]) => step!.score <= progress.score && !progress.recordList.includes(+place));
    const goods: Stack[] = due.flatMap(([, step]) => step!.rewards);
    if (progress.record) goods.push({ id: Item.Gold, count: progress.record * COINS_A_POINT });
    // Entries have text keys, whereas `recordList` holds numbers, hence the conversion. Together
    // with clearing the balance, this makes a repeated call send nothing for the same steps and
    // points.
    progress.recordList.push(...due.map(([place]) => +place));
    progress.record = 0;
    if (goods.length)
      sendLetter(context, {
        title: '开服庆典',
        text: '庆典落幕，多谢同贺！你尚未领取的奖励都在信中，余下的庆典值已换成铜钱。',
        goods: mergeStacks(goods),
      });
  },
};
