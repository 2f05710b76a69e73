/*
 * Shows today's ranking and its rewards as two tabs of one popup. The panels are registered under
 * their tab type at the end of the module, and the popup looks them up through tabs.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { BaseView } from '../../core/view/BaseView';
import { RankRewardPage } from '../../ui/ranks/RankRewardPage';
import { rewardRows } from '../../ui/ranks/rows';
import { pagesByType, type SystemPage, TabPopup } from '../../ui/window/SystemWindow';
import type { SwordRanking } from './messages';

enum SwordParadiseRewardTabType {
  Rank = 1,
  Reward = 2,
}

/**
 * Holds the link between tab types and panels, shared by the popup and the registrations below.
 */
const tabs = pagesByType('SwordParadiseRewardTabType');

/** Today's damage ranking and its rewards. */
export class SwordParadiseRewardWin extends TabPopup {
  static Type = tabs.Type;
  static createDataByType = tabs.createDataByType;

  protected override pages(): SystemPage[] {
    return tabs.pages([{ type: SwordParadiseRewardTabType.Rank }, { type: SwordParadiseRewardTabType.Reward }]);
  }
}

export interface SwordParadiseRankPanel extends SwordParadiseRankPanelSkin {}
/** Ranking by best fight. */
export class SwordParadiseRankPanel extends BaseView {
  static override NAME = 30020035; // 今日排行

  protected override OnOpen(): void {
    // Observing comes before the request, so that the answer finds a listener. The board stays
    // undrawn until then.
    this.observe(MessageDef.SWORD_BOSS_RANK_UPDATE, this.draw);
    GameModules.RaidInfoModel.sendSwordRankInfo();
  }

  private draw(ranking: SwordRanking): void {
    this.board.show(ranking, { scoreOf: ({ damage }) => damage });
  }
}

export class SwordParadiseRewardPanel extends RankRewardPage {
  static override NAME = 30020036; // 奖励
  /**
   * A function, so the table is read when the rows are needed and not when the panel is created.
   */
  protected override rows = () => rewardRows(GameModules.Config.SwordParadiseRankRewardConfig);
}

// Has to stand below the panel classes, because a class cannot be used before its declaration has
// run.
tabs.Type(SwordParadiseRewardTabType.Rank)(SwordParadiseRankPanel);
tabs.Type(SwordParadiseRewardTabType.Reward)(SwordParadiseRewardPanel);
