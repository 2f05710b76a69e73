/*
 * Answers the requests about fishing gear: upgrading rod and raft, choosing rod, raft and baits,
 * and washing the rod for new attributes. Handlers read prices and limits from the tables, refuse
 * with a `Refusal` or a result of 1, and write what they grant into `player.fishing`. Rod and raft
 * share one upgrade path, in which `raise` reads the growth, takes the price and lets `keep` store
 * the new state. Changes of bait, rod or raft are also told to the others in the scene through
 * `tellOthers`.
 */
import type { Rows } from '../../src/core/config/rows';
import { System } from '../../src/core/ids';
import { type Growth, grown, isFull } from '../../src/modes/fishing/gear/growth';
import { BASIC_BAIT, type FishAttr } from '../../src/modes/fishing/rules';
import type { GearGradeRow, RodRow } from '../../src/modes/fishing/tables';
import { isHeld } from '../cards';
import type { Context } from '../core/Context';
import { Refusal, type RequestHandler } from '../core/Feature';
import { ids, whole } from '../core/fields';
import { pick } from '../core/pick';
import { countOf, give, take } from '../items/counts';
import { tablesOf } from './record';
import { tellOthers } from './waters';

const MOST_ID = 1e6;
const MOST_BAITS = 5;
/** Weights of the attribute levels 1 to 7. */
const GOODNESS = [30, 26, 18, 12, 8, 4, 2];

/**
 * These names are also the beginnings of field names: `rod` leads to `rodRank`, `rodLevel` and
 * `rodExp`. A further kind of gear needs the same three fields in the record.
 */
type Gear = 'rod' | 'raft';

const growthOf = ({ player: { fishing } }: Context, gear: Gear): Growth => ({
  rank: fishing[`${gear}Rank`],
  level: fishing[`${gear}Level`],
  exp: fishing[`${gear}Exp`],
});

/**
 * Upgrades gear by one step or, with `upTo`, as far as the current level and the player's items allow. A full grade
 * moves on to the next one.
 */
function raise(context: Context, gear: Gear, rows: Rows<GearGradeRow> | undefined, upTo: unknown): Growth {
  const now = growthOf(context, gear);
  const row = rows?.[now.rank];
  if (!row) throw new Refusal('暂时无法提升');
  if (isFull(row, now)) {
    // The next grade is looked up before anything is taken, so a player at the highest grade does
    // not pay.
    if (!rows?.[now.rank + 1]) throw new Refusal('已至最高阶');
    take(context, [row.gradeUpCost]);
    return keep(context, gear, { rank: now.rank + 1, level: 1, exp: 0 });
  }
  const { id, count } = row.levelUpCost;
  // With 7 steps missing, 50 coins and a price of 20, this gives min(7, 2) = 2 steps for 40 coins.
  // With 15 coins it would be 0, but the lower bound of 1 makes `take` ask for one full step. The
  // field comes from the client, so only a real `true` counts.
  const steps = upTo === true ? Math.max(1, Math.min(row.exp - now.exp, Math.floor(countOf(context, id) / count))) : 1;
  take(context, [{ id, count: count * steps }]);
  return keep(context, gear, grown(row, now, steps));
}

function keep({ player: { fishing } }: Context, gear: Gear, growth: Growth): Growth {
  fishing[`${gear}Rank`] = growth.rank;
  fishing[`${gear}Level`] = growth.level;
  fishing[`${gear}Exp`] = growth.exp;
  return growth;
}

/** Rods with `isPrivilege` are available only while the player's card is active. */
const owns = (context: Context, row: RodRow | undefined): boolean =>
  !!row && (row.isPrivilege ? isHeld(context, row.shopId) : countOf(context, row.id) > 0);

const needsRaft = ({ player }: Context): void => {
  if (!player.fishing.raftId) throw new Refusal('还没有钓筏');
};

/** Gives the first raft to a player who has unlocked rafts. */
export function giveRaft(context: Context): void {
  const { fishing, unlock } = context.player;
  const first = tablesOf(context).FishBaseConfig?.initFishRaftId;
  // Does nothing for a player who already has a raft, so repeated calls are harmless.
  if (fishing.raftId || !first || !unlock.unlocked.includes(System.Raft)) return;
  if (!countOf(context, first)) give(context, [{ id: first, count: 1 }]);
  fishing.raftId = first;
  context.push('raft', { ...growthOf(context, 'raft'), raftId: first });
}

function washed(context: Context): FishAttr[] {
  const { FishWashAttrDescConfig: rows = {}, FishLevelConfig: levels } = tablesOf(context);
  const { random, player } = context;
  const types = Object.entries(rows).flatMap(([type, row]) => (row?.isWash ? [{ ...row, type: Number(type) }] : []));
  const counts = levels?.[player.fishing.level]?.washCount ?? [];
  if (!types.length || !counts.length) throw new Refusal('暂时无法洗竿');
  // Each additional attribute halves the probability.
  const { count } = pick(random, counts, (choice) => 0.5 ** counts.indexOf(choice));
  return Array.from({ length: count }, () => {
    const { type, worth = 1 } = pick(random, types);
    // The level is found by searching for the chosen weight, so the weights must all differ. They
    // add up to 100: level 1 comes in 30 % of cases, level 7 in 2 %.
    const level = 1 + GOODNESS.indexOf(pick(random, GOODNESS, (weight) => weight));
    // The factor lies between `level - 0.5` and `level`. For a worth of 100, level 3 gives 250 to
    // 300, so it always beats level 2 with its 150 to 200.
    return { type, value: Math.round(worth * (level - 0.5 + 0.5 * random())), level };
  });
}

/** Selects the bait: the current one if it is still in the bag, else the first in the bag, else the basic bait. */
const baitFrom = (bag: readonly number[], now: number): number => (bag.includes(now) ? now : (bag[0] ?? BASIC_BAIT));

const baits: RequestHandler<'fishBaits'> = (context, fields) => {
  const { fishing, id } = context.player;
  const bag = ids(fields.foodBag, 100);
  const rows = tablesOf(context).FishBaitConfig;
  const fits = (bait: number) => !!rows?.[bait] && bait !== BASIC_BAIT && countOf(context, bait) > 0;
  if (bag.length > MOST_BAITS || !bag.every(fits)) throw new Refusal({ result: 1 });
  fishing.foodBag = bag;
  // For example, bait 5503 stays in use with the bag [5502, 5503], gives way to 5502 with [5502],
  // and to the basic bait with an empty bag.
  fishing.food = baitFrom(bag, fishing.food);
  tellOthers(context, 'fishMapBait', { id, food: fishing.food });
  return { result: 0, curFood: fishing.food };
};

export const gearRequests = {
  fishBaits: baits,
  rodUp: (context, { upgradeAll }) => raise(context, 'rod', tablesOf(context).FishRodGradeConfig, upgradeAll),
  raftUp(context, { upgradeAll }) {
    needsRaft(context);
    return raise(context, 'raft', tablesOf(context).FishRaftGradeConfig, upgradeAll);
  },
  rodSwitch(context, fields) {
    const rodId = whole(fields.id, 1, MOST_ID);
    if (!owns(context, tablesOf(context).FishRodConfig?.[rodId])) throw new Refusal('还没有这根鱼竿');
    context.player.fishing.rodId = rodId;
    tellOthers(context, 'fishMapRod', { id: context.player.id, rodId });
    return { id: rodId };
  },
  raftSwitch(context, fields) {
    const raftId = whole(fields.id, 1, MOST_ID);
    needsRaft(context);
    if (!owns(context, tablesOf(context).FishRaftConfig?.[raftId])) throw new Refusal('还没有这只钓筏');
    context.player.fishing.raftId = raftId;
    tellOthers(context, 'fishMapRaft', { id: context.player.id, raftId });
    return { id: raftId };
  },
  rodWash(context) {
    const { fishing, unlock } = context.player;
    const cost = tablesOf(context).FishBaseConfig?.washCost;
    if (!cost || !unlock.unlocked.includes(System.FishingRodRerolls)) throw new Refusal('尚未开启');
    take(context, [cost]);
    // Overwrites an earlier result that was not kept. The attributes in use stay as they are until
    // `rodWashKeep`.
    fishing.rodTempAttrs = washed(context);
    return { rodTempAttrs: fishing.rodTempAttrs };
  },
  rodWashKeep({ player: { fishing } }) {
    // Without this check, a second request would replace the rod's attributes with an empty list.
    if (!fishing.rodTempAttrs.length) return { result: 1 };
    fishing.rodAttrs = fishing.rodTempAttrs;
    fishing.rodTempAttrs = [];
    return { result: 0 };
  },
} satisfies {
  [Name in
    | 'fishBaits'
    | 'rodUp'
    | 'raftUp'
    | 'rodSwitch'
    | 'raftSwitch'
    | 'rodWash'
    | 'rodWashKeep']: RequestHandler<Name>;
};
