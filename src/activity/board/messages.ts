import type { RewardInfo } from '../../ui/popups/rewards/rewardList';

/** Result of a throw. */
export interface BoardMove {
  id: number;
  /** Faces of one or two dice. */
  points: number[];
  /** Number of steps; negative for backwards. */
  step: number;
  /** Target tile. */
  record: number;
  /** New fate, and new level of the target tile. */
  records: Record<number, number>;
  rewardInfo: RewardInfo;
}

/** Effect of a fate card. */
export interface BoardFate {
  id: number;
  type: number;
  /** The player's tile. */
  record: number;
  /** Remaining fate, and tiles with a changed level. */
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
