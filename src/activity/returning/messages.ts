import type { RewardInfo } from '../../ui/popups/rewards/rewardList';

declare module '../../net/protocol/messages' {
  interface Requests {
    /** The player continues on the current server. */
    returnStay(fields: { id: number }): object;
    /** The player starts on another server. The next login selects it, and it comes first on page −1 of the server list. */
    returnMove(fields: { id: number }): { serverId: number };
    /** Claims the gift on the new server. */
    returnWelcome(fields: object): { rewardInfo: RewardInfo };
  }
}
