import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { CommonUtils } from '../../core/util/CommonUtils';
import type { RankRewardRow } from '../people/RankRewardItem';
import type { RankShowItem, RankShowType } from '../people/RankShowItem';
import type { RankItemData } from '../popups/cells/RankItem';
import type { Stack } from '../rows';

/** A player in a ranking, in the server's format. */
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
  /** Only in cross-server rankings. */
  serverId?: number;
}

/** Score column of a row: numbers are abbreviated, texts shown unchanged, and undefined leaves it empty. */
export type Score = number | string | undefined;

export const shortScore = (score: Score): string =>
  typeof score === 'number' ? CommonUtils.overLength(score) : (score ?? '');

export interface ScoreRow {
  rankItemData: RankItemData;
  score?: Score;
  /** Item whose icon is shown next to the score. */
  icon?: number;
}

export interface RankLook<Entry> {
  /** Returns the score. Called for each entry and for the whole reply, which contains the player's own score. */
  scoreOf?(entry: Partial<Entry>): Score;
  /** The item that the score is counted in. */
  icon?: number;
  /** Maximum number of rows. */
  most?: number;
  /** Highlights the player's own row in the list. */
  marksOwn?: boolean;
  /** Returns the rank of an entry, or of the player in the whole reply, if several can share a rank. */
  placeOf?(entry: Partial<Entry>): number;
  /** Shows all ranks as medals. There are pictures for the ranks of a tournament only. */
  hasMedals?: boolean;
  /** For podiums of guilds, camps and the like: kind of the places, and a function that fills the place with this index (from 0). */
  podium?: { type: RankShowType; fill(place: RankShowItem, index: number): void };
}

/** `rankType` for medals on all ranks. */
export const MEDALS = 1;
const ownId = (): string | undefined => GameModules.ActorModel?.actorID;
export const isOwn = ({ dbid }: { dbid: string }): boolean => !!dbid && dbid === ownId();

/** The player's current data, which may be newer than the ranking. */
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

/** The first three players for the podium, if the ranking contains their appearance. */
export function podiumOf<Entry extends RankEntry>(ranklist: readonly Entry[]): Entry[] {
  const best = ranklist.slice(0, 3);
  return best.some((player) => 'fashionMap' in player) ? best : [];
}

/** Creates rows from entries that are already sorted. */
export function rankRows<Entry extends RankEntry>(
  entries: readonly Entry[],
  {
    scoreOf = ({ score }) => score,
    icon,
    most = entries.length,
    marksOwn = false,
    placeOf,
    hasMedals,
  }: RankLook<Entry> = {},
): ScoreRow[] {
  return entries.slice(0, most).map((entry, i) => ({
    rankItemData: {
      ...(isOwn(entry) ? own() : other(entry)),
      rank: placeOf ? placeOf(entry) : i + 1,
      rankType: hasMedals ? MEDALS : 0,
      isSelf: marksOwn && isOwn(entry),
      serverId: entry.serverId ?? 0,
    },
    score: scoreOf(entry),
    icon,
  }));
}

/** The player's own row below the list. Rank 0 is shown as "not ranked". */
export const ownRow = (rank = 0, score?: Score, icon?: number, rankType = 0): ScoreRow => ({
  rankItemData: { ...own(), rank, rankType, isSelf: true },
  score,
  icon,
});

interface RewardRow {
  rankMin: number;
  rankMax?: number;
  rewards: Stack[];
  /** Text shown instead of the rank numbers. */
  rankShow?: string;
}

/** Rows with the rewards of a ranking, from its table. */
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
