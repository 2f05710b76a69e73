/*
 * Shows how a life ended, its attributes, talents and score, and what the server's reply says
 * about victory and daily rewards. OnOpen keeps the reward info and the caller's callback, and
 * confirm uses both later: rewards are shown first if there are any, then the view closes and the
 * callback runs.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { ItemTapEvent } from '../../../engine';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import { openWindow } from '../../../ui/windows';
import { endOf } from '../journey/story';
import type { LifeEnd } from '../messages';
import { valuesOf } from '../parts/attributes';
import type { Life } from '../RebornSimRoundData';
import { ELEMENTS } from '../rules';
import { DAILY, SCORE, YEARS } from '../texts';

export interface RebornSimSettlementView extends RebornSimSettlementViewSkin {}
/** Result of a finished life. */
export class RebornSimSettlementView extends BaseEuiView {
  private closed: (() => void) | undefined;
  private rewards: LifeEnd['rewardInfo'] | undefined;

  protected override initUI(): void {
    for (const way of [this.btnConfrim, this.bg]) this._AddClick(way, this.confirm);
    this._AddClick(this.btnClose, this.CloseSelf);
    this._AddItemClick(this.listTalent, ({ item }: ItemTapEvent) => openWindow('RebornSimTalentDetailView', item));
  }

  protected override OnOpen(life: Life, reply: LifeEnd, closed?: () => void): void {
    this.closed = closed;
    this.rewards = reply.rewardInfo;
    this.iconShow.setData(life);
    this.attrPanel.SetData(life.attr);
    this.listEle.updateData(valuesOf(ELEMENTS, life.attr));
    this.listTalent.updateData(life.entryList);
    this.labEnd.text = endOf(life);
    this.labResult.textFlow = Util.generateTextFlowByLangId(YEARS, life.year);
    this.labScore.text = text(SCORE) + (life.score ?? 0);
    const { victoryScore = 0 } = GameModules.Config.RebornSimChapterConfig?.[life.chapter] ?? {};
    const missing = victoryScore - (life.score ?? 0);
    // The server's verdict comes first. Otherwise the gap is shown: with a goal of 300 and a score
    // of 260, 40 points are missing. If the reply reports no success but nothing is missing, the
    // label stays empty.
    this.labGoal.text = reply.success ? say('已通关') : missing > 0 ? say('未通关，还差{0}分', missing) : '';
    // A chapter without an entry has had no reward claimed today.
    const today = reply.dailyChapterReward[life.chapter] ?? 0;
    const most = GameModules.Config.RebornSimBaseConfig?.dailyRewardCount ?? 0;
    this.labRewardDesc.textFlow = Util.generateTextFlowByLangId(DAILY, today, most);
  }

  private confirm(): void {
    // The view closes before the callback runs, so whatever the callback opens does not compete
    // with it.
    const done = (): void => {
      this.CloseSelf();
      this.closed?.();
    };
    // With rewards, done is handed to the reward window instead of being called here.
    if (GetRewardView.RewardInfoToItemList(this.rewards).length) GetRewardView.Open(this.rewards, done);
    else done();
  }
}
