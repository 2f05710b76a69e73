import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

// What client and local server both go by.

/** What somebody is in his guild. A lower number ranks higher. */
export enum Identity {
  Leader = 0,
  Deputy = 1,
  Member = 2,
  /** Of another guild, or of none. */
  None = 3,
}

export enum Right {
  Applications = 1,
  Dismiss = 2,
  Rename = 3,
  Notice = 4,
  Flag = 5,
  Leave = 6,
  Deputies = 7,
  Leadership = 8,
}

/** What each may do. */
export const LimitsOfAuthority: Readonly<Record<Identity, readonly Right[]>> = {
  [Identity.Leader]: [1, 2, 3, 4, 5, 6, 7, 8],
  [Identity.Deputy]: [Right.Applications, Right.Dismiss, Right.Notice, Right.Flag, Right.Leave],
  [Identity.Member]: [Right.Leave],
  [Identity.None]: [],
};

/** The text of each right in a menu. */
export const AbilityName: Readonly<Partial<Record<Right, number>>> = {
  [Right.Applications]: 30030721,
  [Right.Dismiss]: 30030720,
  [Right.Rename]: 30030747,
  [Right.Notice]: 30030735,
  [Right.Flag]: 30030742,
  [Right.Leave]: 30030722,
  [Right.Deputies]: 30030718,
};

export const ApplyLimit = {
  人员申请: Right.Applications,
  踢出仙盟: Right.Dismiss,
  修改名字: Right.Rename,
  修改公告: Right.Notice,
  修改旗帜: Right.Flag,
  退出联盟: Right.Leave,
  '设为/卸任副盟主': Right.Deputies,
  转让盟主: Right.Leadership,
} as const;

/** What a right is called where somebody lacks it. */
export const rightName = (right: Right): string =>
  Object.entries(ApplyLimit).find(([, one]) => one === right)?.[0] ?? '';

/** From which level on a guild takes people; 0 is everybody. */
export const ApplyForLv = [0, 10, 20, 30, 40, 50, 60, 70, 80, 90, 100, 150, 200, 300] as const;

export const MOST_DEPUTIES = 2;
export const MOST_NAME = 6;
export const MOST_NOTICE = 50;

export interface Ranked {
  playerid: string;
  identity: Identity;
}

export const hasRight = (identity: Identity, right: Right): boolean => LimitsOfAuthority[identity].includes(right);

export const deputiesFull = (members: readonly Ranked[]): boolean =>
  members.filter(({ identity }) => identity === Identity.Deputy).length >= MOST_DEPUTIES;

/** Somebody takes over; whoever led becomes a member. */
export function passLeadership(members: readonly Ranked[], playerid: string): void {
  for (const one of members) {
    if (one.playerid === playerid) one.identity = Identity.Leader;
    else if (one.identity === Identity.Leader) one.identity = Identity.Member;
  }
}

/** So many ms after he has left a guild somebody can apply again. */
export const waitEnd = (leaveTime: number, { GuildBaseConfig }: GuildTables): number =>
  leaveTime ? leaveTime + 1000 * (GuildBaseConfig?.quitCd ?? 0) : 0;

export const capacity = ({ GuildConfig }: GuildTables, level: number): number => GuildConfig?.[level]?.menberNum ?? 0;

/** Whether a text says the number of a guild, or a part of its name. */
export const isCalled = ({ id, name }: { id: number; name: string }, text: string): boolean =>
  /^\d+$/.test(text) && Number(text) === id ? true : name.includes(text);

/** What a guild is at each level. */
export interface GuildLevelRow {
  menberNum: number;
  /** For the next level; 0 at the last. */
  exp: number;
}

export interface DonateRow {
  rewards: Stack[];
  costs: Stack[];
  /** What the guild gets, and what the list of members counts. */
  exp: number;
}

export interface GuildTables {
  GuildConfig?: Rows<GuildLevelRow>;
  GuildBaseConfig?: {
    guildIcon: string[];
    createCost?: Stack;
    changeNameCost?: Stack;
    /** In seconds. */
    quitCd: number;
    /** Donations a day. */
    guildDonate: number;
    /** What every member gets when the guild is blessed. */
    blessRewards?: Stack[];
  };
  GuildDonateConfig?: Rows<DonateRow>;
}
