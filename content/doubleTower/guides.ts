import type { GuideRow } from '../../src/shop/guide/rows';
import { words } from '../kit';

const BATTLE = 4054;
const [CARD, UPGRADE, REFRESH] = [1, 4, 5];

/** The first battle: cards, and then what coins buy. */
const guides: Record<number, [says: string, pos: number][]> = {
  1034: [['选一张牌，英灵就会上船，自己开火！', CARD]],
  1035: [
    ['银币够了！升级战船，就能多坐一名英灵。', UPGRADE],
    ['再换一手新牌，叫帮手来！', REFRESH],
  ],
};

export const GuideConfig: Record<number, Record<number, GuideRow>> = Object.fromEntries(
  Object.entries(guides).map(([id, steps]) => [
    id,
    Object.fromEntries(
      steps.map(([says, pos], i) => [i + 1, { panel: BATTLE, pos, force: 0, interrupt: 0, langId: words(says) }]),
    ),
  ]),
);
