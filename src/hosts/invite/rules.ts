import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

export interface InviteBase {
  /** So many seconds the player stays at the host's window when he really invites. */
  inviteDuration: number;
  /** So many invitations count in a day. */
  maxDayShare: number;
  dayShare: Stack[];
  /** For the first friend, beside what he brings as every friend does. */
  firstInvite: Stack[];
  /** What comes back of what friends spend, in ten-thousandths, and the most jade that waits from one of them. */
  rebateRate: number;
  maxWelfare: number;
}

/** What so many invitations bring. */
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

/** The jade that comes back when a friend has spent so many yuan. */
export const rebateFor = (yuan: number, rate: number): number => Math.floor(((yuan * rate) / WHOLE) * JADE_A_YUAN);

/** What a friend can have spent at most before nothing more is added. */
export const mostSpent = ({ rebateRate, maxWelfare }: InviteBase): number =>
  Math.floor((maxWelfare * WHOLE) / JADE_A_YUAN / rebateRate);
