import type { RewardInfo } from '../../ui/popups/rewards/rewardList';

/** A throw, and where it has led. */
export interface BoardMove {
  id: number;
  /** The faces of one die or two. */
  points: number[];
  /** Below 0 it leads back. */
  step: number;
  /** The tile of the stop. */
  record: number;
  /** The fate from now on, and the new level of the stop. */
  records: Record<number, number>;
  rewardInfo: RewardInfo;
}

/** A card has taken effect. */
export interface BoardFate {
  id: number;
  type: number;
  /** Where the player stands now. */
  record: number;
  /** The fate that goes on, and tiles whose level has changed. */
  records: Record<number, number>;
  rewardInfo?: RewardInfo;
}

declare module '../../net/protocol/messages' {
  interface Pushes {
    boardMove: BoardMove;
    boardFate: BoardFate;
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    ACTIVITY_MONOPOLY_MOVE: [move: BoardMove];
    ACTIVITY_MONOPOLY_FATE: [fate: BoardFate];
  }
}
