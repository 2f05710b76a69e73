/*
 * Shows the ranking of the beast event and its rewards as two pages of one popup. The ranking page
 * draws at once with the player's own record, then asks the server and draws again when the event
 * with the entries arrives. Both drawings go through `show`, which drops data of another activity.
 * The reward page needs no request, since its rows come from the configuration.
 */
import { text } from '../../core/text/words';
import { itemName } from '../../ui/details';
import { RankRewardPage } from '../../ui/ranks';
import { isOwn, type RankEntry, rewardRows } from '../../ui/ranks/rows';
import { type SystemPage, TabPopup } from '../../ui/window';
import { eventPage, eventView } from '../base/eventWindow';
import type { ActivityRanking } from '../base/messages';
import { ActivityNewYearMonsterData } from './ActivityNewYearMonsterData';
import { BEAST, MERIT, NOT_RUNNING } from './rows';

const TITLE = 30034043; // 驱年榜
const RANKING = 30020246; // 排行榜
const REWARDS = 30020036; // 奖励
const look = { type: BEAST, tip: NOT_RUNNING };

export interface NewYearRankPanel extends NewYearRankPanelSkin {}
/** Ranking by damage to the bosses. */
export class NewYearRankPanel extends eventPage<ActivityNewYearMonsterData>(look) {
  static override NAME = RANKING;

  protected override OnOpen(): void {
    super.OnOpen();
    this.board.scoreTitle = itemName(MERIT);
    // Observed before the request is sent, so that the answer finds a listener.
    this.observe('ACTIVITY_INFO_RANK_INFO', this.show);
    const { activity } = this;
    if (!activity) return;
    // With just the id this passes the check in `show` and fills the board before any entries are
    // known.
    this.show({ id: activity.id });
    activity.sendRankInfo();
  }

  /**
   * Empty because the board is filled by `show`, when the page opens and when a ranking arrives.
   */
  protected draw(): void {}

  /** A late reply can belong to another event. */
  private show(ranking: Partial<ActivityRanking>): void {
    const { activity } = this;
    if (!activity || ranking.id !== activity.id) return;
    // The player's own row takes the current record in place of the score in the ranking: with 80
    // in the entry and a record of 100 it gives 100.
    const scoreOf = ({ dbid = '', score }: Partial<RankEntry>) => (isOwn({ dbid }) ? activity.record : score);
    this.board.show(ranking, { scoreOf, icon: MERIT }, activity.record);
  }
}

export class NewYearRewardPanel extends RankRewardPage {
  static override NAME = REWARDS;

  /**
   * A function, so the activity is looked up at each call and may be absent then.
   */
  protected override rows = () => rewardRows(ActivityNewYearMonsterData.getActivityData()?.getRankConfig());
}

/** The ranking and its rewards. Page numbers start at 1. */
export class NewYearRankMainWin extends eventView<ActivityNewYearMonsterData>()(TabPopup, look) {
  protected pages(): SystemPage[] {
    return [
      { page: NewYearRankPanel, type: 1 },
      { page: NewYearRewardPanel, type: 2 },
    ];
  }

  protected draw(): void {
    this.commonWin.Title = text(TITLE);
  }
}
