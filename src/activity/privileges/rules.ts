import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** What a login day brings: to everybody, and to those who hold the privilege. */
export interface LoginDay {
  day: number;
  rewards: Stack[];
  pRewards: Stack[];
}

/** A day of the blessing: to everybody, to who has bought it, and to who holds its treasure besides. */
export interface BlessDay {
  index: number;
  rewards: Stack[];
  pRewards?: Stack[];
  curiosRewards?: Stack[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/privileges': {
      /** By activity and day. */
      Activity9Config: Rows<Rows<LoginDay>>;
      Activity24Config: Rows<Rows<BlessDay>>;
      Activity9TypeConfig: Rows<{ rechargeId: number; show?: number; helpId?: number }>;
      Activity24TypeConfig: Rows<{ rechargeId: number; title: number; desc: number }>;
    };
  }
}

export const [LOGIN, BLESS] = [9, 24];

/** The curio whose owner gets more of each day of a blessing. */
export const BLESSED_CURIO = 130_606;

/** The sides of a login day, as bits of what was taken. */
export enum Side {
  Free = 1,
  Paid = 2,
}

/** Which sides of something that is reached can be taken. */
export const sidesLeft = (taken = 0, isBought = false): Side[] =>
  [Side.Free, ...(isBought ? [Side.Paid] : [])].filter((side) => !(taken & side));

/** Which sides of a day can be taken. */
export const openSides = (day: number, login: number, taken = 0, isBought = false): Side[] =>
  login < day ? [] : sidesLeft(taken, isBought);

/** What each day of a blessing last brought, in its records. */
export const [DAILY, CURIO] = [1, 2];
