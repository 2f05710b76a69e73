import type { Samples } from '../../../core/view/samples';
import { FightResult } from '../fight/records';

const stack = (id: number, count: number) => ({ id, count });
const bonus = (count: number) => ({ items: [stack(170, count)] });

export const samples: Samples = {
  TeamFightOneSettlementView: () => [
    {
      roundData: { stage: 3, shopLevel: 3, shopExp: 6, win: 3 },
      fightResult: FightResult.AllAlive,
      rewardInfo: {
        items: [stack(170, 5), stack(2, 1200), stack(174, 2)],
        extraReward: { 5: bonus(1), 6: bonus(1), 7: bonus(2) },
      },
      addExp: 2,
      lastCoinNum: 23,
    },
  ],
  TeamFightAllSettlementView: () => [
    { rank: 40, record: { stage: 5, lifeCost: 3, score: 172, scoreChange: 22, logDate: 1 } },
  ],
};
