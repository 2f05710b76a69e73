import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import type { Attributes } from '../../ui/values/attributes';

/** Counts, how much was used of what has a limit, and since when something restores itself. */
export interface ItemNews {
  items?: Stack[];
  useRecords?: Stack[];
  timeRecords?: Record<string, number>;
}

declare module '../../net/protocol/messages' {
  interface Requests {
    /** Place in a box → how much the player chooses of it. */
    useItem(fields: { index: number; count: number; selects: Record<number, number> | null }): {
      result: number;
      rewardInfo: RewardInfo;
    };
    saleItem(fields: { id: number; count: number }): { rewardInfo?: RewardInfo };
  }
  interface Pushes {
    /** All that the player has. */
    items: ItemNews;
    /** What has come and gone. */
    itemChange: ItemNews;
    itemTimes: ItemNews;
    /** By item, what it adds for good. */
    otherAttributes: Record<string, Attributes>;
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    /** While a window shows a gain, the counts on the screen stay. */
    MAIN_VIEW_ITEM_INFO_FREEZE: [isFrozen: boolean];
  }
}
