/*
 * Draws one missed reward and offers the way to recover it. The owner supplies the reward with its
 * `find` function, and the state worked out from the data decides how the cell looks. Buying and
 * claiming go through `find` with different codes, while the third button jumps to the system
 * where the reward can be earned.
 */
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component, parseMarkup } from '../../engine';
import { CostType } from '../../ui/currency';
import { Way, type WelfareRow } from './rows';

const TIMES = 30030111; // 倍
const BOXES_FIRST = 30033720; // 再开{0}个宝箱，福袋免费
/** Request codes. */
const [BUY, CLAIM] = [0, 1];

export interface BackOldMutlNumCell extends BackOldMutlNumCellSkin {}
/** Shows the number of days that count. */
export class BackOldMutlNumCell extends Component {
  setData(days: number): void {
    // For 3 days the label reads 3倍.
    this.numLab.text = days + text(TIMES);
  }
}

/** A missed reward, and how the player can recover it. */
export interface Missed {
  config: WelfareRow;
  /** Already claimed. `mutl`: number of days. */
  isCompile: boolean;
  /**
   * Shown beside the reward until it is claimed.
   */
  mutl: number;
  /** Number of boxes to open first. */
  remainingTimes: number;
  /**
   * `module` is one of the request codes above. The buy button calls this detached from its
   * object, so an implementation mustn't rely on `this`.
   */
  find(module: number, recoverId: number): void;
}

/** Skin state: `buy`, `claim` or `go`; `done` if nothing is left. */
function stateOf({ config: { type }, isCompile, remainingTimes }: Missed): string {
  // Comes first, so a claimed reward is done whatever its type.
  if (isCompile) return 'done';
  // Buying back ignores boxes that are still to be opened.
  if (type === Way.Buy) return 'buy';
  // A claimable reward with 2 boxes left gives `go`, and with 0 left `claim`. Rewards to be earned
  // give `go` in either case.
  return type === Way.Earn || remainingTimes > 0 ? 'go' : 'claim';
}

export interface MissedCell extends MissedCellSkin {}
export class MissedCell extends ItemRenderer<Missed> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.goBtn.addClickEvent(() => GameModules.JumpSystem.jumpToView(this.data.config.jumpId ?? 0));
    this.claimBtn.addClickEvent(() => this.data.find(CLAIM, this.data.config.recoverId));
    this.buyBtn.addClickEvent(() => {
      const { config, find } = this.data;
      // Without enough jade no request is sent. A row without a cost counts as 0.
      if (GameModules.ItemModel.checkItemEnough(Item.Jade, config.recoverCost ?? 0)) find(BUY, config.recoverId);
    });
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { config, isCompile, mutl, remainingTimes } = this.data;
    const { name, icon, rewards, type, recoverCost: costCount = 0 } = config;
    this.currentState = stateOf(this.data);
    this.nameLab.text = text(name);
    this.iconImg.source = icon ?? null;
    // A row without an icon leaves no gap in the layout.
    Util.setIncludeInLayoutVisible(this.iconImg, !!icon);
    this.rewardList.updateData(rewards);
    this.mutlCell.visible = !isCompile;
    this.mutlCell.setData(mutl);
    // The price is set for this type alone, as other rows may have no cost.
    if (type === Way.Buy) this.buyBtn.setCostData({ costType: CostType.Prop, costId: Item.Jade, costCount });
    UIUtils.ShowRedPoint(this.claimBtn, !isCompile);
    this.countLab.visible = remainingTimes > 0;
    // Moves the button down by 14 while the label with the number of boxes is shown, and centres
    // it otherwise.
    this.goBtn.verticalCenter = remainingTimes > 0 ? 14 : 0;
    this.countLab.textFlow = parseMarkup(text(BOXES_FIRST, remainingTimes));
  }
}
