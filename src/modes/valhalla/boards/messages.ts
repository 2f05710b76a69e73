import type { RewardInfo } from '../../../ui/popups/rewards/rewardList';
import type { Stack } from '../../../ui/rows';
import type { BoardsInfo, Formation, Knot, Task } from './rules';

declare module '../../../net/protocol/messages' {
  interface Requests {
    /** Places links on nodes in the given order; −1 removes a link. */
    boardSet(fields: { formation: number; knots: number[]; connects: number[] }): { formation: Formation };
    boardElement(fields: { formation: number; element: number }): { formation: number; element: number };
    /** Unlocks a board if the previous ones have reached the required level. */
    boardOpen(fields: { formation: number }): { formation: Formation };
    /** `itemId` helps the washing, or is −1. With `tempId`, its board, the result waits for a decision. */
    knotWash(fields: { formation: number; knot: number; itemId: number }): {
      data: Knot;
      tempId?: number;
      free: boolean;
      rewardInfo?: RewardInfo;
    };
    /** 1: accept the new result; 0: keep the old one. */
    knotConfirm(fields: { formation: number; knot: number; confirm: number }): { knot: Knot };
    knotLock(fields: { formation: number; knot: number; lock: boolean }): { knot: Knot };
    /** Merges copies of a link into `count` links of the next level. With −1, −1 merges everything possible up to `level`. */
    linkCompose(fields: { id: number; count: number; level: number }): { rewardInfo: RewardInfo };
    /** Changes a link to the given shape, or with −1 to a random one. */
    linkTransform(fields: { id: number; shape: number }): { rewardInfo: RewardInfo };
    /** `id` is the errand that the player sees. The request is refused if another one has replaced it. */
    errandStart(fields: { pos: number; id: number; members: number[] }): { tasks: Task[] };
    errandClaim(fields: { pos: number[] }): { tasks: Task[]; rewardInfo: RewardInfo };
    errandRefresh(fields: { pos: number; id: number }): { tasks: Task[] };
  }
  interface Pushes {
    /** Complete data, sent at each login, when the boards are unlocked and on a new day. The errands can also follow separately. */
    boards: Omit<BoardsInfo, 'tasks'> & { tasks?: Task[] };
    /** The new counts of links; 0 if there are none left. */
    links: { connects: Stack[] };
    errands: { tasks: Task[] };
  }
}

declare module '../../../core/bus/MessageDef' {
  interface Events {
    VALHALLA_FORMATION_ELEMENT_UPDATE: [element: number];
    /** `state` 1: placing links, 2: washing knots. `node` is selected. */
    VALHALLA_FORMATION_PANEL_STATE_UPDATE: [state: number, node?: number];
    /** The new and the old state of the knot, and whether the washing was free. */
    VALHALLA_FORMATION_TEMP_WASH_UPDATE: [after: Knot, before: Knot, free?: boolean];
    VALHALLA_FORMATION_PALY_SHAPE_ANIM: [reply: { rewardInfo: RewardInfo }];
    /** Whether knots are being washed by themselves. */
    VALHALLA_FORMATION_AUTO_WASH_UPDATE: [isRunning: boolean];
    VALHALLA_FORMATION_KNOT_LOCK_UPDATE: [knot: Knot];
  }
}
