/*
 * Defines two tabbed windows, one for the war's rankings and one for the rewards that belong to
 * them. Both list the players' page before the camps' page and share the same condition for
 * opening.
 */
import { AppInfo } from '../../../launcher/app/AppInfo';
import { refuse } from '../../../ui/entries/questions';
import { TabPopup } from '../../../ui/window';
import { Words } from '../words';
import { IslandRankPanel1, IslandRankPanel2 } from './IslandRankPanel';
import { IslandRankRewardPanel1, IslandRankRewardPanel2 } from './rewards';

/** The rankings of players and camps. */
export class IslandRankMainWin extends TabPopup {
  static override openCheck(showTip: unknown = true): boolean {
    // While ckState is falsy the window may open and refuse is not called. Otherwise refuse
    // receives showTip and its result decides.
    return !AppInfo.ckState || refuse(showTip);
  }

  /**
   * The order sets the index of each tab: 0 for players, 1 for camps. Code that fetches a page by
   * index depends on it.
   */
  protected override pages = () => [
    { page: IslandRankPanel2, name: Words.PlayerRanking },
    { page: IslandRankPanel1, name: Words.CampRanking },
  ];
}

/** Rewards by rank. */
export class IslandRankRewardMain extends TabPopup {
  static override openCheck(showTip: unknown = true): boolean {
    return !AppInfo.ckState || refuse(showTip);
  }

  protected override pages = () => [
    { page: IslandRankRewardPanel2, name: Words.PlayerRewards },
    { page: IslandRankRewardPanel1, name: Words.CampRewards },
  ];
}
