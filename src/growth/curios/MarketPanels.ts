import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { itemName } from '../../ui/details';
import { CommonBuyItemPanel } from '../../ui/trade';
import { GameUtil } from '../../ui/values/GameUtil';
import { percent } from '../../ui/values/percent';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { RESOURCE } from './rules';
import { qualitiesOf } from './shops';

const SAND = 1_000_023;

export interface CuriosShowChanceQualityItem extends CuriosShowChanceQualityItemSkin {}
/** Probability of a quality by cabinet. */
export class CuriosShowChanceQualityItem extends ItemRenderer<{ quality: number; chances: number[] }> {
  protected override dataChanged(): void {
    const { quality, chances } = this.data;
    QualityUtil.SetQualityShowBG(this.bg, quality);
    this.nameLab.text = QualityUtil.getQualityName(quality);
    for (const [i, label] of [this.leftLab, this.middleLab, this.rightLab].entries())
      label.text = percent(chances[i], 2);
  }
}

export interface CuriosShowChancePanel extends CuriosShowChancePanelSkin {}
/** The chances of a shop. */
export class CuriosShowChancePanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(shop: number): void {
    this.list.updateData(qualitiesOf(shop));
  }
}

export interface CuriosAutoBagPanel extends CuriosAutoBagPanelSkin {}
/** Goods from automatic purchases. */
export class CuriosAutoBagPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.takeBtn, () =>
      GameModules.CuriosModel.sendTakeBag(this.decomposeBox.selected, () => this.CloseSelf()),
    );
  }

  protected override OnOpen(): void {
    // Update after a purchase that was still pending.
    for (const event of [MessageDef.CURIOS_SUMMON_UPDATE, MessageDef.CURIOS_INFO_UPDATE])
      this.observe(event, this.refresh);
    this.refresh();
  }

  private refresh(): void {
    const { cacheRewards = [], cacheRewardCount = 0 } = GameModules.CuriosModel.curiosData ?? {};
    const goods = GameUtil.minifyItemList(cacheRewards);
    const qualityOf = QualityUtil.getItemQualityById;
    this.list.updateData(goods.sort((a, b) => qualityOf(b.id) - qualityOf(a.id) || a.id - b.id));
    this.emptyGroup.visible = !goods.length;
    this.emptyGroup.descLabel.text = cacheRewardCount
      ? say('行囊里有{0}件物品', cacheRewardCount)
      : say('行囊里还没有东西');
  }
}

/** Buys sand for the market. The price rises with each purchase on a day. */
export class CuriosShowConvertPanel extends CommonBuyItemPanel {
  static override openCheck(): boolean {
    const limit = GameModules.Config.ShopConfig?.[SAND]?.limit ?? 0;
    const isOpen = !limit || GameModules.RechargeModel.getBuyCount(SAND) < limit;
    if (!isOpen) tip(say('今日的{0}已经售罄', itemName(RESOURCE)));
    return isOpen;
  }

  protected override OnOpen(): void {
    super.OnOpen(SAND);
    this.commonWin.Title = say('购买{0}', itemName(RESOURCE));
  }
}
