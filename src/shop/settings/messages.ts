/*
 * Extends the shared protocol types, by module augmentation, with the requests and pushes for gift
 * codes, reports, names, birthdays and notification switches.
 */
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';

/** Can be changed once. */
export interface Birthday {
  month: number;
  day: number;
  changed: boolean;
}

declare module '../../net/protocol/messages' {
  interface Requests {
    /**
     * An answer may carry the result alone, because rewardInfo and batchId are both optional.
     */
    giftCode(fields: { giftCode: string }): { result: number; rewardInfo?: RewardInfo; batchId?: number };
    /** 1: reported before; 2: not possible. */
    reportPlayer(fields: { playerId: string; type: number }): { result: number; playerId: string };
    rename(fields: { name: string }): { name: string };
    changeBirth(fields: { month: number; day: number }): { birthday: Birthday };
    silencePrivilege(fields: { on: boolean }): object;
    /** Type of notification → 1 for on. */
    subscribeSwitch(fields: { switches: Record<number, number> }): object;
    subscriptions(fields: { types: readonly (number | string)[] }): object;
  }
  interface Pushes {
    /**
     * Shares its name with a request, but travels the other way and carries the switch values.
     */
    subscriptions: { switches: Record<number, number> };
  }
}
