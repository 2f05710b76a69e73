import type { RewardInfo } from '../../ui/popups/rewards/rewardList';

declare module '../../net/protocol/messages' {
  interface Requests {
    guildMilestones(fields: { points: readonly number[] }): { taken: number[]; rewardInfo: RewardInfo };
  }
  interface Pushes {
    /** Today's points of all members, and the milestones that the player has claimed. */
    guildPoints: { points: number; taken: number[] };
    /** 0: none. The end is in ms. */
    guildTempleBuff: { id: number; end: number };
  }
}
