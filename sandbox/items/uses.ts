/*
 * Lets a player use or sell items from the bag. `use` looks up the item's row, finds the effect
 * for its kind in `WAYS`, checks conditions and the use limit, lets the effect work out the gains,
 * and then takes the items and gives the gains. The effects only calculate stacks or refuse, apart
 * from the festive words, which also post a message. `player.uses` is the shared state: `use`
 * writes it, while the limit check, the client's counts and the permanent pill bonuses read it.
 */
import { GameConst } from '../../src/core/constants/GameConst';
import { CardPrivilege, Share, System } from '../../src/core/ids';
import { practicality } from '../../src/modes/homeland/rules';
import { packCount, UseKind, type UseRow } from '../../src/shop/items/rows';
import { LimitType } from '../../src/shop/shop/rows';
import { Channel } from '../../src/social/chat/rules';
import type { AssetsRow } from '../../src/ui/rows';
import { type Attributes, addAttributes } from '../../src/ui/values/attributes';
import { privilegeOf } from '../cards';
import { showThing } from '../chat/log';
import type { Context } from '../core/Context';
import { dayOf } from '../core/days';
import { Refusal } from '../core/Feature';
import { amount, fieldsOf, whole } from '../core/fields';
import { pick } from '../equip/pieces';
import { isWorn } from '../looks';
import { conditionsHold } from '../unlock';
import { give, type Reward, type Stack, take } from './counts';

declare module '../core/records' {
  // Keys are the ids from `countedAs`, so items that share a limit also share one record.
  interface Player {
    /** By item: uses in the current period, time of the last use, and total uses. */
    uses: Record<number, { count: number; time: number; total: number }>;
  }
}

/** Maximum number of boxes drawn in one request. The others stay in the bag. */
const MOST_DRAWN = 100_000;
const [FASHION, SUIT] = [10, 100];
const [EXPERIENCE_PILL, ENERGY_PILL] = [2, 4];

const itemRow = ({ row }: Context, id: number): AssetsRow | undefined => row('AssetsConfig', id);
const useRow = ({ row }: Context, id: number): UseRow | undefined => row('AssetsUseConfig', id);

/** Use limit of an item per period. Privilege cards increase it for pills. */
function limitOf(context: Context, id: number): number {
  const { AlchemyBaseConfig: pills, AlchemyElixirConfig: elixirs } = context.tables;
  // An item without a limit gets infinity, so the comparison in `use` never refuses it.
  const limit = useRow(context, id)?.limit ?? Number.POSITIVE_INFINITY;
  if (useRow(context, id)?.type !== UseKind.Pill) return limit;
  switch (itemRow(context, id)?.subType) {
    case EXPERIENCE_PILL:
      return (pills?.expPillDailyCount ?? 0) + privilegeOf(context, CardPrivilege.ExperiencePillLimit);
    case ENERGY_PILL:
      return (pills?.energyPillDailyCount ?? 0) + privilegeOf(context, CardPrivilege.EnergyPillLimit);
    default:
      return limit + privilegeOf(context, elixirs?.[id]?.subType ?? 0);
  }
}

/** Id under which uses are counted, since some items share a limit. */
const countedAs = (context: Context, id: number): number => useRow(context, id)?.countsAs ?? id;

/**
 * A record from an earlier day stays stored but reads as 0, so no daily reset is needed: 3 uses
 * yesterday count as 0 today. Items limited to `LimitType.Once` keep their count on later days.
 */
function usesOf(context: Context, id: number): number {
  const { player, now } = context;
  const used = player.uses[countedAs(context, id)];
  const isForGood = useRow(context, id)?.limitType === LimitType.Once;
  return used && (isForGood || dayOf(used.time) === dayOf(now)) ? used.count : 0;
}

/** Remaining uses of an item in the current period. */
export const usesLeft = (context: Context, id: number): number => limitOf(context, id) - usesOf(context, id);

/** Use counts for the client. */
export const useRecords = (context: Context): Stack[] =>
  Object.keys(context.player.uses).map((id) => ({ id: Number(id), count: usesOf(context, Number(id)) }));

/** Permanent attribute bonuses of pills, by pill. */
export const pillAttributes = (context: Context): Record<string, Attributes> =>
  Object.fromEntries(
    Object.entries(context.player.uses).flatMap(([id, { total }]) => {
      const attributes = useRow(context, Number(id))?.attrs;
      // Passes the total and not the period's count, so the bonus stays when a new day begins.
      return attributes ? [[id, addAttributes({}, attributes, total)]] : [];
    }),
  );

/** The contents chosen by the player, one for each opened box. */
function picked(context: Context, { rewards = [] }: UseRow, count: number, selects: unknown): Stack[] {
  const { server, world } = context;
  // `selects` comes from the client and maps positions in `rewards` to numbers of boxes. Null or
  // undefined spreads to an empty object, which yields no picks.
  const picks = Object.entries({ ...(selects as object) }).map(([index, number]) => {
    const content = rewards[whole(Number(index), 0, rewards.length - 1)];
    const { type, canGetDay = 0 } = itemRow(context, content.id) ?? ({} as Partial<AssetsRow>);
    if (server.today(world).serverRunDay < canGetDay) throw new Refusal('现在还不能选择');
    const isLook = type === FASHION || type === SUIT;
    // A fashion or suit can be picked only once per entry, and the next check refuses one that the
    // player already has.
    const times = isLook ? whole(number, 1, 1) : amount(number);
    if (isLook && isWorn(context, content.id)) throw new Refusal('已经拥有');
    return { id: content.id, count: content.count * times, times };
  });
  // Compares boxes, not items. For 3 boxes, picks of 1 and 2 pass; if the second content has a
  // count of 5, it brings 10 items.
  if (picks.reduce((sum, { times }) => sum + times, 0) !== count) throw new Refusal('参数错误');
  return picks.map(({ id, count }) => ({ id, count }));
}

/** Draws one item per box, by weight. */
function drawn({ random }: Context, { rewards = [], weights = rewards.map(() => 1) }: UseRow, count: number): Stack[] {
  // Builds an array with one entry per box, which is why `use` caps the count for this kind.
  const found = Array.from({ length: count }, () => rewards[pick(weights, random)]);
  // Compares objects, not ids, so two rewards with the same id are summed separately. Contents
  // that were never drawn are dropped.
  return rewards
    .map((content) => ({ id: content.id, count: content.count * found.filter((one) => one === content).length }))
    .filter((sum) => sum.count > 0);
}

const everything = (_context: Context, { rewards = [] }: UseRow, count: number): Stack[] =>
  rewards.map((one) => ({ id: one.id, count: one.count * count }));

/** Goods that a workshop produces in the pack's time at its current level. */
function produced(context: Context, _row: UseRow, count: number, _selects: unknown, id: number): Stack[] {
  const { subType = 0, param = 0 } = itemRow(context, id) ?? {};
  const { buildingLv } = context.player.home;
  const { tables } = context;
  // The pack's `subType` selects the workshop, and the player's level of it selects the row. If
  // either lookup finds nothing, the pack is refused before `use` takes it.
  const material = tables.HomelandBuildngResourceConfig?.[subType]?.[buildingLv[subType]]?.material;
  if (!material) throw new Refusal('还没有这座作坊');
  const bonus = tables.HomelandPracticalityConfig?.[practicality(context.tables, buildingLv)]?.materialUp?.[subType];
  return [{ id: material.id, count: count * packCount(material.count, param, bonus) }];
}

/** Shows the chosen sentence to all players, in the chosen colour. `selects` contains the channel, the sentence and the colour. */
function wish(context: Context, row: UseRow, count: number, selects: unknown): Stack[] {
  const { player, tables } = context;
  const chosen = fieldsOf(selects);
  // A player who asks for all worlds without having unlocked that chat is not refused; the message
  // goes to his own world instead.
  const isForAll = whole(chosen[0], 0, 1) === 1 && player.unlock.unlocked.includes(System.CrossServerChat);
  const sentence = whole(chosen[1], 0, (tables.ConstConfig?.itemQixiText?.length ?? 0) - 1);
  const color = whole(chosen[2], 0, GameConst.QiXiTalkTextColor.length - 1);
  const channel = isForAll ? Channel.AllWorlds : Channel.World;
  // Sends positions in the lists of sentences and colours, not the text itself.
  showThing(context, player, channel, Share.LoveMessage, [channel, sentence, color]);
  return everything(context, row, count);
}

/**
 * An effect must neither take the used items nor give the gains, since `use` does both. It may
 * throw a `Refusal`.
 */
type Way = (context: Context, row: UseRow, count: number, selects: unknown, id: number) => Stack[];

/** Effect of each kind of usable item. */
const WAYS: { [kind in UseKind]?: Way } = {
  [UseKind.ChoiceBox]: picked,
  [UseKind.DropBox]: drawn,
  [UseKind.Pill]: everything,
  [UseKind.ArtifactBox]: picked,
  [UseKind.SpecialArtifactBox]: picked,
  [UseKind.HomelandPack]: produced,
  [UseKind.FestiveWords]: wish,
};

/** Uses items and returns the rewards. */
export function use(context: Context, id: number, number: unknown, selects: unknown): Reward {
  const { player, now, push } = context;
  const row = useRow(context, id);
  // Undefined both for an item without a row and for a kind that has no effect here; both are
  // refused.
  const way = row && WAYS[row.type];
  if (!way) throw new Refusal('现在不能使用');
  // A request for 250,000 drop boxes opens 100,000, and only these are taken and counted.
  const count = Math.min(amount(number), row.type === UseKind.DropBox ? MOST_DRAWN : Number.POSITIVE_INFINITY);
  if (!conditionsHold(context, row.conditions ?? [])) throw new Refusal('还未满足使用条件');
  const used = usesOf(context, id);
  // Refuses the whole request instead of using a part: with 3 uses made and a limit of 4, a
  // request for 2 fails.
  if (used + count > limitOf(context, id)) throw new Refusal('使用次数已达上限');
  // Runs before `take`, so that a refused choice costs no items and no uses.
  const gains = way(context, row, count, selects, id);
  take(context, [{ id, count }]);
  const counted = countedAs(context, id);
  // The count continues from `used`, which is 0 in a new period, but the total goes on.
  // Yesterday's count of 3 with a total of 12 becomes 2 and 14 after 2 uses today.
  player.uses[counted] = { count: used + count, time: now, total: (player.uses[counted]?.total ?? 0) + count };
  // Must follow the update of the record, because the bonus is calculated from the new total.
  if (row.attrs) push('otherAttributes', { [id]: pillAttributes(context)[id] });
  return give(context, gains);
}

/** Sells items and returns the payment. */
export function sell(context: Context, id: number, number: unknown): Reward {
  const price = itemRow(context, id)?.price;
  if (!price) throw new Refusal('这件道具不能出售');
  const count = amount(number);
  take(context, [{ id, count }]);
  // The price is a stack per item: 3 items at 20 each bring 60 of `price.id`.
  return give(context, [{ id: price.id, count: price.count * count }]);
}
