import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

// Rules shared by the client and the local server.

/** Rank in the guild. Lower numbers rank higher. */
export enum Identity {
  Leader = 0,
  Deputy = 1,
  Member = 2,
  /** Member of another guild, or of none. */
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

/** Permissions by rank. */
export const LimitsOfAuthority: Readonly<Record<Identity, readonly Right[]>> = {
  [Identity.Leader]: [1, 2, 3, 4, 5, 6, 7, 8],
  [Identity.Deputy]: [Right.Applications, Right.Dismiss, Right.Notice, Right.Flag, Right.Leave],
  [Identity.Member]: [Right.Leave],
  [Identity.None]: [],
};

/** The text of each right in a menu. */
export const AbilityName: Readonly<Partial<Record<Right, number>>> = {
  [Right.Applications]: 30030721, // 审核申请
  [Right.Dismiss]: 30030720, // 请离仙盟
  [Right.Rename]: 30030747, // 修改名字
  [Right.Notice]: 30030735, // 修改公告
  [Right.Flag]: 30030742, // 修改旗帜
  [Right.Leave]: 30030722, // 退出仙盟
  [Right.Deputies]: 30030718, // 设为副盟主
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

/** Name of a permission, for the message about a missing one. */
export const rightName = (right: Right): string =>
  Object.entries(ApplyLimit).find(([, one]) => one === right)?.[0] ?? '';

/** Selectable minimum levels for joining; 0 for everyone. */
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

/** Transfers the leadership. The former leader becomes a normal member. */
export function passLeadership(members: readonly Ranked[], playerid: string): void {
  for (const one of members) {
    if (one.playerid === playerid) one.identity = Identity.Leader;
    else if (one.identity === Identity.Leader) one.identity = Identity.Member;
  }
}

/** Time in ms from which a player can apply again after leaving a guild. */
export const waitEnd = (leaveTime: number, { GuildBaseConfig }: GuildTables): number =>
  leaveTime ? leaveTime + 1000 * (GuildBaseConfig?.quitCd ?? 0) : 0;

export const capacity = ({ GuildConfig }: GuildTables, level: number): number => GuildConfig?.[level]?.menberNum ?? 0;

/** Whether a search text matches a guild's id or a part of its name. */
export const isCalled = ({ id, name }: { id: number; name: string }, text: string): boolean =>
  /^\d+$/.test(text) && Number(text) === id ? true : name.includes(text);

/** Properties of a guild level. */
export interface GuildLevelRow {
  menberNum: number;
  /** Experience for the next level; 0 at the last one. */
  exp: number;
}

export interface DonateRow {
  rewards: Stack[];
  costs: Stack[];
  /** Experience for the guild, which also counts as the member's contribution; hidden if 0. */
  exp: number;
}

export interface GuildTables {
  GuildConfig?: Rows<GuildLevelRow>;
  GuildBaseConfig?: {
    guildIcon: string[];
    createCost?: Stack;
    changeNameCost?: Stack;
    /** Waiting time in seconds after leaving a guild. */
    quitCd: number;
    /** Maximum donations per day. */
    guildDonate: number;
    /** Reward for all members when the blessing is complete. */
    blessRewards?: Stack[];
  };
  GuildDonateConfig?: Rows<DonateRow>;
}
