import { records } from '../../src/core/config/rows';
import { GameConst } from '../../src/core/constants/GameConst';
import { fashionAttributes, wornAfter } from '../../src/role/looks/growth';
import { levelCost } from '../../src/role/looks/suitCosts';
import type { VariantRow } from '../../src/role/looks/tables';
import type { RewardInfo } from '../../src/ui/popups/rewards/rewardList';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { ids, whole } from '../core/fields';
import type { Player } from '../core/records';
import { step } from '../core/step';
import { nameIn } from '../core/words';
import { wingsOf } from '../formation';
import { countOf } from '../items/counts';
import { mountOf } from '../mounts';
import { companionOf } from '../spirit';

declare module '../core/records' {
  interface Player {
    /** Worn fashion by type. */
    fashion: Record<number, number>;
    looks: {
      owned: number[];
      /** Fashion id → end of its validity in seconds. */
      until: Record<number, number>;
      /** Presets of the wardrobe that are not in use, and their names. */
      plans: Record<number, Record<number, number>>;
      plan: number;
      names: Record<number, string>;
      /** Suit → its level, for suits with levels. */
      dressLevels: Record<number, number>;
    };
  }
}

export const HEAD = 102;
const FRAME = 103;
const [WING, MOUNT, COMPANION] = [2, 5, 17];
export const FIRST_HEAD = 11301;
/** The free portraits of men and women. */
const FIRST_HEADS = [FIRST_HEAD, 11303];
/** Without any skin, with nothing at all. */
const NO_SKIN = [-1, 0];
const MOST_NAME = 5;
/** Limits for ids: kinds of looks, and colours and levels of a suit. */
const MOST_KIND = 999;
const [FASHION_ITEM, SUIT_ITEM] = [10, 100];
/** Condition type of fashion with a limited duration. */
const TIME = 10;
const { ESuitType } = GameConst;

/** Initial clothes, depending on the player's kung-fu. */
function startingClothes({ player, row }: Context): number[] {
  const rows = row('RoleGenderConfig', player.role.kungfuId);
  return rows?.[player.role.subJob]?.initShows ?? [];
}

const firstHead = ({ player }: Context): number => FIRST_HEADS[player.role.subJob] ?? FIRST_HEAD;

const rowOf = ({ row }: Context, id: number) => row('FashionConfig', id);

const ownedBy = ({ player: { looks }, now }: Context): number[] =>
  looks.owned.filter((id) => !(looks.until[id] < now / 1000));

/** Adds looks that the player gets automatically. */
function own(context: Context, ids: readonly number[]): void {
  const { looks } = context.player;
  looks.owned = [...new Set([...looks.owned, ...ids])];
  for (const id of ids) {
    const seconds = rowOf(context, id)?.condition?.[TIME];
    if (seconds) looks.until[id] = Math.floor(context.now / 1000) + seconds;
  }
}

/** The looks that others see. An expired one is only removed when its owner returns. */
export const wornBy = ({ fashion, looks }: Player, now: number): Record<number, number> =>
  Object.fromEntries(
    Object.entries(fashion).map(([type, id]) =>
      looks.until[id] < now / 1000 ? [type, wornAfter(Number(type))] : [type, id],
    ),
  );

/** Removes expired looks. */
function dropEnded(context: Context): void {
  const { looks, fashion } = context.player;
  const left = ownedBy(context);
  const plans = [fashion, ...Object.values(looks.plans)];
  for (const id of looks.owned.filter((id) => !left.includes(id))) {
    const type = rowOf(context, id)?.type ?? 0;
    for (const plan of plans) if (plan[type] === id) plan[type] = wornAfter(type);
    delete looks.until[id];
  }
  looks.owned = left;
}

/** Data of limited fashion for the client. */
const recordsOf = ({ player: { looks } }: Context, ids: readonly number[]) =>
  ids.filter((id) => looks.until[id]).map((id) => ({ id, limitValues: { [TIME]: looks.until[id] } }));

function piecesOf(context: Context, suitId: number, dyeing: number): number[] {
  const { kungfuId, subJob } = context.player.role;
  const tables = context.tables;
  if (suitId === GameConst.INITIAL_ROLE_SUIT)
    return tables.FashionColorPlayerConfig?.[kungfuId]?.[subJob]?.[dyeing]?.fashionIds ?? [];
  return variantOf(context, suitId, dyeing)?.fashionIds ?? [];
}

const kindOf = (context: Context, suitId: number): number =>
  context.tables.FashionDressConfig?.[suitId]?.isSuit ?? ESuitType.normal;

/** Returns a colour or level of a suit, except the initial one. */
function variantOf(context: Context, suitId: number, dyeing: number): VariantRow | undefined {
  const { FashionColorConfig, FashionDressLevelConfig, FashionChangeColorConfig } = context.tables;
  const variants = [FashionColorConfig, FashionDressLevelConfig, FashionChangeColorConfig][kindOf(context, suitId)];
  return variants?.[suitId]?.[dyeing];
}

function isOwned(context: Context, suitId: number, dyeing = 0): boolean {
  const [pieces, owned] = [piecesOf(context, suitId, dyeing), ownedBy(context)];
  return pieces.length > 0 && pieces.every((id) => owned.includes(id));
}

const levelOf = (context: Context, suitId: number): number =>
  context.player.looks.dressLevels[suitId] ?? (isOwned(context, suitId) ? 0 : -1);

/** The skill of the equipped suit. If the player also owns its partner, the common skill of both, with the lower number of stars. */
export function pairSkill(context: Context): number | undefined {
  const worn = Object.values(context.player.fashion);
  for (const [suitId, levels] of Object.entries(context.tables.FashionDressLevelConfig ?? {})) {
    const level = records(levels).findLast(({ fashionIds }) => fashionIds.every((id) => worn.includes(id)));
    if (!level?.cpDressId) continue;
    const reached = Math.min(levelOf(context, level.cpDressId), level.colorId);
    if (reached < 0) return variantOf(context, Number(suitId), 0)?.skillId || undefined;
    return variantOf(context, Number(suitId), reached)?.cpSkill;
  }
  return undefined;
}

/** Adds fashion to the player's collection. */
function unlock(context: Context, ids: readonly number[]): void {
  own(context, ids);
  context.push('fashions', { fashion: ids, data: recordsOf(context, ids) });
}

function attributesOf(context: Context): Record<string, number> {
  const tables = context.tables;
  const colors = { ...tables.FashionColorConfig, ...tables.FashionChangeColorConfig };
  const colorsOf = (id: number) => Object.keys(colors[id] ?? {}).map(Number);
  const stars = Object.keys(colors)
    .flatMap((id) => colorsOf(Number(id)).map((dyeing) => [Number(id), dyeing]))
    .filter(([id, dyeing]) => isOwned(context, id, dyeing))
    .reduce((sum, [id, dyeing]) => sum + (colors[id]?.[dyeing]?.star ?? 0), 0);
  const most = Math.max(0, ...Object.keys(tables.FashionColorAttrConfig ?? {}).map(Number));
  return fashionAttributes(tables, ownedBy(context), Math.min(stars, most), {
    levelOf: (id) => levelOf(context, id),
    isOwned: (id) => isOwned(context, id),
    hasColor: (id) => colorsOf(id).some((dyeing) => isOwned(context, id, dyeing)),
  });
}

/** Fashion that an item contains. */
function looksOfItem(context: Context, id: number): number[] {
  const type = context.row('AssetsConfig', id)?.type;
  if (type === SUIT_ITEM) return piecesOf(context, id, 0);
  return type === FASHION_ITEM ? [id] : [];
}

/** Whether the player already owns all fashion of an item. */
export function isWorn(context: Context, id: number): boolean {
  const [looks, owned] = [looksOfItem(context, id), ownedBy(context)];
  return looks.length > 0 && looks.every((look) => owned.includes(look));
}

/** Adds received fashion to the collection. Duplicates are exchanged or kept as items. */
function wearable(context: Context, id: number, count: number): Pick<RewardInfo, 'items' | 'fashion'> {
  const [looks, owned] = [looksOfItem(context, id), ownedBy(context)];
  // Another copy of a limited look renews its validity instead of being exchanged.
  const fresh = looks.filter((look) => !owned.includes(look) || context.player.looks.until[look]);
  // The first copy is separate, because the client presents its exchange.
  const swaps = looks.flatMap((look) => {
    const worth = rowOf(context, look)?.swaps ?? [];
    const more = count > 1 ? worth.map((one) => ({ id: one.id, count: one.count * (count - 1) })) : [];
    return fresh.includes(look) ? more : [...worth, ...more];
  });
  if (fresh.length) unlock(context, fresh);
  const fashion = looks.map((look) => ({ id: look, status: fresh.includes(look) ? 0 : 1 }));
  const left = fresh.length ? count - 1 : count;
  if (swaps.length) return { items: swaps, fashion };
  return { items: left ? [{ id, count: left }] : [], fashion };
}

/** Unlocks the appearance of an item as a skin after the player first owned it. The client does the same without a message. */
export function ownLookOf(context: Context, item: number): void {
  const look = context.row('AssetsConfig', item)?.param ?? 0;
  if (context.row('FashionConfig', look)) own(context, [look]);
}

/** The looks of equipment that the player has owned. */
const looksOfPieces = ({ player, row }: Context): number[] =>
  player.equip.open.map(({ id }) => row('AssetsConfig', id)?.param ?? 0).filter((look) => row('FashionConfig', look));

/** Wings, mount and companion, which are visible unless a skin replaces them. */
function grownParts(player: Player): Record<number, number> {
  const own = { [WING]: wingsOf(player), [MOUNT]: mountOf(player), [COMPANION]: companionOf(player) };
  return Object.fromEntries(Object.entries(own).filter(([kind]) => (player.fashion[Number(kind)] ?? -1) === -1));
}

function wear(context: Context, changes: Record<number, number>): object {
  Object.assign(context.player.fashion, changes);
  context.push('fashionWorn', { fashion: changes });
  return {};
}

/** After the choice of a role: a player who wears the free portrait of the other gender gets his own. */
function fitHead(context: Context): void {
  const head = firstHead(context);
  if (!context.player.looks.owned.includes(head)) unlock(context, [head]);
  const worn = context.player.fashion[HEAD];
  if (worn !== head && FIRST_HEADS.includes(worn)) wear(context, { [HEAD]: head });
}

/** Fashion: clothes, titles and other looks. */
export const looks: Feature = {
  prepare(player) {
    player.fashion ??= { [HEAD]: FIRST_HEAD };
    player.looks = Object.assign(
      { owned: [], until: {}, plans: {}, plan: 0, names: {}, dressLevels: {} },
      player.looks,
    );
  },
  record(context) {
    dropEnded(context);
    own(context, [firstHead(context), ...startingClothes(context)]);
    const { fashion, looks } = context.player;
    return {
      avatar: fashion[HEAD],
      fashionInfo: {
        fashion,
        activateFashion: ownedBy(context),
        fashionData: recordsOf(context, looks.owned),
        setIndex: looks.plan,
        setNames: looks.names,
        dressLevels: looks.dressLevels,
      },
    };
  },
  looks: (player, now) => ({ fashionMap: { ...wornBy(player, now), ...grownParts(player) } }),
  details: ({ player: { fashion } }) => ({
    avatar: fashion[HEAD],
    avatarUrl: '',
    avatarFrame: fashion[FRAME] ?? -1,
    otherAttr: {},
  }),
  attributes: attributesOf,
  answered(context, name) {
    if (name === 'boxReward') own(context, looksOfPieces(context));
    if (name === 'kungfuSwitch') {
      own(context, startingClothes(context));
      fitHead(context);
    }
  },
  arrivals: { [FASHION_ITEM]: wearable, [SUIT_ITEM]: wearable },
  requests: {
    fashionTimeUp(context, fields) {
      dropEnded(context);
      return { ids: ids(fields.ids).filter((id) => !context.player.looks.owned.includes(id)) };
    },
    changeFashion(context, fields) {
      const [id, type] = [whole(fields.id, -1, 1e9), whole(fields.type, 0, MOST_KIND)];
      const row = rowOf(context, id);
      const isHis = NO_SKIN.includes(id) || (row?.type === type && ownedBy(context).includes(id));
      if (!isHis) throw new Refusal('还没有获得这个外观');
      return wear(context, { [type]: id });
    },
    changeSuit(context, fields) {
      const [suitId, dyeing] = [whole(fields.suitId, 0, 1e9), whole(fields.dyeing ?? 0, 0, MOST_KIND)];
      if (!isOwned(context, suitId, dyeing)) throw new Refusal('还没有获得这套时装');
      const pieces = piecesOf(context, suitId, dyeing);
      const typeOf = (id: number) => rowOf(context, id)!.type;
      return wear(context, Object.fromEntries(pieces.map((id) => [typeOf(id), id])));
    },
    dressStarUp(context, fields) {
      const [suitId, dyeing] = [whole(fields.suitId, 0, 1e9), whole(fields.dyeing, 1, MOST_KIND)];
      const { dressLevels } = context.player.looks;
      const current = variantOf(context, suitId, dyeing - 1);
      const next = variantOf(context, suitId, dyeing);
      const isNext = kindOf(context, suitId) === ESuitType.linkage && levelOf(context, suitId) === dyeing - 1;
      const prices = context.tables.FashionBaseConfig?.generalLevelConsume ?? {};
      return step(context, {
        allowed: isNext && next,
        costs: current && levelCost(current.consumes ?? [], prices, (id) => countOf(context, id)),
        change() {
          dressLevels[suitId] = dyeing;
          unlock(context, next!.fashionIds);
          return { dressLevels };
        },
      });
    },
    suitColorUnlock(context, fields) {
      const [suitId, colorId] = [whole(fields.suitId, 0, 1e9), whole(fields.colorId, 0, MOST_KIND)];
      const row = variantOf(context, suitId, colorId);
      const needsFirst = kindOf(context, suitId) === ESuitType.normal && suitId !== GameConst.COMMON_ROLE_SUIT;
      const hasFirst = colorId === 0 || !needsFirst || isOwned(context, suitId);
      return step(context, {
        allowed: hasFirst && !isOwned(context, suitId, colorId),
        costs: row?.cost && [row.cost],
        change() {
          unlock(context, row!.fashionIds);
          return {};
        },
      });
    },
    fashionChangeSet(context, fields) {
      const { player, row } = context;
      const index = whole(fields.index, 0, (row('FashionBaseConfig', 'planCount') ?? 1) - 1);
      dropEnded(context);
      player.looks.plans[player.looks.plan] = player.fashion;
      player.fashion = { ...(player.looks.plans[index] ?? player.fashion) };
      player.looks.plan = index;
      return { fashion: player.fashion };
    },
    fashionPlanRename({ player }, fields) {
      const name = nameIn(fields.name, MOST_NAME);
      if (!name) throw new Refusal('名字不可用');
      player.looks.names[player.looks.plan] = name;
      return {};
    },
  },
};
