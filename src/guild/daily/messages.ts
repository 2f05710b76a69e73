import type { RewardInfo } from '../../ui/popups/rewards/rewardList';

declare module '../../net/protocol/messages' {
  interface Requests {
    guildMilestones(fields: { points: readonly number[] }): { taken: number[]; rewardInfo: RewardInfo };
  }
  interface Pushes {
    /** The guild's activity points of today, and the thresholds whose reward the player has claimed. */
    guildPoints: { points: number; taken: number[] };
    /** `id` is 0 if there is no buff. `end` is in ms. */
    guildTempleBuff: { id: number; end: number };
  }
}
