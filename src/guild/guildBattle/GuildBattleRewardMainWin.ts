/*
 * Previews the rewards on two tabs: those of a single battle, and those for a guild's rank at the
 * end of the season. Both pages read the config tables when they open and need no request; only
 * the season's end comes from the battle info in the model.
 */
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { BaseView } from '../../core/view/BaseView';
import type { RankRewardRow } from '../../ui/people/RankRewardItem';
import { CountDownLabel } from '../../ui/progress/CountDownLabel';
import { type SystemPage, TabPopup } from '../../ui/window/SystemWindow';
import { attackRewards } from './rules';

const TITLE = 30020174; // 奖励预览
const BATTLE = 30030867; // 单场奖励
const SEASON = 30030868; // 赛季奖励

export interface GuildBattleRewardPeopleView extends GuildBattleRewardPeopleViewSkin {}
/** Rewards of a battle for all participants. */
export class GuildBattleRewardPeopleView extends BaseView {
  static override NAME = BATTLE;

  protected override OnOpen(): void {
    // The defaults leave the lists empty if the config is missing.
    const { victoryReward = [], failureReward = [] } = GameModules.Config.GuildBattleConfig ?? {};
    this.victoryList.updateData(victoryReward);
    this.failureList.updateData(failureReward);
    // The amount depends on the defender and the difficulty.
    const goods = attackRewards(GameModules.Config.GuildBattleRewardConfig?.[1], 1);
    // Only the id is passed on, so that no amount appears. The goods are those for rank 1 at level
    // 1, as an example.
    this.attackList.updateData(goods.map(({ id }) => ({ id })));
  }
}

export interface GuildBattleRewardGuildRankView extends GuildBattleRewardGuildRankViewSkin {}
/** Rewards for the guild's rank at the end of the season. */
export class GuildBattleRewardGuildRankView extends BaseView {
  static override NAME = SEASON;

  protected override OnOpen(): void {
    const { seasonEndTime } = GameModules.AllianceModel.guildBattleInfo;
    // The model has already converted this time to seconds, rounded up: 2500 ms became 3.
    this.endTime.SetEndTime(seasonEndTime, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
    const rows = records(GameModules.Config.GuildBattleRankConfig);
    // Turns each config row into the shape of the shared rank reward row: its id becomes the start
    // of the range, and the range's text id is resolved to words.
    this.list.updateData(
      rows.map(
        ({ id, reward, rankRangeShow }): RankRewardRow => ({ from: id, text: text(rankRangeShow), rewardList: reward }),
      ),
    );
  }
}

/** Rewards of battles and seasons. */
export class GuildBattleRewardMainWin extends TabPopup {
  static override NEEDS_GUILD = true;
  static override NAME = TITLE;

  protected override pages(): SystemPage[] {
    // The order here is the order of the tabs.
    return [{ page: GuildBattleRewardPeopleView }, { page: GuildBattleRewardGuildRankView }];
  }
}
