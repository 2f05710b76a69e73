import type { XY } from '../../core/random/MathUtils';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import type { Attributes } from '../../ui/values/attributes';
import type { Materials, PetSoul, WashResult } from './rules';

/** A wild soul that a player has summoned on the hunting ground, as the server sends it. */
export interface SentSummon extends PetSoul {
  pos: number;
  /** 0 free, 10 caught, 20 fled. */
  state: number;
  /** Number of failed attempts. */
  round: number;
  /** Loyalty that guarantees the catch. */
  maxLoyalty: number;
}
export type SummonedSoul = SentSummon & { quality: number };

export interface SoulInfo {
  /** 0 if today's gift is available. */
  dailyReward: number;
  summon: SentSummon[];
  /** The time in ms at which the summoned souls disappear. */
  summonEndTime: number;
  /** By quality: wished soul, and number of remaining wishes. */
  wishId: Record<number, number>;
  wishCount: Record<number, number>;
  /** Wishes per quality; 0 without the privilege. */
  wishCountMax?: number;
}

/** Souls sent out by race, and the gathered items. */
export interface SentSouls {
  dispatch: Record<number, number>;
  count: number;
}

/** The player's complete soul data. */
export interface AllSouls extends SentSouls {
  souls: PetSoul[];
  /** Results of washes that were neither accepted nor replaced. */
  caches: WashResult[];
  /** Souls whose collection reward was claimed. */
  claimed: number[];
  loyalty: Record<number, number>;
  info: SoulInfo;
}

export type Wishes = Pick<SoulInfo, 'wishId' | 'wishCount' | 'wishCountMax'>;

/** Result of a throw. Duplicates are replaced by materials. */
export interface CatchReply<Soul = SummonedSoul> extends Partial<Wishes> {
  catchData: Soul;
  loyalty: number;
  /** 0 to 2: escaped, 3: caught. */
  result: number;
  rewards: Stack[];
  /** Skips the animation. */
  jump?: boolean;
}

declare module '../../net/protocol/messages' {
  interface Requests {
    /** `oldId` is the soul that the pet carried before; 0 for none. */
    petSoulSet(fields: { uid: number; id: number }): { oldId: number; id: number; uid: number };
    /** `result` 1: failed. The materials are consumed in any case. */
    petSoulStarUp(fields: { id: number; items: Materials }): {
      data: PetSoul;
      result: number;
      rewardInfo?: RewardInfo;
    };
    /** Without `cache`, the soul has awakened and the change was applied immediately. */
    petSoulWash(fields: { id: number; item: number }): { data: PetSoul; cache?: WashResult };
    petSoulPill(fields: { id: number; itemId: number; count: number }): { data: PetSoul };
    petSoulPillReset(fields: { id: number }): { data: PetSoul; rewardInfo?: RewardInfo };
    /** `trans` 1: pays with the other currency, because the item is missing. */
    petSoulSummon(fields: { id: number; trans: number }): {
      summon: SentSummon[];
      loyalty: Record<string, number>;
      summonEndTime: number;
    };
    petSoulCatch(fields: { pos: number; id: number }): CatchReply<SentSummon>;
    petSoulKeep(fields: { id: number }): { data: PetSoul };
    petSoulSend(fields: { types: number[]; ids: number[] }): SentSouls;
    petSoulWish(fields: { ids: number[] }): Wishes;
    /** The player has entered the hunting ground at this position. */
    petSoulWood(fields: XY): object;
    petSoulDaily(fields: object): { rewardInfo: RewardInfo };
    petSoulGathered(fields: object): { rewardInfo: RewardInfo };
    /** Claims the reward for a soul, or with −1 all available ones. */
    petSoulBook(fields: { id: number }): { claimed: number[]; rewardInfo: RewardInfo };
  }
  interface Pushes {
    petSouls: AllSouls;
    petSoulChange: { souls: PetSoul[] };
    petSoulSent: SentSouls;
    petSoulWishes: Wishes;
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    /** The soul, and the attributes of the previous result, with which the animation starts. */
    PET_SOUL_WASH_UPDATE: [id: number, before: Attributes | null];
    PET_SOUL_SUMMON_CATCH_UPDATE: [reply: CatchReply];
  }
}
