import { type ChainRow, ChainStep, ShopTab } from '../../src/shop/shop/rows';
import { AFFINITY, COIN, HASTE, JADE, KEY, type Offer } from '../shop/goods';
import { fromLevel } from '../systems';

interface Step {
  gives: Record<number, number>;
  /** Without a price the step is free. */
  yuan?: number;
}

const steps: Step[] = [
  { gives: { [KEY]: 20 } },
  { gives: { [JADE]: 60, [KEY]: 60 }, yuan: 1 },
  { gives: { [HASTE]: 5 } },
  { gives: { [JADE]: 30, [COIN]: 2000 } },
  { gives: { [JADE]: 300, [KEY]: 120 }, yuan: 6 },
  { gives: { [AFFINITY]: 5, [KEY]: 30 } },
  { gives: { [JADE]: 680, [AFFINITY]: 10 }, yuan: 12 },
  { gives: { [JADE]: 200, [AFFINITY]: 20 } },
];
const CHAIN = 1;
const idOf = (index: number): number => 13_000_000 + CHAIN * 100 + index;

export const chainOffers: Offer[] = steps.flatMap(({ gives, yuan }, i) =>
  yuan ? [{ id: idOf(i + 1), tab: ShopTab.ChainSteps, called: `连环礼·${i + 1}`, gives, yuan }] : [],
);

const row = ({ gives, yuan }: Step, i: number): ChainRow => ({
  id: CHAIN,
  index: i + 1,
  type: yuan ? ChainStep.Payment : ChainStep.Free,
  ...(yuan && { shopId: idOf(i + 1) }),
  rewards: Object.entries(gives).map(([id, count]) => ({ id: Number(id), count })),
});

export const chainTables = {
  ShopGiftConfig: { [CHAIN]: Object.fromEntries(steps.map((step, i) => [i + 1, row(step, i)])) },
  ShopGiftCondConfig: {
    [CHAIN]: { id: CHAIN, qualityShow: 6, showMultiple: 600, conditions: fromLevel(6), hours: 72 },
  },
};
