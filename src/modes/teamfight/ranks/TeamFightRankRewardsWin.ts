import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { Stack } from '../../../ui/rows';
import { pagesByType, type SystemPage, TabPopup } from '../../../ui/window';

export enum TeamFightRankRewardsType {
  First = 1,
  Season = 2,
}

const [FIRST, SEASON, TOO_EARLY] = [30036341, 30036342, 30036345];
const tabs = pagesByType('TeamFightRankRewardsType');
const model = () => GameModules.TeamFightModel;

interface RankRewards {
  rank: number;
  rewards: readonly Stack[];
  /** Whether the first-time reward was claimed. Season rewards are sent by mail. */
  record?: 0 | 1;
}

export interface TeamFightRankRewardsCell extends TeamFightRankRewardsCellSkin {}
/** A rank and its rewards. */
export class TeamFightRankRewardsCell extends ItemRenderer<RankRewards> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.receiveBtn.addClickEvent(() => {
      const { rank } = this.data;
      if (model().checkRankRewardUnlock(rank)) model().sendRankReward(rank);
      else tip(TOO_EARLY);
    });
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { rank, rewards, record } = this.data;
    this.rankIcon.data = { rank };
    this.nameLab.text = text(GameModules.Config.TeamFightScoreConfig?.[rank]?.name ?? 0);
    this.rewardList.updateData([...rewards]);
    this.receiveBtn.visible = record === 0;
    this.doneImage.visible = record === 1;
    const canTake = record === 0 && model().checkRankRewardUnlock(rank);
    UIUtils.setGray(this.receiveBtn, !canTake);
    UIUtils.ShowRedPoint(this.receiveBtn, canTake);
  }
}

export interface TeamFightRankRewardsPage extends TeamFightRankRewardsPageSkin {}
/** Ranks with their rewards, below the player's own rank. */
export abstract class TeamFightRankRewardsPage extends BaseView {
  protected abstract rows(): RankRewards[];

  protected override OnOpen(): void {
    this.observe(MessageDef.TEAMFIGHT_SEASON_REWARD_RECEIVE, this.refresh);
    this.observe(MessageDef.TEAMFIGHT_INFO_UPDATE, this.refresh);
    this.refresh();
  }

  protected override OnResume(): void {
    this.refresh();
  }

  private refresh(): void {
    const rank = model().parseRankByScore(model().myPoint);
    this.rankIcon.visible = rank !== null;
    this.rankIcon.data = { rank };
    this.nameLab.text = text(GameModules.Config.TeamFightScoreConfig?.[rank ?? 0]?.name ?? 0);
    this.scoreLab.text = say('积分{0}', Math.max(0, model().myPoint));
    this.list.updateData(this.rows());
  }
}

/** First-time rewards of each rank. */
export class TeamFightRankFirstRewardsPanel extends TeamFightRankRewardsPage {
  static override NAME = FIRST;

  protected rows(): RankRewards[] {
    const rows = GameModules.Config.TeamFightScoreConfig;
    return model()
      .getRankFirstRewardsData()
      .map((entry) => ({ ...entry, rewards: rows?.[entry.rank]?.firstRewards ?? [] }));
  }
}

/** Season rewards of each rank, highest first. */
export class TeamFightRankSeasonRewardsPanel extends TeamFightRankRewardsPage {
  static override NAME = SEASON;

  protected rows(): RankRewards[] {
    return records(GameModules.Config.TeamFightScoreConfig)
      .map(({ id, rewards }) => ({ rank: id, rewards }))
      .sort((a, b) => b.rank - a.rank);
  }
}

tabs.Type(TeamFightRankRewardsType.First)(TeamFightRankFirstRewardsPanel);
tabs.Type(TeamFightRankRewardsType.Season)(TeamFightRankSeasonRewardsPanel);

/** Rewards of ranks: first-time and at the end of the season. Opens on a tab type or page. */
export class TeamFightRankRewardsWin extends TabPopup {
  static Type = tabs.Type;
  static createDataByType = tabs.createDataByType;

  protected override pages(): SystemPage[] {
    const { First, Season } = TeamFightRankRewardsType;
    return tabs.pages([{ type: First, red: 'TeamFightRankReward' }, { type: Season }]);
  }
}
