/*
 * Shows the rewards for daily and weekly ranks on two tabs. The caller passes the rank and the
 * rows of both tabs together, and argsFor picks the part for the open page.
 */
import type { RankRewardRow } from '../../ui/people/RankRewardItem';
import { pagesByType, type SystemPage, TabPopup } from '../../ui/window/SystemWindow';
import { DAILY, type PlaceRewards, placeRewardPage, WEEKLY } from '../base/PlaceRewardPage';

export enum ArenaRankRewardTabType {
  Day = 1,
  Week = 2,
}

const tabs = pagesByType('ArenaRankRewardTabType');

/** Rewards for ranks. Arguments: the initial tab, the player's rank, and the rows of each tab. */
export class ArenaRankRewardWin extends TabPopup {
  static Type = tabs.Type;
  static createDataByType = tabs.createDataByType;

  protected override pages(): SystemPage[] {
    return tabs.pages([{ type: ArenaRankRewardTabType.Day }, { type: ArenaRankRewardTabType.Week }]);
  }

  protected override argsFor(
    page: number,
    _wanted: number,
    [rank = 0, ...rows]: readonly [rank?: number, ...rows: RankRewardRow[][]],
  ): [PlaceRewards] {
    // The rank is split off first, so rows[0] belongs to the day and rows[1] to the week, in the
    // order of pages(). Missing rows give an empty list.
    return [{ rank, rows: rows[page] ?? [] }];
  }
}

export const ArenaRankRewardDayPanel = placeRewardPage(DAILY);
export const ArenaRankRewardWeekPanel = placeRewardPage(WEEKLY);

// Links the panels to their types when the module loads; pages() names the types only.
tabs.Type(ArenaRankRewardTabType.Day)(ArenaRankRewardDayPanel);
tabs.Type(ArenaRankRewardTabType.Week)(ArenaRankRewardWeekPanel);
