import type { Speaker } from '../../social/chat/messages';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Assist, Help } from './rules';

/** The blessing of a day: what the guild has gathered, and what the player has done for it. */
export interface Blessing {
  /** The level that says how much is needed. */
  level: number;
  value: number;
  /** The player's own. */
  count: number;
  /** Who has blessed. */
  list: string[];
  /** The player has his rewards. */
  claimed: boolean;
}

/** Somebody wants a piece of a building, and gives one of his own for it. */
export interface Exchange {
  uid: number;
  itemId: number;
  exchanges: number[];
  summary: Speaker;
}

/** A member has fought for the player, or he for a member, against a robber. */
export interface LandFight {
  isWon: boolean;
  robber: { avatar: number; avatarUrl?: string; avatarFrame?: number; name: string };
}

declare module '../../social/chat/messages' {
  interface GuildRecord {
    kungfuId?: number;
    /** Somebody asks for help. */
    assistData?: Assist;
  }
}

declare module '../../net/protocol/messages' {
  interface Requests {
    /** 0: he has helped. Anything else: it is too late. */
    guildAssist(fields: { playerId: string; type: Help; index: number }): { result: 0 | 1 };
    /** Helps with all that the player can help with. */
    guildAssistAll(fields: object): { count: number };
    guildBless(fields: object): object;
    guildBlessReward(fields: object): { rewardInfo: RewardInfo };
    guildExchange(fields: { uid: number; itemId: number; chooseId: number }): { rewardInfo: RewardInfo };
    guildExchangeCancel(fields: object): object;
  }
  interface Pushes {
    guildAssistChange: { playerId: string; assist: Assist };
    guildBlessing: Blessing;
    guildExchanges: { exchanges: Exchange[] };
    guildExchangeNew: { exchange: Exchange };
    guildExchangeGone: { uid: number };
    guildLandFight: LandFight;
  }
}
