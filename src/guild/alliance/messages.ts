import type { GuildRecord } from '../../social/chat/messages';
import type { Fighter } from '../../ui/people/SettlementPlayerIcon';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import type { Identity } from './rules';

export interface GuildSummary {
  id: number;
  name: string;
  /** Index in the list of flags. */
  icon: number;
  level: number;
  playercount: number;
  /** If it is 0 for the player's own guild, the client adds up the power of the members. */
  totalPower: number;
  serverId: number;
  serverName: string;
}

/** Conditions for joining the guild. Officers can change them. */
export interface GuildSettings {
  /** 1 accepts applicants automatically. */
  auto: 0 | 1;
  needLevel: number;
}

/** The player's guild. */
export interface GuildInfo {
  summary: GuildSummary;
  notice: string;
  /** Experience towards the next level. */
  exp: number;
  blessRewards?: Stack[];
}

/** The player's own guild data, which exists even without a guild. */
export interface OwnGuildData {
  /** Time of leaving the last guild in ms; 0 if he never left one. */
  leaveTime: number;
  /** Donations today. */
  donateCount: number;
  bossAssist: number;
}

export interface Applicant {
  playerid: string;
  playername: string;
  kungfuId: number;
  level: number;
  avatar: number;
  avatarurl?: string;
  avatarFrame?: number;
  power: number;
  /** Time of the last logout in ms; 0 if online. */
  logouttime: number;
}

export interface Member extends Applicant {
  identity: Identity;
  /** Donated amount this week. */
  weekdonate: number;
  /** Appearance, only for some of the online members. */
  look?: Fighter;
}

/** A guild in the list for players without one. */
export interface GuildEntry {
  id: number;
  name: string;
  icon: number;
  level: number;
  playercount: number;
  needLevel: number;
  totalPower: number;
}

export interface GuildDetail {
  summary: GuildSummary;
  notice: string;
  members: Member[];
}

export interface GuildRanking {
  ranklist: Pick<GuildEntry, 'id' | 'name' | 'icon' | 'level' | 'totalPower'>[];
  /** Rank; 0 for none. */
  rank: number;
}

/** Guild data in the player's record at login. */
export interface GuildRecordPart {
  own: OwnGuildData;
  guild?: GuildInfo;
  /** Ids of guilds with a pending application. */
  applied: number[];
}

/** A guild shared in the chat. */
export type SharedGuild = Pick<GuildSummary, 'id' | 'name'>;

/** Reasons why an application is refused. */
export enum Refused {
  HasGuild = 1,
  TooSoon = 2,
  Level = 3,
  Full = 4,
  Gone = 5,
}

declare module '../../net/protocol/messages' {
  interface Requests {
    guildMembers(fields: object): { members: Member[] };
    guildApplicants(fields: object): { applicants: Applicant[] };
    guildList(fields: object): { guilds: GuildEntry[]; applied: number[] };
    guildDetail(fields: { id: number }): GuildDetail;
    guildRank(fields: object): GuildRanking;
    guildApply(fields: { id: number }): { result: 0 | Refused };
    guildCreate(fields: { name: string }): object;
    guildRename(fields: { name: string }): { name: string };
    guildNotice(fields: { notice: string }): { notice: string };
    guildFlag(fields: { icon: number }): { icon: number };
    guildAuto(fields: { auto: 0 | 1 }): GuildSettings;
    guildNeedLevel(fields: { level: number }): GuildSettings;
    /** `approve` 1 accepts the applicant. `error` contains the reason of a refusal. */
    guildHandleApply(fields: { playerid: string; approve: 0 | 1 }): {
      result: 0 | 1;
      error?: number;
      playerid: string;
    };
    guildKick(fields: { playerid: string }): object;
    guildSetIdentity(fields: { playerid: string; identity: Identity }): object;
    guildLeave(fields: object): object;
    guildDonate(fields: object): { own: OwnGuildData; rewardInfo: RewardInfo };
  }
  interface Pushes {
    guild: GuildInfo;
    guildApplicant: Applicant;
    guildLeft: { playerid: string; leaveTime: number };
    guildLeader: { playerid: string };
    guildOwn: OwnGuildData;
    guildExp: { level: number; exp: number };
    guildRecords: { records: GuildRecord[] };
    guildRecord: { record: GuildRecord };
    guildIdentity: { playerid: string; identity: Identity };
    guildDonated: { playerid: string; weekdonate: number };
    guildNoticeChange: { notice: string };
    guildSettings: GuildSettings;
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    GUILD_CHECK_MORE: [button: import('../../engine').Button, member: Member];
  }
}
