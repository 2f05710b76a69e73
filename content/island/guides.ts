/*
 * Builds the table of guide rows, keyed by guide and then by step: a short guide that leads to the
 * tutorial, and the tutorial itself, whose entries in tour are completed by step.
 */
import { SceneGuideId, StartGuideId } from '../../src/modes/island/constants';
import { Step } from '../../src/modes/island/tutorial/steps';
import type { GuideRow } from '../../src/shop/guide/rows';
import { GuideType, Interrupt } from '../../src/shop/guide/steps';
import { words } from '../kit';

const [ISLAND, HELP, MAP, BATTLE, ATTACKERS] = [412, 1000103, 4126, 41260, 41261];

/**
 * The text is required and replaces a langId; any other field given overrides a default.
 */
type Told = Partial<GuideRow> & { says: string };
/**
 * Taking says out keeps it from ending up in the row. The rest is spread last so that it wins:
 * Step.March replaces pos and force but keeps the panel MAP and Interrupt.None.
 */
const step = ({ says, ...row }: Told): GuideRow => ({
  panel: MAP,
  pos: 0,
  force: 0,
  interrupt: Interrupt.None,
  langId: words(says),
  ...row,
});

/**
 * Keyed by Step, so the rows follow the enum if its numbers change.
 */
const tour: Record<number, Told> = {
  [Step.Welcome]: {
    says: '欢迎来到演武岛！在这里练一练行军和进攻，再去争夺真正的海岛。',
    guideType: GuideType.ABChat,
  },
  [Step.ChooseBuilding]: { says: '这座灵矿只有三名守卫，点开看看。', pos: 1, force: 1 },
  [Step.March]: { says: '点击进攻，队伍就会出发。', pos: 2, force: 1 },
  [Step.Hasten]: { says: '路有点远，加速可以让剩余时间减半。', pos: 3, interrupt: Interrupt.UntilContinued },
  [Step.Conquer]: {
    says: '勾选自动，队伍会接连进攻，直到占领这里。',
    pos: 4,
    interrupt: Interrupt.UntilContinued,
  },
  [Step.Watch]: { says: '对手来抢灵矿了！', pos: 5, interrupt: Interrupt.UntilContinued },
  [Step.OpenQueue]: { says: '来犯的敌人都在进攻队列里。', pos: 6, interrupt: Interrupt.UntilOpen },
  [Step.Attack]: { says: '守住灵矿，击退他！', panel: ATTACKERS, pos: 7, interrupt: Interrupt.UntilContinued },
  [Step.CloseQueue]: { says: '干得漂亮！灵矿守住了。', panel: BATTLE, pos: 8 },
  [Step.CloseBuilding]: { says: '先收起这里。', pos: 9 },
  [Step.Leave]: { says: '演武结束，领取奖励，真正的海岛在等你！', pos: 10 },
};

/** Guides that lead to the tutorial, and the tutorial itself. */
export const GuideConfig: Record<number, Record<number, GuideRow>> = {
  [StartGuideId]: {
    1: step({ says: '第一次来海岛？先看看这里。', panel: ISLAND, pos: 1, interrupt: Interrupt.UntilOpen }),
    2: step({ says: '去演武岛练一练，还有奖励。', panel: HELP, pos: 1 }),
  },
  [SceneGuideId]: Object.fromEntries(Object.entries(tour).map(([id, told]) => [id, step(told)])),
};
