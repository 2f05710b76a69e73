import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import { TaskStatus } from '../../ui/tasks/rules';

/** A piece of the picture, and the task that brings it. */
export interface PieceRow {
  index: number;
  questId: number;
  icon: string;
}

/** A gift beside the picture, for some pieces of it. */
export interface GiftRow {
  rewardId: number;
  /** Keys of the required pieces. */
  target: number[];
  rewards: Stack[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/puzzle': {
      /** By activity. */
      Activity25Config: Rows<Rows<PieceRow>>;
      Activity25RewardConfig: Rows<Rows<GiftRow>>;
    };
  }
}

export const PUZZLE = 25;

/** A gift can be opened when the rewards of all its pieces were taken. */
export const isGiftReady = (
  { target }: GiftRow,
  pieces: Rows<PieceRow> | undefined,
  tasks: readonly { id: number; status: TaskStatus }[],
): boolean =>
  target.every((key) =>
    tasks.some(({ id, status }) => id === pieces?.[key]?.questId && status === TaskStatus.Rewarded),
  );
