/*
 * Handles what players do at the auction: listing artifacts, withdrawing them, bidding, claiming
 * and recycling for stones. A request checks its fields first, then moves goods or money, and lets
 * the house functions change the lot. Proceeds and goods that a player could not be given directly
 * wait as records in his own list until he claims them. Stones paid out here are booked against
 * the till that all players of a world share. Bots and the ending of auctions run separately
 * through the world tick.
 */
import { Item } from '../../src/core/ids';
import { canBeReclaimed, canBeTraded } from '../../src/growth/artifacts/rules';
import { recordOf } from '../../src/growth/base/records';
import { Unbid, Unlisted } from '../../src/guild/auction/messages';
import {
  AUCTION,
  type AuctionRecord,
  BONUS_CARD,
  type Goods,
  hoursOf,
  incomeOf,
  leastBid,
  listingPrices,
  Market,
  Outcome,
  recoveryPrice,
  stonesOf,
  TICKET,
  waits,
  withBonus,
} from '../../src/guild/auction/rules';
import { partWith, takeOver } from '../artifacts';
import type { Context } from '../core/Context';
import { startOfDay } from '../core/days';
import { type Feature, Refusal } from '../core/Feature';
import { whole } from '../core/fields';
import { countOf, give, giveWhatFits, type Reward, take } from '../items/counts';
import { conditionsHold } from '../unlock';
import {
  bid,
  houseOf,
  isRunning,
  type Lot,
  lotsFor,
  lotsOf,
  note,
  ownOf,
  putUp,
  rulesOf,
  seasonOf,
  shelfOf,
  shownTo,
  tellOf,
  withdraw,
} from './house';
import { live, worthIn } from './people';

const MOST_ID = 2 ** 31;
const MINUTE = 60_000;
const nameOf = ({ name }: { name: string }): string => name || '无名修士';

/**
 * Ends the request by throwing. Withdrawing and claiming do without this check, so they work in
 * any state of the unlock list.
 */
function requireOpen({ player }: Context): void {
  if (!player.unlock.unlocked.includes(AUCTION)) throw new Refusal('拍卖行尚未开启');
}

/** The current season, if the player meets its conditions. */
const season = (context: Context) => seasonOf(context, (conditions) => conditionsHold(context, conditions));

// ---- content of a record

/** Stones for a player, with the bonus of his privilege card. The house pays the bonus. */
function pay(context: Context, stones: number): number {
  // A card that expires exactly now no longer counts; without a valid card the stones pass
  // unchanged.
  const card = context.player.cards[BONUS_CARD];
  const paid = card && card.expireTime > context.now ? withBonus(context.tables, stones) : stones;
  // The till bears the full sum including the bonus, and nothing stops it from going below zero.
  context.world.auction.till -= paid;
  return paid;
}

/**
 * An artifact has a state of its own, so the object in the detail changes hands; other goods are
 * just an id with a count.
 */
function hand(context: Context, { item, detail }: Goods): Reward | undefined {
  const artifact = detail?.artifact;
  if (artifact) return takeOver(context, artifact) ? { items: [], artifacts: [artifact] } : undefined;
  const { reward, left } = giveWhatFits(context, [item]);
  return left.length ? undefined : reward;
}

/** Gives the contents of an auction record to the player. Returns undefined if there is no space. */
function takeOut(context: Context, record: AuctionRecord): Reward | undefined {
  // Whether the record was already collected is not checked here; claim has to filter first.
  if (record.type !== Outcome.Sold) return hand(context, record);
  // The till takes in the whole price before pay deducts the seller's income, so the tax stays
  // behind. If the price is worth 1000 stones and the income is 900, the till gains 100, less any
  // card bonus.
  context.world.auction.till += stonesOf(record.price);
  return give(context, [{ id: Item.Jade, count: pay(context, incomeOf(context.tables, record.price)) }]);
}

/**
 * Joins the lists of each kind without adding up counts: the same item from two records appears
 * twice.
 */
function join(rewards: readonly Reward[]): Reward {
  const all: Reward = { items: [] };
  for (const reward of rewards)
    for (const [kind, more] of Object.entries(reward) as [keyof Reward, unknown[]][])
      Object.assign(all, { [kind]: [...((all[kind] as unknown[]) ?? []), ...more] });
  return all;
}

/**
 * A record whose goods find no space is skipped and stays claimable, while the others still go
 * through. Result 1 means that nothing could be handed out.
 */
function claim(context: Context, records: readonly AuctionRecord[]) {
  const uids: number[] = [];
  const rewards: Reward[] = [];
  for (const record of records.filter(waits)) {
    const reward = takeOut(context, record);
    if (!reward) continue;
    // Marked only after the goods have arrived; the record itself stays in the list.
    record.receive = 1;
    uids.push(record.uid);
    rewards.push(reward);
  }
  return uids.length ? { result: 0 as const, uids, rewardInfo: join(rewards) } : { result: 1 as const };
}

/** Auction house: sells goods of the house and of players to the highest bidder. */
export const auction: Feature = {
  prepare(player) {
    player.auction ??= { newest: 0, records: [] };
  },
  // With day and offerAt at 0, the first tick counts as overdue and puts out house goods at once.
  prepareWorld(world) {
    world.auction ??= { newest: 0, deals: [], purse: 0, till: 0, day: 0, offerAt: 0 };
  },
  record: (context) => ({
    auctionInfo: { shelf: shelfOf(context, context.player.id).map(ownOf), records: context.player.auction.records },
  }),
  tickWorld: live,
  requests: {
    auctionInfo(context) {
      requireOpen(context);
      const shown = (list: Lot[]) => list.map((lot) => shownTo(lot, context.player.id));
      context.push('auctionInfo', { auctions: shown(lotsOf(context)), deals: shown(houseOf(context).deals) });
      return {};
    },
    auctionOnShelf(context, fields) {
      requireOpen(context);
      const { player, now } = context;
      const tables = context.tables;
      const rules = rulesOf(context);
      const [from, to] = hoursOf(tables, Market.Player, startOfDay(now));
      // Listing ends stopOnShelf seconds before the market closes: with 600, the last ten minutes
      // are refused.
      if (!rules || !season(context)?.isPlayer || now < from || now + rules.stopOnShelf * 1000 >= to)
        return { result: Unlisted.Closed };
      if (shelfOf(context, player.id).length >= rules.onShelfLimit) return { result: Unlisted.Full };
      // The count field carries the uid of the artifact here, not a quantity.
      const uid = whole(fields.count, 1, MOST_ID);
      const artifact = recordOf(player.artifacts.artifacts, uid);
      if (!artifact || artifact.id !== fields.id || !canBeTraded(context.tables, artifact, now))
        return { result: Unlisted.NotAllowed };
      const worth = worthIn(context, artifact);
      const { least, most } = listingPrices(tables, worth);
      const price = whole(fields.price, 0, MOST_ID);
      if (price < least || price > most) return { result: Unlisted.Price };
      // Comes after all other checks, because from here on the artifact has left the player and
      // belongs to the lot.
      if (!partWith(context, uid)) return { result: Unlisted.NotAllowed };
      const lot = putUp(context, {
        item: { id: artifact.id, count: 1 },
        detail: { artifact },
        type: Market.Player,
        playerId: player.id,
        sellerName: nameOf(player),
        price,
        fixedValue: most,
        payId: Item.Token,
        worth,
        lookAt: now + (5 + 20 * context.random()) * MINUTE,
      });
      context.push('auctionOnShelf', { auction: ownOf(lot) });
      return { result: 0 };
    },
    auctionWithdraw(context, fields) {
      const id = whole(fields.id, 1, MOST_ID);
      const lot = shelfOf(context, context.player.id).find((one) => one.id === id);
      // A lot with a bid cannot be withdrawn, since the bidder's money is already tied up in it.
      if (!lot || lot.bidderId !== undefined || !isRunning(context, lot, context.now)) return { result: 1 };
      const goods = withdraw(context, lot);
      const { price, payId } = lot;
      // The lot is already deleted at this point, so goods without space would be lost if no
      // record kept them.
      if (!hand(context, goods))
        note(context, { ...goods, type: Outcome.Kept, time: context.now, price, payId, name: '' });
      return { result: 0 };
    },
    auctionOffer(context, fields) {
      requireOpen(context);
      const { player, now } = context;
      const id = whole(fields.id, 1, MOST_ID);
      const price = whole(fields.price, 1, MOST_ID);
      // The first search only reads. lotsFor lends out the record for changes, so it is called
      // just for a lot that exists.
      const lot = lotsOf(context).find((one) => one.id === id) && lotsFor(context)[id];
      if (!lot) return { result: Unbid.Gone };
      if (lot.playerId === player.id) throw new Refusal('不能竞拍自己的宝物');
      if (!isRunning(context, lot, now)) return { result: Unbid.Over };
      // A price above the buyout price gets the same answer as one that is too low.
      if (price < leastBid(context.tables, lot) || price > lot.fixedValue) return { result: Unbid.TooLow };
      // Raising an own bid from 500 to 650 costs 150. This must match bid, which refunds the
      // previous bidder only if he is someone else.
      const paid = lot.bidderId === player.id ? lot.price : 0;
      take(context, [{ id: lot.payId, count: price - paid }]);
      if (!lot.bidders.includes(player.id)) lot.bidders.push(player.id);
      bid(context, lot, { id: player.id, name: nameOf(player), hides: whole(fields.hide, 0, 1) === 1 }, price, now);
      tellOf(context, lot);
      return { result: 0 };
    },
    auctionClaim(context, fields) {
      const uid = whole(fields.uid, 1, MOST_ID);
      return claim(
        context,
        context.player.auction.records.filter((record) => record.uid === uid),
      );
    },
    auctionClaimAll: (context) => claim(context, context.player.auction.records),
    auctionRecycle(context, fields) {
      requireOpen(context);
      const { player } = context;
      const uid = whole(fields.count, 1, MOST_ID);
      const artifact = recordOf(player.artifacts.artifacts, uid);
      const isRight = artifact?.id === fields.id && canBeReclaimed(context.tables, artifact!);
      // The ticket is counted before partWith, so that a player without one keeps his artifact.
      if (!isRight || countOf(context, TICKET) < 1 || !partWith(context, uid)) return { result: 1 };
      take(context, [{ id: TICKET, count: 1 }]);
      const count = pay(context, recoveryPrice(worthIn(context, artifact!)));
      return { result: 0, rewardInfo: give(context, [{ id: Item.Jade, count }]) };
    },
  },
};
