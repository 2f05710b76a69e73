import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** What members help each other with. */
export enum Help {
  /** The next level of the treasure box. */
  Box = 1,
  LandBuilding = 2,
  /** He is driven off a piece of land. */
  Robber = 3,
  HomeBuilding = 4,
}

/** What somebody asks his guild for. `list` names those who have helped. */
export interface Assist {
  type: Help;
  /** It is done, or has become void. */
  finish?: boolean;
  name: string;
  avatar: number;
  avatarurl?: string;
  /** The level that the box had, and when that was, in ms. Such a request ends with the day. */
  boxinfo?: { lv: number; time?: number; list: string[] };
  /** The building, and the level that it had. */
  plantBuildInfo?: { index: number; lv: number; list: string[] };
  /** The piece of land, and the robber on it. */
  fightInfo?: { index: number; playerId: string; list?: string[] };
}

export interface SupportTables {
  GuildConfig?: Rows<{ blessValueMax: number }>;
  GuildBaseConfig?: {
    /** So many members can help with one thing. */
    helperCount: number;
    /** Blessings of each member on a day. */
    blessCount: number;
    blessRewards: Stack[];
  };
  PlantBaseConfig?: { buildName?: number[] };
}

export const helpersOf = ({ boxinfo, plantBuildInfo, fightInfo }: Assist): readonly string[] =>
  (boxinfo ?? plantBuildInfo ?? fightInfo)?.list ?? [];

/** Which of the asker's buildings or pieces of land it is about; 0 where there is only one thing. */
export const placeOf = ({ plantBuildInfo, fightInfo }: Assist): number =>
  plantBuildInfo?.index ?? fightInfo?.index ?? 0;

/** A robber needs to be beaten only once. */
export const mostHelpers = ({ type }: Assist, { GuildBaseConfig }: SupportTables): number =>
  type === Help.Robber ? 1 : (GuildBaseConfig?.helperCount ?? 0);

export const isOpen = ({ finish, boxinfo }: Assist, isToday: (ms: number) => boolean): boolean =>
  !finish && !(boxinfo?.time && !isToday(boxinfo.time));

/** Nobody helps himself, or twice. */
export const canHelp = (asker: string | undefined, assist: Assist, helper: string, tables: SupportTables): boolean =>
  asker !== helper && !helpersOf(assist).includes(helper) && helpersOf(assist).length < mostHelpers(assist, tables);

/** What a guild must gather on a day, by the level that it had in the morning. */
export const blessingsNeeded = ({ GuildConfig }: SupportTables, level: number): number =>
  GuildConfig?.[level]?.blessValueMax ?? Number.POSITIVE_INFINITY;
