import type { GuideRow } from '../../../src/shop/guide/rows';
import { words } from '../../kit';

const [SHOP, BOARD] = [4103, 4104];

interface Step {
  says: string;
  panel: number;
  pos: number;
  /** The target of a drag. */
  to?: number;
}

const [OFFERS, START, LEARN, RENEW] = [[1, 2, 3, 4], 5, 6, 7];

/** Step for another hero on the board. The tutorial skips it if no place is free or no hero is left. */
const MORE: Step = { says: '还有空位，再拖一只！', panel: BOARD, pos: 1, to: 3 };

/** The guides of the first two fights. They explain the shop and how to place heroes on the board. */
const guides: Record<number, Step[]> = {
  ...Object.fromEntries(
    OFFERS.map((pos, i) => [11_051 + i, [{ says: '同样的妖灵集齐三只就会升星，先买下这只吧！', panel: SHOP, pos }]]),
  ),
  11055: [{ says: '有了帮手，去会会第一位对手！', panel: SHOP, pos: START }],
  11056: [
    { says: '按住妖灵，拖到左边的格子上。', panel: BOARD, pos: 1, to: 3 },
    { says: '再拖一只上来，人多力量大！', panel: BOARD, pos: 2, to: 4 },
    MORE,
    MORE,
    { says: '都站好了，就开战！', panel: BOARD, pos: 6 },
  ],
  11057: [{ says: '买些经验让商店升级，就能多上阵一只妖灵。', panel: SHOP, pos: LEARN }],
  11058: [{ says: '没有合心意的？花点灵贝换一批。', panel: SHOP, pos: RENEW }],
  11059: [
    { says: '同族的妖灵一起上阵，会有种族加成。', panel: BOARD, pos: 5 },
    MORE,
    MORE,
    MORE,
    { says: '准备好了，就开战！', panel: BOARD, pos: 6 },
  ],
};

export const GuideConfig: Record<number, Record<number, GuideRow>> = Object.fromEntries(
  Object.entries(guides).map(([id, steps]) => [
    id,
    Object.fromEntries(
      steps.map(({ says, panel, pos, to }, i) => [
        i + 1,
        { panel, pos, ...(to && { targetPos: to }), force: 0, interrupt: 0, langId: words(says) },
      ]),
    ),
  ]),
);
