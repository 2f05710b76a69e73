import type { Tables } from '../../src/core/config/rows';
import { Item } from '../../src/core/ids';
import type { RefreshRow } from '../../src/shop/items/rows';
import type { RewardInfo } from '../../src/ui/popups/rewards/rewardList';
import type { Context } from '../core/Context';
import { Refusal } from '../core/Feature';
import { sendLetter } from '../mail/letters';

declare module '../core/records' {
  interface Player {
    /** Number by item id. Negative ids mark one-time rewards as taken. */
    items: Record<number, number>;
    /** Items that regenerate: the count last sent to the client, and when the next one started (0 if full). */
    restoring: Record<number, { count: number; since: number }>;
  }
}

/**
 * Creates the records of goods, sends them to the client, and returns the data for the reward window. Returns undefined if there is no
 * space.
 */
type Arrival = (context: Context, id: number, count: number) => Omit<RewardInfo, 'extraReward'> | undefined;

declare module '../core/Feature' {
  interface Feature {
    /** Goods that are more than a count, by the type of their item. `give` asks for them; where there is no room they come by letter. */
    arrivals?: Record<number, Arrival>;
    /** What replaces each further copy of a thing that a player can own only once. Undefined for other items. */
    spares?(context: Context, id: number): Stack | undefined;
    /** By item id: reduction of its regeneration time in 1/10000. */
    hastes?: Record<number, (context: Context) => number>;
    /** Item → how many more of it regenerate at most, in ten-thousandths. */
    stores?: Record<number, (context: Context) => number>;
    /** Called in the same step after the player has paid with items. */
    taken?(context: Context, items: readonly Stack[]): void;
  }
}

export interface Stack {
  id: number;
  count: number;
}

/** Not every item regenerates, and an update can remove the row of one that did. */
const refreshRow = (tables: Tables, id: string): RefreshRow | undefined => tables.AssetsRefreshConfig?.[id];

export const refreshRows = (tables: Tables): [id: number, row: RefreshRow][] =>
  Object.entries(tables.AssetsRefreshConfig ?? {}).flatMap(([id, row]) => (row ? [[Number(id), row]] : []));

/** Regeneration time of an item for this player, in ms. */
function periodOf(context: Context, id: number, { time }: RefreshRow): number {
  const haste = context.server.features.find(({ hastes }) => hastes?.[id])?.hastes?.[id](context) ?? 0;
  return Math.floor(1000 * time * (1 - haste / 10_000));
}

/** Maximum of a regenerating item for this player. */
function mostOf(context: Context, id: number, { countMax }: RefreshRow): number {
  const more = context.server.features.find(({ stores }) => stores?.[id])?.stores?.[id](context) ?? 0;
  return Math.floor((countMax * (10_000 + more)) / 10_000);
}

/** Adds units of one item regenerated since the last call. No push: the client computes the same. */
function restoreItem(context: Context, key: string): void {
  const { player, now } = context;
  const id = Number(key);
  const state = player.restoring[id];
  const row = state?.since ? refreshRow(context.tables, key) : undefined;
  if (!row) return;
  const period = periodOf(context, id, row);
  const steps = Math.floor((now - state.since) / period);
  const missing = mostOf(context, id, row) - (player.items[id] ?? 0) - state.count;
  state.count += Math.max(0, Math.min(steps, missing));
  state.since = steps < missing ? state.since + steps * period : 0;
}

/** Adds all regenerated items. Call it before a change of their periods or maximums. */
export function restore(context: Context): void {
  for (const key in context.player.restoring) restoreItem(context, key);
}

export function countOf(context: Context, id: number): number {
  restoreItem(context, `${id}`);
  const { items, restoring } = context.player;
  return (items[id] ?? 0) + (restoring[id]?.count ?? 0);
}

function change(context: Context, changes: Record<number, number>): void {
  const { player, push, now } = context;
  restore(context);
  const times: Record<number, number> = {};
  for (const key in changes) {
    const id = Number(key);
    const row = refreshRow(context.tables, key);
    if (!row) continue;
    const state = player.restoring[id];
    changes[id] += state.count;
    state.count = 0;
    state.since = (player.items[id] ?? 0) + changes[id] < mostOf(context, id, row) ? state.since || now : 0;
    times[id] = state.since;
  }
  const items = Object.entries(changes).map(([id, count]) => ({ id: Number(id), count }));
  for (const { id, count } of items) player.items[id] = (player.items[id] ?? 0) + count;
  if (items.length) push('itemChange', { items });
  if (Object.keys(times).length) push('itemTimes', { timeRecords: times });
  if (changes[Item.Experience]) riseLevels(context);
}

/** Starts the regeneration of full items whose maximum has grown, for example after the purchase of a card. */
export function resumeRestoring(context: Context): void {
  const { player, tables } = context;
  const grown = refreshRows(tables).filter(
    ([id, row]) => player.restoring[id]?.since === 0 && countOf(context, id) < mostOf(context, id, row),
  );
  if (grown.length) change(context, Object.fromEntries(grown.map(([id]) => [id, 0])));
}

/** Uses experience for level-ups. At the last level of a realm, it is collected for the next realm. */
export function riseLevels({ player, push, row }: Context): void {
  const before = player.level;
  const rowOf = (level: number) => row('RoleLevelConfig', level);
  const realm = row('RoleStageConfig', player.role.stage);
  const last = realm?.taskGroup.length ? realm.levelMax : Number.POSITIVE_INFINITY;
  const needed = () =>
    (player.level < last && rowOf(player.level + 1) && rowOf(player.level)?.exp) || Number.POSITIVE_INFINITY;
  for (let exp = needed(); player.items[Item.Experience] >= exp; exp = needed()) {
    player.items[Item.Experience] -= exp;
    player.level++;
  }
  if (player.level > before) push('playerLevel', { level: player.level, exp: player.items[Item.Experience] });
}

function sum(items: readonly Stack[], sign: 1 | -1): Record<number, number> {
  const sums: Record<number, number> = {};
  for (const { id, count } of items) sums[id] = (sums[id] ?? 0) + sign * count;
  return sums;
}

/** Received items, in the format of replies and pushes. */
export interface Reward extends RewardInfo {
  items: Stack[];
}

/** The feature that creates records for this item type, instead of a plain number. */
function makerOf({ server, row }: Context, id: number): Arrival | undefined {
  const type = row('AssetsConfig', id)?.type ?? 0;
  return server.features.find(({ arrivals }) => arrivals?.[type])?.arrivals?.[type];
}

/** Replaces further copies of things that the player can own only once. `given` arrives at the same time. */
function withoutSpares(context: Context, goods: Stack, given: readonly Stack[]): Stack[] {
  const { id, count } = goods;
  for (const { spares } of count > 0 ? context.server.features : []) {
    const spare = spares?.(context, id);
    if (!spare) continue;
    const kept = countOf(context, id) || given.some((one) => one.id === id) ? 0 : 1;
    const items = [
      { id, count: kept },
      { id: spare.id, count: spare.count * (count - kept) },
    ];
    return items.filter((one) => one.count > 0);
  }
  return [goods];
}

/**
 * Gives as many goods as there is space for, and sends the changes to the client. Returns the `rewardInfo` of the reply and the remaining
 * goods.
 */
export function giveWhatFits(context: Context, goods: readonly Stack[]): { reward: Reward; left: Stack[] } {
  const reward: Reward = { items: [] };
  const left: Stack[] = [];
  for (const one of goods) {
    const make = one.count > 0 ? makerOf(context, one.id) : undefined;
    const part = make ? make(context, one.id, one.count) : { items: withoutSpares(context, one, reward.items) };
    if (!part) left.push(one);
    for (const [kind, more] of Object.entries(part ?? {}) as [keyof typeof reward, unknown[]][])
      Object.assign(reward, { [kind]: [...((reward[kind] as unknown[]) ?? []), ...more] });
  }
  change(context, sum(reward.items, 1));
  return { reward, left };
}

/**
 * For arrivals with limited room: creates as many records as fit, and sends the other goods by mail. Returns undefined if nothing fits, so
 * that a letter can keep them.
 */
export function moveIn<Thing>(
  context: Context,
  { id, count }: Stack,
  room: number,
  create: () => Thing,
  letter: { title: string; text: string },
): Thing[] | undefined {
  const fitting = Math.min(count, room);
  if (fitting <= 0) return undefined;
  if (count > fitting) sendLetter(context, { ...letter, goods: [{ id, count: count - fitting }] });
  return Array.from({ length: fitting }, create);
}

/** Gives goods of any kind. Those without space are sent by mail. Returns the `rewardInfo` of the reply. */
export function give(context: Context, goods: readonly Stack[]): Reward {
  const { reward, left } = giveWhatFits(context, goods);
  if (left.length) sendLetter(context, { title: '行囊已满', text: '以下物品无处安放，请整理后领取。', goods: left });
  return reward;
}

/** Takes items, or refuses if there are too few. */
export function take(context: Context, items: readonly Stack[]): void {
  const changes = sum(items, -1);
  for (const [id, count] of Object.entries(changes))
    if (countOf(context, Number(id)) < -count) throw new Refusal('道具不足');
  change(context, changes);
  for (const { taken } of context.server.features) taken?.(context, items);
}
