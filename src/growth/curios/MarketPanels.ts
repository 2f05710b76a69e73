/*
 * Provides three windows around the market: the chances of a shop by quality, the bag filled by
 * automatic purchases, and the purchase of sand with a daily limit. They keep no data of their own
 * and read the models and the configuration whenever they draw. The bag redraws on messages about
 * purchases and complete data, the purchase window when the player's data changes.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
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
const DAILY = 30010008; // 每日限购
const BUY = 30020080; // 购买
const SOLD_OUT = 30020187; // 已售罄
/**
 * Colours of the limit text while purchases remain, and once they are used up.
 */
const [LEFT, NONE_LEFT] = [0xac8100, 0xd64e4e];

export interface CuriosShowChanceQualityItem extends CuriosShowChanceQualityItemSkin {}
/** Probability of a quality by cabinet. */
export class CuriosShowChanceQualityItem extends ItemRenderer<{ quality: number; chances: number[] }> {
  protected override dataChanged(): void {
    const { quality, chances } = this.data;
    QualityUtil.SetQualityShowBG(this.bg, quality);
    this.nameLab.text = QualityUtil.getQualityName(quality);
    // The chances are matched by position: index 0 is the left cabinet, 1 the middle one and 2 the
    // right one.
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
    // The defaults give an empty bag while there is no data yet.
    const { cacheRewards = [], cacheRewardCount = 0 } = GameModules.CuriosModel.curiosData ?? {};
    const goods = GameUtil.minifyItemList(cacheRewards);
    const qualityOf = QualityUtil.getItemQualityById;
    // Best quality first, then the lower id. Quality 5 with id 20, quality 5 with id 10 and
    // quality 6 with id 30 end up as 30, 10, 20.
    this.list.updateData(goods.sort((a, b) => qualityOf(b.id) - qualityOf(a.id) || a.id - b.id));
    this.emptyGroup.visible = !goods.length;
    // Goes by the count and not by the list, so a bag with a count but no listed goods is not
    // called empty.
    this.emptyGroup.descLabel.text = cacheRewardCount
      ? say('行囊里有{0}件物品', cacheRewardCount)
      : say('行囊里还没有东西');
  }
}

/** Buys sand for the market. The price rises with each purchase on a day. */
export class CuriosShowConvertPanel extends CommonBuyItemPanel {
  static override openCheck(): boolean {
    return CommonBuyItemPanel.openCheck(SAND);
  }

  protected override OnOpen(): void {
    super.OnOpen(SAND);
    this.commonWin.Title = say('购买{0}', itemName(RESOURCE));
    this.showLimit();
  }

  protected override playerChanged(): void {
    // The parent updates first, so that the label and state of the button set by showLimit are the
    // ones that remain.
    super.playerChanged();
    this.showLimit();
  }

  private showLimit(): void {
    const limit = GameModules.Config.ShopConfig?.[SAND]?.limit ?? 0;
    const bought = GameModules.RechargeModel.getBuyCount(SAND);
    // A limit of 0, also used when none is configured, means unlimited: 3 of 0 is not sold out and
    // hides the text, while 5 of 5 is sold out and disables the button.
    const isSoldOut = limit > 0 && bought >= limit;
    Util.setIncludeInLayoutVisible(this.limitLab, limit > 0);
    this.limitLab.text = `${text(DAILY)}:(${bought}/${limit})`;
    this.limitLab.textColor = isSoldOut ? NONE_LEFT : LEFT;
    this.buyBtn.label = text(isSoldOut ? SOLD_OUT : BUY);
    this.buyBtn.touchEnabled = !isSoldOut;
    Util.setGray(this.buyBtn, isSoldOut);
  }
}
