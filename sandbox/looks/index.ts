import { GameConst } from '../../src/core/constants/GameConst';
import { fashionAttributes } from '../../src/role/looks/growth';
import type { looksTables, WearRow } from '../../src/role/looks/tables';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { text, whole } from '../core/fields';
import { isClean } from '../core/words';

declare module '../core/records' {
  interface Player {
    /** What is worn for show, by kind. */
    fashion: Record<number, number>;
    looks: {
      owned: number[];
      /** Plans of looks that are not worn now, and what they are called. */
      plans: Record<number, Record<number, number>>;
      plan: number;
      names: Record<number, string>;
      /** The levels of the suits that have some. */
      dressLevels: Record<number, number>;
    };
  }
}

export const HEAD = 102;
const FRAME = 103;
export const FIRST_HEAD = 11301;
/** Without any skin, with nothing at all. */
const NO_SKIN = [-1, 0];
const MOST_NAME = 5;

const tablesOf = ({ tables }: Context) => tables as unknown as ReturnType<typeof looksTables>;

/** The clothes of the player's way of fighting are his from the start. */
function startingClothes({ player, row }: Context): number[] {
  const rows = row<Record<number, { initShows: number[] }>>('RoleGenderConfig', player.role.kungfuId);
  return rows?.[player.role.subJob]?.initShows ?? [];
}

const ownedBy = ({ player }: Context): number[] => player.looks.owned;

/** Adds what the player has come to own by himself. */
function own(context: Context, ids: readonly number[]): void {
  const { looks } = context.player;
  looks.owned = [...new Set([...looks.owned, ...ids])];
}

function piecesOf(context: Context, suitId: number, dyeing: number): number[] {
  const { kungfuId, subJob } = context.player.role;
  const tables = tablesOf(context);
  if (suitId === GameConst.INITIAL_ROLE_SUIT)
    return tables.FashionColorPlayerConfig?.[kungfuId]?.[subJob]?.[dyeing]?.fashionIds ?? [];
  return tables.FashionColorConfig?.[suitId]?.[dyeing]?.fashionIds ?? [];
}

function isOwned(context: Context, suitId: number, dyeing = 0): boolean {
  const [pieces, owned] = [piecesOf(context, suitId, dyeing), ownedBy(context)];
  return pieces.length > 0 && pieces.every((id) => owned.includes(id));
}

function attributesOf(context: Context): Record<string, number> {
  const tables = tablesOf(context);
  const colorsOf = (id: number) => Object.keys(tables.FashionColorConfig?.[id] ?? {}).map(Number);
  const stars = Object.keys(tables.FashionColorConfig ?? {})
    .flatMap((id) => colorsOf(Number(id)).map((dyeing) => [Number(id), dyeing]))
    .filter(([id, dyeing]) => isOwned(context, id, dyeing))
    .reduce((sum, [id, dyeing]) => sum + (tables.FashionColorConfig?.[id]?.[dyeing]?.star ?? 0), 0);
  const most = Math.max(0, ...Object.keys(tables.FashionColorAttrConfig ?? {}).map(Number));
  return fashionAttributes(tables, ownedBy(context), Math.min(stars, most), {
    levelOf: (id) => context.player.looks.dressLevels[id] ?? -1,
    isOwned: (id) => isOwned(context, id),
    hasColor: (id) => colorsOf(id).some((dyeing) => isOwned(context, id, dyeing)),
  });
}

/** The looks of pieces that the player has held. */
const looksOfPieces = ({ player, row }: Context): number[] =>
  player.equip.open
    .map(({ id }) => row<{ param?: number }>('AssetsConfig', id)?.param ?? 0)
    .filter((look) => row('FashionConfig', look));

function wear(context: Context, changes: Record<number, number>): object {
  Object.assign(context.player.fashion, changes);
  context.push('fashionWorn', { fashion: changes });
  return {};
}

/** What players wear for show. */
export const looks: Feature = {
  prepare(player) {
    player.fashion ??= { [HEAD]: FIRST_HEAD };
    player.looks = Object.assign({ owned: [], plans: {}, plan: 0, names: {}, dressLevels: {} }, player.looks);
  },
  record(context) {
    own(context, [FIRST_HEAD, ...startingClothes(context)]);
    const { fashion, looks } = context.player;
    return {
      avatar: fashion[HEAD],
      fashionInfo: {
        fashion,
        activateFashion: ownedBy(context),
        fashionData: [],
        setIndex: looks.plan,
        setNames: looks.names,
        dressLevels: looks.dressLevels,
      },
    };
  },
  looks: ({ fashion }) => ({ fashionMap: fashion }),
  details: ({ player: { fashion } }) => ({
    avatar: fashion[HEAD],
    avatarUrl: '',
    avatarFrame: fashion[FRAME] ?? -1,
    fateSkillInfos: [],
    otherAttr: {},
  }),
  attributes: attributesOf,
  answered(context, name) {
    if (name === 'boxReward') own(context, looksOfPieces(context));
    if (name === 'kungfuSwitch') own(context, startingClothes(context));
  },
  requests: {
    changeFashion(context, { id, type }) {
      const row = context.row<WearRow>('FashionConfig', id);
      const isHis = NO_SKIN.includes(id) || (row?.type === type && ownedBy(context).includes(id));
      if (!isHis) throw new Refusal('还没有获得这个外观');
      return wear(context, { [whole(type, 0, 1000)]: id });
    },
    changeSuit(context, { suitId, dyeing }) {
      if (!isOwned(context, suitId, dyeing)) throw new Refusal('还没有获得这套时装');
      const pieces = piecesOf(context, suitId, dyeing);
      const typeOf = (id: number) => context.row<WearRow>('FashionConfig', id)!.type;
      return wear(context, Object.fromEntries(pieces.map((id) => [typeOf(id), id])));
    },
    fashionChangeSet(context, fields) {
      const { player, row } = context;
      const index = whole(fields.index, 0, (row<number>('FashionBaseConfig', 'planCount') ?? 1) - 1);
      player.looks.plans[player.looks.plan] = player.fashion;
      player.fashion = { ...(player.looks.plans[index] ?? player.fashion) };
      player.looks.plan = index;
      return { fashion: player.fashion };
    },
    fashionPlanRename({ player }, fields) {
      const name = text(fields.name, 100).trim();
      if (!name || name.length > MOST_NAME || !isClean(name)) throw new Refusal('名字不可用');
      player.looks.names[player.looks.plan] = name;
      return {};
    },
  },
};
