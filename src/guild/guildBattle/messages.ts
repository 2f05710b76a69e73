import type { Fighter } from '../../ui/people/SettlementPlayerIcon';
import type { GuildSummary } from '../alliance/messages';
import type { Phase } from './rules';

/** Somebody who defends his guild. */
export interface BattlePlayer {
  /** That of a player has 24 characters, any other is a robot's. */
  dbid: string;
  /** His place in the line-up, the strongest first. */
  rank: number;
  name: string;
  /** Stars that were taken from him. */
  star: number;
  power: number;
  level: number;
  avatar: number;
  avatarUrl?: string;
  show?: Fighter;
  /** Attacks that failed against him. The client counts them. */
  protectCount?: number;
}

export interface BattleGuild {
  summary: Pick<GuildSummary, 'id' | 'name' | 'icon' | 'serverName'>;
  /** Of the season. */
  score: number;
  /** Stars that its members have taken. */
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
  /** In ms. */
  time: number;
  /** Of a fight that can be shown to others. */
  recordId?: string;
}

/** The battle as the server tells it. */
export interface BattleState {
  status: Phase;
  /** In ms. */
  endTime: number;
  seasonEndTime: number;
  /** Attacks that the player has made. */
  atkCount: number;
  /** For which guild he fights; 0 when he joined too late. */
  battleGuildId: number;
  myGuild?: BattleGuild;
  enemyGuild?: BattleGuild;
  loglist?: AttackLog[];
  /** The best guilds of the season. */
  curBattleRank?: BattleGuild[];
}

/** A guild in a battle that is over. */
export interface PastGuild {
  name: string;
  icon: number;
  serverName: string;
  star: number;
  /** After the battle. */
  score: number;
  changeScore: number;
}

export interface PastBattle {
  self: PastGuild;
  /** Nobody was left to fight against. */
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
  /** 0: none. */
  myRank: number;
  myScore: number;
}

declare module '../../net/protocol/messages' {
  interface Requests {
    /** How somebody looks now. */
    appearance(fields: { dbid: string; serverId: number }): { show?: Fighter };
    /** The oldest first. */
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
