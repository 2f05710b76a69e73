import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import { sidesLeft } from '../privileges/rules';

export const [FUND, WEEK_FUND] = [1, 13];

/** What a growth fund follows. */
export enum FundKind {
  Level = 1,
  Chapter = 2,
  BoxLevel = 3,
  /** From here on the fund has points of its own: for what was planted, for the points of each day, for bosses that were summoned. */
  Plants = 4,
  DailyPoints = 5,
  Bosses = 6,
}

/** In which order their tabs stand. */
export const FUND_KINDS: readonly FundKind[] = [5, 6, 1, 2, 3, 4];

/** What so much brings: to everybody, and to who has bought the fund. */
export interface FundTier {
  activityId: number;
  stage: number;
  type: FundKind;
  param: number;
  rewards: Stack[];
  eRewards: Stack[];
}

export interface FundRow {
  type: FundKind;
  rechargeId: number;
  banner: string;
}

export interface WeekFundDay {
  index: number;
  rewards: Stack[];
}

export interface WeekFundRow {
  /** 1: under the stars. */
  theme: number;
  /** The suit that it brings. */
  dressId: number;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/funds': {
      /** By activity, stage and tier. */
      Activity1Config: Rows<Rows<Rows<FundTier>>>;
      Activity1TypeConfig: Rows<Rows<FundRow>>;
      /** By activity and day. */
      Activity13Config: Rows<Rows<WeekFundDay>>;
      Activity13TypeConfig: Rows<WeekFundRow>;
    };
  }
}

/** A chapter must be passed; everything else only be reached. */
export const isFundReached = (kind: FundKind, need: number, now: number): boolean =>
  now > 0 && (kind === FundKind.Chapter ? need < now : need <= now);

interface FundState {
  /** How far the player is in what the fund follows. */
  now: number;
  /** What he has taken of each tier. */
  records: Readonly<Record<number, number>>;
  isBought: boolean;
}

/** The tiers of which something waits, and what. */
export const openTiers = (tiers: readonly FundTier[], { now, records, isBought }: FundState) =>
  tiers
    .filter(({ type, param }) => isFundReached(type, param, now))
    .map((tier) => ({ tier, sides: sidesLeft(records[tier.param], isBought) }))
    .filter(({ sides }) => sides.length > 0);
