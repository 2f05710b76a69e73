/*
 * Runs the draws for building pieces, the wish and its clues, and the rules for exchanging pieces.
 * A draw goes from `found`, which picks a stack, to `useful`, which swaps surplus pieces, and is
 * then given to the player. Clue steps can pay an extra piece through `wishedPiece` and the same
 * swap. For exchanges, `homeOffer` checks a player's offer, `refusesPiece` tells what stands in
 * the way of one, and `barters` makes up offers for bots. The daily limit is counted from
 * `exchangeRecords`.
 */
import { FREE_DRAWS, HomelandConst } from '../../src/modes/homeland/HomelandConst';
import { maxStars, piecesFor } from '../../src/modes/homeland/rules';
import type { HomeBuildingRow } from '../../src/modes/homeland/tables';
import type { Context, WorldContext } from '../core/Context';
import { dayOf } from '../core/days';
import { type Feature, Refusal } from '../core/Feature';
import { ids, whole } from '../core/fields';
import { pick } from '../core/pick';
import type { Player } from '../core/records';
import { countOf, give, type Reward, type Stack, take } from '../items/counts';
import { type Barter, offerPieces } from '../support';
import { buildingRow, buildingRows, homeOf, tablesOf } from './record';

const MOST_ID = 1e7;
/** Pieces per draw by quality. Up to two more are added at random. */
const PIECES: Readonly<Record<number, number>> = { 2: 9, 3: 7, 4: 6, 6: 5, 7: 4 };
/** Chance of an additional reward in a lucky draw. */
const LUCK = 0.3;
const LUCKY = 3;

/** Draws a reward. `useful` then replaces pieces that the player no longer needs. */
function found(context: Context): Stack {
  const { drawPieceShow, drawItemShow, drawItem } = tablesOf(context).HomelandBaseConfig;
  const pools = [...Object.entries(drawPieceShow), ['0', drawItemShow] as const];
  // Materials share the pool under the key '0'. Drawing it sets the quality limit below to 0, so
  // no building of a higher quality passes and the result comes from `drawItem`.
  const [quality] = pick(context.random, pools, ([, weight]) => weight);
  // Only buildings that the player's home level allows. If there is none of this quality yet, the best lower one takes its place.
  const { lv } = context.player.home;
  const open = buildingRows(context).filter(
    ({ qualityId, drawPieces, homelandLevel }) => drawPieces && qualityId <= Number(quality) && homelandLevel <= lv,
  );
  if (!open.length) return { ...pick(context.random, drawItem) };
  const best = Math.max(...open.map(({ qualityId }) => qualityId));
  const rows = open.filter(({ qualityId }) => qualityId === best);
  // If 7 is drawn but only qualities 3, 4 and 6 are open, 6 wins, and the count is 5 to 7: 5 plus
  // 0, 1 or 2.
  const count = (PIECES[best] ?? 1) + Math.floor(3 * context.random());
  return { id: pick(context.random, rows).levelUpPiece, count };
}

/** Replaces a piece of a finished building by a universal piece. */
function useful(context: Context, find: Stack): Stack {
  const home = homeOf(context);
  const row = buildingRows(context).find(({ levelUpPiece }) => levelUpPiece === find.id);
  if (!row) return find;
  const spent = piecesFor(context.tables, row.id, home.buildingLv[row.id] ?? -1);
  const needed = piecesFor(context.tables, row.id, maxStars(context.tables, row.id)) - spent;
  // The stock before this find decides. With 30 pieces needed and 29 held, a find of 6 is kept
  // whole, and only the next one is replaced.
  if (countOf(context, find.id) < needed) return find;
  return { id: tablesOf(context).HomelandBaseConfig.qualityPiece[row.qualityId] ?? find.id, count: find.count };
}

// ---- exchanges

const pieceRow = (context: WorldContext, piece: number): HomeBuildingRow | undefined =>
  buildingRows(context).find(({ levelUpPiece }) => levelUpPiece === piece);

/**
 * Only records of the current day count, so the limit renews itself without a reset. It relies on
 * a history at least as long as `exchangeCount`; `exchanged` in index.ts keeps the last 50.
 */
const isUsedUp = (context: Context): boolean => {
  const isToday = ({ time }: { time: number }): boolean => dayOf(time) === dayOf(context.now);
  return (
    context.player.home.exchangeRecords.filter(isToday).length >= tablesOf(context).HomelandBaseConfig.exchangeCount
  );
};

/** Returns why a piece cannot be exchanged: the daily limit, or a building that the home level does not allow. */
export function refusesPiece(context: Context, piece: number): string | undefined {
  const row = pieceRow(context, piece);
  // An item that is not the piece of a building meets no objection here.
  if (!row) return undefined;
  if (row.homelandLevel > context.player.home.lv) return `家园${row.homelandLevel}级才能换得这种碎片`;
  return isUsedUp(context) ? '今日交换次数已用完' : undefined;
}

/** A bot wants a piece that a player can spare, for others of the same quality. */
export function barters(context: WorldContext, players: readonly Player[]): Barter | undefined {
  const { exchangeQuality } = tablesOf(context).HomelandBaseConfig;
  const level = Math.max(0, ...players.map(({ home }) => home.lv));
  const rows = buildingRows(context).filter(
    ({ levelUpPiece, isShow, qualityId, homelandLevel }) =>
      levelUpPiece && isShow && qualityId <= exchangeQuality && homelandLevel <= level,
  );
  if (!rows.length) return undefined;
  const held = rows.filter(({ levelUpPiece }) => players.some(({ items }) => (items[levelUpPiece] ?? 0) > 0));
  // Pieces that some player holds come first, because only a holder can give one away. If nobody
  // holds any, all rows stay possible.
  const wanted = pick(context.random, held.length ? held : rows);
  const others = rows.filter((row) => row.qualityId === wanted.qualityId && row !== wanted);
  if (!others.length) return undefined;
  const from = Math.floor(context.random() * others.length);
  // Starting at a random place and wrapping round gives different buildings without repeats: with
  // five others and a start of 3, the order is 3, 4, 0, 1, 2. Two to four are kept, or fewer if
  // there are not enough.
  const given = [...others.slice(from), ...others.slice(0, from)].slice(0, 2 + Math.floor(3 * context.random()));
  return { itemId: wanted.levelUpPiece, exchanges: given.map(({ levelUpPiece }) => levelUpPiece) };
}

/** A piece of the building on the player's wish list. */
function wishedPiece(context: Context): Stack | undefined {
  const home = homeOf(context);
  const wish = home.wishId || tablesOf(context).HomelandBaseConfig.beautyWishQuality;
  // The wish is either one building or a whole quality, so the same number is compared with both.
  // Only buildings with a clue count.
  const rows = buildingRows(context).filter(({ id, qualityId, clue }) => clue && (id === wish || qualityId === wish));
  return rows.length ? useful(context, { id: pick(context.random, rows).levelUpPiece, count: 1 }) : undefined;
}

export const drawRequests: Feature['requests'] = {
  homeDraw(context, fields) {
    homeOf(context);
    const { drawPay, drawContinuous, drawFreeCount } = tablesOf(context).HomelandBaseConfig;
    const count = whole(fields.count, 1, drawContinuous);
    if (fields.free) {
      if (count !== 1) throw new Refusal('免费绘制每次一张');
      if (countOf(context, FREE_DRAWS) >= drawFreeCount) throw new Refusal('今日免费次数已用完');
      // The counter goes up with each free draw, and `newDay` in index.ts brings it back to 0.
      give(context, [{ id: FREE_DRAWS, count: 1 }]);
    } else take(context, [{ id: drawPay, count }]);
    const rewards = Array.from({ length: count }, () => found(context));
    const isLucky = !!fields.luck && context.random() < LUCK;
    const extraRewards = isLucky ? [found(context)] : [];
    const rewardInfo: Reward = { items: [] };
    // Check the rewards one by one, because an earlier one may complete the building.
    for (const find of rewards) {
      const kept = useful(context, find);
      give(context, [kept]);
      rewardInfo.items.push(kept);
    }
    if (!isLucky) return { rewards, rewardInfo };
    const more = extraRewards.map((find) => useful(context, find));
    give(context, more);
    rewardInfo.extraReward = { [LUCKY]: { items: more } };
    return { rewards, rewardInfo, extraRewards };
  },
  homeWish(context, fields) {
    const home = homeOf(context);
    const id = whole(fields.id, 1, MOST_ID);
    // A number that is a key here means a whole quality instead of one building. It is tested
    // first, so that `buildingRow` is not asked for a quality.
    const isQuality = Object.hasOwn(HomelandConst.QUALITY_ANY_BUILDING_BG, id);
    if (!isQuality && !buildingRow(context, id).clue) return { result: 1 };
    home.wishId = id;
    return { result: 0, id };
  },
  /** Steps can only be claimed in order, so that no reward is skipped. */
  homeClue(context, fields) {
    const home = homeOf(context);
    const [id, index] = [whole(fields.id, 1, MOST_ID), whole(fields.index, 1, 100)];
    const { beautyCondition } = tablesOf(context).HomelandBaseConfig;
    const row = tablesOf(context).HomelandBeautyClueConfig[id]?.[index];
    // `unlockClues` holds the last claimed step. Without an entry only step 1 is accepted, and
    // after step 3 only step 4.
    if (!row || home.lv < beautyCondition || index !== (home.unlockClues[id] ?? 0) + 1)
      throw new Refusal('线索尚未出现');
    take(context, [row.cost]);
    home.unlockClues[id] = index;
    const piece = wishedPiece(context);
    if (piece) give(context, [piece]);
    return { id, index, clue: row.cost, piece, rewardInfo: give(context, row.rewards) };
  },
  homeOffer(context, fields) {
    const home = homeOf(context);
    const { exchangeQuality } = tablesOf(context).HomelandBaseConfig;
    const itemId = whole(fields.itemId, 1, MOST_ID);
    const pieces = ids(fields.exchanges, HomelandConst.EXCHANGE_CHOOSE_COUNT + 1);
    const rows = [itemId, ...pieces].map((piece) => pieceRow(context, piece));
    const [wanted] = rows;
    if (!wanted || wanted.homelandLevel > home.lv || wanted.qualityId > exchangeQuality)
      throw new Refusal('不能交换这种碎片');
    if (isUsedUp(context)) throw new Refusal('今日交换次数已用完');
    // A piece that belongs to no building stays in `rows` as undefined and fails this comparison,
    // so mixed and unknown pieces are both refused. The check above has already made sure that
    // `wanted` exists.
    if (rows.some((row) => row?.qualityId !== wanted.qualityId)) throw new Refusal('只能交换同品质的碎片');
    offerPieces(context, itemId, pieces);
    return {};
  },
};
