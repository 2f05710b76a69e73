import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Formula, Made } from './rules';

/** An attempt, as it is remembered. */
export interface Attempt {
  style: number;
  count: number;
  result: Made;
  /** What the player had guessed; null where he knew the formula. */
  consumes: Formula | null;
}

export interface MakeReply {
  result: Made;
  /** Also a failure can bring something: its fillings, back. */
  rewardInfo?: RewardInfo;
}

declare module '../../net/protocol/messages' {
  interface Requests {
    /** `consumes` is what the player guesses for one piece; null when he knows it. */
    makeMooncake(fields: { id: number; index: number; count: number; consumes: Formula | null }): MakeReply;
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    MOONCAKE_MAKE_RESULT_UPDATE: [style: number, consumes: Formula | null, reply: MakeReply];
  }
}
