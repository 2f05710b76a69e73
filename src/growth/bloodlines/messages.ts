import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { BloodlineData } from './BloodlineModel';
import type { Bloodline, BloodlineInfo, Refined, TierProgress } from './rules';

declare module '../../net/protocol/messages' {
  interface Requests {
    bloodlineRefine(fields: { uid: number }): { attr: Refined; luck: number };
    /** Removes all unlocked attributes and returns the remaining ones. */
    bloodlineBack(fields: { uid: number; useDiamond: number }): { refineList: Refined[] };
    bloodlineLock(fields: { uid: number; index: number; lock: number }): { index: number; lock: number };
    /**
     * `result` 1: failed, the main bloodline is unchanged. The others are consumed in any case. Another code without `id` is a refusal.
     */
    bloodlineCompose(fields: { mainId: number; subIds: number[] }): { result: number; id?: number };
    /** `type`: paid with bloodlines (0) or items (1). `id` is the desired kind. */
    bloodlineSwap(fields: { type: number; id: number; mainId: number; subIds: number[] }): { id: number };
    /** Refines an attribute again. An index after the last one adds a new attribute. */
    bloodlineSpecial(fields: { uid: number; index: number }): { attr: Refined; index: number };
    bloodlineWear(fields: { uid: number }): { uid: number };
    bloodlineWish(fields: { quality: number; id: number }): { quality: number; id: number };
    /** Claims all available collection rewards. */
    bloodlineBook(fields: object): { rewarded: number[]; rewardInfo: RewardInfo };
  }
  interface Pushes {
    bloodlineInfo: BloodlineInfo;
    /** New bloodlines. */
    bloodlines: { bloodlines: Bloodline[] };
  }
}

interface Change {
  lastTierData: TierProgress;
  curTierData: TierProgress;
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    /** Contains the index of the new attribute and the uid of the bloodline. */
    BLOODLINE_REFINING_ADD_UPDATE: [change: Change, place: number, uid: number];
    BLOODLINE_REFINING_BACK_UPDATE: [change: Change, uid: number];
    BLOODLINE_REFINING_LOCK_UPDATE: [index: number, lock: number];
    BLOODLINE_SPECIAL_REFINING_UPDATE: [uid: number, place: number, change: Change];
    BLOODLINE_REFINING_COMPOSE_UPDATE: [isDone: boolean, main: BloodlineData | null];
    BLOODLINE_REFINING_SWAP_UPDATE: [main: BloodlineData | null];
  }
}
