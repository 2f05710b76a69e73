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

/** Items that store the player's progress in the community. */
export enum Count {
  /** The number of days on which the player visited the community. */
  Signed = -9,
  /** The number of days whose rewards were claimed. */
  Rewarded = -10,
  /** The reward for the first visit. */
  First = -11,
}

/** Kinds of activity in the community, with the numbers that the hosts use. */
export enum Deed {
  Likes = 4,
  Comments = 5,
  OfficialLikes = 8,
  OfficialComments = 9,
  Posts = 10,
}

/** The task type of the community tasks. */
export const CIRCLE_TASKS = 20;
