import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import type { Attributes } from '../../ui/values/attributes';

/** Numbers, use counts, and start times of regenerating items. */
export interface ItemNews {
  items?: Stack[];
  useRecords?: Stack[];
  timeRecords?: Record<string, number>;
}

declare module '../../net/protocol/messages' {
  interface Requests {
    /** `selects`: index in the box → chosen number. */
    useItem(fields: { index: number; count: number; selects: Record<number, number> | null }): {
      result: number;
      rewardInfo: RewardInfo;
    };
    saleItem(fields: { id: number; count: number }): { rewardInfo?: RewardInfo };
  }
  interface Pushes {
    /** All items of the player. */
    items: ItemNews;
    /** Changes of items. */
    itemChange: ItemNews;
    itemTimes: ItemNews;
    /** Permanent attributes by item. */
    otherAttributes: Record<string, Attributes>;
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    /** Freezes the displayed numbers while a window shows new rewards. */
    MAIN_VIEW_ITEM_INFO_FREEZE: [isFrozen: boolean];
  }
}
