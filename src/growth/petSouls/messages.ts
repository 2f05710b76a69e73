import type { XY } from '../../core/random/MathUtils';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import type { Attributes } from '../../ui/values/attributes';
import type { Materials, PetSoul, WashResult } from './rules';

/** A soul that roams the hunting ground while somebody has summoned it. */
export interface SummonedSoul extends PetSoul {
  pos: number;
  quality: number;
  /** 0 free, 10 caught, 20 fled. */
  state: number;
  /** How often it has slipped away from the player. */
  round: number;
  /** So much loyalty catches it. */
  maxLoyalty: number;
}

export interface SoulInfo {
  /** 0 while today's gift waits. */
  dailyReward: number;
  summon: SummonedSoul[];
  /** When the summoned ones leave, in ms of the server. */
  summonEndTime: number;
  /** By quality: who is wished for, and how many wishes are left. */
  wishId: Record<number, number>;
  wishCount: Record<number, number>;
  wishCountMax: number;
}

/** Where souls have been sent, by race, and how much they have gathered. */
export interface SentSouls {
  dispatch: Record<number, number>;
  count: number;
}

/** All that the player has of souls. */
export interface AllSouls extends SentSouls {
  souls: PetSoul[];
  /** Results of washes that are neither kept nor washed over. */
  caches: WashResult[];
  /** Souls whose gift of the hand-book was taken. */
  claimed: number[];
  loyalty: Record<number, number>;
  info: SoulInfo;
}

type Wishes = Pick<SoulInfo, 'wishId' | 'wishCount' | 'wishCountMax'>;

/** How a throw has ended. A soul that the player has already comes as what it is worth. */
export interface CatchReply extends Partial<Wishes> {
  catchData: SummonedSoul;
  loyalty: number;
  /** From 0 to 2 it got away, with 3 it is caught. */
  result: number;
  rewards: Stack[];
  /** The player does not want to watch it. */
  jump?: boolean;
}

declare module '../../net/protocol/messages' {
  interface Requests {
    /** `oldId` is the soul that the pet has carried before; 0 for none. */
    petSoulSet(fields: { uid: number; id: number }): { oldId: number; id: number; uid: number };
    /** `result` 1: bad luck. The materials are gone in any case. */
    petSoulStarUp(fields: { id: number; items: Materials }): {
      data: PetSoul;
      result: number;
      rewardInfo?: RewardInfo;
    };
    /** Without `cache` the soul itself has changed: it has awakened. */
    petSoulWash(fields: { id: number; item: number }): { data: PetSoul; cache?: WashResult };
    petSoulPill(fields: { id: number; itemId: number; count: number }): { data: PetSoul };
    petSoulPillReset(fields: { id: number }): { data: PetSoul; rewardInfo?: RewardInfo };
    /** `trans` 1: the price is paid, as no item is left. */
    petSoulSummon(fields: { id: number; trans: number }): {
      summon: SummonedSoul[];
      loyalty: Record<string, number>;
      summonEndTime: number;
    };
    petSoulCatch(fields: { pos: number; id: number }): CatchReply;
    petSoulKeep(fields: { id: number }): { data: PetSoul };
    petSoulSend(fields: { types: number[]; ids: number[] }): SentSouls;
    petSoulWish(fields: { ids: number[] }): Wishes;
    /** He has come to the wood where wild souls are, at this place. */
    petSoulWood(fields: XY): object;
    petSoulDaily(fields: object): { rewardInfo: RewardInfo };
    petSoulGathered(fields: object): { rewardInfo: RewardInfo };
    /** The gift for one soul, or with −1 all that wait. */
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
    /** Which soul, and the attributes of the result that was there before: the bars begin there. */
    PET_SOUL_WASH_UPDATE: [id: number, before: Attributes | null];
    PET_SOUL_SUMMON_CATCH_UPDATE: [reply: CatchReply];
  }
}
