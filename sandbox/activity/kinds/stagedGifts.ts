import { MysteriousGiftCostType, STAGE_ADVERT, STAGES, type StageRow } from '../../../src/activity/packs/rules';
import { countAdvert } from '../../adverts';
import { Refusal } from '../../core/Feature';
import type { Kind, Run } from '../Kind';

const stageOf = ({ context, row, progress }: Run): StageRow | undefined =>
  context.row<Record<number, StageRow>>('Activity10Config', row.id)?.[progress.score + 1];

/** A road of gifts: each opens the next. */
export const stagedGifts: Kind = {
  type: STAGES,
  operate: {
    0(run) {
      const stage = stageOf(run);
      if (!stage || stage.type === MysteriousGiftCostType.Recharge) throw new Refusal('暂时无法领取');
      if (stage.type === MysteriousGiftCostType.AD) countAdvert(run.context, STAGE_ADVERT);
      run.progress.score++;
      return stage.rewards;
    },
  },
  bought(run, { shopId }) {
    const stage = stageOf(run);
    if (stage?.type !== MysteriousGiftCostType.Recharge || stage.shopId !== shopId) return false;
    run.progress.score++;
    return true;
  },
  /** Refuses gifts of stages that the player has not reached. */
  checkOffer(run, shopId) {
    const stages = run.context.row<Record<number, StageRow>>('Activity10Config', run.row.id) ?? {};
    const isStage = Object.values(stages).some((stage) => stage.shopId === shopId);
    if (isStage && stageOf(run)?.shopId !== shopId) throw new Refusal('需要先取得前面的赠礼');
  },
};
