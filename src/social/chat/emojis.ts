/*
 * Combines the emoji tables, the server clock and the player's possessions to tell which emoji
 * groups to show, offer for sale or flag as affordable. Nothing is cached here: each check reads
 * the tables and models again, and the later checks build on ownership and the sale period.
 */
import { type Rows, records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { GameServer } from '../../net/clock/GameServer';

export interface EmojiGroupRow {
  id: number;
  icon: string;
  /** 1: must be purchased. */
  isLinkage: number;
  /** 1: can be or could be bought. */
  isBuy?: number;
  /** Higher values first. */
  priority?: number;
  /** In seconds. Undefined: always available. */
  startTime?: number;
  endTime?: number;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'social/chat/emojis': {
      EmojiGroupConfig: Rows<EmojiGroupRow>;
    };
  }
}

const rowOf = (group: number): EmojiGroupRow | undefined => GameModules.Config.EmojiGroupConfig?.[group];

/** Emojis that the player can use or buy. */
export class Emojis {
  idsOf(group: number): number[] {
    const rows = records(GameModules.Config.EmojiConfig).filter((row) => row.group === group);
    return rows.map(({ id }) => id);
  }

  get groups(): EmojiGroupRow[] {
    return records(GameModules.Config.EmojiGroupConfig);
  }

  /**
   * A group without emojis counts as owned, so it is never for sale.
   */
  isOwned = (group: number): boolean => this.idsOf(group).every((id) => GameModules.FashionModel.checkCanUseEmoji(id));

  private isNow(group: number): boolean {
    const { startTime = 0, endTime = Number.POSITIVE_INFINITY } = rowOf(group) ?? {};
    const now = GameServer.serverTimeMilli / 1000;
    // Without a start, `endTime` is ignored. Both bounds are exclusive: 100 to 200 holds at 101,
    // not at 100 or 200. An unknown group also passes, so callers check its row.
    return !startTime || (startTime < now && now < endTime);
  }

  isForSale = (group: number): boolean => rowOf(group)?.isBuy === 1 && this.isNow(group) && !this.isOwned(group);

  /**
   * Owned groups stay visible after their period ends.
   */
  isShown = (group: number): boolean =>
    !!rowOf(group) && this.idsOf(group).length > 0 && (this.isNow(group) || this.isOwned(group));

  /**
   * Each cost is compared separately with the full item count.
   */
  isAffordable = (group: number): boolean =>
    this.isForSale(group) &&
    GameModules.FashionModel.getBuyEmojiCosts(group).every(
      ({ id, count }) => GameModules.ItemModel.GetItemCount(id) >= count,
    );

  isAnyNew = (): boolean => this.groups.some(({ id }) => this.isNow(id) && this.isAffordable(id));
}
