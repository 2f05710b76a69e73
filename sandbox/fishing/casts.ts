/*
 * Carries out a cast: it takes energy, lets `haul` decide the catch, uses up bait and stores the
 * result in the player's record. The result stays there until its fish have been dealt with, and a
 * new cast is refused until then and until its time has passed.
 */
import { RodAttr, rodShare } from '../../src/modes/fishing/gear/growth';
import { BASIC_BAIT } from '../../src/modes/fishing/rules';
import { Card } from '../../src/shop/shop/rows';
import { isHeld } from '../cards';
import type { Context } from '../core/Context';
import { Refusal, type RequestHandler } from '../core/Feature';
import { whole } from '../core/fields';
import { countOf, give, take } from '../items/counts';
import { haul } from './catches';
import { learn, tablesOf } from './record';
import { endOf, isTide, TIDE_DOUBLES } from './tides';
import { lastScene, tellWater } from './waters';

const ENERGY = 65;
/**
 * Experience by fish quality; a quality that is not listed brings 1.
 */
const LEARNS: Record<number, number> = { 2: 1, 3: 2, 4: 3, 6: 5, 7: 8, 9: 15 };

/** Uses one bait per line. If it runs out, the next kind of bait in the bag is used. */
function useBait(context: Context, lines: number): void {
  const { fishing } = context.player;
  if (fishing.food === BASIC_BAIT) return;
  // The lines may outnumber the bait: with 2 left, three lines take only 2.
  take(context, [{ id: fishing.food, count: Math.min(lines, countOf(context, fishing.food)) }]);
  if (countOf(context, fishing.food)) return;
  fishing.food = fishing.foodBag.find((bait) => countOf(context, bait) > 0) ?? BASIC_BAIT;
}

export const cast: RequestHandler<'fishCast'> = (context, fields) => {
  const { player } = context;
  const { fishing } = player;
  if (fishing.fishResult.fishInfos.length) throw new Refusal('先处理钓上来的鱼吧');
  if (context.now < fishing.fishResult.time) throw new Refusal('鱼线还在水里，再等一等');
  const most = isHeld(context, Card.Fishing) ? 3 : 1;
  // Without the card, a request for 3 lines becomes 1; with it, 2 energy allow 2 lines.
  const lines = Math.min(whole(fields.count, 1, 3), most, countOf(context, ENERGY));
  if (!lines) throw new Refusal('雅兴不足');
  take(context, [{ id: ENERGY, count: lines }]);

  const tables = tablesOf(context);
  const share = (attribute: RodAttr) => rodShare(tables, fishing, attribute);
  const rod = { steady: share(RodAttr.Steady), heavy: share(RodAttr.Heavy), lucky: share(RodAttr.Lucky) };
  // The player may still sit in the scene of an event that has ended.
  const fisher = { ...fishing, scene: lastScene(context), catches: player.catches, rod };
  const result = haul(tables, fisher, lines, isTide(context) ? TIDE_DOUBLES : 0, context.random);
  useBait(context, lines);
  // `haul` replaces `catches` on the copy `fisher`, so the new counts must be written back. This
  // has to happen before the next line, which advances the uid counter in the same object.
  player.catches = fisher.catches;
  const fishInfos = result.fish.map((fish) => ({ ...fish, uid: ++player.catches.uid }));
  const { items, escapes, bigger } = result;
  fishing.fishResult = { fishInfos, items, escapes, time: endOf(context, result) };
  // Enters new items in the album without overwriting an existing entry.
  for (const { id } of items) fishing.pics[id] ??= { id, multi: 0 };
  give(
    context,
    items.map(({ id }) => ({ id, count: 1 })),
  );
  for (const { id } of fishInfos) learn(context, tables, LEARNS[tables.FishConfig?.[id]?.quality ?? 0] ?? 1);
  tellWater(context, result, fishing.fishResult.time);
  const { food, level, exp, fishResult } = fishing;
  return { food, level, exp, fishResult, bigger };
};
