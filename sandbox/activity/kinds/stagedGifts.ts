/*
 * `progress.score` is the number of stages taken, so the single open stage is the one after it.
 * Free and advert stages advance through operation 0, paid ones through `bought`. When the event
 * ends, `sendRest` takes the free stages that follow directly, provided that a paid stage has been
 * passed.
 */
import { MysteriousGiftCostType, STAGE_ADVERT, STAGES, type StageRow } from '../../../src/activity/packs/rules';
import { type Rows, records } from '../../../src/core/config/rows';
import { countAdvert } from '../../adverts';
import { Refusal } from '../../core/Feature';
import type { Stack } from '../../items/counts';
import type { Kind, Run } from '../Kind';
import { sendLeftovers } from '../leftovers';

const stagesOf = ({ context, row }: Run): Rows<StageRow> => context.row('Activity10Config', row.id) ?? {};
const stageOf = (run: Run): StageRow | undefined => stagesOf(run)[run.progress.score + 1];

/** Sends the free gifts that a payment has opened by mail. */
function sendRest(run: Run): void {
  const { progress } = run;
  const goods: Stack[] = [];
  const hasPaid = records(stagesOf(run)).some(
    ({ id, type }) => id <= progress.score && type === MysteriousGiftCostType.Recharge,
  );
  if (!hasPaid) return;
  // Raising the score makes `stageOf` return the next stage, and the loop stops at the first one
  // that is not free. With stage 3 paid, 4 and 5 free and 6 paid, a score of 3 becomes 5. A second
  // call then finds no further free stage.
  for (let stage = stageOf(run); stage?.type === MysteriousGiftCostType.Free; stage = stageOf(run)) {
    progress.score++;
    goods.push(...stage.rewards);
  }
  sendLeftovers(run, '神秘赠礼', goods);
}

/** A road of gifts: each opens the next. */
export const stagedGifts: Kind = {
  type: STAGES,
  operate: {
    0(run) {
      const stage = stageOf(run);
      if (!stage || stage.type === MysteriousGiftCostType.Recharge) throw new Refusal('暂时无法领取');
      // Comes before the step forward, so an error thrown here leaves the player on this stage.
      if (stage.type === MysteriousGiftCostType.AD) countAdvert(run.context, STAGE_ADVERT);
      run.progress.score++;
      return stage.rewards;
    },
  },
  bought(run, { shopId }) {
    const stage = stageOf(run);
    // A payment for another shop id leaves the score alone.
    if (stage?.type !== MysteriousGiftCostType.Recharge || stage.shopId !== shopId) return false;
    run.progress.score++;
    return true;
  },
  /** Refuses gifts of stages that the player has not reached. */
  checkOffer(run, shopId) {
    // Shop ids that belong to no stage are not checked.
    const isStage = records(stagesOf(run)).some((stage) => stage.shopId === shopId);
    if (isStage && stageOf(run)?.shopId !== shopId) throw new Refusal('需要先取得前面的赠礼');
  },
  over: sendRest,
  /** A payment can complete after the end. */
  ended: sendRest,
};
