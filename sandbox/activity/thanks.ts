import { DAILY, STEP } from '../../src/activity/recharge/rules';
import { mergeStacks } from '../../src/ui/rows';
import { dayOf } from '../core/days';
import { Refusal } from '../core/Feature';
import type { Stack } from '../items/counts';
import { sendLetter } from '../mail/letters';
import type { Kind, Run } from './Kind';

interface Step {
  key: number;
  needs: number;
  rewards: Stack[];
}

const NOTHING = '暂时无法领取';

/**
 * Rewards for payments, and a daily gift. `records` stores when the last gift was claimed. `paid` counts a payment, which the player began
 * at the given time.
 */
export const thanks = (
  type: 2 | 3,
  stepsOf: (run: Run) => Step[],
  paid: (run: Run, yuan: number, at: number) => void,
): Kind => {
  const open = (run: Run): Step[] =>
    stepsOf(run).filter(({ key, needs }) => needs <= run.progress.score && !run.progress.recordList.includes(key));
  /** Sends reached but unclaimed rewards by mail. */
  const sendRest = (run: Run): void => {
    const steps = open(run);
    run.progress.recordList.push(...steps.map(({ key }) => key));
    const goods = mergeStacks(steps.flatMap(({ rewards }) => rewards));
    const words = { title: '充值好礼', text: '活动已经结束，你尚未领取的奖励都在信中。' };
    if (goods.length) sendLetter(run.context, { ...words, goods });
  };
  return {
    type,
    bought(run, { paid: yuan, at }) {
      if (!yuan || at >= run.turn.end) return false;
      paid(run, yuan, at);
      // A payment that completes after the end.
      if (run.context.now >= run.turn.end) sendRest(run);
      return true;
    },
    operate: {
      [STEP](run, key) {
        const step = open(run).find((one) => one.key === key);
        if (!step) throw new Refusal(NOTHING);
        run.progress.recordList.push(key);
        return step.rewards;
      },
      [DAILY](run) {
        const { context, row, progress } = run;
        if (dayOf(progress.record) === dayOf(context.now)) throw new Refusal(NOTHING);
        progress.record = context.now;
        const gift = context.row(`Activity${type}RewardConfig`, row.id);
        return gift && [gift.reward];
      },
    },
    over: sendRest,
  };
};
