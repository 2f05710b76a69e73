/*
 * Shows one extra item from the current fishing result each time it opens. Opening takes the item
 * out of the model's list, and closing runs the callback given by the opener, which can then go on
 * to the next item. If the list is empty, the window closes itself on the next tick, and the
 * callback still belongs to that closing.
 */
import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { FishHelp } from '../model/FishHelp';

const PIECE = 30035865; // 集齐碎片即可合成
const THING = 30036607; // 意外收获
/** Asset type of fragments that are combined by a recipe. */
const BY_RECIPE = 26;

export interface FishItemRewardPanel extends FishItemRewardPanelSkin {}
/** Shows an item caught together with the fish. The next one follows after closing. */
export class FishItemRewardPanel extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  private closed: (() => void) | undefined;

  protected override initUI(): void {
    this._AddClick(this.bg, this.CloseSelf);
  }

  protected override OnOpen(closed?: () => void): void {
    this.closed = closed;
    // shift removes the item from the model's own list, so another opening gets the following item
    // and not this one again.
    const item = GameModules.FishingModel.fishInfo.fishResult?.items?.shift();
    if (item) this.show(item.id);
    else TimerManager.ins().doNext(this.CloseSelf, this);
  }

  private show(id: number): void {
    const row = GameModules.Config.AssetsConfig?.[id];
    if (!row) return;
    this.nameLab.text = text(row.name);
    QualityUtil.setLabelQualityStyle(this.nameLab, row.quality);
    this.descLab.textFlow = TextFlowUtils.generateTextFlow(text(row.desc));
    this.itemIcon.data = { id, count: 0 };
    this.qualitySp.setAnimation(0, FishHelp.getQualitityAnimByQualitity2(row.quality), true);
    const isPiece = !!GameConst.PieceType[row.type];
    this.infoLab.text = text(isPiece ? PIECE : THING);
    UIUtils.setIncludeInLayoutVisible(this.pieceGr, isPiece);
    // For this asset type param holds the id of a shop row, and the count of its first cost is the
    // number of pieces needed. Other types leave the bar's maximum at 0.
    const recipe = row.type === BY_RECIPE ? GameModules.Config.ShopConfig?.[Number(row.param)] : undefined;
    this.pieceBar.maximum = recipe?.cost[0]?.count ?? 0;
    this.pieceBar.value = GameModules.ItemModel.GetItemCount(id);
  }

  protected override OnClose(): void {
    // The field is cleared before the call: if the callback opens this panel again at once, the
    // callback stored by that opening is not wiped out.
    const { closed } = this;
    this.closed = undefined;
    closed?.();
  }
}
