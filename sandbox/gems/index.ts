/*
 * Keeps a player's gems and the board on which they lie, and answers the requests that place,
 * merge, exchange and convert them. New gems all come from `create`, which numbers a gem and puts
 * it in the bag, whether it stems from a reward, a merge, an exchange, a recipe or a bot's setup.
 * The handlers share one state, `player.gems`, so `prepare` must have run first. Requests that use
 * up gems check the choice first, then drop the used gems and create the new ones. Board rules,
 * levels and prices come from the shared rules module, and this code applies their results to the
 * player.
 */
import { Item, System } from '../../src/core/ids';
import { dropRecords, putRecord, recordOf } from '../../src/growth/base/records';
import {
  bagIsWhole,
  boardAttributes,
  canExchange,
  canMerge,
  EXCHANGED,
  fieldPrice,
  firstPlace,
  fits,
  freeGems,
  type Gem,
  type GemInfo,
  gemOf,
  gemRow,
  gridOf,
  levelOf,
  MERGED,
  materialsFor,
  mergeGroups,
  placedAttributes,
  SPECIAL,
  SPECIAL_FROM,
  shapeOf,
  shapesOfLevel,
} from '../../src/growth/gems/rules';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { ids, whole } from '../core/fields';
import { moveIn, take } from '../items/counts';

/**
 * `newest` is the uid given out last. It stays on the server, because `infoOf` removes it from
 * what is sent.
 */
declare module '../core/records' {
  interface Player {
    gems: GemInfo & { newest: number };
  }
}

const GEM = 18;
/**
 * Upper bound for numbers read from requests. It is far wider than the board, so `fits` has to
 * judge rows and columns.
 */
const MOST_ID = 2 ** 31;
/** The kinds of the first gems. */
const FIRST_GEMS = [1, 2, 3, 4];

/**
 * Checks `System.Gems` unless told otherwise; `gemRecipe` asks for `SPECIAL` instead.
 */
const isOpen = ({ player }: Context, system: number = System.Gems): boolean => player.unlock.unlocked.includes(system);

const anyOf = <Item>(random: () => number, items: readonly Item[]): Item => items[Math.floor(random() * items.length)];

// ---- gems come and go

/** Creates a gem with a random shape of its level. */
function create(context: Context, id: number, random = context.random): Gem {
  const { gems } = context.player;
  const shapes = shapesOfLevel(context.tables, levelOf(context.tables, id));
  if (!shapes.length) throw new Refusal('没有这种宝石');
  // The counter grows and does not fall when gems are dropped, so a uid is not used twice. The
  // refusal above comes first and leaves the counter untouched.
  const gem = { uid: ++gems.newest, id, shapeId: anyOf(random, shapes).id };
  putRecord(gems.gems, gem);
  return gem;
}

/** Adds gems from rewards. Sends those for which there is no room by mail. */
function arrive(context: Context, id: number, count: number): { gems: Gem[] } | undefined {
  // Free room is the number of fields minus all owned gems, including those on the board, since
  // placed gems stay in `gems.gems`.
  const { fieldCount, gems: owned } = context.player.gems;
  if (!gemRow(context.tables, id)) return undefined;
  const gems = moveIn(context, { id, count }, fieldCount - owned.length, () => create(context, id), {
    title: '宝石袋已满',
    text: '以下宝石无处安放，请整理后领取。',
  });
  for (const gem of gems ?? []) context.push('gem', gem);
  return gems && { gems };
}

/** Gives the first gems when the system is unlocked. */
function firstGems(context: Context): Gem[] {
  // `newest` is 0 until the first gem is created, so a player who has used up all his gems does
  // not get the first ones again.
  if (!isOpen(context) || context.player.gems.newest) return [];
  return FIRST_GEMS.map((type) => create(context, gemOf(context.tables, type, 1)!));
}

const infoOf = ({ player }: Context): GemInfo => {
  const { newest: _newest, ...info } = player.gems;
  return info;
};

// ---- merging and conversion

/** Gems chosen by the player. Refuses duplicates and those on the board. */
function chosen(context: Context, uids: unknown, count: number): Gem[] {
  const free = freeGems(context.player.gems);
  // The set removes repeated uids, and unknown or placed gems are left out by the lookup. With a
  // count of 3, the uids 5, 5, 6 yield two gems at most and are refused.
  const gems = [...new Set(ids(uids, MERGED))].flatMap((uid) => recordOf(free, uid) ?? []);
  if (gems.length !== count) throw new Refusal('请选择材料');
  return gems;
}

/** Returns the common level of all gems, or refuses. */
function commonLevel(context: Context, gems: readonly Gem[]): number {
  // The set holds each level once, so a second element means that the levels differ. Callers pass
  // the fixed number of gems that `chosen` has ensured, so `level` is set.
  const [level, ...others] = new Set(gems.map(({ id }) => levelOf(context.tables, id)));
  if (others.length) throw new Refusal('宝石等级不同');
  return level;
}

/** Merges gems into one of the next level. Its kind is that of a random one of them. */
function merge(context: Context, gems: readonly Gem[]): Gem {
  const tables = context.tables;
  const { type, level } = gemRow(tables, anyOf(context.random, gems).id)!;
  // Look up the result before dropping anything: at the highest level there is none, and the
  // refusal must leave the materials in the bag.
  const id = gemOf(tables, type, level + 1);
  if (!id) throw new Refusal('已是最高等级');
  dropRecords(
    context.player.gems.gems,
    gems.map(({ uid }) => uid),
  );
  return create(context, id);
}

const uidsOf = (gems: readonly Gem[]): number[] => gems.map(({ uid }) => uid);

/** Gems and the board on which they are placed. */
export const gems: Feature = {
  prepare(player, server) {
    const { initialField = 0, exchangeMax = 0 } = server.tables.GemBaseConfig ?? {};
    // Only fills in missing data; a stored bag is kept as it is.
    player.gems ??= {
      gems: [],
      plan: { id: 1, positions: [] },
      fieldCount: initialField,
      exchangeTimes: exchangeMax,
      newest: 0,
    };
  },
  entered(context) {
    // Must run before the push, so that the first gems are already in the state that the player
    // receives.
    firstGems(context);
    context.push('gems', infoOf(context));
  },
  answered(context, name) {
    // The player already has his gem state here, so new gems are sent one by one.
    if (name === 'unlockSystem') for (const gem of firstGems(context)) context.push('gem', gem);
  },
  newDay(context) {
    const { exchangeMax = 0 } = context.tables.GemBaseConfig ?? {};
    context.player.gems.exchangeTimes = exchangeMax;
    return { exchangeTimes: exchangeMax };
  },
  details: (context) => (isOpen(context) ? { gemAttr: placedAttributes(context.tables, context.player.gems) } : {}),
  attributes: (context) => boardAttributes(context.tables, context.player.gems),
  measures: {
    // The 0 covers an empty bag, for which `Math.max` would return -Infinity.
    12: (context) => Math.max(0, ...context.player.gems.gems.map(({ id }) => levelOf(context.tables, id))),
  },
  settle,
  arrivals: { [GEM]: arrive },
  requests: {
    gemSet(context, fields) {
      const { gems } = context.player;
      const gem = recordOf(gems.gems, whole(fields.uid, 1, MOST_ID));
      if (!isOpen(context) || !gem) throw new Refusal('宝石不存在');
      if (fields.set !== true) {
        dropRecords(gems.plan.positions, [gem.uid]);
        return { result: 0 };
      }
      const [row, col] = [fields.row, fields.col].map((at) => whole(at, 0, MOST_ID));
      const tables = context.tables;
      // The grid is built from all current positions, which may include this gem's own, so its uid
      // is passed along. A place that does not fit is a normal answer with result 1, not a
      // refusal.
      if (!fits(gridOf(tables, gems), shapeOf(tables, gem.shapeId), row, col, gem.uid)) return { result: 1 };
      putRecord(gems.plan.positions, { uid: gem.uid, row, col });
      return { result: 0 };
    },
    gemCompose(context, fields) {
      const gems = chosen(context, fields.uids, MERGED);
      if (!canMerge(context.tables, commonLevel(context, gems))) throw new Refusal('无法合成');
      return { uids: uidsOf(gems), gems: [merge(context, gems)] };
    },
    gemAutoCompose(context, fields) {
      const level = whole(fields.level, 1, MOST_ID);
      // Groups are formed once from the present bag, so gems created by these merges are not
      // merged further in the same request.
      const groups = mergeGroups(context.tables, context.player.gems, level);
      return { costs: uidsOf(groups.flat()), gems: groups.map((group) => merge(context, group)) };
    },
    gemExchange(context, fields) {
      const { gems } = context.player;
      const tables = context.tables;
      const type = whole(fields.type, 1, MOST_ID);
      const used = chosen(context, fields.uids, EXCHANGED);
      const level = commonLevel(context, used);
      // Only kinds listed in `filterType` can be requested. The new gem has the common level of
      // the used ones.
      const id = tables.GemBaseConfig?.filterType.includes(type) ? gemOf(tables, type, level) : undefined;
      if (!id || !canExchange(tables, level)) throw new Refusal('无法兑换');
      if (gems.exchangeTimes <= 0) throw new Refusal('今日兑换次数已用完');
      // All refusals of this handler lie above, so a refused exchange costs neither an attempt nor
      // gems.
      gems.exchangeTimes--;
      dropRecords(gems.gems, uidsOf(used));
      const gem = create(context, id);
      context.push('gem', gem);
      return { uids: uidsOf(used), gems: [gem], exchangeTimes: gems.exchangeTimes };
    },
    gemField(context) {
      const { gems } = context.player;
      const count = fieldPrice(context.tables, gems.fieldCount);
      if (!isOpen(context) || !count || bagIsWhole(context.tables, gems.fieldCount)) throw new Refusal('已全部开启');
      // Payment comes before the increase: if `take` throws, no field is added.
      take(context, [{ id: Item.Jade, count }]);
      return { fieldCount: ++gems.fieldCount };
    },
    gemRecipe(context, fields) {
      const tables = context.tables;
      const { gems } = context.player;
      const [id, count] = [whole(fields.id, 1, MOST_ID), whole(fields.count, 1, gems.fieldCount)];
      const recipe = tables.GemComposeConfig?.[id];
      if (!recipe || !isOpen(context, SPECIAL)) throw new Refusal('尚未开启');
      if (fields.compose === true) {
        // A number instead of a list means that the materials do not suffice.
        const used = materialsFor(tables, gems, id, count);
        if (typeof used === 'number') throw new Refusal('材料不足');
        dropRecords(gems.gems, uidsOf(used));
        return { uids: uidsOf(used), gems: Array.from({ length: count }, () => create(context, id)) };
      }
      // The reverse of the recipe. The gem named by `uid` is sorted to the front so that it is
      // among those used: with gems 3, 5 and 8, uid 8 and a count of 2, gems 8 and 3 go.
      const used = freeGems(gems)
        .filter((gem) => gem.id === id)
        .sort((a, b) => Number(b.uid === fields.uid) - Number(a.uid === fields.uid))
        .slice(0, count);
      if (used.length < count) throw new Refusal('材料不足');
      take(context, [{ id: Item.Jade, count: count * (tables.GemBaseConfig?.price[levelOf(tables, id)] ?? 0) }]);
      dropRecords(gems.gems, uidsOf(used));
      // One entry for each gem given back: an ingredient needed twice, with three gems taken
      // apart, gives six entries.
      const back = recipe.consume.flatMap(({ id, count: each }) => Array<number>(each * count).fill(id));
      return { uids: uidsOf(used), gems: back.map((kind) => create(context, kind)) };
    },
  },
};

/** Gives a bot gems that fit its level, and places them on the board. */
function settle(context: Context, chance: () => number): void {
  const { player } = context;
  const tables = context.tables;
  if (!isOpen(context)) return;
  // One level higher for every 12 player levels from 20 on: level 20 gives 1, level 45 gives 1 +
  // floor(25 / 12) = 3. The cap keeps bots below the special gems.
  const level = Math.min(SPECIAL_FROM - 1, 1 + Math.floor((player.level - 20) / 12));
  const types = tables.GemBaseConfig?.filterType ?? [];
  let grid = gridOf(tables, player.gems);
  for (let i = 0; i < 12; i++) {
    const id = gemOf(tables, anyOf(chance, types), level);
    // Skips kinds without a shape, for which `create` would throw and end the whole setup.
    if (!id || !shapesOfLevel(tables, levelOf(tables, id)).length) continue;
    const gem = create(context, id, chance);
    const place = firstPlace(grid, shapeOf(tables, gem.shapeId));
    // A gem without a place stays in the bag, and the next try may still bring one that fits.
    if (!place) continue;
    player.gems.plan.positions.push({ uid: gem.uid, ...place });
    // Rebuild the grid, or the next gem could be put on top of this one.
    grid = gridOf(tables, player.gems);
  }
}
