/*
 * Moves the market forward in time: it puts out the house's daily goods, lets bots sell and bid,
 * and ends auctions. The world tick enters through live, which returns at once unless something is
 * due and otherwise catches up on days, offers, bids and endings in that order. Each event is run
 * with its scheduled time instead of the current one. All bots spend from one shared purse, which
 * is topped up daily from the till.
 */
import { records } from '../../src/core/config/rows';
import { Item } from '../../src/core/ids';
import { type Artifact, skillFits } from '../../src/growth/artifacts/rules';
import {
  ARTIFACT_TYPE,
  type Goods,
  hoursOf,
  leastBid,
  listingPrices,
  Market,
  tokensOf,
  worthOf,
} from '../../src/guild/auction/rules';
import { forge, makeArtifact } from '../artifacts';
import { type Person, peopleOf } from '../bots/people';
import type { WorldContext } from '../core/Context';
import { DAY, startOfDay } from '../core/days';
import { pick } from '../core/pick';
import {
  bid,
  endOf,
  finish,
  houseOf,
  inStones,
  isRunning,
  type Lot,
  lotsFor,
  lotsOf,
  putUp,
  seasonOf,
  tellOf,
} from './house';

const MINUTE = 60_000;
/** Minimum amount in stones that all bots together can spend per day. */
const ALLOWANCE = 12_000;
/** Number of goods that the house sells per day. */
const ROYAL = 8;

const between = ({ random }: WorldContext, least: number, most: number): number => least + random() * (most - least);
/** Random time until the next bot considers an auction or offers an item. */
const untilLook = (context: WorldContext): number => between(context, 6, 26) * MINUTE;
const untilOffer = (context: WorldContext): number => between(context, 30, 90) * MINUTE;

/**
 * Drawn anew for each offer and each look, so no bot follows a particular auction.
 */
const somebody = (context: WorldContext): Person => {
  const { server, worldId, random } = context;
  return pick(random, peopleOf(server, server.worlds.get(worldId)!));
};

/** Estimated value of an artifact in stones. */
export const worthIn = (context: WorldContext, artifact: Artifact): number =>
  worthOf(context.tables, artifact, skillFits(context.tables, artifact));

function newArtifact(context: WorldContext, id: number): Goods {
  const artifact = makeArtifact(context.tables, id, context.random);
  return { item: { id, count: 1 }, detail: { artifact } };
}

// ---- goods of the house

function layOut(context: WorldContext, day: number): void {
  const { auction } = context.world;
  // Set before the season is checked. Otherwise a day without house goods would stay due and be
  // repeated at each tick.
  auction.day = day;
  // Only fills up: a purse of 5000 receives 7000 from the till, one of 15000 receives nothing.
  const missing = Math.max(0, ALLOWANCE - auction.purse);
  auction.purse += missing;
  auction.till -= missing;
  const [from] = hoursOf(context.tables, Market.Royal, day);
  if (!seasonOf(context)?.isRoyal) return;
  const left = records(context.tables.AuctionRoyalConfig);
  for (let i = 0; i < ROYAL && left.length; i++) {
    const row = pick(context.random, left, ({ weight }) => weight);
    // A drawn row leaves the list, so no row is offered twice a day; a short table yields fewer
    // goods.
    left.splice(left.indexOf(row), 1);
    const isArtifact = context.row('AssetsConfig', row.item.id)?.type === ARTIFACT_TYPE;
    const goods: Goods = isArtifact ? newArtifact(context, row.item.id) : { item: row.item };
    // Goods other than artifacts need a worth in their row, since there is no artifact to
    // estimate.
    const worth = row.worth ?? worthIn(context, goods.detail!.artifact!);
    // Rows with a payId are priced in stones, the others in tokens.
    const price = row.payId ? worth : tokensOf(worth);
    // A price of 1000 starts at 500 and sells at once for 1600. The lower bounds keep the buyout
    // above the start even for a price of 1.
    putUp(context, {
      ...goods,
      type: Market.Royal,
      playerId: '',
      sellerName: '',
      price: Math.max(1, Math.ceil(price / 2)),
      fixedValue: Math.max(2, Math.ceil(price * 1.6)),
      payType: row.payId ? 1 : 0,
      payId: row.payId ?? Item.Token,
      worth,
      time: day,
      lookAt: from + untilLook(context),
    });
  }
}

// ---- bots as sellers and buyers

/** Offers an artifact of a bot. Some are already forged. */
function offer(context: WorldContext, at: number): void {
  const tables = context.tables;
  const { artifactTradeQuality = [] } = tables.AuctionBaseConfig ?? {};
  const kinds = Object.values(tables.ArtifactConfig ?? {}).filter(
    (row) => row && artifactTradeQuality.includes(row.quality) && !tables.SpecialArtifactConfig?.[row.id],
  );
  if (!kinds.length) return;
  const person = somebody(context);
  // Better qualities are rarer.
  const { id } = pick(context.random, kinds, (row) => 3 ** -row!.quality)!;
  const goods = newArtifact(context, id);
  const artifact = goods.detail!.artifact!;
  if (context.random() < 0.4) {
    forge(tables, artifact, context.random);
    Object.assign(artifact, { count: 1, forgeName: person.name });
  }
  // Estimated only now because forging changes the artifact.
  const worth = worthIn(context, artifact);
  const { least, most, advised } = listingPrices(context.tables, worth);
  putUp(context, {
    ...goods,
    type: Market.Player,
    playerId: person.id,
    sellerName: person.name,
    price: Math.max(least, Math.round(advised * between(context, 0.6, 1.1))),
    fixedValue: most,
    payId: Item.Token,
    worth,
    time: at,
    lookAt: at + untilLook(context),
  });
}

/** Lets a bot bid if the price is below its estimate and the bots have enough money. */
function look(context: WorldContext, lot: Lot, at: number): boolean {
  const person = somebody(context);
  // For a worth of 1000 the limit lies between 400 and 1030, so a bid costing 900 is made about
  // one time in five.
  const limit = lot.worth * between(context, 0.4, 1.03);
  const price = leastBid(context.tables, lot);
  const cost = inStones(lot, price);
  if ([lot.bidderId, lot.playerId].includes(person.id) || cost > limit || cost > houseOf(context).purse) return false;
  // bid expects a paid bid, so the purse is charged first. If another bot is outbid, its money
  // flows back into the same purse.
  context.world.auction.purse -= cost;
  bid(context, lot, person, price, at);
  return true;
}

// ---- passing of time

/** The time of the next automatic event. */
function nextEvent(context: WorldContext): number {
  const { day, offerAt } = houseOf(context);
  // A new day is always due, whatever the lots say.
  if (startOfDay(context.now) !== day) return 0;
  return Math.min(offerAt, ...lotsOf(context).map((lot) => Math.min(lot.lookAt, endOf(context, lot))));
}

function offerInTime(context: WorldContext): void {
  const { auction } = context.world;
  const { now } = context;
  const [from, to] = hoursOf(context.tables, Market.Player, startOfDay(now));
  // An offer time left from an earlier day moves to 15 to 45 minutes after today's opening; offers
  // missed on past days are not made up.
  if (auction.offerAt < from) auction.offerAt = from + untilOffer(context) / 2;
  const last = to - (context.tables.AuctionBaseConfig?.stopOnShelf ?? 0) * 1000;
  const isOpen = !!seasonOf(context)?.isPlayer;
  // The time advances even when nothing may be offered, or nextEvent would report it as due
  // forever.
  for (; auction.offerAt <= now; auction.offerAt += untilOffer(context))
    if (isOpen && auction.offerAt < last) offer(context, auction.offerAt);
}

/** Runs all events since the last call at their scheduled times, since the server may have been off. */
export function live(context: WorldContext): void {
  const { now } = context;
  if (nextEvent(context) > now) return;
  const { auction } = context.world;
  const today = startOfDay(now);
  // Yesterday's goods are also created if the server was off.
  for (const day of [today - DAY, today]) if (auction.day < day) layOut(context, day);
  // New lots must exist before the loop below, so that their missed looks are replayed too.
  offerInTime(context);
  for (const lot of Object.values(lotsFor(context))) {
    let isChanged = false;
    for (; lot.lookAt <= now && isRunning(context, lot, lot.lookAt); lot.lookAt += untilLook(context))
      isChanged = look(context, lot, lot.lookAt) || isChanged;
    // A buyout during the looks has already removed the lot. Its end then equals the time of sale,
    // so without the membership test it would be finished a second time.
    if (lotsOf(context).includes(lot) && endOf(context, lot) <= now) {
      finish(context, lot);
      // An unsold lot is announced only to its owner, which takeDown has done.
      isChanged = lot.bidderId !== undefined;
    }
    if (isChanged) tellOf(context, lot);
  }
}
