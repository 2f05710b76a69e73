import type { GuideRow } from '../../src/shop/guide/rows';
import { Interrupt } from '../../src/shop/guide/steps';
import { words } from '../kit';

const [ENTRANCE, MAP] = [413, 4131];

const step = (panel: number, pos: number, says: string, more: Partial<GuideRow> = {}): GuideRow => ({
  panel,
  pos,
  force: 0,
  interrupt: Interrupt.None,
  langId: words(says),
  ...more,
});

/** The way to a rival camp, and the first visit there: an opponent, a reward and, as soon as one is near, a patch of herbs. */
export const GuideConfig: Record<number, Record<number, GuideRow>> = {
  1041: { 1: step(ENTRANCE, 1, '去对手的仙域，采灵草、会一会他们，都能得积分。', { onFirstVisit: 1 }) },
  1042: {
    1: step(MAP, 1, '点这里看看附近有谁，挑一个比你弱的去挑战。', { onFirstVisit: 1 }),
    2: step(MAP, 2, '采集和获胜都能完成任务，在这里领奖励。', { interrupt: Interrupt.UntilContinued }),
    3: step(MAP, 3, '这里有灵草！点一下，就会走过去采集。', { optional: 1 }),
  },
};
