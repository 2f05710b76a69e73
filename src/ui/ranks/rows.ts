import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { CommonUtils } from '../../core/util/CommonUtils';
import type { RankRewardRow } from '../people/RankRewardItem';
import type { RankShowItem, RankShowType } from '../people/RankShowItem';
import type { RankItemData } from '../popups/cells/RankItem';
import type { Stack } from '../rows';

/** Somebody in a ranking, as the server tells. */
export interface RankEntry {
  dbid: string;
  name: string;
  level?: number;
  avatar?: number;
  avatarUrl?: string;
  avatarFrame?: number;
  title?: number;
  kungfuId?: number;
  power?: number;
  score?: number;
  /** Of players from several servers. */
  serverId?: number;
}

/** What a row has beside the player: a number is shortened, a text stands as it is, and nothing leaves the place empty. */
export type Score = number | string | undefined;

export const shortScore = (score: Score): string =>
  typeof score === 'number' ? CommonUtils.overLength(score) : (score ?? '');

export interface ScoreRow {
  rankItemData: RankItemData;
  score?: Score;
  /** The item that the score is counted in. */
  icon?: number;
}

export interface RankLook<Entry> {
  /** What counts. It is asked for entries, and for the whole answer, which has the player's own. */
  scoreOf?(entry: Partial<Entry>): Score;
  /** The item that the score is counted in. */
  icon?: number;
  /** So many rows at most. */
  most?: number;
  /** The player's own row in the list is marked too. */
  marksOwn?: boolean;
  /** Several can share a place, which is shown as a medal then: the place of an entry, and of the player in the whole answer. */
  placeOf?(entry: Partial<Entry>): number;
  /** For a podium of guilds, camps and the like: what kind its places are, and who fills one of them, counted from 0. */
  podium?: { type: RankShowType; fill(place: RankShowItem, index: number): void };
}

/** The kind of places that have medals all the way down. */
export const MEDALS = 1;
const ownId = (): string | undefined => GameModules.ActorModel?.actorID;
export const isOwn = ({ dbid }: { dbid: string }): boolean => !!dbid && dbid === ownId();

/** The player as he is now, whatever the server knew when it made the ranking. */
const own = (): Omit<RankItemData, 'rank'> => ({
  playerIconData: GameModules.PlayerInfoModel?.getPlayerIconData(),
  name: GameModules.PlayerInfoModel?.playerInfo?.name || GameConst.NAMELESS,
  job: GameModules.RoleModel?.kungfuId,
  power: GameModules.RoleModel?.calAllPower() ?? 0,
});

const other = (entry: RankEntry): Omit<RankItemData, 'rank'> => ({
  playerIconData: {
    lv: entry.level,
    avatar: entry.avatar,
    avatarurl: entry.avatarUrl,
    playerId: entry.dbid,
    frame: entry.avatarFrame,
    title: entry.title,
  },
  name: entry.name,
  job: entry.kungfuId,
  power: entry.power ?? 0,
});

/** The rows of a ranking, from entries in its order. */
export function rankRows<Entry extends RankEntry>(
  entries: readonly Entry[],
  { scoreOf = ({ score }) => score, icon, most = entries.length, marksOwn = false, placeOf }: RankLook<Entry> = {},
): ScoreRow[] {
  return entries.slice(0, most).map((entry, i) => ({
    rankItemData: {
      ...(isOwn(entry) ? own() : other(entry)),
      ...(placeOf ? { rank: placeOf(entry), rankType: MEDALS } : { rank: i + 1 }),
      isSelf: marksOwn && isOwn(entry),
      serverId: entry.serverId ?? 0,
    },
    score: scoreOf(entry),
    icon,
  }));
}

/** The row that stays below the list. Without a rank it says so. */
export const ownRow = (rank = 0, score?: Score, icon?: number, rankType = 0): ScoreRow => ({
  rankItemData: { ...own(), rank, rankType, isSelf: true },
  score,
  icon,
});

interface RewardRow {
  rankMin: number;
  rankMax?: number;
  rewards: Stack[];
  /** How the places are called, instead of their numbers. */
  rankShow?: string;
}

/** What the places of a ranking bring, from its table. */
export function rewardRows(
  table: Record<number, RewardRow | undefined> | undefined,
  { upTo = Number.POSITIVE_INFINITY, rankType }: { upTo?: number; rankType?: number } = {},
): RankRewardRow[] {
  const rows = Object.values(table ?? {}).filter((row): row is RewardRow => !!row && row.rankMin <= upTo);
  return rows.map(({ rankMin, rankMax, rewards, rankShow }) => ({
    from: rankMin,
    to: rankMax === rankMin ? undefined : rankMax,
    text: rankShow,
    rewardList: rewards,
    rankType,
  }));
}
