/*
 * Describes one chain of gift steps and derives two things from it: the priced steps as shop
 * offers, and the tables with the whole chain.
 */
import { type ChainRow, ChainStep, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { type Offer, RIBBON } from '../shop/goods';
import { fromLevel } from '../systems';

interface Step {
  /**
   * Item id to count. Object keys are text, so row turns them back into numbers.
   */
  gives: Record<number, number>;
  /** Steps without a price are free. */
  yuan?: number;
}

/**
 * The place in this list is the step's number and part of its shop id, so inserting a step
 * renumbers the later ones.
 */
const steps: Step[] = [
  { gives: { [Item.BoxKey]: 20 } },
  { gives: { [Item.Jade]: 60, [Item.BoxKey]: 60 }, yuan: 1 },
  { gives: { [Item.Haste]: 5 } },
  { gives: { [Item.Jade]: 30, [Item.Gold]: 2000 } },
  { gives: { [Item.Jade]: 300, [Item.BoxKey]: 120 }, yuan: 6 },
  { gives: { [Item.Affinity]: 5, [Item.BoxKey]: 30 } },
  { gives: { [Item.Jade]: 680, [Item.Affinity]: 10 }, yuan: 12 },
  { gives: { [Item.Jade]: 200, [Item.Affinity]: 20 } },
];
const CHAIN = 1;
/**
 * The index starts at 1 and must stay below 100, or it runs into the next chain's ids. Step 2 gets
 * 13000102.
 */
const idOf = (index: number): number => 13_000_000 + CHAIN * 100 + index;

/**
 * Gives offers for steps 2, 5 and 7. A price of 0 would count as free.
 */
export const chainOffers: Offer[] = steps.flatMap(({ gives, yuan }, i) =>
  yuan ? [{ id: idOf(i + 1), tab: ShopTab.ChainSteps, called: `连环礼·${i + 1}`, gives, yuan }] : [],
);

/**
 * shopId uses the same idOf call as the offer, which links the two; free steps have no such field.
 */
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
    [CHAIN]: { id: CHAIN, qualityShow: 6, ...RIBBON, conditions: fromLevel(12), hours: 72 },
  },
};
