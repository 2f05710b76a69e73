import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Formula, Made } from './rules';

/** An attempt, as it is remembered. */
export interface Attempt {
  style: number;
  count: number;
  result: Made;
  /** The player's guess; null for a known formula. */
  consumes: Formula | null;
}

export interface MakeReply {
  result: Made;
  /** Some failures return the fillings. */
  rewardInfo?: RewardInfo;
}

declare module '../../net/protocol/messages' {
  interface Requests {
    /** `consumes` is the guess for one piece; null for a known formula. */
    makeMooncake(fields: { id: number; index: number; count: number; consumes: Formula | null }): MakeReply;
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    MOONCAKE_MAKE_RESULT_UPDATE: [style: number, consumes: Formula | null, reply: MakeReply];
  }
}
