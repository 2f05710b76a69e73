import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import { TaskStatus } from '../../ui/tasks/rules';

/** A piece of the picture and its task. */
export interface PieceRow {
  index: number;
  questId: number;
  icon: string;
}

/** A reward for certain pieces of the picture. */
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

/** Whether a reward can be claimed: the tasks of all its pieces must be claimed. */
export const isGiftReady = (
  { target }: GiftRow,
  pieces: Rows<PieceRow> | undefined,
  tasks: readonly { id: number; status: TaskStatus }[],
): boolean =>
  target.every((key) =>
    tasks.some(({ id, status }) => id === pieces?.[key]?.questId && status === TaskStatus.Rewarded),
  );
