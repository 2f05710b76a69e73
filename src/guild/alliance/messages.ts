import type { GuildRecord } from '../../social/chat/messages';
import type { Fighter } from '../../ui/people/SettlementPlayerIcon';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import type { Identity } from './rules';

export interface GuildSummary {
  id: number;
  name: string;
  /** A place in the list of flags. */
  icon: number;
  level: number;
  playercount: number;
  totalPower: number;
  serverId: number;
  serverName: string;
}

export interface GuildSettings {
  /** Whoever applies is in at once. */
  auto: 0 | 1;
  needLevel: number;
}

/** The player's guild. */
export interface GuildInfo extends GuildSettings {
  summary: GuildSummary;
  notice: string;
  /** Towards the next level. */
  exp: number;
  blessRewards?: Stack[];
}

/** What a guild keeps of the player himself, also while he has none. */
export interface OwnGuildData {
  /** When he left one last, in ms; 0: never. */
  leaveTime: number;
  /** Donations of today. */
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
  /** In ms; 0 while he is there. */
  logouttime: number;
}

export interface Member extends Applicant {
  identity: Identity;
  /** This week's donations. */
  weekdonate: number;
  /** How some of those look who are there. */
  look?: Fighter;
}

/** A guild as those see it who look for one. */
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
  /** 0: none. */
  rank: number;
}

/** What comes with the player's record. */
export interface GuildRecordPart {
  own: OwnGuildData;
  guild?: GuildInfo;
  /** Guilds that have not answered yet. */
  applied: number[];
}

/** How somebody shows his guild to others. */
export type SharedGuild = Pick<GuildSummary, 'id' | 'name'>;

/** Why somebody cannot apply. */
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
    /** 1 lets somebody in. A refusal names its reason in `error`. */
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
