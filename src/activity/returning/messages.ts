import type { RewardInfo } from '../../ui/popups/rewards/rewardList';

declare module '../../net/protocol/messages' {
  interface Requests {
    /** The player continues on the current server. */
    returnStay(fields: { id: number }): object;
    /** The player starts on another server, which the next login selects. */
    returnMove(fields: { id: number }): { serverId: number };
    /** Claims the gift on the new server. */
    returnWelcome(fields: object): { rewardInfo: RewardInfo };
  }
}
