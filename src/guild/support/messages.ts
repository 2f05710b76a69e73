import type { Speaker } from '../../social/chat/messages';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Assist, Help } from './rules';

/** The blessing of a day: the guild's progress and the player's contribution. */
export interface Blessing {
  /** Determines the required amount, together with `members`. */
  level: number;
  /** The members who count for the required amount. */
  members?: number;
  value: number;
  /** The player's own blessings. */
  count: number;
  /** Ids of the members who have blessed. */
  list: string[];
  /** The player has claimed his reward. */
  claimed: boolean;
}

/** An exchange offer: a member wants a piece of a building and gives one of his own. */
export interface Exchange {
  uid: number;
  itemId: number;
  exchanges: number[];
  summary: Speaker;
}

/** Result of a fight against a robber, by the player for a member or the other way round. */
export interface LandFight {
  isWon: boolean;
  robber: { avatar: number; avatarUrl?: string; avatarFrame?: number; name: string };
}

declare module '../../social/chat/messages' {
  interface GuildRecord {
    kungfuId?: number;
    /** Set for help requests. */
    assistData?: Assist;
  }
}

declare module '../../net/protocol/messages' {
  interface Requests {
    /** 0: helped. Other values: too late. */
    guildAssist(fields: { playerId: string; type: Help; index: number }): { result: 0 | 1 };
    /** Helps with all possible requests. */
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
