import type { RewardInfo } from '../../ui/popups/rewards/rewardList';

declare module '../../net/protocol/messages' {
  interface Requests {
    guildMilestones(fields: { points: readonly number[] }): { taken: number[]; rewardInfo: RewardInfo };
  }
  interface Pushes {
    /** `id` is 0 if there is none. The end is in ms. */
    guildPoints: { points: number; taken: number[] };
    /** 0: none. The end is in ms. */
    guildTempleBuff: { id: number; end: number };
  }
}
