import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

declare module '../../core/config/rows' {
  interface TableColumns {
    'hosts/moments': {
      CommunityBaseConfig: { firstSignInReward: Stack[]; task: number[] };
      /** By day. */
      CommunitySignInConfig: Rows<SignInRow>;
    };
  }
}

export interface SignInRow {
  id: number;
  reward: Stack[];
}

/** Items that count what the player has done in the circle. */
export enum Count {
  /** Days on which he came. */
  Signed = -9,
  /** Days whose reward he has taken. */
  Rewarded = -10,
  /** The gift for the first day. */
  First = -11,
}

/** What can be done there, as the hosts number it. */
export enum Deed {
  Likes = 4,
  Comments = 5,
  OfficialLikes = 8,
  OfficialComments = 9,
  Posts = 10,
}

/** The list of its tasks. */
export const CIRCLE_TASKS = 20;
