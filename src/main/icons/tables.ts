import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** What an activity gives without payment, or sells, so many times. */
export interface GiftRow {
  shopId: number;
  limit: number;
}

/** By activity and place in its list. */
type Gifts = Rows<Rows<GiftRow>>;

// What the entries read of features that may not be built yet. Their own declarations join these.
declare module '../../core/config/rows' {
  interface TableColumns {
    'main/icons': {
      Activity6Config: Rows<{ icon: string }>;
      /** By activity and day. */
      Activity9Config: Rows<Rows<object>>;
      Activity13Config: Rows<Rows<{ index: number }>>;
      Activity31GiftConfig: Gifts;
      Activity35RewardConfig: Gifts;
      /** By activity and pool. */
      Activity40Config: Rows<Rows<{ icon?: string }>>;
      Activity50BaseConfig: { cost: Stack };
      /** Seconds of the day. */
      CrossRivalOpenConfig: Rows<{ firstStageEnd: number; secondtStageEnd: number }>;
      SwordParadiseBaseConfig: { dailyChallengeNum: number };
      /** By area of payment, in ms. */
      TempleOpenConfig: Rows<{ exchangeStartTime: number; exchangeEndTime: number }>;
      TempleTaskConfig: Rows<{ times: number }>;
    };
  }
}
