/*
 * Shows the shared prize pool with its winners, and a separate window for the player who has won
 * it. The pool window requests fresh data on opening and draws again when the update event
 * arrives. The win window needs no event data, because it gets the amount as its opening argument.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { eventWindow } from '../base/eventWindow';
import type { ActivityKnifeRewardData } from './ActivityKnifeRewardData';
import { KNIVES } from './rows';

export interface KnifeRewardSpRewardListItem extends KnifeRewardSpRewardListItemSkin {}
export class KnifeRewardSpRewardListItem extends ItemRenderer<string> {
  protected override dataChanged(): void {
    this.winnerLab.text = this.data;
  }
}

export interface KnifeShowSpRewardPanel extends KnifeShowSpRewardPanelSkin {}
/** The shared prize pool: amount, probability and winners. */
export class KnifeShowSpRewardPanel extends eventWindow<ActivityKnifeRewardData>({
  type: KNIVES,
  events: [MessageDef.ACTIVITY_KNIFEREWARD_DRAW_INFO_UPDATE],
}) {
  protected override OnOpen(): void {
    super.OnOpen();
    this.activity?.sendGetDrawInfo();
  }

  protected draw(data: ActivityKnifeRewardData): void {
    // Nothing is drawn before the first pool data is there, so no rate or amount is calculated
    // from missing values.
    if (!data.isPoolKnown) return;
    const [a, b] = data.getDrawPoolRate();
    const winners = data.getDrawWinnerList();
    this.poolImg.source = `ybdj_bg0${data.getDrawPoolResType()}`;
    // The rate is a pair, a out of b: 5 out of 1000 is shown as 0.50%.
    this.rateLab.text = `${((100 * a) / b).toFixed(2)}%`;
    this.countLab.text = `×${data.getDrawPool()}`;
    this.winnerList.updateData(winners);
    this.emptyLab.visible = !winners.length;
  }
}

export interface KnifeGetSpRewardPanel extends KnifeGetSpRewardPanelSkin {}
/** Shown when the player has won the pool. */
export class KnifeGetSpRewardPanel extends BaseEuiView {
  protected override initUI(): void {
    this._AddClick(this.sureBtn, this.CloseSelf);
  }

  protected override OnOpen(count = 0): void {
    this.countLab.text = `x${count}`;
  }
}
