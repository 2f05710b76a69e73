import type { Fighter } from '../../ui/people/SettlementPlayerIcon';
import type { GuildSummary } from '../alliance/messages';
import type { Phase } from './rules';

/** A defender of a guild. */
export interface BattlePlayer {
  /** Player ids have 24 characters; others belong to robots. */
  dbid: string;
  /** Position in the line-up, strongest first. */
  rank: number;
  name: string;
  /** Stars lost. */
  star: number;
  power: number;
  level: number;
  avatar: number;
  avatarUrl?: string;
  show?: Fighter;
  /** Number of successful defences. Counted by the client. */
  protectCount?: number;
}

export interface BattleGuild {
  summary: Pick<GuildSummary, 'id' | 'name' | 'icon' | 'serverName'>;
  /** Score in the season. */
  score: number;
  /** Stars taken by its members. */
  star: number;
  playerList: BattlePlayer[];
}

export interface LogPerson {
  dbid: string;
  guildId: number;
  name: string;
}

export interface AttackLog {
  atkPlayerInfo: LogPerson;
  defPlayerInfo: LogPerson;
  isWin: boolean;
  addStar: number;
  /** Time in ms. */
  time: number;
  /** Only for fights that can be shared. */
  recordId?: string;
}

/** The battle as the server tells it. */
export interface BattleState {
  status: Phase;
  /** In ms. */
  endTime: number;
  seasonEndTime: number;
  /** Number of attacks by the player. */
  atkCount: number;
  /** Guild for which the player fights; 0 if he joined too late. */
  battleGuildId: number;
  myGuild?: BattleGuild;
  enemyGuild?: BattleGuild;
  loglist: AttackLog[];
  /** The best guilds of the season. */
  curBattleRank: BattleGuild[];
}

/** A guild in a past battle. */
export interface PastGuild {
  name: string;
  icon: number;
  serverName: string;
  star: number;
  /** Score after the battle. */
  score: number;
  changeScore: number;
}

export interface PastBattle {
  self: PastGuild;
  /** Missing if there was no opponent. */
  other?: PastGuild;
}

export interface RankedGuild {
  rank: number;
  icon: number;
  name: string;
  score: number;
  guildId: number;
}

export interface SeasonRanking {
  dataList: RankedGuild[];
  /** 0 for none. */
  myRank: number;
  myScore: number;
}

declare module '../../battle/fight/courses' {
  interface FightReply {
    /** Number of stars gained. */
    star?: number;
  }
}

declare module '../../net/protocol/messages' {
  interface Requests {
    /** Requests a player's current appearance. */
    appearance(fields: { dbid: string; serverId: number }): { show?: Fighter };
    /** Past battles, oldest first. */
    guildBattleRecord(fields: object): { records: PastBattle[] };
    guildBattleRank(fields: object): SeasonRanking;
  }
  interface Pushes {
    guildBattle: BattleState;
    guildBattleLog: { data: AttackLog };
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    GUILD_BATTLE_PLAYER_UPDATE: [player: BattlePlayer];
  }
}
