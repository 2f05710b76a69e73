import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import type { PlayerDetail } from '../others/detail';
import type { PlayerInfo } from './PlayerInfoModel';

export interface LevelNews {
  level: number;
  exp: number;
  /** Only if the GM console has made the character older. */
  createTime?: number;
}

/** A new day: server time, and the counters of the new day by system. */
export interface DayNews {
  serverRunDay: number;
  timeMS: number;
  /** Used items, purchases by shop id, and watched adverts. */
  useRecords: Stack[];
  records: Record<number, number>;
  adRecords: Record<number, number>;
  summonFreeCount: number;
  swordCount: number;
  cleanOutTime: number;
  adFreeCounter: number;
  dayCount: number;
  exchangeTimes: number;
  /** Points whose daily reward was claimed. */
  dailyRewardRecords: number[];
}

declare module '../../net/protocol/messages' {
  interface Requests {
    /** A reply without an id means that the player was not found. */
    playerDetail(fields: { playerId: string }): PlayerDetail;
    playerDetailCross(fields: { playerId: string; serverId: number }): PlayerDetail;
    /** Claims a one-time reward. */
    itemReward(fields: { id: number }): { rewardInfo: RewardInfo };
    commentGift(fields: object): { rewardInfo: RewardInfo };
    socialReward(fields: { type: number }): { rewardInfo: RewardInfo };
    /** Sets the player's name from the host. 1: refused. */
    hostName(fields: { name: string }): { result: 1 } | { result: 0; name: string };
  }
  interface Pushes {
    playerInfo: PlayerInfo;
    playerLevel: LevelNews;
    playerDay: DayNews;
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    PLAYER_RENAME: [name: string];
  }
}
