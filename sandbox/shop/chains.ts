/*
 * Keeps the state of chained packs, where a player goes through steps that are free, need an
 * advert or need a payment. A chain is offered once, moves on by `takeStep` or `stepPaid`, and is
 * closed by `endChains` after its time. The state lives in `player.chains`; a finished chain stays
 * there with step 0, which prevents a second offer. Changes of the current step are pushed to the
 * client, except for the end of a chain.
 */
import { records } from '../../src/core/config/rows';
import type { Condition } from '../../src/core/unlock/measures';
import type { ChainRecord } from '../../src/shop/shop/PackModel';
import { type ChainRow, ChainStep } from '../../src/shop/shop/rows';
import { mergeStacks } from '../../src/ui/rows';
import { countAdvert } from '../adverts';
import type { Context } from '../core/Context';
import { Refusal } from '../core/Feature';
import { give, type Reward } from '../items/counts';
import { sendLetter } from '../mail/letters';
import { conditionsHold } from '../unlock';

declare module '../../src/core/config/rows' {
  interface TableColumns {
    'sandbox/shop/chains': { ShopGiftCondConfig: Rows<{ conditions?: Condition[]; hours?: number }> };
  }
}
declare module '../core/records' {
  interface Player {
    /** Offered chains of packs: the available step and the end of the offer. The step is 0 after the last one, and after the end. */
    chains: Record<number, { index: number; expireTime: number }>;
  }
}

const HOUR = 3_600_000;
const ADVERT = 7;

/**
 * Undefined for an unknown chain and for an index after the last step; `advance` recognizes the
 * end of a chain by this.
 */
const stepOf = ({ row }: Context, chain: number, index: number): ChainRow | undefined =>
  row('ShopGiftConfig', chain)?.[index];

export const chainRecords = ({ player, now }: Context): ChainRecord[] =>
  Object.entries(player.chains)
    .filter(([, { index, expireTime }]) => index && expireTime > now)
    .map(([id, chain]) => ({ id: Number(id), ...chain }));

/** Offers each chain of packs once, when the player meets its conditions. */
export function offerChains(context: Context): void {
  const { player, tables, now, push } = context;
  for (const [id, row] of Object.entries(tables.ShopGiftCondConfig ?? {})) {
    const { conditions, hours = 0 } = row!;
    // Finished chains still have an entry, so they are skipped here as well.
    if (player.chains[Number(id)] || !conditionsHold(context, conditions)) continue;
    player.chains[Number(id)] = { index: 1, expireTime: now + hours * HOUR };
    push('chainPackage', { id: Number(id), ...player.chains[Number(id)] });
  }
}

/** Sends the free steps that a payment has opened by mail after the end of an offer. */
export function endChains(context: Context): void {
  const { player, row, now } = context;
  for (const [id, chain] of Object.entries(player.chains)) {
    // Step 0 marks a chain that is done, so the letter is sent only once.
    if (!chain.index || chain.expireTime > now) continue;
    const steps = records(row('ShopGiftConfig', id));
    const left = steps.filter(({ index }) => index >= chain.index);
    // A payment step counts as paid when it lies before the current step, since only a payment
    // moves the chain past it.
    const hasPaid = steps.some((step) => step.type === ChainStep.Payment && !left.includes(step));
    // The goods end at the next step that isn't free. With free steps 1, 3 and 4, payments at 2
    // and 5, and current step 3, `left` is 3 to 5, `closed` is 5, and the letter holds steps 3 and
    // 4. At current step 2 nothing is paid yet, so nothing is sent.
    const closed = left.find(({ type }) => type !== ChainStep.Free)?.index ?? Number.POSITIVE_INFINITY;
    const goods = left.filter(({ index }) => hasPaid && index < closed).flatMap(({ rewards }) => rewards);
    chain.index = 0;
    const words = { title: '连环礼包', text: '礼包已经到期，你尚未领取的赠礼都在信中。' };
    if (goods.length) sendLetter(context, { ...words, goods: mergeStacks(goods) });
  }
}

/** The chain whose current step sells this entry. */
const chainThatSells = (context: Context, shopId: number): number | undefined =>
  Object.entries(context.player.chains)
    .filter(([, { expireTime }]) => expireTime > context.now)
    .map(([id]) => Number(id))
    .find((id) => stepOf(context, id, context.player.chains[id].index)?.shopId === shopId);

export const isStepOnSale = (context: Context, shopId: number): boolean =>
  chainThatSells(context, shopId) !== undefined;

function advance(context: Context, id: number): void {
  const chain = context.player.chains[id];
  // After the last step the index becomes 0 and no message is pushed.
  chain.index = stepOf(context, id, chain.index + 1) ? chain.index + 1 : 0;
  if (chain.index) context.push('chainPackage', { id, ...chain });
}

/**
 * Purchases that belong to no current step of a running chain change nothing.
 */
export function stepPaid(context: Context, shopId: number): void {
  const id = chainThatSells(context, shopId);
  if (id !== undefined) advance(context, id);
}

/** Gives the contents of an available step if it is free. */
export function takeStep(context: Context, id: number, index: number): Reward {
  const chain = context.player.chains[id];
  // The index must be that of the current step, so a repeated request for a step already taken is
  // refused.
  const step = chain?.index === index && chain.expireTime > context.now ? stepOf(context, id, index) : undefined;
  if (!step || step.type === ChainStep.Payment) throw new Refusal('暂时无法领取');
  if (step.type === ChainStep.Advert) countAdvert(context, ADVERT);
  // The chain moves on before the goods are given; `step` was read earlier and still names the
  // step taken.
  advance(context, id);
  return give(context, step.rewards);
}
