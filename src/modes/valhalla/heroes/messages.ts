import type { RewardInfo } from '../../../ui/popups/rewards/rewardList';
import type { Stack } from '../../../ui/rows';
import type { Hero, Plan, PoolState, ValhallaInfo } from './rules';

/** New, changed and removed cards. */
export interface HeroNews {
  valhalla?: Hero[];
  planInfo?: Plan[];
  removed?: number[];
  /** Hero kinds that the player has obtained. */
  unlockedIds?: number[];
}

/** A summoned hero. */
export interface SummonedHero extends Stack {
  /** First copy of its kind. */
  isNew?: boolean;
}

/** Cards used in plans that the player has confirmed to consume. A server that ignores this field consumes all given cards. */
interface Equipped {
  equipped: number[];
}

declare module '../../../net/protocol/messages' {
  interface Requests {
    /** Cards and their new slots; −1 removes a card. */
    valhallaEquip(fields: { uids: number[]; slots: number[]; plan: number }): { data: Plan };
    /** Consumes cards of the same kind to raise the stars of another one. */
    valhallaStarUp(fields: { targetUid: number; costs: number[] } & Equipped): {
      result: 0;
      costs: number[];
      data: Hero;
      rewards: RewardInfo;
    };
    valhallaDecompose(fields: { costs: number[] } & Equipped): { costs: number[]; rewards: RewardInfo };
    /** Summons heroes. Those up to the given quality are converted to crystals immediately. */
    valhallaSummon(fields: { pool: number; count: number; decomposeQuality: number }): {
      summonResult: SummonedHero[];
      rewards: RewardInfo & { valhalla: Hero[]; items: Stack[] };
      poolData: Record<number, PoolState>;
    };
    valhallaReset(fields: { uid: number }): { data: Hero[]; rewardInfo: RewardInfo };
    /** Upgrades a legendary hero's stars, or promotes a hero. `stand` is the number of seals used instead of cards. */
    valhallaEnhance(fields: { uid: number; self: number[]; others: number[]; stand: number } & Equipped): {
      data: Hero;
      plan?: Plan;
      rewards?: RewardInfo;
    };
    valhallaLevelUp(fields: { uid: number }): { data: Hero };
    valhallaLock(fields: { uid: number; lock: boolean }): { data: Hero };
    valhallaTakeOff(fields: { plan: number }): { data: Plan };
    valhallaPlan(fields: { plan: number }): { curPlan: number };
    valhallaSkills(fields: { heroIds: number[] }): { data: Plan };
    valhallaWish(fields: { pool: number; heroIds: number[] }): { poolData: Record<number, PoolState> };
    /** Claims the hand-book reward for a kind, or with −1 all available ones. */
    valhallaBook(fields: { id: number }): { rewardedIds: number[]; rewardInfo: RewardInfo };
  }
  interface Pushes {
    valhalla: ValhallaInfo;
    valhallaChange: HeroNews;
  }
}

declare module '../../../core/bus/MessageDef' {
  interface Events {
    /** Uid of the changed card, whether to redraw everything, and whether its kind changed. Without a uid, any card may have changed. */
    VALHALLA_DETAIL_UPDATE: [uid?: number, isWhole?: boolean, isPromoted?: boolean];
    /** The changed slots; undefined if all may have changed. */
    VALHALLA_SLOT_UPDATE: [slots?: readonly number[]];
    VALHALLA_SUMMON_WIN: [results: readonly SummonedHero[], items: readonly Stack[]];
    VALHALLA_SUMMON_TAG_CHANGE: [pool: number];
    /** Whether the player can switch between the pools. */
    VALHALLA_TAR_STATE: [isFree: boolean];
  }
}
