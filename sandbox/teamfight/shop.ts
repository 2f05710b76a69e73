/*
 * Runs the shop of a team fight run: it draws offers and lets the player buy, sell, refresh, lock
 * and raise the shop level. Each player action starts with shopRun, so without a run, or once its
 * fight has a seed, it is refused before coins or pack change. The rules module supplies prices,
 * limits and merging. The handlers change the run object in place, so the next action sees the
 * result.
 */
import {
  COIN,
  countLesson,
  fits,
  grown,
  isTopShop,
  OFFERS,
  type Offer,
  type PackEntry,
  priceOf,
  type RunData,
  shopRow,
  TeamFightEquipItemType,
  valueOf,
  withExp,
} from '../../src/modes/teamfight/run/rules';
import type { Context } from '../core/Context';
import { Refusal } from '../core/Feature';
import { whole } from '../core/fields';
import { pick } from '../core/pick';
import { give, take } from '../items/counts';
import { runOf } from './state';

const { hero, equip } = TeamFightEquipItemType;
const MOST_ID = 2 ** 31;
/** One in this number of offers is equipment, if the price has both. */
const GEAR_EVERY = 4;

/** The current run. Refuses changes after the fight has started. */
function shopRun(context: Context): RunData {
  const run = runOf(context);
  if (run.fightSeed) throw new Refusal('对决已经开始');
  return run;
}

const pay = (context: Context, count: number): void => take(context, [{ id: COIN, count }]);

/**
 * Draws an offer: its price with the probabilities shown in the shop, then a random item of this price. Before the first fight there are only
 * heroes, because the tutorial tells the player to buy some.
 */
function offer(context: Context, { shopLevel, deck, tutorialFight }: RunData): Offer {
  const tables = context.tables;
  const { random } = context;
  const { id: price } = pick(random, shopRow(tables, shopLevel)!.totalCostWeight, ({ weight }) => weight);
  const heroes = deck.map((id) => ({ id, type: hero })).filter((one) => priceOf(tables, one) === price);
  const gear = Object.keys(tables.TeamFightEquipConfig ?? {})
    .map((id) => ({ id: Number(id), type: equip }))
    .filter((one) => priceOf(tables, one) === price && weightOf(one) > 0);
  function weightOf({ id }: Offer): number {
    return tables.TeamFightEquipConfig?.[id]?.[1]?.weight ?? 0;
  }
  // When both kinds exist, random() * 4 < 1 holds below 0.25, so a quarter of these offers are
  // equipment. Without a hero at this price, equipment is taken without a roll.
  if (tutorialFight !== 0 && gear.length && (!heroes.length || random() * GEAR_EVERY < 1))
    return pick(random, gear, weightOf);
  // If the deck has no hero at the drawn price, any hero of the deck is offered, and buying costs
  // that hero's own price.
  return pick(random, heroes.length ? heroes : deck.map((id) => ({ id, type: hero })));
}

export function newOffers(context: Context, run: RunData): (Offer | null)[] {
  const { refreshNum } = shopRow(context.tables, run.shopLevel)!;
  // Only this local variable is narrowed below. run.deck keeps all heroes.
  let { deck } = run;
  return Array.from({ length: OFFERS }, (_, i) => {
    // The list keeps its full length. Places from refreshNum on stay null.
    if (i >= refreshNum) return null;
    const drawn = offer(context, { ...run, deck });
    // Before the first fight, the tutorial leads to the first offers. They must fill all places on the board.
    if (run.tutorialFight === 0 && deck.length > 1) deck = deck.filter((id) => id !== drawn.id);
    return drawn;
  });
}

export function buy(context: Context, index: unknown): { type: TeamFightEquipItemType; itemData: PackEntry } {
  const tables = context.tables;
  const run = shopRun(context);
  const at = whole(index, 0, OFFERS - 1);
  const wanted = run.shopItems[at];
  // A bought place is null, so a second tap on it is refused before any payment.
  if (!wanted) throw new Refusal('已经买走了');
  if (fits(tables, run.pack, wanted) !== 'yes') throw new Refusal('放不下了');
  pay(context, priceOf(tables, wanted));
  run.shopItems[at] = null;
  countLesson(run);
  const { id, type } = wanted;
  const pack = run.pack[type];
  const place = pack.findIndex((one) => one.id === id);
  // A copy of something in the pack takes no new place: the grown entry replaces the old one at
  // the same index.
  const itemData = place < 0 ? { id, level: 1, exp: 0 } : grown(pack[place]);
  if (place < 0) pack.push(itemData);
  else pack[place] = itemData;
  return { type, itemData };
}

export function sell(context: Context, fields: { index?: unknown; id?: unknown; type?: unknown }) {
  const run = shopRun(context);
  const type = whole(fields.type, hero, equip) as TeamFightEquipItemType;
  const pack = run.pack[type];
  const at = whole(fields.index, 0, pack.length - 1);
  const sold = pack[at];
  // The client's list may be outdated. The id must match the entry at that index, or another one
  // would be sold.
  if (sold.id !== whole(fields.id, 1, MOST_ID)) throw new Refusal('背包已有变化');
  const count = valueOf(context.tables, { id: sold.id, type }, sold.level);
  pack.splice(at, 1);
  give(context, [{ id: COIN, count }]);
  return { type, pack, count };
}

export function learn(context: Context): Pick<RunData, 'shopLevel' | 'shopExp'> {
  const tables = context.tables;
  const run = shopRun(context);
  if (isTopShop(tables, run.shopLevel)) throw new Refusal('商店已满级');
  const { buyExpCost, buyExpAdd } = tables.TeamFightBaseConfig!;
  pay(context, buyExpCost);
  // Object.assign returns the run, which is truthy, so the object after && is the result. It is
  // read after the new level and exp are stored.
  return Object.assign(run, withExp(tables, run, buyExpAdd)) && { shopLevel: run.shopLevel, shopExp: run.shopExp };
}

export function refresh(context: Context): { shopItems: (Offer | null)[] } {
  const run = shopRun(context);
  if (run.shopLock) throw new Refusal('商店已锁定');
  pay(context, context.tables.TeamFightBaseConfig!.shopRefreshCost);
  run.shopItems = newOffers(context, run);
  return { shopItems: run.shopItems };
}

export function lock(context: Context, isLocked: unknown): { shopLock: boolean } {
  const run = shopRun(context);
  // Only a literal true locks the shop; any other value unlocks it.
  run.shopLock = isLocked === true;
  return { shopLock: run.shopLock };
}
