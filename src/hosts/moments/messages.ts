import type { RewardInfo } from '../../ui/popups/rewards/rewardList';

/** What the player does in the circle, by the host's number for it → how often today. */
export type Deeds = Record<number, number>;

declare module '../../net/protocol/messages' {
  interface Requests {
    /** What the host has enciphered for the game's server. */
    circleData(fields: { encryptedData: string; iv: string }): {
      data: { dataList: { dataType: { type: number }; value: number }[] };
    };
    /** The same from a host that tells it openly. */
    circleDeeds(fields: { deeds: Deeds }): object;
    circleFirstReward(fields: object): { rewardInfo: RewardInfo };
    circleSignReward(fields: object): { rewardInfo: RewardInfo };
  }
}
