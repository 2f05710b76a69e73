/*
 * Turns purchased packs into points and pays a reward for each score step reached. `recordList`
 * holds the scores of the steps already paid; `due` leaves them out, and both the claim and the
 * letter add to it, so a late payment sends only steps that are still open.
 */
import { bonusAt, CLAIM, HERBS, pointsOf, reached } from '../../../src/activity/herbs/rules';
import { mergeStacks } from '../../../src/ui/rows';
import { Refusal } from '../../core/Feature';
import { sendLetter } from '../../mail/letters';
import type { Kind, Run } from '../Kind';
import { tell } from '../runs';

const due = ({ context, row, progress }: Run) =>
  reached(context.row('ActivityScoreConfig', row.id) ?? {}, progress.score).filter(
    ({ score }) => !progress.recordList.includes(score),
  );

/** Sends reached but unclaimed rewards by mail. */
function sendRest(run: Run): void {
  const steps = due(run);
  run.progress.recordList.push(...steps.map(({ score }) => score));
  const goods = mergeStacks(steps.flatMap(({ rewards }) => rewards));
  const words = { title: '尝百草', text: '药圃已经收拾妥当，你尚未领取的奖励都在信中。' };
  if (goods.length) sendLetter(run.context, { ...words, goods });
}

/** Packs with herbs and points. Good alchemists get more points. */
export const herbs: Kind = {
  type: HERBS,
  bought(run, { shopId, count }) {
    const { context, row, progress } = run;
    const pack = context.row('Activity35RewardConfig', row.id)?.[shopId];
    if (!pack) return false;
    const addScore = count * pointsOf(pack.extraRewards, bonusAt(context.tables, context.player.alchemy.lv));
    progress.score += addScore;
    // `more` is set just for this one `tell` and cleared after it, so that the added points do not
    // stay on the run.
    run.more = { addScore };
    tell(
      run,
      pack.reward.map((one) => ({ id: one.id, count: one.count * count })),
    );
    run.more = undefined;
    // A payment that completes after the end: send the rewards immediately.
    if (context.now >= run.turn.end) sendRest(run);
    return true;
  },
  operate: {
    [CLAIM](run, score) {
      // `score` is here the threshold of a step, not the player's points.
      const step = due(run).find((one) => one.score === score);
      if (!step) throw new Refusal('暂时无法领取');
      run.progress.recordList.push(score);
      // A copy, so the caller cannot change the array in the config table.
      return [...step.rewards];
    },
  },
  over: sendRest,
};
