import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import { sidesLeft } from '../privileges/rules';

export const [FUND, WEEK_FUND] = [1, 13];

/** The progress on which the rewards of a growth fund depend. */
export enum FundKind {
  Level = 1,
  Chapter = 2,
  BoxLevel = 3,
  /** The following funds count their own points: for planting, daily activity and summoned bosses. */
  Plants = 4,
  DailyPoints = 5,
  Bosses = 6,
}

/** Order of the tabs. */
export const FUND_KINDS: readonly FundKind[] = [5, 6, 1, 2, 3, 4];

/** A step of the fund: required value, free rewards, and rewards for buyers. */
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
  /** 1: starry background. */
  theme: number;
  /** Outfit in the rewards. */
  dressId: number;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/funds': {
      /** By activity, then by stage, then by step. */
      Activity1Config: Rows<Rows<Rows<FundTier>>>;
      Activity1TypeConfig: Rows<Rows<FundRow>>;
      /** By activity, then by day. */
      Activity13Config: Rows<Rows<WeekFundDay>>;
      Activity13TypeConfig: Rows<WeekFundRow>;
    };
  }
}

/** Whether a tier is reached. Chapters must be completed; all other values only need to be reached. */
export const isFundReached = (kind: FundKind, need: number, now: number): boolean =>
  now > 0 && (kind === FundKind.Chapter ? need < now : need <= now);

interface FundState {
  /** The player's value. */
  now: number;
  /** Claimed rewards by step. */
  records: Readonly<Record<number, number>>;
  isBought: boolean;
}

/** The tiers with available rewards. */
export const openTiers = (tiers: readonly FundTier[], { now, records, isBought }: FundState) =>
  tiers
    .filter(({ type, param }) => isFundReached(type, param, now))
    .map((tier) => ({ tier, sides: sidesLeft(tier.rewards, tier.eRewards, records[tier.param], isBought) }))
    .filter(({ sides }) => sides.length > 0);
