import { type FishOrderRow, OrderKind } from '../../src/modes/fishing/tables';
import { Item, numbered, stacks, words } from '../kit';
import { kinds } from './fish';
import { PEARL, SCALE_COIN } from './gear';

const QUALITY_NAMES: Record<number, string> = { 2: '寻常', 3: '精良', 4: '上品' };
const asks = words('交付{0}条');
const rewards = (star: number) =>
  stacks({ [SCALE_COIN]: 20 + 20 * star, [PEARL]: star, ...(star > 3 && { [Item.Jade]: 10 * (star - 3) }) });

/** What people on the shore ask for: a kind of fish, or a quality. */
const orders: FishOrderRow[] = [
  ...kinds.slice(0, 5).flatMap(({ called }, i) =>
    [2, 4].map((star) => ({
      type: OrderKind.Type,
      fishType: i + 1,
      count: 1 + star / 2,
      star,
      name: words(`求购${called}类`),
      desc: asks,
      rewards: rewards(star),
    })),
  ),
  ...(
    [
      [2, 5, 1],
      [3, 4, 3],
      [4, 3, 5],
    ] as const
  ).map(([quality, count, star]) => ({
    type: OrderKind.Quality,
    fishType: quality,
    count,
    star,
    name: words(`求购${QUALITY_NAMES[quality]}渔获`),
    desc: asks,
    rewards: rewards(star),
  })),
];

export const bookTables = {
  FishOrderConfig: numbered(orders),
};
