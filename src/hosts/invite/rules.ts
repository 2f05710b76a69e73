import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

export interface InviteBase {
  /** The minimum time in seconds that the host's window must be open for the invitation to count. */
  inviteDuration: number;
  /** The number of invitations that count per day. */
  maxDayShare: number;
  dayShare: Stack[];
  /** An additional reward for the first friend. */
  firstInvite: Stack[];
  /** The share of the friends' spending that the player gets, in 1/10000, and the maximum of unclaimed jade for each friend. */
  rebateRate: number;
  maxWelfare: number;
}

/** The reward for a total number of invitations. */
export interface ShareStep {
  id: number;
  count: number;
  reward: Stack[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'hosts/invite': {
      InviteBaseConfig: InviteBase;
      /** By the number of the friend. */
      InviteRewardConfig: Rows<{ id: number; reward: Stack[] }>;
      InviteRewardTotalConfig: Rows<ShareStep>;
    };
  }
}

const JADE_A_YUAN = 10;
const WHOLE = 10_000;

/** The jade that the player gets for a friend's spending in yuan. */
export const rebateFor = (yuan: number, rate: number): number => Math.floor(((yuan * rate) / WHOLE) * JADE_A_YUAN);

/** The spending in yuan at which the maximum of unclaimed jade is reached. */
export const mostSpent = ({ rebateRate, maxWelfare }: InviteBase): number =>
  Math.floor((maxWelfare * WHOLE) / JADE_A_YUAN / rebateRate);
