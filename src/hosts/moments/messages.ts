import type { RewardInfo } from '../../ui/popups/rewards/rewardList';

/** The player's activity in the community today: the host's number for the kind of activity → count. */
export type Deeds = Record<number, number>;

declare module '../../net/protocol/messages' {
  interface Requests {
    /** Sends encrypted data of the host to the game server, which decrypts it. */
    circleData(fields: { encryptedData: string; iv: string }): {
      data: { dataList: { dataType: { type: number }; value: number }[] };
    };
    /** The same data from a host that does not encrypt it. */
    circleDeeds(fields: { deeds: Deeds }): object;
    circleFirstReward(fields: object): { rewardInfo: RewardInfo };
    circleSignReward(fields: object): { rewardInfo: RewardInfo };
  }
}
