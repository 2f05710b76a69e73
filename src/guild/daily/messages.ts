import type { RewardInfo } from '../../ui/popups/rewards/rewardList';

declare module '../../net/protocol/messages' {
  interface Requests {
    guildMilestones(fields: { points: readonly number[] }): { taken: number[]; rewardInfo: RewardInfo };
  }
  interface Pushes {
    /** What all members have done for the guild today, and the milestones whose rewards the player has. */
    guildPoints: { points: number; taken: number[] };
    /** 0: none. The end is in ms. */
    guildTempleBuff: { id: number; end: number };
  }
}
