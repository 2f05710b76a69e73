import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { Blessing } from './messages';

/** Kinds of help. */
export enum Help {
  /** The next level of the treasure box. */
  Box = 1,
  LandBuilding = 2,
  /** Driving a robber off a plot. */
  Robber = 3,
  HomeBuilding = 4,
}

/** Data of a help request. `list` contains the ids of helpers. */
export interface Assist {
  type: Help;
  /** Completed or obsolete. */
  finish?: boolean;
  name: string;
  avatar: number;
  avatarurl?: string;
  /** Level of the box at the time of the request, and that time in ms. Expires at the end of the day. */
  boxinfo?: { lv: number; time?: number; list: string[] };
  /** The building and its level at the time of the request. */
  plantBuildInfo?: { index: number; lv: number; list: string[] };
  /** The plot, and the robber on it. */
  fightInfo?: { index: number; playerId: string; list?: string[] };
}

export interface SupportTables {
  GuildConfig?: Rows<{ blessValueMax: number }>;
  GuildBaseConfig?: {
    /** Maximum number of helpers per request. */
    helperCount: number;
    /** Blessings per member and day. */
    blessCount: number;
    blessRewards: Stack[];
  };
  PlantBaseConfig?: { buildName?: number[] };
}

export const helpersOf = ({ boxinfo, plantBuildInfo, fightInfo }: Assist): readonly string[] =>
  (boxinfo ?? plantBuildInfo ?? fightInfo)?.list ?? [];

/** Index of the building or plot that needs help; 0 if there is only one. */
export const placeOf = ({ plantBuildInfo, fightInfo }: Assist): number =>
  plantBuildInfo?.index ?? fightInfo?.index ?? 0;

/** A robber needs only one successful helper. */
export const mostHelpers = ({ type }: Assist, { GuildBaseConfig }: SupportTables): number =>
  type === Help.Robber ? 1 : (GuildBaseConfig?.helperCount ?? 0);

export const isOpen = ({ finish, boxinfo }: Assist, isToday: (ms: number) => boolean): boolean =>
  !finish && !(boxinfo?.time && !isToday(boxinfo.time));

/** Whether a member can help: not with his own request, and only once. */
export const canHelp = (asker: string | undefined, assist: Assist, helper: string, tables: SupportTables): boolean =>
  asker !== helper && !helpersOf(assist).includes(helper) && helpersOf(assist).length < mostHelpers(assist, tables);

/** The part of its members' possible blessings that a guild needs at most. */
const MOST_NEEDED = 0.75;

/** Blessings needed per day, by the guild's level in the morning. A guild with few members needs fewer, so that it can always complete them. */
export const blessingsNeeded = (
  { GuildConfig, GuildBaseConfig }: SupportTables,
  { level, members = Number.POSITIVE_INFINITY }: Pick<Blessing, 'level' | 'members'>,
): number =>
  Math.min(
    GuildConfig?.[level]?.blessValueMax ?? Number.POSITIVE_INFINITY,
    Math.ceil(MOST_NEEDED * members * (GuildBaseConfig?.blessCount ?? 1)),
  );
