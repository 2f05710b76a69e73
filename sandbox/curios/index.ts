/*
 * Handles all that players do with curios: collecting boxes, buying from cabinets, composing,
 * upgrading and taking apart surplus pieces. Handlers check the request, take the price and then
 * change `player.curios`, which holds the owned curios, the bag, the eye energy and the box timer.
 * Purchased, composed and otherwise arriving curios all pass through `become`, which decides
 * between a new curio and pieces. Cabinet contents come from the market module and are redrawn
 * after each purchase.
 */
import { System } from '../../src/core/ids';
import { boxesAt, openable } from '../../src/growth/curios/boxes';
import {
  allRows,
  type Curio,
  type CurioRow,
  type CurioTables,
  composeCount,
  decomposed,
  levelCost,
  maxLevel,
  maxStar,
  neededPieces,
  payFor,
  privilegesOf,
  RESOURCE,
  rowOf,
  starCost,
} from '../../src/growth/curios/rules';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { ids, whole } from '../core/fields';
import { countOf, give, type Reward, type Stack, take } from '../items/counts';
import { conditionsHold } from '../unlock';
import { CABINETS, cabinetsOf, cacheOf, newsOf, shopOf } from './market';
import { attributesOf, find, isOpen } from './owned';

export { curioBonus, curioPrivilege, ownsCurio } from './owned';

/**
 * `EGG` below has the same value but is another kind of number: this one is a key of `arrivals`,
 * that one an item id.
 */
const CURIO = 24;
const MOST_ID = 2 ** 31;
/** Eye energy per purchase, and energy needed for a look. */
const [EYE_STEP, EYE_FULL] = [1000, 10_000];
/** The curio that shortens the time between eggs, and the eggs. */
const [EGG_CURIO, EGG] = [130_616, 24];

const baseOf = (context: Context) => context.tables.CuriosBaseConfig!;

/**
 * Turns an id from a message into a table row and refuses unknown ids and players without access
 * to curios. It does not check ownership; that is left to the callers.
 */
function rowFor(context: Context, id: unknown): CurioRow {
  const row = rowOf(context.tables, whole(id, 1, MOST_ID));
  if (!row || !isOpen(context)) throw new Refusal('没有这件秘宝');
  return row;
}

// ---- curios come

/** Before this curio changes, counts the eggs regenerated so far at the old speed. */
function countEggs(context: Context, id: number): void {
  // Called for its effect, the result is not used. It has to run before the curio changes, because
  // the haste for `EGG` is computed from the curio's present state.
  if (id === EGG_CURIO) countOf(context, EGG);
}

/** The first copy becomes a curio. Further copies become its pieces. */
function become(context: Context, id: number, count: number): { curio?: Curio; items: Stack[] } {
  const row = rowOf(context.tables, id)!;
  const isNew = !find(context, id);
  // With 10 pieces a copy, 3 copies of a new curio give the curio and 20 pieces; if it is already
  // owned they give 30.
  const pieces = (isNew ? count - 1 : count) * composeCount(context.tables, row);
  const curio: Curio | undefined = isNew ? { id, level: 0, star: 0 } : undefined;
  countEggs(context, id);
  if (curio) context.player.curios.owned.push(curio);
  // The pieces are only returned here, not credited. `hand`, for one, passes them on to `give`.
  return { curio, items: pieces ? [{ id: row.pieceID, count: pieces }] : [] };
}

function arrive(context: Context, id: number, count: number): { items: Stack[] } {
  const { curio, items } = become(context, id, count);
  if (curio) context.push('curioGained', { curiosData: curio });
  return { items: [...(curio ? [{ id, count: 1 }] : []), ...items] };
}

/** Gives purchased goods. Their curios are part of the reply. */
function hand(context: Context, goods: readonly Stack[]): Reward {
  const curios: Stack[] = [];
  // Goods are handled in order and `become` records a new curio at once, so a second stack of the
  // same curio already turns into pieces.
  const things = goods.flatMap((one) => {
    if (!rowOf(context.tables, one.id)) return [one];
    const { curio, items } = become(context, one.id, one.count);
    if (curio) curios.push({ id: one.id, count: 1 });
    return items;
  });
  const reward = give(context, things);
  return { ...reward, items: [...curios, ...reward.items] };
}

// ---- surplus pieces

const spareOf = (context: Context, { id, pieceID }: CurioRow): number =>
  Math.max(0, countOf(context, pieceID) - neededPieces(context.tables, id, find(context, id)));

/** Splits the surplus pieces of these curios, up to `most` of each kind. */
function takeApart(
  context: Context,
  rows: readonly CurioRow[],
  most = (_piece: number) => Number.POSITIVE_INFINITY,
): { pieces: Stack[]; materials: Stack[] } {
  const pieces = rows.flatMap((row) => {
    // The limit lets a caller spare older stock: of 10 surplus pieces and a limit of 4, only 4 are
    // taken.
    const count = Math.min(spareOf(context, row), most(row.pieceID));
    return count > 0 ? [{ id: row.pieceID, quality: row.quality, count }] : [];
  });
  take(context, pieces);
  return { pieces, materials: give(context, decomposed(context.tables, pieces)).items };
}

// ---- growing

/** Pays the costs, with substitutes if necessary, and upgrades the curio. */
function grow(
  context: Context,
  id: unknown,
  which: 'level' | 'star',
  costOf: (tables: CurioTables, row: CurioRow, now: number) => Stack[] | undefined,
): { curio: Curio } {
  const row = rowFor(context, id);
  const curio = find(context, row.id);
  // The present level or star selects the cost of the next one. Costs stay undefined if the curio
  // is not owned or `costOf` names none, and both cases end in the same refusal.
  const costs = curio && costOf(context.tables, row, curio[which]);
  if (!costs) throw new Refusal('现在不能提升');
  // Payment comes before the upgrade, so an error thrown here leaves the curio as it was.
  take(context, payFor(context.tables, row, costs, (item) => countOf(context, item)).costs);
  countEggs(context, row.id);
  curio[which]++;
  return { curio };
}

/** Gives a bot curios that fit its level. */
function settle(context: Context, chance: () => number): void {
  const { player } = context;
  if (!isOpen(context)) return;
  const tables = context.tables;
  // The share grows with the level: 0.25 at level 30, 0.5 at level 45, and 0.8 from level 63 on.
  // Below level 15 it is negative.
  const share = Math.min(0.8, (player.level - 15) / 60);
  for (const row of allRows(tables)) {
    const isMet = !row.conditions?.length || conditionsHold(context, row.conditions);
    if (chance() > share || !isMet) continue;
    const progress = share * chance();
    // Level and star use the same progress. At 0.3, maxima of 20 and 5 give level 6 and star 1.
    const [level, star] = [maxLevel, maxStar].map((most) => Math.floor(progress * most(tables, row)));
    player.curios.owned.push({ id: row.id, level, star });
  }
}

/** Curios and the market where they are sold. */
export const curios: Feature = {
  prepare(player) {
    // Existing records stay untouched. A `resLastTime` of 0 means that the box timer has not been
    // started.
    player.curios ??= { owned: [], cabinets: {}, xray: 0, bag: [], resCount: 1, resLastTime: 0 };
  },
  entered(context) {
    if (isOpen(context)) context.push('curios', newsOf(context));
  },
  answered(context, name, { id }) {
    const { curios } = context.player;
    // Starts the timer just once, when the unlocking request has really opened the system. A later
    // call finds `resLastTime` set and leaves it alone.
    if (name !== 'unlockSystem' || id !== System.Curios || !isOpen(context) || curios.resLastTime) return;
    curios.resLastTime = context.now;
    context.push('curios', newsOf(context));
  },
  details: (context) => (isOpen(context) ? { curiosAttr: attributesOf(context) } : {}),
  attributes: attributesOf,
  settle,
  arrivals: { [CURIO]: arrive },
  hastes: {
    [EGG]: (context) =>
      Object.values(privilegesOf(context.tables, find(context, EGG_CURIO))).reduce((sum, rate) => sum + rate, 0),
  },
  requests: {
    curioBoxes(context) {
      const { curios } = context.player;
      const base = baseOf(context);
      const { ready } = boxesAt(curios, base, context.now);
      const count = isOpen(context) ? openable(ready, base, countOf(context, RESOURCE)) : 0;
      if (!count) throw new Refusal('还没有可以领取的宝匣');
      // The time that has already passed for the next box is kept, unless all places were full.
      const period = base.freeResCD * 1000;
      const isFull = ready >= base.freeResStockLim;
      // With a period of 60 s and 150 s passed, 30 s already belong to the next box. The timer is
      // set back by them, so that box is due in 30 s.
      const begun = isFull ? 0 : (context.now - curios.resLastTime) % period;
      Object.assign(curios, { resCount: ready - count, resLastTime: context.now - begun });
      const reward = give(context, [{ id: RESOURCE, count: count * base.freeResContent }]);
      return { resCount: curios.resCount, resLastTime: curios.resLastTime, reward };
    },
    curioSummon(context, fields) {
      const { curios } = context.player;
      const { id, row } = shopOf(context, fields.shopId);
      const isAuto = whole(fields.cache, 0, 1) === 1;
      // -1 is accepted only for the automatic purchase, which empties all cabinets and never uses
      // the index.
      const index = whole(fields.index, isAuto ? -1 : 0, 2);
      if (isAuto && curios.bag.length >= baseOf(context).openQuickLim) throw new Refusal('临时行囊已满');
      const times = isAuto ? CABINETS : 1;
      take(context, [{ id: row.cost.id, count: row.cost.count * times }]);
      // `result` still points to the old goods after the redraw below, because that stores a new
      // object instead of changing this one. The reply therefore shows what was bought.
      const { goods: result } = cabinetsOf(context, id);
      if (isAuto) curios.bag.push(...result.flat());
      const reward = isAuto ? { items: [] } : hand(context, result[index]);
      curios.xray += EYE_STEP * times;
      cabinetsOf(context, id, true);
      return {
        xray: curios.xray,
        shopId: id,
        cache: cacheOf(context, id),
        cacheRewardCount: curios.bag.length,
        reward,
        result,
      };
    },
    curioLevelUp: (context, { id }) => grow(context, id, 'level', levelCost),
    curioStarUp: (context, { id }) => grow(context, id, 'star', starCost),
    curioCompose(context, { id }) {
      const row = rowFor(context, id);
      // Besides refusing a duplicate, this ensures that `become` takes its branch for new curios
      // and returns one.
      if (find(context, row.id)) throw new Refusal('已经拥有这件秘宝');
      take(context, [{ id: row.pieceID, count: composeCount(context.tables, row) }]);
      return { curio: become(context, row.id, 1).curio! };
    },
    curioDecompose(context, fields) {
      const rows = ids(fields.ids).map((id) => rowFor(context, id));
      const { materials } = takeApart(context, rows);
      if (!materials.length) throw new Refusal('没有多余的碎片');
      return { rewardInfo: { items: materials } };
    },
    curioEye(context, fields) {
      const { curios } = context.player;
      const { id } = shopOf(context, fields.shopId);
      const cabinets = cabinetsOf(context, id);
      if (cabinets.isSeen || curios.xray < EYE_FULL) throw new Refusal('慧眼还未充盈');
      // Only the price of one look is deducted: of 12,000 energy, 2,000 remain.
      curios.xray -= EYE_FULL;
      // Must be set before `cacheOf`, which reveals the slots only for seen cabinets.
      cabinets.isSeen = true;
      return { xray: curios.xray, cache: cacheOf(context, id) };
    },
    curioPass(context, fields) {
      const { id } = shopOf(context, fields.shopId);
      if (!cabinetsOf(context, id).isSeen) throw new Refusal('看过柜中之物才能换一批');
      // The redraw also resets `isSeen`, so another change needs another paid look.
      cabinetsOf(context, id, true);
      return { cache: cacheOf(context, id) };
    },
    curioBag(context, fields) {
      const { curios } = context.player;
      if (!curios.bag.length) throw new Refusal('临时行囊是空的');
      const reward = give(context, curios.bag);
      curios.bag = [];
      if (fields.decompose !== true) return { rewardInfo: reward };
      const came = new Map<number, number>();
      for (const { id, count } of reward.items) came.set(id, (came.get(id) ?? 0) + count);
      // Of the items just received, takes apart pieces that no curio needs.
      const { pieces, materials } = takeApart(context, allRows(context.tables), (piece) => came.get(piece) ?? 0);
      // Each id here is in the map: a piece that did not come has limit 0 and is left out by
      // `takeApart`.
      for (const { id, count } of pieces) came.set(id, came.get(id)! - count);
      const left = [...came].flatMap(([id, count]) => (count > 0 ? [{ id, count }] : []));
      return { rewardInfo: { ...reward, items: [...left, ...materials] } };
    },
  },
};
