/*
 * Ties fishing into the server's feature hooks: it creates the player's fishing record, hands out
 * a starting rod, contributes attributes and fish skills, and routes client requests to casting,
 * dealing, gear, book and scene code. These parts share `player.fishing`, so `prepare` has to fill
 * it before another hook reads it. The seat in a water is kept apart from that record: entering a
 * scene updates both, while leaving frees the seat and keeps the scene as the place to return to.
 * A new day replaces the orders through the same record.
 */
import { System } from '../../src/core/ids';
import { SPARE_GEAR } from '../../src/modes/fishing/gear/growth';
import { attributesOf, fishingAttributes, isRelic } from '../../src/modes/fishing/rules';
import { Card } from '../../src/shop/shop/rows';
import { isHeld } from '../cards';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { whole } from '../core/fields';
import { countOf, give } from '../items/counts';
import { bookRequests, fishShares } from './book';
import { cast } from './casts';
import { deal, lock } from './deals';
import { gearRequests, giveRaft } from './gear';
import { newOrders, replaceOrders } from './orders';
import { beginner, tablesOf } from './record';
import { enterWater, lastScene, leaveWater, tellOthers, tickWaters } from './waters';

const ROD = 5901;
/**
 * Owning this raft is enough for its energy bonuses; it need not be the one the player has
 * equipped.
 */
const STORE_RAFT = 6209;
const ENERGY = 65;
const MOST_ID = 1e6;
/**
 * Ten-thousandths that make up a whole. A raft speed bonus of 2500 gives 10000 - 10000 / 1.25 =
 * 2000 in `hastes`, because a rate one quarter higher shortens a wait by one fifth.
 */
const FULL = 10_000;

/** Whether an item is a rod or raft. */
function isGear(context: Context, id: number): boolean {
  const { FishRodConfig, FishRaftConfig } = tablesOf(context);
  return !!(FishRodConfig?.[id] ?? FishRaftConfig?.[id]);
}

const attributesOfPlayer = (context: Context) =>
  fishingAttributes(tablesOf(context), context.player.fishing, isHeld(context, Card.Fishing));

/** Bonus of the player's raft to fishing energy: attribute 20 raises the limit, 21 speeds up regeneration. */
const raftAdds = ({ player, tables }: Context, attribute: number): number =>
  (player.items[STORE_RAFT] && tables.FishRaftConfig?.[STORE_RAFT]?.attrs?.[attribute]) || 0;

/** Fishing: the player's record, his casts, and the shared fishing spots. */
export const fishing: Feature = {
  prepare(player) {
    // Fills in just what is missing, so existing progress survives. The record names the rod as
    // equipped, but the item itself is handed out later in `entered`.
    player.fishing ??= beginner(ROD);
    player.catches ??= { total: 0, plain: 0, uid: 0 };
  },
  record: (context) => {
    // Orders are drawn here because that needs the tables and the random source, which `prepare`
    // does not receive. Without an order table the list stays empty and the next call tries again.
    if (!context.player.fishing.orders.length) context.player.fishing.orders = newOrders(context);
    return { fishInfo: context.player.fishing };
  },
  entered(context) {
    // The new connection starts outside the fishing scenes.
    leaveWater(context);
    // The count check keeps repeated logins from adding further rods.
    if (!countOf(context, ROD)) give(context, [{ id: ROD, count: 1 }]);
    giveRaft(context);
  },
  answered(context, name) {
    if (name === 'unlockSystem') giveRaft(context);
  },
  shares: fishShares,
  /** Unusual fish add their skills in fights. */
  skills: (context) =>
    Object.values(context.player.fishing.slots).flatMap((fish) =>
      (fish?.skills ?? []).flatMap((id) => tablesOf(context).FishAttrsConfig?.[id]?.id ?? []),
    ),
  attributes: attributesOfPlayer,
  stores: { [ENERGY]: (context) => raftAdds(context, 20) },
  hastes: { [ENERGY]: (context) => FULL - FULL / (1 + raftAdds(context, 21) / FULL) },
  details: (context) => {
    const { fishing } = context.player;
    return { fish: { fishSlot: fishing.slots, attrs: attributesOfPlayer(context) } };
  },
  /** Gives a bot a fishing level that fits its level. */
  settle(context, chance) {
    const { player } = context;
    if (!player.unlock.unlocked.includes(System.Fishing)) return;
    const tables = tablesOf(context);
    const { fishing } = player;
    // Player level 40 gives fishing level 25 and, in the next line, rod rank 1 + floor(25 / 6) =
    // 5. Player levels up to 16 give fishing level 1.
    fishing.level = Math.min(50, Math.max(1, player.level - 15));
    fishing.rodRank = Math.min(10, 1 + Math.floor(fishing.level / 6));
    const rows = Object.values(tables.FishConfig ?? {}).flatMap((row) => (row && !isRelic(row.type) ? [row] : []));
    for (let type = 1; type <= 10; type++) {
      // Fishing level 25 admits qualities up to 3 + 25 / 8 = 6.125, so 6 is the highest whole
      // quality. If no fish of this type qualifies, `row` is undefined and the slot is left as it
      // was.
      const own = rows.filter((row) => row.type === type && row.quality <= 3 + fishing.level / 8);
      const row = own[Math.floor(chance() * own.length)];
      const multi = 9000 + Math.floor(4000 * chance());
      // The type doubles as `uid`, which keeps the ids distinct across the ten slots.
      if (row) fishing.slots[type] = { uid: type, id: row.id, multi, attrs: attributesOf(tables, row.id, multi) };
    }
  },
  spares: (context, id) => (isGear(context, id) ? SPARE_GEAR : undefined),
  refuses: (context, id) => (isGear(context, id) && countOf(context, id) ? '已经拥有' : undefined),
  newDay(context) {
    // Must run before the push: it mails unclaimed rewards of completed orders and then puts a new
    // list into the record, so reading `orders` earlier would send the old ones.
    replaceOrders(context);
    context.push('fishOrders', { orders: context.player.fishing.orders });
    return undefined;
  },
  tickWorld: tickWaters,
  requests: {
    ...gearRequests,
    ...bookRequests,
    fishCast: cast,
    fishDeal: deal,
    fishLock: lock,
    fishScene(context, fields) {
      const id = whole(fields.id, 1, MOST_ID);
      enterWater(context, id);
      return { id };
    },
    fishMapEnter(context, fields) {
      if (!context.player.unlock.unlocked.includes(System.Fishing)) throw new Refusal('尚未开启');
      // A request without an id returns to the scene stored in the record, or to the best one for
      // the player's level if that scene is an event scene whose event is not running.
      enterWater(context, fields.id === undefined ? lastScene(context) : whole(fields.id, 1, MOST_ID));
      return {};
    },
    fishMapLeave(context) {
      leaveWater(context);
      return {};
    },
    fishMapEmoji(context, fields) {
      const { id } = context.player;
      // The final `true` includes the sender among the receivers, unlike the cast message. Without
      // a seat nobody is told, and the request still succeeds.
      tellOthers(context, 'fishMapEmoji', { id, index: whole(fields.index, 0, 1000) }, true);
      return {};
    },
  },
  gm: {
    /** GM command: sets the fishing level, shortly before the next one. The client learns it with the next cast. */
    fishing(context, level) {
      const row = tablesOf(context).FishLevelConfig?.[whole(Number(level), 1, 1000)];
      if (!row) throw new Refusal(`没有等级 ${level}`);
      // `learn` raises the level once experience reaches `row.exp`, so one more point is enough
      // unless this is the highest level.
      Object.assign(context.player.fishing, { level: row.id, exp: row.exp - 1 });
    },
  },
};
