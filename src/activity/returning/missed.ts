/*
 * Joins table rows with the player's progress into cell data, keeping the order of the rows.
 */
import type { ActivityBackOldData } from './data';
import type { Missed } from './MissedCell';
import type { WelfareRow } from './rows';
import { boxesLeft } from './welfarePacks';

/** Display data of recoverable rewards. */
export const missedOf = (
  data: Pick<ActivityBackOldData, 'isGetReward' | 'mutl'>,
  rows: readonly WelfareRow[],
  find: Missed['find'],
): Missed[] =>
  rows.map((config) => ({
    config,
    isCompile: data.isGetReward(config.recoverId),
    mutl: data.mutl,
    remainingTimes: boxesLeft(config.giftId),
    find,
  }));

/**
 * Sorts the given array in place; rows with equal state keep their table order.
 */
export const openFirst = (all: Missed[]): Missed[] => all.sort((a, b) => Number(a.isCompile) - Number(b.isCompile));
