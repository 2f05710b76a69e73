import type { RewardInfo } from '../../ui/popups/rewards/rewardList';

declare module '../../net/protocol/messages' {
  interface Requests {
    /** He goes on with the server on which he was. */
    returnStay(fields: { id: number }): object;
    /** He begins on another server: the next login leads there. */
    returnMove(fields: { id: number }): { serverId: number };
    /** What waits for him there. */
    returnWelcome(fields: object): { rewardInfo: RewardInfo };
  }
}
