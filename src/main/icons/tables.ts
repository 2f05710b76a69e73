import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** A free gift or an offer of an activity, with its limit. */
export interface GiftRow {
  shopId: number;
  limit: number;
}

/** By activity, then by position in its list. */
type Gifts = Rows<Rows<GiftRow>>;

// Columns used by the icons of other features. The features' own declarations are merged with these.
declare module '../../core/config/rows' {
  interface TableColumns {
    'main/icons': {
      Activity6Config: Rows<{ icon: string }>;
      /** By activity, then by day. */
      Activity9Config: Rows<Rows<object>>;
      Activity13Config: Rows<Rows<{ index: number }>>;
      Activity31GiftConfig: Gifts;
      Activity35RewardConfig: Gifts;
      /** By activity, then by pool. */
      Activity40Config: Rows<Rows<{ icon?: string }>>;
      Activity50BaseConfig: { cost: Stack };
      /** Seconds since midnight. */
      CrossRivalOpenConfig: Rows<{ firstStageEnd: number; secondtStageEnd: number }>;
      SwordParadiseBaseConfig: { dailyChallengeNum: number };
      /** By payment area, in ms. */
      TempleOpenConfig: Rows<{ exchangeStartTime: number; exchangeEndTime: number }>;
      TempleTaskConfig: Rows<{ times: number }>;
    };
  }
}
