/*
 * Adds fashion requests, server pushes and bus events to shared interfaces by declaration merging,
 * so callers elsewhere are type-checked and nothing here runs. Requests address an outfit by
 * suitId together with dyeing or colorId, while worn pieces travel as a map by slot.
 */
import type { FashionRecord } from './OwnedFashions';

/** By slot. */
export type Worn = Record<number, number>;

declare module '../../net/protocol/messages' {
  interface Requests {
    /** Returns which of the given fashion has expired. */
    fashionTimeUp(fields: { ids: readonly number[] }): { ids: number[] };
    changeFashion(fields: { id: number; type: number }): object;
    changeSuit(fields: { suitId: number; dyeing: number }): object;
    dressStarUp(fields: { suitId: number; dyeing: number }): { dressLevels: Record<number, number> };
    suitColorUnlock(fields: { suitId: number; colorId: number }): object;
    fashionChangeSet(fields: { index: number }): { fashion: Worn };
    fashionPlanRename(fields: { index: number; name: string }): object;
    purchaseEmojiGroup(fields: { group: number }): object;
  }
  interface Pushes {
    /** Newly received fashion. */
    fashions: { data: FashionRecord[]; fashion: readonly number[] };
    fashionWorn: { fashion: Worn };
    fashionEmojis: { emojis: Record<number, number[]> };
  }
}

declare module '../../core/bus/MessageDef' {
  // Each tuple types the payload of one event: a colour number, or a list of items.
  interface Events {
    DISGUIS_UPDATE_SUIT_DYEING: [dyeing: number];
    DISGUIS_UPDATE_CURRENCYITEM: [items: readonly { itemId: number }[]];
  }
}
