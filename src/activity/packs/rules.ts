import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { PackOffer } from '../../ui/shop/packs';

export const [STAGES, PICKS, SPECIALS] = [10, 11, 17];

export enum MysteriousGiftCostType {
  Recharge = 1,
  AD = 2,
  Free = 3,
}

/** A stage of the road of gifts. */
export interface StageRow {
  id: number;
  type: MysteriousGiftCostType;
  /** Shop entry, if it costs money. */
  shopId: number;
  rewards: Stack[];
  activityId: number;
}

/** A pack for which the player chooses some of the items. */
export interface PickRow extends PackOffer {
  /** Selectable items by place. */
  chooseIds: Record<number, number[]>;
  rewards: Stack[];
}

export enum DailySpecialType {
  superValue = 1,
  limit = 2,
  /** Bundle of all offers of type 2. */
  allLimitBuy = 3,
}

export interface SpecialRow extends PackOffer {
  type: DailySpecialType;
  priceShow?: number;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/packs': {
      /** By activity, then by stage, pack or offer. */
      Activity10Config: Rows<Rows<StageRow>>;
      Activity11Config: Rows<Rows<PickRow>>;
      Activity17Config: Rows<Rows<SpecialRow>>;
      /** Selectable items. */
      Activity11TypeConfig: Rows<{ reward: Stack }>;
    };
  }
}

/** Advert ids that replace a price. */
export const [STAGE_ADVERT, SPECIAL_ADVERT] = [7, 8];

/** Position of a stage. The path runs back and forth with two stages per row. */
export const slotOf = (stage: number): number => {
  const place = (stage - 1) % 4;
  if (place < 2) return stage - 1;
  return place === 2 ? stage : stage - 2;
};

/** The player's choices by pack, then by place. */
export function choices(records: Readonly<Record<number, number>>): Map<number, Map<number, number>> {
  const map = new Map<number, Map<number, number>>();
  for (const [key, goods] of Object.entries(records)) {
    const shopId = Math.floor(Number(key) / 10);
    map.set(shopId, (map.get(shopId) ?? new Map()).set(Number(key) % 10, goods));
  }
  return map;
}

export const choiceKey = (shopId: number, place: number): number => shopId * 10 + place;
