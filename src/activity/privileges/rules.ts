import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** Gifts of a login day: free, and for owners of the privilege. */
export interface LoginDay {
  day: number;
  rewards: Stack[];
  pRewards: Stack[];
}

/** Gifts of a day: free, for buyers, and additionally for owners of the curio. */
export interface BlessDay {
  index: number;
  rewards: Stack[];
  pRewards?: Stack[];
  curiosRewards?: Stack[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/privileges': {
      /** By activity, then by day. */
      Activity9Config: Rows<Rows<LoginDay>>;
      Activity24Config: Rows<Rows<BlessDay>>;
      Activity9TypeConfig: Rows<{ rechargeId: number; show?: number }>;
      Activity24TypeConfig: Rows<{ rechargeId: number; title: number; desc: number }>;
    };
  }
}

export const [LOGIN, BLESS] = [9, 24];

/** Curio that increases the daily gifts. */
export const BLESSED_CURIO = 130_606;

/** The two sides of a login day, as bits of the claimed rewards. */
export enum Side {
  Free = 1,
  Paid = 2,
}

/** The unclaimed sides of a reached step. A side without rewards has nothing to claim. */
export const sidesLeft = (free: readonly Stack[], paid: readonly Stack[], taken = 0, isBought = false): Side[] =>
  [...(free.length ? [Side.Free] : []), ...(isBought && paid.length ? [Side.Paid] : [])].filter(
    (side) => !(taken & side),
  );

/** The sides of a day that can be claimed. */
export const openSides = ({ day, rewards, pRewards }: LoginDay, login: number, taken = 0, isBought = false): Side[] =>
  login < day ? [] : sidesLeft(rewards, pRewards, taken, isBought);

/** Keys of the last claimed days. */
export const [DAILY, CURIO] = [1, 2];
