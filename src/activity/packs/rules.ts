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
  /** What sells it, where it costs money. */
  shopId: number;
  rewards: Stack[];
  activityId: number;
}

/** A pack in which the player chooses some of the things himself. */
export interface PickRow extends PackOffer {
  /** By place: what he can choose from. */
  chooseIds: Record<number, number[]>;
  rewards: Stack[];
}

export enum DailySpecialType {
  superValue = 1,
  limit = 2,
  /** All of the second kind together. */
  allLimitBuy = 3,
}

export interface SpecialRow extends PackOffer {
  type: DailySpecialType;
  priceShow?: number;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/packs': {
      /** By activity and stage, pack or offer. */
      Activity10Config: Rows<Rows<StageRow>>;
      Activity11Config: Rows<Rows<PickRow>>;
      Activity17Config: Rows<Rows<SpecialRow>>;
      /** What can be chosen. */
      Activity11TypeConfig: Rows<{ reward: Stack }>;
    };
  }
}

/** Adverts that stand for a price. */
export const [STAGE_ADVERT, SPECIAL_ADVERT] = [7, 8];

/** Where a stage stands: the road goes to and fro, two stages in a row. */
export const slotOf = (stage: number): number => {
  const place = (stage - 1) % 4;
  if (place < 2) return stage - 1;
  return place === 2 ? stage : stage - 2;
};

/** What the player has chosen, by pack and place. */
export function choices(records: Readonly<Record<number, number>>): Map<number, Map<number, number>> {
  const map = new Map<number, Map<number, number>>();
  for (const [key, goods] of Object.entries(records)) {
    const shopId = Math.floor(Number(key) / 10);
    map.set(shopId, (map.get(shopId) ?? new Map()).set(Number(key) % 10, goods));
  }
  return map;
}

export const choiceKey = (shopId: number, place: number): number => shopId * 10 + place;
