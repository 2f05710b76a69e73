import type { GuideRow } from '../../src/shop/guide/rows';
import { words } from '../kit';

const [MAIN, START, BATTLE] = [405, 4051, 4054];
const [CARD, UPGRADE, REFRESH] = [1, 4, 5];

interface Step {
  says: string;
  panel: number;
  pos: number;
  /** The next step starts when its window opens. */
  thenWaits?: boolean;
  /** Starts the guide when its window opens for the first time. */
  onFirstVisit?: boolean;
}

/** Guides to the first battle, its cards, and the use of coins. */
const guides: Record<number, Step[]> = {
  1033: [
    { says: '你的战船已经备好，英灵也都上了船。出战吧！', panel: MAIN, pos: 1, thenWaits: true, onFirstVisit: true },
    { says: '这些英灵会随你出战，先会会第一位对手！', panel: START, pos: 1 },
  ],
  1034: [{ says: '选一张牌，英灵就会上船，自己开火！', panel: BATTLE, pos: CARD }],
  1035: [
    { says: '银币够了！升级战船，就能多坐一名英灵。', panel: BATTLE, pos: UPGRADE },
    { says: '再换一手新牌，叫帮手来！', panel: BATTLE, pos: REFRESH },
  ],
};

export const GuideConfig: Record<number, Record<number, GuideRow>> = Object.fromEntries(
  Object.entries(guides).map(([id, steps]) => [
    id,
    Object.fromEntries(
      steps.map(({ says, panel, pos, thenWaits, onFirstVisit }, i) => [
        i + 1,
        {
          panel,
          pos,
          force: 0,
          interrupt: thenWaits ? 1 : 0,
          langId: words(says),
          ...(onFirstVisit && { onFirstVisit: 1 }),
        },
      ]),
    ),
  ]),
);
