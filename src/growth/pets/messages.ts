import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Pet } from './rules';

declare module '../../net/protocol/messages' {
  interface Requests {
    /** Moves a pet. Swaps it with the pet in the slot, if any. */
    petMove(fields: { uid: number; slot: number }): object;
    /** Merges two pets, which are both consumed. Without `data` it has failed. */
    petMerge(fields: { uid: number; targetUid: number }): { data?: Pet; rewards: RewardInfo };
    /** Feeds one pet to another. */
    petFeed(fields: { matUid: number; targetUid: number }): { data: Pet; rewards: RewardInfo };
    petWash(fields: { uid: number }): { level: number; exp: number; data: Pet };
    /** `type`: paid with items (1) or pets (2). The pet is exchanged for the desired kind. */
    petReplace(fields: { type: number; uid: number; costUid: number[] }): {
      data: Pet;
      costUid: number[];
      rewardInfo: RewardInfo;
    };
    petHatch(fields: { id: number }): { pets: Pet[] };
    /** Upgrades by up to `levels` levels, as far as the player can pay. */
    petUpgrade(fields: { uid: number; levels: number }): { data: Pet };
    petReset(fields: { uid: number }): { data: Pet; rewardInfo: RewardInfo };
    petLock(fields: { uid: number; locked: boolean }): { data: Pet };
    petSkillLock(fields: { uid: number; index: number; locked: boolean }): { data: Pet };
    petField(fields: object): { fieldCount: number };
    /** Claims a collection reward; −1 all of them. */
    petBook(fields: { id: number }): { rewarded: number[]; rewardInfo: RewardInfo };
    petWish(fields: { quality: number; id: number }): { quality: number; id: number };
    /** Opens eggs, merges and feeds until nothing is left to do, up to a quality. `merged` and `opened` count the merges and eggs. */
    petAuto(fields: { quality: number }): PetNews & { merged: number; opened: number; rewardInfo: RewardInfo };
  }
  interface Pushes {
    pets: PetNews;
  }
}

/** New, changed and removed pets, and newly obtained kinds. */
export interface PetNews {
  pets: Pet[];
  gone?: number[];
  unlock?: number[];
}

type Slots = readonly number[];

declare module '../../core/bus/MessageDef' {
  interface Events {
    /** The changed slots; undefined if all may have changed. */
    PET_DATA_UPDATE: [slots?: Slots];
    /** Places with new pets, the egg from which they came, and a callback. */
    PET_GET_UPDATE: [fields: Slots, egg: number, onDone?: (() => void) | undefined];
    /** Pet before and after, the slots, and a callback. An undefined `after` means that a merge has failed. */
    PET_COMP_UPDATE: [before: Pet, after: Pet | undefined, slots: Slots, onDone?: (() => void) | undefined];
    PET_FLYICON_UPDATE: [rewards: RewardInfo, slot: number];
    Pet_Wish_View_Update: [id: number];
    Pet_ReplaceMent_View_Update: [reply: { data: Pet; costUid: number[]; rewardInfo: RewardInfo }];
  }
}
